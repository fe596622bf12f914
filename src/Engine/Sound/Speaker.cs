using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>The sound device, which asks the <see cref="Mixer"/> for more on a thread of its own.</summary>
static class Speaker
{
    /// <summary>Raylib turns a stream in the middle down to this.</summary>
    const float MiddleVolume = 0.6875f;

    static Task opening = Task.CompletedTask;

    /// <summary>Returns at once: a device may take a second to start, and the game waits for no sound.</summary>
    public static void Open() => opening = Task.Run(Start);

    static unsafe void Start()
    {
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
            return;
        var stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.SetAudioStreamVolume(stream, 1 / MiddleVolume);
        Raylib.PlayAudioStream(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static unsafe void Fill(void* buffer, uint frames) => Mixer.Mix(new Span<float>(buffer, (int)frames * 2));

    public static void Close()
    {
        opening.Wait();
        if (Raylib.IsAudioDeviceReady())
            Raylib.CloseAudioDevice();
    }
}
