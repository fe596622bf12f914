using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>The sound device, which asks the <see cref="Mixer"/> for more on a thread of its own.</summary>
static unsafe partial class Speaker
{
    /// <summary>Raylib turns a stream in the middle down to this.</summary>
    const float MiddleVolume = 0.6875f;

    /// <summary>
    /// Milliseconds of sound that the device holds ready. On a busy machine our thread may come that late without a gap; by itself the
    /// driver keeps less than 20. Twice as much would lag behind the picture.
    /// </summary>
    const string Reserve = "60";

    /// <summary>How long the program waits for the device to close. If the sound service has died, it never does.</summary>
    static readonly TimeSpan longestGoodbye = TimeSpan.FromSeconds(1);

    static Task opening = Task.CompletedTask;

    /// <summary>Whether the game can be heard. It can't in a program without a window.</summary>
    public static bool IsOpen { get; private set; }

    /// <summary>Starts the device on another thread, for that may take a second.</summary>
    public static void Open()
    {
        // Before other threads may read the environment.
        if (OperatingSystem.IsLinux())
            AskForReserve();
        IsOpen = true;
        opening = Task.Run(Start);
    }

    /// <summary>
    /// Asks the sound service for the reserve. It reads that from the process's environment, which only C can write. A user's own value
    /// stays.
    /// </summary>
    static void AskForReserve() => _ = SetEnvironment("PULSE_LATENCY_MSEC", Reserve, overwrite: 0);

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);

    static void Start()
    {
        if (OperatingSystem.IsLinux())
            SilenceDriver();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        var stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.SetAudioStreamVolume(stream, 1 / MiddleVolume);
        Raylib.PlayAudioStream(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* buffer, uint frames) => Mixer.Mix(new Span<float>(buffer, (int)frames * 2));

    /// <summary>
    /// Keeps the driver from the terminal. On a machine without a device it writes forty lines about that; raylib's one is enough.
    /// </summary>
    static void SilenceDriver()
    {
        try
        {
            _ = OnDriverError(&Ignore);
        }
        catch (DllNotFoundException)
        {
            // A driver that isn't there writes nothing either.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(nint file, int line, nint function, int error, nint format)
    {
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int OnDriverError(delegate* unmanaged[Cdecl]<nint, int, nint, int, nint, void> handler);

    public static void Close() => opening.ContinueWith(_ => Stop()).Wait(longestGoodbye);

    static void Stop()
    {
        if (Raylib.IsAudioDeviceReady())
            Raylib.CloseAudioDevice();
    }
}
