using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>An offer in the quest column, with its saved state.</summary>
public class SpecialQuest
{
    /// <summary>Whether the player hasn't opened the offer yet.</summary>
    public bool IsNew { get; private set; }

    /// <summary>Whether the offer has already slid into the quest column, where it is then shown as soon as the map opens.</summary>
    public bool DidAppearOnQuestsPanel { get; private set; }

    /// <summary>Makes the offer appear in the column as a new one.</summary>
    public void ResetQuest()
    {
        IsNew = true;
        DidAppearOnQuestsPanel = false;
    }

    /// <summary>Remembers that the player has opened the offer.</summary>
    public void RemoveNewState() => IsNew = false;

    public void SetAppearedOnQuestsPanel() => DidAppearOnQuestsPanel = true;

    public void OnSave(string prefix, ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(prefix + "IsNew", IsNew);
        saverServer.SaveItem(prefix + "DidAppearOnQuestsPanel", DidAppearOnQuestsPanel);
    }

    public void OnLoad(string prefix, ILoader loaderLocal, ILoader loaderServer)
    {
        IsNew = loaderServer.LoadItem(prefix + "IsNew", true);
        DidAppearOnQuestsPanel = loaderServer.LoadItem(prefix + "DidAppearOnQuestsPanel", false);
    }
}
