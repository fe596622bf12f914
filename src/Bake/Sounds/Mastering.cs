namespace Skelmoor.Bake;

/// <summary>Sets the loudness of every sound, and fades its ends so that they don't click.</summary>
static class Mastering
{
    /// <summary>Decibels of the loudest sample. Several sounds play at once, and their sum must not crackle.</summary>
    const double CeilingDecibels = -3.5;

    /// <summary>Seconds over which the ear judges loudness.</summary>
    const double WindowSeconds = 0.2;

    /// <summary>The loudness that counts as silence, in decibels relative to the loudest sample.</summary>
    const double SilenceDecibels = -66;

    const double FadeInSeconds = 0.0005, FadeOutSeconds = 0.012;

    /// <summary>Sets the loudness, trims silence and fades the ends. The ends of a loop stay unchanged.</summary>
    public static float[] Finish(float[] samples, double loudness, bool loops)
    {
        if (!loops)
        {
            RemoveOffset(samples);
            samples = TrimSilence(samples);
        }

        float gain = Units.ToGain(loudness - MeasureLoudness(samples));
        for (int i = 0; i < samples.Length; i++)
            samples[i] = SoftClip(samples[i] * gain);

        if (!loops)
            Fade(samples);

        return samples;
    }

    /// <summary>Returns the decibels of the loudest moment, as heard from a small loudspeaker: less bass, more treble.</summary>
    public static double MeasureLoudness(float[] samples)
    {
        var bassCut = new StateVariableFilter(FilterType.High, 150);
        var treble = new StateVariableFilter(FilterType.High, 1500);
        int windowLength = Units.ToSamples(WindowSeconds);
        var squares = new double[samples.Length];
        double sum = 0;
        double maxSum = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float weightedSample = bassCut.Next(samples[i]);
            weightedSample += 0.58f * treble.Next(weightedSample);
            squares[i] = weightedSample * weightedSample;
            // the sum of the squares in the window, which moves on by one sample
            double oldSquare = i >= windowLength ? squares[i - windowLength] : 0;
            sum += squares[i] - oldSquare;
            maxSum = Math.Max(maxSum, sum);
        }

        return Units.ToDecibels(Math.Sqrt(maxSum / windowLength));
    }

    static void RemoveOffset(float[] samples)
    {
        var filter = new StateVariableFilter(FilterType.High, 25);
        for (int i = 0; i < samples.Length; i++)
            samples[i] = filter.Next(samples[i]);
    }

    static float[] TrimSilence(float[] samples)
    {
        float silenceLevel = samples.Max(Math.Abs) * Units.ToGain(SilenceDecibels);
        int start = Array.FindIndex(samples, sample => Math.Abs(sample) > silenceLevel);
        int end = Array.FindLastIndex(samples, sample => Math.Abs(sample) > silenceLevel);
        return start < 0 ? samples : samples[start..(end + 1)];
    }

    /// <summary>Leaves samples below half the ceiling unchanged, and compresses louder ones to stay under the ceiling.</summary>
    public static float SoftClip(float sample)
    {
        float ceiling = Units.ToGain(CeilingDecibels);
        float knee = ceiling / 2;
        float excess = Math.Abs(sample) - knee;
        return excess <= 0 ? sample : Math.Sign(sample) * (knee + knee * MathF.Tanh(excess / knee));
    }

    static void Fade(float[] samples)
    {
        int rise = Math.Min(Units.ToSamples(FadeInSeconds), samples.Length);
        for (int i = 0; i < rise; i++)
            samples[i] *= (float)i / rise;

        int fall = Math.Min(Units.ToSamples(FadeOutSeconds), samples.Length);
        for (int i = 0; i < fall; i++)
            samples[^(i + 1)] *= (float)i / fall;
    }
}
