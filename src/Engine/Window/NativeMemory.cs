using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>Tells the C library how to keep memory. Without a graphics card textures and pictures lie there.</summary>
static unsafe class NativeMemory
{
    const int TrimThreshold = -1, MapThreshold = -3;

    /// <summary>Only Linux's usual library knows these settings; others manage by themselves.</summary>
    public static void Tune()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library)
            || !NativeLibrary.TryGetExport(library, "mallopt", out var address))
            return;
        var set = (delegate* unmanaged<int, int, int>)address;
        // or the room of textures that were released would be kept
        set(MapThreshold, 1 << 20);
        // or what a frame needs would go back to the system after each one, and be fetched again
        set(TrimThreshold, 32 << 20);
    }
}
