namespace Skelmoor;

/// <summary>The random numbers of one battle. The same seed gives the same ones, on every machine.</summary>
public sealed class Dice(int seed)
{
    readonly Random random = new(seed);

    /// <summary>Draws a whole number from min to end - 1.</summary>
    public int Next(int min, int end) => random.Next(min, end);

    /// <summary>Draws 0 to 99. Something with a chance in percent happens if the chance is greater.</summary>
    public int Percent() => random.Next(100);

    public float Range(float min, float max) => min + (max - min) * random.NextSingle();

    /// <param name="chance">from 0 to 1: never to always</param>
    public bool Happens(float chance) => random.NextSingle() < chance;

    /// <summary>Draws 1 or -1.</summary>
    public int Direction() => random.Next(2) * 2 - 1;

    /// <summary>Draws one of these, all equally likely.</summary>
    public T Any<T>(IReadOnlyList<T> choice) => choice[random.Next(choice.Count)];
}
