namespace Skelmoor.Workbench;

/// <summary>
/// Tells the music or the land's sound of one fight from that of another, whatever plays at the moment. It keeps the spectra of many
/// moments; two prints are alike if for each moment of one the other has a similar one. Another key or pace makes no difference, since it
/// wouldn't deceive a listener.
/// </summary>
/// <param name="framesInMoment">1 for music; many for what only changes slowly</param>
sealed class SoundPrint(int framesInMoment)
{
    /// <summary>Samples whose spectrum is taken together: a sixth of a second.</summary>
    const int Frame = 8192;

    const int BandsInOctave = 12, Octaves = 6, Bands = BandsInOctave * Octaves, MostShift = BandsInOctave / 2;
    const double Lowest = 95;

    /// <summary>Decibels below the whole: what is softer isn't compared.</summary>
    const double Floor = -30;

    /// <summary>A moment with less than this share of the average power is a rest.</summary>
    const double LeastPower = 0.03;

    readonly float[] waiting = new float[Frame];
    readonly List<double[]> frames = [];
    readonly double[] real = new double[Frame], imaginary = new double[Frame];
    int filled;
    bool isSkipping;

    /// <param name="sound">left and right by turns</param>
    public void Hear(ReadOnlySpan<float> sound)
    {
        for (int i = 0; i < sound.Length; i += 2)
        {
            waiting[filled++] = sound[i] + sound[i + 1];
            if (filled < Frame)
                continue;
            filled = 0;
            // every second one tells enough
            isSkipping = !isSkipping;
            if (!isSkipping)
                frames.Add(PowersOf(waiting));
        }
    }

    double[] PowersOf(float[] samples)
    {
        for (int i = 0; i < Frame; i++)
        {
            real[i] = samples[i] * (0.5 - 0.5 * Math.Cos(Math.Tau * i / Frame));
            imaginary[i] = 0;
        }
        Fourier.Transform(real, imaginary);
        var powers = new double[Bands];
        for (int i = 1; i < Frame / 2; i++)
        {
            double band = BandsInOctave * Math.Log2((double)i * Mixer.Rate / Frame / Lowest);
            if (band is >= 0 and < Bands)
                powers[(int)band] += real[i] * real[i] + imaginary[i] * imaginary[i];
        }
        return powers;
    }

    /// <summary>Decibels of each band against the whole of its moment.</summary>
    double[][] Moments()
    {
        double[][] moments = [.. frames.Chunk(framesInMoment).Where(it => it.Length == framesInMoment)
            .Select(static together => Enumerable.Range(0, Bands).Select(band => together.Sum(it => it[band])).ToArray())];
        double least = moments.Select(static it => it.Sum()).DefaultIfEmpty().Average() * LeastPower;
        return [.. moments.Where(it => it.Sum() > least).Select(static it =>
        {
            double whole = it.Sum();
            return it.Select(power => 10 * Math.Log10(power / whole + Math.Pow(10, Floor / 10))).ToArray();
        })];
    }

    /// <summary>
    /// Returns by how many decibels the moments of one print differ from the most similar ones of the other. Silence is like everything.
    /// </summary>
    public static double Apart(SoundPrint one, SoundPrint other)
    {
        double[][] moments = one.Moments(), others = other.Moments();
        if (moments.Length == 0 || others.Length == 0)
            return 0;
        return Enumerable.Range(-MostShift, 2 * MostShift + 1)
            .Min(shift => Math.Min(Missing(moments, others, shift), Missing(others, moments, -shift)));
    }

    static double Missing(double[][] wanted, double[][] among, int shift) =>
        wanted.Average(moment => among.Min(it => Distance(moment, it, shift)));

    static double Distance(double[] one, double[] other, int shift)
    {
        double sum = 0;
        int from = Math.Max(0, -shift), to = Bands - Math.Max(0, shift);
        for (int i = from; i < to; i++)
            sum += Math.Abs(one[i] - other[i + shift]);
        return sum / (to - from);
    }
}
