namespace Skelmoor.SaveGame;

/// <summary>
/// A manager of what a player can gain or lose. Only these decide whether two progresses differ: what others save also changes with the
/// date, a new version or a look around.
/// </summary>
public interface IHoldings : ISaveable
{
    /// <summary>The items that only note what the player has looked at.</summary>
    IEnumerable<string> SeenItems => [];
}
