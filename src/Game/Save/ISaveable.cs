namespace Skelmoor.SaveGame;

/// <summary>
/// A manager whose state is saved: settings of this device on the local side, what the player has earned on the server side.
/// </summary>
public interface ISaveable
{
    void OnSave(ISaver saverLocal, ISaver saverServer);

    /// <summary>Called on all managers before any of them loads.</summary>
    void CleanupBeforeOnLoad();

    void OnLoad(ILoader loaderLocal, ILoader loaderServer);
}
