namespace Skelmoor.Engine;

/// <summary>
/// Random numbers for all that has no seed of its own: looks, sounds, gifts. What decides a fight draws from that battle's dice.
/// </summary>
public static class Luck
{
    /// <summary>The system's generator, unless a run that must be repeatable sets one with a seed.</summary>
    public static Random Shared { get; set; } = Random.Shared;

    internal static void Reset() => Shared = Random.Shared;
}
