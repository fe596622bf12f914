namespace Skelmoor.Bake;

/// <summary>A thing that rings when something hits it: wood, tin, a bell. A single 1 as input is a hit, noise is scraping.</summary>
public sealed class Resonator : IFilter
{
    /// <summary>Pitch, length and strength of one tone, as multiples of the main one's.</summary>
    readonly record struct Mode(double PitchFactor, double RingFactor, double Strength);

    static readonly Dictionary<string, Mode[]> materials = new()
    {
        ["wood"] = [new(1, 1, 1), new(2.57, 0.55, 0.5), new(4.24, 0.35, 0.3), new(6.33, 0.2, 0.2)],
        ["bar"] = [new(1, 1, 1), new(2.756, 0.6, 0.45), new(5.404, 0.35, 0.25), new(8.933, 0.2, 0.1)],
        ["bell"] =
        [
            new(0.5, 1.2, 0.5), new(1, 1, 1), new(1.19, 0.8, 0.6), new(1.5, 0.6, 0.3), new(2, 0.6, 0.6), new(2.66, 0.4, 0.25),
            new(3.01, 0.3, 0.2),
        ],
        ["glass"] = [new(1, 1, 1), new(2.32, 0.7, 0.5), new(4.25, 0.5, 0.3), new(6.63, 0.3, 0.15)],
        ["tin"] =
        [
            new(1, 1, 0.8), new(1.47, 0.9, 1), new(2.09, 0.8, 0.7), new(2.56, 0.7, 0.8), new(3.39, 0.55, 0.5), new(4.08, 0.5, 0.45),
            new(5.26, 0.35, 0.3), new(6.67, 0.3, 0.2),
        ],
        ["drum"] = [new(1, 1, 1), new(1.594, 0.7, 0.6), new(2.136, 0.5, 0.4), new(2.296, 0.45, 0.3), new(2.653, 0.4, 0.25)],
    };

    public static IEnumerable<string> Materials => materials.Keys;

    /// <summary>The coefficients with which each tone's next sample is calculated from its last two.</summary>
    readonly (float Turn, float Fall, float Strength)[] modes;

    /// <summary>The last two samples of each tone.</summary>
    readonly (float Last, float Before)[] states;

    /// <param name="hz">its main tone</param>
    /// <param name="ringSeconds">seconds until the main tone is silent</param>
    public Resonator(string material, double hz, double ringSeconds)
    {
        var playableModes = materials[material].Where(mode => mode.PitchFactor * hz < Units.SampleRate * 0.45);
        modes = [.. playableModes.Select(mode => GetCoefficients(mode, hz, ringSeconds))];
        states = new (float, float)[modes.Length];
    }

    static (float, float, float) GetCoefficients(Mode mode, double hz, double ringSeconds)
    {
        double angle = Math.Tau * hz * mode.PitchFactor / Units.SampleRate;
        float decay = Units.GetDecay(ringSeconds * mode.RingFactor);
        return ((float)(2 * decay * Math.Cos(angle)), decay * decay, (float)(mode.Strength * Math.Sin(angle)));
    }

    public float Next(float input)
    {
        float sum = 0;
        for (int i = 0; i < modes.Length; i++)
        {
            var (turn, fall, strength) = modes[i];
            var (last, before) = states[i];
            float next = turn * last - fall * before + input * strength;
            states[i] = (next, last);
            sum += next;
        }

        return sum;
    }
}
