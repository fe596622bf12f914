namespace Skelmoor.Workbench;

/// <summary>
/// Compares two pieces of music, or two landscapes. They sound alike if each moment of one has a similar spectrum to some moment of the
/// other, in any key and at any pace.
/// </summary>
/// <param name="framesInMoment">1 for music, more for sounds that change slowly</param>
sealed class SoundPrint(int framesInMoment)
{
    /// <summary>Samples per spectrum: a sixth of a second.</summary>
    const int Frame = 8192;

    const int BandsInOctave = 12, Octaves = 6, Bands = BandsInOctave * Octaves;

    /// <summary>Bands by which music is shifted to match another key.</summary>
    const int MostShift = BandsInOctave / 2;

    const double LowestHertz = 95;

    /// <summary>Decibels relative to the whole moment. Softer bands are ignored.</summary>
    const double Floor = -30;

    /// <summary>Moments with a smaller share of the average power are rests.</summary>
    const double LeastPower = 0.03;

    readonly float[] waiting = new float[Frame];
    readonly List<double[]> frames = [];
    readonly double[] real = new double[Frame], imaginary = new double[Frame];
    int filled;
    bool isSkipping;

    /// <param name="sound">interleaved stereo samples</param>
    public void Hear(ReadOnlySpan<float> sound)
    {
        for (int i = 0; i < sound.Length; i += 2)
        {
            waiting[filled++] = sound[i] + sound[i + 1];
            if (filled < Frame)
                continue;
            filled = 0;
            // every second spectrum is enough
            isSkipping = !isSkipping;
            if (!isSkipping)
                frames.Add(PowersOf(waiting));
        }
    }

    double[] PowersOf(float[] samples)
    {
        for (int i = 0; i < Frame; i++)
        {
            // fades in and out, since hard edges distort the spectrum
            real[i] = samples[i] * (0.5 - 0.5 * Math.Cos(Math.Tau * i / Frame));
            imaginary[i] = 0;
        }
        Fourier.Transform(real, imaginary);
        var powers = new double[Bands];
        for (int i = 1; i < Frame / 2; i++)
        {
            double hertz = (double)i * Mixer.Rate / Frame;
            double band = BandsInOctave * Math.Log2(hertz / LowestHertz);
            if (band is >= 0 and < Bands)
                powers[(int)band] += real[i] * real[i] + imaginary[i] * imaginary[i];
        }
        return powers;
    }

    /// <summary>Returns the decibels of each band in each moment.</summary>
    double[][] Moments()
    {
        var wholeMoments = frames.Chunk(framesInMoment).Where(it => it.Length == framesInMoment);
        double[][] moments = [.. wholeMoments.Select(Sum)];
        double least = moments.Select(static it => it.Sum()).DefaultIfEmpty().Average() * LeastPower;
        return [.. moments.Where(it => it.Sum() > least).Select(ToDecibels)];
    }

    static double[] Sum(double[][] frames) => [.. Enumerable.Range(0, Bands).Select(band => frames.Sum(it => it[band]))];

    static double[] ToDecibels(double[] powers)
    {
        double whole = powers.Sum();
        return Array.ConvertAll(powers, power => 10 * Math.Log10(power / whole + Math.Pow(10, Floor / 10)));
    }

    /// <summary>
    /// Returns the average difference between the moments of one print and the most similar ones of the other, in decibels; 0 if one is
    /// silent.
    /// </summary>
    public static double Apart(SoundPrint one, SoundPrint other)
    {
        double[][] moments = one.Moments(), others = other.Moments();
        if (moments.Length == 0 || others.Length == 0)
            return 0;
        double least = double.PositiveInfinity;
        for (int shift = -MostShift; shift <= MostShift; shift++)
        {
            least = Math.Min(least, DistanceToNearest(moments, others, shift));
            least = Math.Min(least, DistanceToNearest(others, moments, -shift));
        }
        return least;
    }

    static double DistanceToNearest(double[][] wanted, double[][] among, int shift) =>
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
