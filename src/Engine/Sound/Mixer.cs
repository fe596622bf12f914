using System.Collections.Concurrent;

namespace Skelmoor.Engine;

/// <summary>
/// Mixes all sounds whenever the device requests more. Without a device, sounds still advance silently, so that waiting for the end of one
/// takes the same time.
/// </summary>
public static class Mixer
{
    /// <summary>Frames per second; a frame is one sample per ear.</summary>
    public const int SampleRate = 48000;

    /// <summary>Frames over which a change is smoothed: 10 ms, too fast to notice and too slow to click.</summary>
    const int FramesPerBlock = 480;

    /// <summary>Seconds without a request after which the device counts as missing.</summary>
    const double TimeoutSeconds = 1;

    /// <summary>Samples above this are compressed, so that even the loudest stays below 1.</summary>
    const float Threshold = 0.8f;

    /// <summary>Voices that were started since the last block. Adding one never waits for the audio thread.</summary>
    static readonly ConcurrentQueue<Voice> newVoices = new();

    static readonly List<Voice> voices = [];

    /// <summary>Whether the device has requested sound since the last frame.</summary>
    static volatile bool isRequested;

    /// <summary>Seconds since the device's last request. Until the first one, the device counts as missing.</summary>
    static double idleSeconds = TimeoutSeconds;

    /// <summary>Whether a device was needed in the last frame.</summary>
    static bool wasDeviceNeeded = true;

    /// <summary>Contains a single voice for the <see cref="Listener"/>.</summary>
    static readonly float[] voiceBuffer = new float[FramesPerBlock * 2];

    /// <summary>Whether the player has switched all sound off, so that no device is needed. Thread-safe.</summary>
    public static bool IsMuted { get; set; }

    /// <summary>Receives every voice, for a tool that analyses the mix; usually null.</summary>
    internal static IMixListener? Listener { get; set; }

    internal static void Add(Voice voice) => newVoices.Enqueue(voice);

    /// <summary>Mixes the next piece of sound for the device.</summary>
    /// <param name="sound">the buffer to fill, two samples per frame from -1 to 1, left first</param>
    public static void Mix(Span<float> sound)
    {
        sound.Clear();

        // The main thread only takes this lock while the device is silent, so the device waits once at most, when it wakes.
        lock (voices)
        {
            isRequested = true;

            for (int start = 0; start < sound.Length; start += FramesPerBlock * 2)
            {
                int length = Math.Min(FramesPerBlock * 2, sound.Length - start);
                MixBlock(sound.Slice(start, length), start);
            }
        }

        foreach (ref float sample in sound)
            sample = SoftClip(sample);
    }

    static void MixBlock(Span<float> block, int start)
    {
        AddNewVoices();

        foreach (var voice in voices)
        {
            if (Listener == null)
                voice.Mix(block);
            else
                MixForListener(voice, block, start, Listener);
        }

        voices.RemoveAll(voice => voice.CanBeRemoved);
    }

    static void MixForListener(Voice voice, Span<float> block, int start, IMixListener listener)
    {
        var own = voiceBuffer.AsSpan(0, block.Length);
        own.Clear();
        voice.Mix(own);
        listener.Receive(voice, own, start);

        for (int i = 0; i < block.Length; i++)
            block[i] += own[i];
    }

    static void AddNewVoices()
    {
        while (newVoices.TryDequeue(out var voice))
            voices.Add(voice);
    }

    static float SoftClip(float sample)
    {
        float above = Math.Abs(sample) - Threshold;
        if (above <= 0)
            return sample;

        const float room = 1 - Threshold;
        return MathF.CopySign(Threshold + room * MathF.Tanh(above / room), sample);
    }

    /// <summary>Called once per frame. Advances the sounds silently if no device requests them.</summary>
    internal static void Step(double seconds)
    {
        // While no device is needed, it may be closed. Once it is needed again, sounds wait for it, so that their start is heard.
        bool isDeviceOpening = AudioDevice.IsNeeded && !wasDeviceNeeded;
        wasDeviceNeeded = AudioDevice.IsNeeded;

        idleSeconds = isRequested || isDeviceOpening ? 0 : idleSeconds + seconds;
        isRequested = false;
        if (idleSeconds >= TimeoutSeconds)
            AdvanceSilently(seconds);
    }

    static void AdvanceSilently(double seconds)
    {
        lock (voices)
        {
            AddNewVoices();
            foreach (var voice in voices)
                voice.Skip(seconds * SampleRate);

            voices.RemoveAll(voice => voice.CanBeRemoved);
        }
    }

    internal static void Reset()
    {
        lock (voices)
        {
            newVoices.Clear();
            voices.Clear();
            isRequested = false;
            idleSeconds = TimeoutSeconds;
            IsMuted = false;
            wasDeviceNeeded = true;
        }
    }
}
