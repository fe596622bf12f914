namespace Skelmoor.Bake;

public enum Pass
{
    Low,
    High,
    Band,
    Notch,
}

/// <summary>A low-pass, high-pass, band-pass or notch filter with 12 dB per octave. Its pitch may change at runtime.</summary>
public sealed class StateVariableFilter : IFilter
{
    readonly Pass pass;
    float first;
    float second;
    float damping;
    float a1;
    float a2;
    float a3;

    /// <param name="q">resonance: 0.7 doesn't ring, 30 rings like a bottle</param>
    public StateVariableFilter(Pass pass, double hz, double q = 0.707)
    {
        this.pass = pass;
        Tune(hz, q);
    }

    public void Tune(double hz, double q = 0.707)
    {
        double g = Math.Tan(Math.PI * Math.Clamp(hz, 5, Units.Rate * 0.45) / Units.Rate);
        damping = (float)(1 / Math.Max(q, 0.1));
        a1 = (float)(1 / (1 + g * (g + damping)));
        a2 = (float)(g * a1);
        a3 = (float)(g * a2);
    }

    public float Next(float input)
    {
        float rest = input - second;
        float band = a1 * first + a2 * rest;
        float low = second + a2 * first + a3 * rest;
        first = 2 * band - first;
        second = 2 * low - second;
        return pass switch
        {
            Pass.Low => low,
            Pass.High => input - damping * band - low,
            // keeps the input's loudness at the centre
            Pass.Band => damping * band,
            _ => input - damping * band,
        };
    }
}
