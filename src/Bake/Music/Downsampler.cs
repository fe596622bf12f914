namespace Skelmoor.Bake;

/// <summary>Halves the sample rate of a tune that loops. Little is lost: the band hardly plays above 10 kHz.</summary>
static class Downsampler
{
    /// <summary>Samples on either side that the filter uses.</summary>
    const int FilterRadius = 24;

    /// <summary>The cutoff frequency, as a fraction of the old Nyquist frequency. Above 0.5 it would alias.</summary>
    const double Cutoff = 0.47;

    /// <summary>Treble boost, because the game's mixer loses some treble by interpolating linearly.</summary>
    const float TrebleBoost = 0.1f;

    static readonly float[] filter = CreateFilter();

    // a sinc with a Hann window
    static float[] CreateFilter()
    {
        var weights = new double[2 * FilterRadius + 1];
        for (int i = 0; i < weights.Length; i++)
        {
            double offset = i - FilterRadius;
            double wave = offset == 0 ? Cutoff : Math.Sin(Math.PI * Cutoff * offset) / (Math.PI * offset);
            weights[i] = wave * (0.5 + 0.5 * Math.Cos(Math.PI * offset / (FilterRadius + 1)));
        }

        double sum = weights.Sum();
        return [.. weights.Select(it => (float)(it / sum))];
    }

    public static float[] Halve(float[] track)
    {
        var half = new float[track.Length / 2];
        for (int i = 0; i < half.Length; i++)
        {
            for (int j = 0; j < filter.Length; j++)
            {
                // the tune loops: before its first sample comes the last
                int index = (2 * i + j - FilterRadius + track.Length) % track.Length;
                half[i] += filter[j] * track[index];
            }
        }

        var boosted = new float[half.Length];
        for (int i = 0; i < half.Length; i++)
        {
            float neighbours = half[(i + 1) % half.Length] + half[(i - 1 + half.Length) % half.Length];
            boosted[i] = half[i] + TrebleBoost * (2 * half[i] - neighbours);
        }

        return boosted;
    }
}
