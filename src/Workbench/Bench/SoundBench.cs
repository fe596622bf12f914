using System.Diagnostics;

namespace Skelmoor.Workbench;

static class SoundBench
{
    const int Sources = 32;
    const int Seconds = 10;

    /// <summary>Frames that a device requests at a time.</summary>
    const int BufferFrames = 512;

    /// <summary>Percentage of a core needed to mix 32 sounds.</summary>
    public static double CpuPercent()
    {
        Frame.Reset();
        for (int i = 0; i < Sources; i++)
            Play(pitch: 0.9f + i * 0.01f);

        float[] sound = new float[BufferFrames * 2];
        long start = Stopwatch.GetTimestamp();
        for (int frames = 0; frames < Seconds * Mixer.SampleRate; frames += BufferFrames)
            Mixer.Mix(sound);

        double mixingSeconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        Frame.Reset();
        return mixingSeconds / Seconds * 100;
    }

    /// <summary>Loops half a second of sound at a different sample rate than the mixer's.</summary>
    static void Play(float pitch)
    {
        const int rate = 44100;
        short[] samples = [.. Enumerable.Range(0, rate / 2).Select(i => (short)(1000 * Math.Sin(i * 0.1)))];
        new SceneObject("source").Add(new AudioSource { Clip = new SoundClip(samples, 1, rate), Loop = true, Pitch = pitch }).Play();
    }
}
