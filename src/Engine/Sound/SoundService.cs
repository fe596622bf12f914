using System.Runtime.InteropServices;

namespace Skelmoor.Engine;

/// <summary>
/// Our own connection to the sound service of a Linux desktop. Only used once raylib's device has stopped requesting sound. After a restart
/// of the service, that device stays silent, and can't be closed either.
/// </summary>
static unsafe partial class SoundService
{
    // Numbers of the service's interface.
    const int Playback = 1;
    const int FloatSamples = 5;

    const int FramesPerWrite = Mixer.SampleRate / 100;

    [StructLayout(LayoutKind.Sequential)]
    struct Format
    {
        public int Samples;
        public int Rate;
        public byte Channels;
    }

    /// <summary>Plays the sound of the <see cref="Mixer"/> until the service ends. Returns at once if it isn't running.</summary>
    /// <param name="onConnected">called before the sound begins</param>
    public static void Play(Action onConnected)
    {
        var format = new Format { Samples = FloatSamples, Rate = Mixer.SampleRate, Channels = 2 };
        nint connection = Connect(server: null, program: null, Playback, device: null, "Sound", &format, channelMap: 0, buffer: 0, out _);
        if (connection == 0)
            return;

        onConnected();
        float[] sound = new float[FramesPerWrite * 2];
        int result;
        do
        {
            Mixer.Mix(sound);
            // Waits while the service's buffer is full.
            result = Write(connection, sound, sound.Length * sizeof(float), out _);
        }
        while (result >= 0);

        Disconnect(connection);
    }

    const string Library = "libpulse-simple.so.0";

    [LibraryImport(Library, EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Connect(
        string? server, string? program, int direction, string? device, string stream, Format* format, nint channelMap, nint buffer,
        out int error);

    [LibraryImport(Library, EntryPoint = "pa_simple_write")]
    private static partial int Write(nint connection, float[] sound, nint length, out int error);

    [LibraryImport(Library, EntryPoint = "pa_simple_free")]
    private static partial void Disconnect(nint connection);
}
