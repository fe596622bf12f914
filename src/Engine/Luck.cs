namespace Skelmoor.Engine;

/// <summary>
/// Random numbers for all that has no seed of its own: looks, sounds, gifts. What decides a fight draws from that battle's dice.
/// </summary>
public static class Luck
{
    /// <summary>The system's generator, unless a trial sets one with a seed so that it can be played again.</summary>
    public static Random Shared { get; set; } = Random.Shared;

    internal static void Reset() => Shared = Random.Shared;
}
