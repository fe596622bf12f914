using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>The audio device, which requests sound from the <see cref="Mixer"/> on its own thread.</summary>
static unsafe partial class AudioDevice
{
    enum StopReason { ProgramCloses, DeviceLost, NotNeeded }

    /// <summary>Raylib reduces the volume of a centred stream to this.</summary>
    const float CenterVolume = 0.6875f;

    /// <summary>
    /// Milliseconds of sound that the device buffers, which covers delays of our thread on a busy machine. The driver's default is less
    /// than 20; twice as much would lag behind the picture.
    /// </summary>
    const string BufferMilliseconds = "60";

    /// <summary>
    /// Seconds after which a device that isn't needed is closed. While one is open, even if it is silent, the sound card stays on, and
    /// Windows and Macs never go to sleep by themselves, so that a laptop's battery would run down.
    /// </summary>
    const int MaxIdleSeconds = 30;

    /// <summary>How long to wait for the device to close. It never does if the sound service has crashed.</summary>
    static readonly TimeSpan closeTimeout = TimeSpan.FromSeconds(1);

    /// <summary>How often to look for a device if there is none.</summary>
    static readonly TimeSpan searchInterval = TimeSpan.FromSeconds(5);

    static readonly ManualResetEventSlim isClosing = new();

    static Task openTask = Task.CompletedTask;

    /// <summary>Counts the device's requests for sound.</summary>
    static volatile int requests;

    /// <summary>Whether the <see cref="SoundService"/> is used instead. If the device requests sound again, it gets silence.</summary>
    static volatile bool isReplaced;

    /// <summary>
    /// Whether <see cref="Open"/> was called, even if the machine has no device. False in tests and tools, which run the frames themselves.
    /// </summary>
    public static bool IsEnabled { get; private set; }

    /// <summary>Starts the device on another thread, because that may take a second.</summary>
    public static void Open()
    {
        // Do this before other threads may read the environment.
        if (OperatingSystem.IsLinux())
            SetBufferLength();

        IsEnabled = true;
        openTask = Task.Factory.StartNew(Start, CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
    }

    /// <summary>
    /// Sets the buffer length for the sound service, which reads it from the process's environment. Only C can change that at runtime. A
    /// user's own value is kept.
    /// </summary>
    static void SetBufferLength() => _ = SetEnvironment("PULSE_LATENCY_MSEC", BufferMilliseconds, overwrite: 0);

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);

    static void Start()
    {
        if (OperatingSystem.IsLinux())
            SilenceDriver();

        PlayUntilClosed();
    }

    /// <summary>
    /// Keeps a device open while the player is there, and opens it again whenever it is lost. On Windows, a PC without speakers only has
    /// one while headphones are plugged in; a Linux desktop offers a silent one meanwhile.
    /// </summary>
    static void PlayUntilClosed()
    {
        bool hasPlayed = false;
        while (!isClosing.IsSet)
        {
            if (!TryPlay(out var stream))
            {
                // On Linux, each try writes a warning to the console.
                if (OperatingSystem.IsLinux() && !hasPlayed)
                    return;

                isClosing.Wait(searchInterval);
                continue;
            }

            hasPlayed = true;
            var reason = WaitForStop();
            if (reason == StopReason.ProgramCloses)
                return;

            // On Linux, a lost device can't be closed.
            if (reason == StopReason.DeviceLost && OperatingSystem.IsLinux())
            {
                new Thread(ReplaceDevice) { IsBackground = true }.Start();
                return;
            }

            Raylib.UnloadAudioStream(stream);
            Raylib.CloseAudioDevice();
            WaitUntilNeeded();
        }
    }

    /// <summary>Whether the player is there and hasn't switched all sound off.</summary>
    public static bool IsNeeded => !Window.IsInBackground && !Mixer.IsMuted;

    static void WaitUntilNeeded()
    {
        while (!IsNeeded && !isClosing.Wait(100))
        {
        }
    }

    static bool TryPlay(out AudioStream stream)
    {
        stream = default;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return false;

        // 32-bit floats in stereo
        stream = Raylib.LoadAudioStream(Mixer.SampleRate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.SetAudioStreamVolume(stream, 1 / CenterVolume);
        Raylib.PlayAudioStream(stream);
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* buffer, uint frames)
    {
        requests++;
        var sound = new Span<float>(buffer, (int)frames * 2);
        if (isReplaced)
            sound.Clear();
        else
            Mixer.Mix(sound);
    }

    /// <summary>
    /// Waits until the program closes, the device no longer requests sound, or it hasn't been needed for long.
    /// </summary>
    static StopReason WaitForStop()
    {
        // Several short waits, because one that lasts while the machine sleeps ends without a request, too.
        int quietSeconds = 0;
        int idleSeconds = 0;
        while (quietSeconds < 5)
        {
            // Not while the device may be lost, because then it can't be closed on Linux.
            if (idleSeconds >= MaxIdleSeconds && quietSeconds == 0)
                return StopReason.NotNeeded;

            int before = requests;
            if (isClosing.Wait(1000))
                return StopReason.ProgramCloses;

            quietSeconds = requests == before ? quietSeconds + 1 : 0;
            idleSeconds = IsNeeded ? 0 : idleSeconds + 1;
        }

        return StopReason.DeviceLost;
    }

    /// <summary>Connects to each new sound service. Called once the device is lost, usually because the service has ended.</summary>
    static void ReplaceDevice()
    {
        try
        {
            while (true)
            {
                SoundService.Play(onConnected: () => isReplaced = true);
                Thread.Sleep(5000);
            }
        }
        catch (DllNotFoundException)
        {
            // Without its library, the service can't have been in use.
        }
    }

    /// <summary>Silences the driver's output. Without an audio device it writes forty lines; raylib's own line is enough.</summary>
    static void SilenceDriver()
    {
        try
        {
            _ = SetDriverErrorHandler(&Ignore);
        }
        catch (DllNotFoundException)
        {
            // Without the driver there is nothing to silence.
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(nint file, int line, nint function, int error, nint format)
    {
    }

    [LibraryImport("libasound.so.2", EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetDriverErrorHandler(delegate* unmanaged[Cdecl]<nint, int, nint, int, nint, void> handler);

    public static void Close()
    {
        isClosing.Set();
        openTask.ContinueWith(_ => Stop()).Wait(closeTimeout);
    }

    static void Stop()
    {
        if (Raylib.IsAudioDeviceReady())
            Raylib.CloseAudioDevice();
    }
}
