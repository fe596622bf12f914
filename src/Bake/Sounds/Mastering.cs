namespace Skelmoor.Bake;

/// <summary>Gives every sound its loudness, and ends that don't click.</summary>
static class Mastering
{
    /// <summary>Decibels of the loudest sample. Several sounds play at once, and their sum must not crackle.</summary>
    const double Ceiling = -3.5;

    /// <summary>The ear gathers loudness over about this many seconds.</summary>
    const double Moment = 0.2;

    const double Silence = -66;
    const double FadeIn = 0.0005, FadeOut = 0.012;

    public static float[] Finish(float[] samples, double loudness, bool loops)
    {
        if (!loops)
        {
            WithoutOffset(samples);
            samples = Trimmed(samples);
        }
        float gain = Units.Gain(loudness - Loudness(samples));
        for (int i = 0; i < samples.Length; i++)
            samples[i] = Limited(samples[i] * gain);
        if (!loops)
            Fade(samples);
        return samples;
    }

    /// <summary>Returns the decibels of the loudest moment, as heard from a small loudspeaker: less bass, more treble.</summary>
    public static double Loudness(float[] samples)
    {
        var bass = new StateVariableFilter(Pass.High, 150);
        var treble = new StateVariableFilter(Pass.High, 1500);
        int window = Units.Samples(Moment);
        var squares = new double[samples.Length];
        double sum = 0;
        double most = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float heard = bass.Next(samples[i]);
            heard += 0.58f * treble.Next(heard);
            squares[i] = heard * heard;
            sum += squares[i] - (i >= window ? squares[i - window] : 0);
            most = Math.Max(most, sum);
        }
        return Units.Decibels(Math.Sqrt(most / window));
    }

    static void WithoutOffset(float[] samples)
    {
        var filter = new StateVariableFilter(Pass.High, 25);
        for (int i = 0; i < samples.Length; i++)
            samples[i] = filter.Next(samples[i]);
    }

    static float[] Trimmed(float[] samples)
    {
        float silent = samples.Max(Math.Abs) * Units.Gain(Silence);
        int start = Array.FindIndex(samples, sample => Math.Abs(sample) > silent);
        int end = Array.FindLastIndex(samples, sample => Math.Abs(sample) > silent);
        return start < 0 ? samples : samples[start..(end + 1)];
    }

    /// <summary>Leaves a sample below half the ceiling as it is, and bends a louder one under the ceiling.</summary>
    public static float Limited(float sample)
    {
        float ceiling = Units.Gain(Ceiling);
        float knee = ceiling / 2;
        float over = Math.Abs(sample) - knee;
        return over <= 0 ? sample : Math.Sign(sample) * (knee + knee * MathF.Tanh(over / knee));
    }

    static void Fade(float[] samples)
    {
        int rise = Math.Min(Units.Samples(FadeIn), samples.Length);
        for (int i = 0; i < rise; i++)
            samples[i] *= (float)i / rise;
        int fall = Math.Min(Units.Samples(FadeOut), samples.Length);
        for (int i = 0; i < fall; i++)
            samples[^(i + 1)] *= (float)i / fall;
    }
}
