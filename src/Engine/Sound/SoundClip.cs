namespace Skelmoor.Engine;

/// <summary>A sound in memory: one or two channels of 16-bit samples, those of one moment side by side.</summary>
public sealed class SoundClip
{
    readonly Lazy<short[]> samples;

    public SoundClip(short[] samples, int channels, int rate) : this(new Lazy<short[]>(samples), samples.Length / channels, channels, rate)
    {
    }

    internal SoundClip(Lazy<short[]> samples, int frames, int channels, int rate)
    {
        this.samples = samples;
        Frames = frames;
        Channels = channels;
        Rate = rate;
    }

    /// <summary>For tools that say what they hear.</summary>
    public string Name { get; init; } = "";

    /// <summary>Whoever asks too early waits for them.</summary>
    public short[] Samples => samples.Value;

    public int Channels { get; }

    /// <summary>Moments a second.</summary>
    public int Rate { get; }

    /// <summary>Number of moments.</summary>
    public int Frames { get; }

    /// <summary>Seconds.</summary>
    public double Length => (double)Frames / Rate;

    /// <summary>Waits until it can sound. Where nobody hears it, it needs no samples.</summary>
    public void Prepare()
    {
        if (Speaker.IsOpen)
            _ = Samples;
    }
}
