namespace Skelmoor.SaveGame;

/// <summary>
/// A manager whose state outlives the program. What belongs to this device goes to the local side, what the player earned
/// to the server side, which is his profile.
/// </summary>
public interface ISaveable
{
    void OnSave(ISaver saverLocal, ISaver saverServer);

    /// <summary>Called on every manager before the first of them loads.</summary>
    void CleanupBeforeOnLoad();

    void OnLoad(ILoader loaderLocal, ILoader loaderServer);
}
