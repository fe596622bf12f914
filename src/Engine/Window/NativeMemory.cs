using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>Tells the C library when to give memory back. Without a graphics card textures and pictures lie there.</summary>
static unsafe class NativeMemory
{
    const int TrimThreshold = -1, MapThreshold = -3;

    /// <summary>Sets the limits for giving memory back. Only Linux's usual library has them; others manage by themselves.</summary>
    public static void Tune()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)
            || !NativeLibrary.TryGetExport(library, "mallopt", out var address))
            return;
        var setOption = (delegate* unmanaged<int, int, int>)address;
        // otherwise the room of released textures would be kept
        setOption(MapThreshold, 1 << 20);
        // otherwise what a frame needs would go back to the system after each one, and be fetched again
        setOption(TrimThreshold, 32 << 20);
    }
}
