using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// What the graphics driver, sounds and textures have freed. The C library of most Linux systems keeps it for the process, in pieces that
/// later scenes rarely fit into, and gives it back only when asked. Other systems do so by themselves.
/// </summary>
public static partial class SystemHeap
{
    static bool canTrim = OperatingSystem.IsLinux();

    /// <summary>Takes some milliseconds, so a scene shouldn't be on.</summary>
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
            // another C library, without this call
            canTrim = false;
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);
}
