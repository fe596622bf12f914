using System.Globalization;

namespace Skelmoor.Workbench;

/// <summary>Where a figure should lie, both ends included.</summary>
readonly record struct Band(double Least, double Most);

/// <summary>What was measured, and what is wanted of it.</summary>
/// <param name="Doubt">how far the truth may lie from it (<see cref="Workbench.Doubt"/>); 0 for what isn't left to chance</param>
readonly record struct Measured(double Value, Band Target, double Doubt = 0)
{
    const double Rounding = 1e-9;

    public bool IsRight => IsWithin(0);

    /// <summary>Whether it misses its target, and not by luck.</summary>
    public bool IsOff => !IsWithin(Doubt);

    bool IsWithin(double doubt) => Value + doubt >= Target.Least - Rounding && Value - doubt <= Target.Most + Rounding;

    public string Print(string format, int width) =>
        Value.ToString(format, CultureInfo.InvariantCulture).PadLeft(width) + (IsOff ? " off" : "    ");
}
