namespace Skelmoor.Workbench;

/// <summary>
/// Compares two pieces of music, or the ambience of two places. They sound alike if each moment of one has a similar spectrum to some
/// moment of the other, in any key and at any pace.
/// </summary>
/// <param name="framesPerMoment">1 for music, more for sounds that change slowly</param>
sealed class SoundFingerprint(int framesPerMoment)
{
    /// <summary>Samples per spectrum: a sixth of a second.</summary>
    const int Frame = 8192;

    const int BandsPerOctave = 12, Octaves = 6, Bands = BandsPerOctave * Octaves;

    /// <summary>Bands by which music is shifted to match another key.</summary>
    const int MaxShift = BandsPerOctave / 2;

    const double MinHertz = 95;

    /// <summary>Decibels relative to the whole moment. Softer bands are ignored.</summary>
    const double Floor = -30;

    /// <summary>Moments with a smaller share of the average power are rests.</summary>
    const double MinPower = 0.03;

    readonly float[] buffer = new float[Frame];
    readonly List<double[]> frames = [];
    readonly double[] real = new double[Frame], imaginary = new double[Frame];
    int bufferedSamples;
    bool isSkipping;

    /// <param name="sound">interleaved stereo samples</param>
    public void Process(ReadOnlySpan<float> sound)
    {
        for (int i = 0; i < sound.Length; i += 2)
        {
            buffer[bufferedSamples++] = sound[i] + sound[i + 1];
            if (bufferedSamples < Frame)
                continue;

            bufferedSamples = 0;

            // every second spectrum is enough
            isSkipping = !isSkipping;
            if (!isSkipping)
                frames.Add(GetPowers(buffer));
        }
    }

    double[] GetPowers(float[] samples)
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
            double hertz = (double)i * Mixer.SampleRate / Frame;
            double band = BandsPerOctave * Math.Log2(hertz / MinHertz);
            if (band is >= 0 and < Bands)
                powers[(int)band] += real[i] * real[i] + imaginary[i] * imaginary[i];
        }

        return powers;
    }

    /// <summary>Returns the decibels of each band in each moment.</summary>
    double[][] GetMoments()
    {
        var wholeMoments = frames.Chunk(framesPerMoment).Where(it => it.Length == framesPerMoment);
        double[][] moments = [.. wholeMoments.Select(Sum)];
        double minPower = moments.Select(it => it.Sum()).DefaultIfEmpty().Average() * MinPower;
        return [.. moments.Where(it => it.Sum() > minPower).Select(ToDecibels)];
    }

    static double[] Sum(double[][] frames) => [.. Enumerable.Range(0, Bands).Select(band => frames.Sum(it => it[band]))];

    static double[] ToDecibels(double[] powers)
    {
        double whole = powers.Sum();
        // the added floor keeps soft bands from falling below it
        return Array.ConvertAll(powers, power => 10 * Math.Log10(power / whole + Math.Pow(10, Floor / 10)));
    }

    /// <summary>
    /// Returns the average difference between the moments of one fingerprint and the most similar ones of the other, in decibels; 0 if one
    /// is silent, so that silence is reported as too similar.
    /// </summary>
    public static double Compare(SoundFingerprint one, SoundFingerprint other)
    {
        double[][] moments = one.GetMoments(), others = other.GetMoments();
        if (moments.Length == 0 || others.Length == 0)
            return 0;

        double min = double.PositiveInfinity;
        for (int offset = -MaxShift; offset <= MaxShift; offset++)
        {
            // in both directions, since one recording may contain all of the other and more
            min = Math.Min(min, GetDistanceToNearest(moments, others, offset));
            min = Math.Min(min, GetDistanceToNearest(others, moments, -offset));
        }

        return min;
    }

    static double GetDistanceToNearest(double[][] targets, double[][] candidates, int offset) =>
        targets.Average(moment => candidates.Min(it => GetDistance(moment, it, offset)));

    static double GetDistance(double[] one, double[] other, int offset)
    {
        double sum = 0;
        int from = Math.Max(0, -offset), to = Bands - Math.Max(0, offset);
        for (int i = from; i < to; i++)
            sum += Math.Abs(one[i] - other[i + offset]);

        return sum / (to - from);
    }
}
