using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>An offer in the quest column, with its saved state.</summary>
public class SpecialQuest
{
    public bool IsNew { get; private set; }
    public bool DidAppearOnQuestsPanel { get; private set; }

    public void ResetQuest()
    {
        IsNew = true;
        DidAppearOnQuestsPanel = false;
    }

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
