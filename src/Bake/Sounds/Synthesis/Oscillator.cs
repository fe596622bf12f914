namespace Skelmoor.Bake;

public enum Wave
{
    Sine,
    Triangle,
    Saw,
    Square,
}

/// <summary>
/// A steady tone whose pitch may change with every sample. Its jumps are rounded (PolyBLEP), so that high notes don't hiss.
/// </summary>
/// <param name="phase">position in the cycle at the start, 0 to 1; should differ between voices that play together</param>
public sealed class Oscillator(Wave wave, double phase = 0)
{
    double phase = phase - Math.Floor(phase);

    /// <summary>The duty cycle of a square wave: 0.5 is hollow, 0.1 is nasal.</summary>
    public double Width { get; set; } = 0.5;

    /// <param name="phaseOffset">for FM: cycles by which this sample is read ahead</param>
    public float Next(double hz, double phaseOffset = 0)
    {
        double step = hz / Units.SampleRate;
        double position = phase + phaseOffset;
        position -= Math.Floor(position);
        phase += step;
        phase -= Math.Floor(phase);

        return (float)(wave switch
        {
            Wave.Sine => Math.Sin(position * Math.Tau),
            Wave.Triangle => 1 - 4 * Math.Abs(Fraction(position + 0.25) - 0.5),
            Wave.Saw => 2 * position - 1 - PolyBlep(position, step),
            _ => (position < Width ? 1 : -1) + PolyBlep(position, step) - PolyBlep(Fraction(position + 1 - Width), step),
        });
    }

    static double Fraction(double value) => value - Math.Floor(value);

    /// <summary>Returns the difference between a jump at the start of the cycle and a rounded one.</summary>
    static double PolyBlep(double position, double step)
    {
        if (position < step)
        {
            double after = position / step;
            return after + after - after * after - 1;
        }

        if (position > 1 - step)
        {
            double before = (position - 1) / step;
            return before * before + before + before + 1;
        }

        return 0;
    }
}
