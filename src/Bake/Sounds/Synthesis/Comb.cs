namespace Skelmoor.Bake;

/// <summary>A comb filter: the sound returns again and again, as in a pipe, so that one pitch of it rings.</summary>
/// <param name="ring">seconds until the note is gone</param>
/// <param name="dull">0 to 1: how much of the brightness is lost on the way round</param>
public sealed class Comb(double hz, double ring, double dull = 0.3) : IFilter
{
    // the damping delays the signal a little, which would make the pipe flat
    readonly double delay = Math.Max(Units.Rate / hz - 1 - dull / (1 - Math.Min(dull, 0.95)), 1);
    readonly float feedback = (float)Math.Pow(Units.Decay(ring), Units.Rate / hz);
    readonly DelayLine line = new((int)(Units.Rate / hz) + 2);
    float damped;

    public float Next(float input)
    {
        damped += (line.Read(delay) - damped) * (float)(1 - Math.Min(dull, 0.95));
        float output = input + damped * feedback;
        line.Write(output);
        return output;
    }
}
