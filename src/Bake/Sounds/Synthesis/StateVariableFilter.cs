namespace Skelmoor.Bake;

public enum FilterType
{
    Low,
    High,
    Band,
    Notch,
}

/// <summary>A low-pass, high-pass, band-pass or notch filter with 12 dB per octave. Its pitch may change at runtime.</summary>
public sealed class StateVariableFilter : IFilter
{
    readonly FilterType type;

    // the state of the two integrators
    float first;
    float second;

    // the coefficients, which Configure calculates
    float damping;
    float a1;
    float a2;
    float a3;

    /// <param name="q">resonance: 0.7 doesn't ring, 30 rings like a bottle</param>
    public StateVariableFilter(FilterType type, double hz, double q = 0.707)
    {
        this.type = type;
        Configure(hz, q);
    }

    public void Configure(double hz, double q = 0.707)
    {
        double g = Math.Tan(Math.PI * Math.Clamp(hz, 5, Units.SampleRate * 0.45) / Units.SampleRate);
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

        return type switch
        {
            FilterType.Low => low,
            FilterType.High => input - damping * band - low,
            // keeps the input's loudness at the centre
            FilterType.Band => damping * band,
            _ => input - damping * band,
        };
    }
}
