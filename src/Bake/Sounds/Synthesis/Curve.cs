namespace Skelmoor.Bake;

/// <summary>A value that changes over time: linear between its points, and constant before the first and after the last.</summary>
public sealed class Curve(params (double Time, double Value)[] points)
{
    /// <summary>Index of the point after the last requested time.</summary>
    int next = 1;

    /// <summary>Returns the value at this time. Fast if each call asks for a later time than the previous one.</summary>
    public double Evaluate(double time)
    {
        if (next > 1 && time < points[next - 1].Time)
            next = 1;

        while (next < points.Length && points[next].Time <= time)
            next++;

        var from = points[next - 1];
        if (next == points.Length || time <= from.Time)
            return from.Value;

        var to = points[next];
        return from.Value + (to.Value - from.Value) * (time - from.Time) / (to.Time - from.Time);
    }
}
