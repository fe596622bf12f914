namespace Skelmoor.Engine;

/// <summary>A sound in memory: one or two channels of 16-bit samples, those of one moment side by side.</summary>
public sealed class SoundClip(short[] samples, int channels, int rate)
{
    public short[] Samples { get; } = samples;
    public int Channels { get; } = channels;

    /// <summary>Moments a second.</summary>
    public int Rate { get; } = rate;

    /// <summary>Number of moments.</summary>
    public int Frames { get; } = samples.Length / channels;

    /// <summary>Seconds.</summary>
    public double Length => (double)Frames / Rate;
}
