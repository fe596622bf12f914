namespace Skelmoor.Engine;

/// <summary>A fixed number, or a range from which each particle gets a random one.</summary>
public readonly record struct FloatRange(float Low, float High)
{
    public static implicit operator FloatRange(float value) => new(value, value);

    public static FloatRange operator *(FloatRange spread, float factor) => new(spread.Low * factor, spread.High * factor);

    /// <summary>Returns a random number from the range. For visuals only: anything that affects a fight uses its own dice.</summary>
    public float GetRandom() => GetRandom(GameRandom.Shared);

    internal float GetRandom(Random random) => Low == High ? Low : Low + (High - Low) * random.NextSingle();
}
