namespace Skelmoor.Engine;

/// <summary>A sound in memory: one or two channels of 16-bit samples, those of one moment side by side.</summary>
public sealed class SoundClip
{
    readonly Task<short[]> samples;

    public SoundClip(short[] samples, int channels, int rate) : this(Task.FromResult(samples), samples.Length / channels, channels, rate)
    {
    }

    /// <param name="samples">another thread still works on them</param>
    internal SoundClip(Task<short[]> samples, int frames, int channels, int rate)
    {
        this.samples = samples;
        Frames = frames;
        Channels = channels;
        Rate = rate;
    }

    /// <summary>For tools that say what they hear.</summary>
    public string Name { get; init; } = "";

    /// <summary>Whoever asks too early waits for them.</summary>
    public short[] Samples => samples.GetAwaiter().GetResult();

    public int Channels { get; }

    /// <summary>Moments a second.</summary>
    public int Rate { get; }

    /// <summary>Number of moments.</summary>
    public int Frames { get; }

    /// <summary>Seconds.</summary>
    public double Length => (double)Frames / Rate;
}
