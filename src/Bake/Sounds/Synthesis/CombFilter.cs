namespace Skelmoor.Bake;

/// <summary>A comb filter: the sound returns again and again, as in a pipe, so that one pitch of it rings.</summary>
public sealed class CombFilter : IFilter
{
    readonly DelayLine line;

    /// <summary>Samples after which the sound returns.</summary>
    readonly double delay;

    readonly float feedback;
    readonly float brightness;
    float dampedSample;

    /// <param name="ringSeconds">seconds until the note is gone</param>
    /// <param name="dullness">0 to 1: how much of the brightness is lost on each return</param>
    public CombFilter(double hz, double ringSeconds, double dullness = 0.3)
    {
        double period = Units.SampleRate / hz;
        double keptShare = 1 - Math.Min(dullness, 0.95);
        // the damping delays the signal a little, which would make the pipe flat
        delay = Math.Max(period - 1 - dullness / keptShare, 1);
        feedback = (float)Math.Pow(Units.GetDecay(ringSeconds), period);
        brightness = (float)keptShare;
        line = new DelayLine((int)period + 2);
    }

    public float Next(float input)
    {
        dampedSample += (line.Read(delay) - dampedSample) * brightness;
        float output = input + dampedSample * feedback;
        line.Write(output);
        return output;
    }
}
