using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>The range in which a figure should be, inclusive.</summary>
readonly record struct Band(double Least, double Most);

/// <summary>A measured figure and its target.</summary>
/// <param name="Doubt">margin of error (<see cref="Workbench.Doubt"/>); 0 for figures that don't depend on chance</param>
readonly record struct Measured(double Value, Band Target, double Doubt = 0)
{
    const double Rounding = 1e-9;

    public bool IsRight => IsWithin(0);

    /// <summary>Whether the figure misses its target by more than its doubt.</summary>
    public bool IsOff => !IsWithin(Doubt);

    bool IsWithin(double doubt) => Value + doubt >= Target.Least - Rounding && Value - doubt <= Target.Most + Rounding;

    public string Print(string format, int width) =>
        Value.ToString(format, CultureInfo.InvariantCulture).PadLeft(width) + (IsOff ? " off" : "    ");
}
