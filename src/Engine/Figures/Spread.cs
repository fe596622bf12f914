namespace Skelmoor.Engine;

/// <summary>A number, or a range from which each particle draws its own.</summary>
public readonly record struct Spread(float Low, float High)
{
    public static implicit operator Spread(float value) => new(value, value);

    public static Spread operator *(Spread spread, float factor) => new(spread.Low * factor, spread.High * factor);

    /// <summary>Draws a number from the range. Only for looks: whatever decides something has dice of its own.</summary>
    public float Any() => Draw(Luck.Shared);

    internal float Draw(Random random) => Low == High ? Low : Low + (High - Low) * random.NextSingle();
}
