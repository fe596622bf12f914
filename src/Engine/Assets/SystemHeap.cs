using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// Memory that the graphics driver, sounds and textures have freed. The C library of most Linux systems keeps it, in pieces that later
/// scenes rarely fit into, until it is asked to give it back.
/// </summary>
public static partial class SystemHeap
{
    static bool canTrim = OperatingSystem.IsLinux();

    /// <summary>Gives freed memory back to the system. Takes some milliseconds, so it belongs between two scenes.</summary>
    public static void GiveBack()
    {
        if (!canTrim)
            return;
        try
        {
            Trim(0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // This is another C library, without the call.
            canTrim = false;
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);
}
