using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// Returns memory freed by the graphics driver, sounds and textures to the system. Most Linux C libraries keep it until asked, in pieces
/// that later scenes can rarely reuse.
/// </summary>
public static partial class SystemHeap
{
    static bool canTrim = OperatingSystem.IsLinux();

    /// <summary>Returns freed memory to the system. Takes a few milliseconds, so call it between scenes.</summary>
    public static void ReleaseMemory()
    {
        if (!canTrim)
            return;

        try
        {
            Trim(bytesToKeep: 0);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // This C library doesn't have the function.
            canTrim = false;
        }
    }

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint bytesToKeep);
}
