namespace Skelmoor.Bake;

/// <summary>The loudness of a note over time: it rises, falls to a level, and dies away after the key is let go.</summary>
/// <param name="Attack">seconds to the top</param>
/// <param name="Decay">seconds until it almost reaches <paramref name="Sustain"/></param>
/// <param name="Sustain">0 to 1; 0 for struck or plucked instruments</param>
/// <param name="Release">seconds until it is silent</param>
public readonly record struct Envelope(double Attack, double Decay, double Sustain = 0, double Release = 0.05)
{
    /// <param name="heldSeconds">seconds after which the key is let go</param>
    public float Evaluate(double time, double heldSeconds = double.PositiveInfinity)
    {
        if (time < 0 || time >= heldSeconds + Release)
            return 0;
        if (time < heldSeconds)
            return (float)GetHeldLevel(time);

        // an exponential curve alone would never reach silence
        double progress = (time - heldSeconds) / Release;
        return (float)(GetHeldLevel(heldSeconds) * Math.Exp(-4 * progress) * (1 - progress));
    }

    double GetHeldLevel(double time)
    {
        if (time < Attack)
            return Math.Sin(time / Attack * Math.PI / 2);

        return Sustain + (1 - Sustain) * Math.Exp(-5 * (time - Attack) / Math.Max(Decay, 1e-4));
    }
}
