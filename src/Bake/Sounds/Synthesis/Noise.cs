namespace Skelmoor.Bake;

public enum NoiseColor
{
    /// <summary>Hiss: steam, glass, gravel.</summary>
    White,

    /// <summary>Falls by 3 dB an octave: rain, cloth, breath.</summary>
    Pink,

    /// <summary>Falls by 6 dB an octave: wind, distance, heavy things.</summary>
    Brown,
}

/// <summary>Noise; all colours are about equally loud. The same seed gives the same noise.</summary>
/// <param name="period">samples after which the noise repeats, for loops; 0 is never</param>
public sealed class Noise(NoiseColor color, int seed, int period = 0)
{
    Random random = new(seed);

    /// <summary>Samples since the noise began or last repeated.</summary>
    int age;

    // the state of the filters that colour the noise
    float low;
    float middle;
    float high;

    public float Next()
    {
        if (period > 0 && age == period)
        {
            random = new Random(seed);
            age = 0;
        }

        age++;

        float white = random.NextSingle() * 2 - 1;
        if (color == NoiseColor.White)
            return white;

        if (color == NoiseColor.Brown)
        {
            low += (white - low) * 0.02f;
            return low * 10;
        }

        // the sum of three low passes is within a decibel of pink noise
        low = 0.99765f * low + white * 0.0990460f;
        middle = 0.96300f * middle + white * 0.2965164f;
        high = 0.57000f * high + white * 1.0526913f;
        return (low + middle + high + white * 0.1848f) * 0.35f;
    }
}
