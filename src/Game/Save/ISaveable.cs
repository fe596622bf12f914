namespace Skelmoor.SaveGame;

/// <summary>
/// A manager whose state is saved. Settings of this device go to the local side; what the player has earned goes to the server side, his
/// profile.
/// </summary>
public interface ISaveable
{
    void OnSave(ISaver saverLocal, ISaver saverServer);

    /// <summary>Called on all managers before any of them loads.</summary>
    void CleanupBeforeOnLoad();

    void OnLoad(ILoader loaderLocal, ILoader loaderServer);
}
