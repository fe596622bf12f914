namespace Skelmoor;

/// <summary>The random numbers of one battle, which depend only on the seed.</summary>
public sealed class Dice(int seed)
{
    readonly Random random = new(seed);

    /// <summary>Returns a whole number from min to end - 1.</summary>
    public int Next(int min, int end) => random.Next(min, end);

    /// <summary>Returns 0 to 99. An event with a chance in percent happens if the result is below the chance.</summary>
    public int Percent() => random.Next(100);

    public float Range(float min, float max) => min + (max - min) * random.NextSingle();

    /// <param name="chance">from 0 to 1: never to always</param>
    public bool Chance(float chance) => random.NextSingle() < chance;

    /// <summary>Returns 1 or -1.</summary>
    public int Direction() => random.Next(2) * 2 - 1;

    /// <summary>Returns a random element.</summary>
    public T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];
}
