namespace Skelmoor.Engine;

/// <summary>A sound in memory: one or two channels of 16-bit samples, interleaved. The samples of one moment make a frame.</summary>
public sealed class SoundClip
{
    readonly Lazy<short[]> samples;

    public SoundClip(short[] samples, int channels, int sampleRate)
        : this(new Lazy<short[]>(samples), samples.Length / channels, channels, sampleRate)
    {
    }

    internal SoundClip(Lazy<short[]> samples, int frames, int channels, int sampleRate)
    {
        this.samples = samples;
        Frames = frames;
        Channels = channels;
        SampleRate = sampleRate;
    }

    /// <summary>The name that tools show for the sound.</summary>
    public string Name { get; init; } = "";

    /// <summary>The samples of all channels. Blocks until they are decoded.</summary>
    public short[] Samples => samples.Value;

    public int Channels { get; }

    /// <summary>Frames per second.</summary>
    public int SampleRate { get; }
    public int Frames { get; }

    /// <summary>Duration in seconds.</summary>
    public double Length => (double)Frames / SampleRate;

    /// <summary>Waits until the samples are decoded. Does nothing if no device will play them.</summary>
    public void Prepare()
    {
        if (AudioDevice.IsEnabled)
            _ = Samples;
    }
}
