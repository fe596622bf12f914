namespace Skelmoor.SaveGame;

/// <summary>
/// A manager of what a player can gain or lose. The date, a new version or a mere look around changes much of what the others save, and
/// nobody would give up a progress for that: so these alone decide whether two progresses are at odds.
/// </summary>
public interface IHoldings : ISaveable
{
    /// <summary>Those of its items that only note what the player has looked at.</summary>
    IEnumerable<string> SeenItems => [];
}
