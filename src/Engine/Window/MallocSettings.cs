using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// Configures when the C library returns memory to the system. Without a graphics card, this memory contains the textures.
/// </summary>
static unsafe class MallocSettings
{
    // The library's numbers for its options.
    const int TrimThreshold = -1, MapThreshold = -3;

    /// <summary>Sets the thresholds for returning memory. Only glibc has them; other libraries need no tuning.</summary>
    public static void Configure()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out var library))
            return;
        if (!NativeLibrary.TryGetExport(library, "mallopt", out var address))
            return;

        var setOption = (delegate* unmanaged<int, int, int>)address;
        // Returns the memory of released textures.
        setOption(MapThreshold, 1 << 20);
        // Keeps the memory that each frame needs, instead of returning and requesting it every time.
        setOption(TrimThreshold, 32 << 20);
    }
}
