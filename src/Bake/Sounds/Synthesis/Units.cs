namespace Skelmoor.Bake;

/// <summary>Converts between samples and seconds, gains and decibels, notes and Hz.</summary>
public static class Units
{
    /// <summary>Samples per second, everywhere.</summary>
    public const int SampleRate = 44100;

    public static int ToSamples(double seconds) => (int)Math.Round(seconds * SampleRate);

    public static float ToGain(double decibels) => (float)Math.Pow(10, decibels / 20);

    /// <summary>Returns the decibels of a gain; silence counts as -120.</summary>
    public static double ToDecibels(double gain) => 20 * Math.Log10(Math.Max(gain, 1e-6));

    /// <summary>Returns the Hz of a piano key, which may have a fraction: 69 is the a' of 440 Hz.</summary>
    public static double ToHz(double key) => 440 * Math.Pow(2, (key - 69) / 12);

    /// <summary>Returns the factor per sample that reduces a value by 60 dB in this time.</summary>
    // 60 dB is a factor of 1000, whose natural logarithm is 6.908
    public static float GetDecay(double seconds) => (float)Math.Exp(-6.908 / Math.Max(seconds * SampleRate, 1));
}
