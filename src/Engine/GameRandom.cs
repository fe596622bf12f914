namespace Skelmoor.Engine;

/// <summary>
/// Random numbers for everything without its own seed, such as visuals, sounds and gifts. Anything that affects a fight uses the battle's
/// dice.
/// </summary>
public static class GameRandom
{
    /// <summary>The system's generator, or a seeded one for runs that must be repeatable.</summary>
    public static Random Shared { get; set; } = Random.Shared;

    public static float GetFloat(float min, float max) => min + (max - min) * Shared.NextSingle();

    internal static void Reset() => Shared = Random.Shared;
}
