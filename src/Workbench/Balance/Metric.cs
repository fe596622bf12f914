using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>The range in which a value should be, inclusive.</summary>
readonly record struct Band(double Min, double Max);

/// <summary>A measured value and its target.</summary>
/// <param name="Margin">see <see cref="MarginOfError"/>; 0 for values that don't depend on chance</param>
readonly record struct Metric(double Value, Band Target, double Margin = 0)
{
    /// <summary>Rounding errors are smaller than this.</summary>
    const double Epsilon = 1e-9;

    public bool IsMet => IsWithin(0);

    /// <summary>Whether the value misses its target by more than the margin of error.</summary>
    public bool IsMissed => !IsWithin(Margin);

    bool IsWithin(double margin) => Value + margin >= Target.Min - Epsilon && Value - margin <= Target.Max + Epsilon;

    public string Format(string format, int width) =>
        Value.ToString(format, CultureInfo.InvariantCulture).PadLeft(width) + (IsMissed ? " off" : "    ");
}
