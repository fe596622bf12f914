namespace Skelmoor.Bake;

/// <summary>A string that is plucked once, at its start (Karplus-Strong).</summary>
public sealed class PluckedString
{
    readonly DelayLine line;
    readonly double delay;
    readonly float feedback;

    /// <summary>The previous sample, with which each is averaged.</summary>
    float last;

    /// <param name="ringSeconds">seconds until it is silent</param>
    /// <param name="brightness">0 to 1: a thumb in felt to a plectrum</param>
    public PluckedString(double hz, double ringSeconds, double brightness, int seed)
    {
        double period = Units.SampleRate / hz;
        // averaging two samples, which dulls the string over time, adds a delay of half a sample
        delay = period - 1.5;
        feedback = (float)Math.Pow(Units.GetDecay(ringSeconds), period);
        line = new DelayLine((int)period + 2);

        var noise = new Noise(NoiseColor.White, seed);
        var pick = new StateVariableFilter(FilterType.Low, 500 + 8000 * brightness * brightness);
        for (int i = 0; i < (int)period + 2; i++)
            line.Write(pick.Next(noise.Next()));
    }

    public float Next()
    {
        float sample = line.Read(delay);
        line.Write((sample + last) * 0.5f * feedback);
        last = sample;
        return sample;
    }
}
