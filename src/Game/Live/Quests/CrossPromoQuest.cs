using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Invites a player without fuel to the publisher's earlier game. Whether he already has it is unknown.</summary>
public sealed class CrossPromoQuest : SpecialQuest
{
    const string Prefix = "Quest.CrossPromoQuest.DownloadBV.", FeatureKey = "Feature.CrossPromo.DownloadBV";

    DateTime cooldownEnd;

    static TimeSpan Cooldown => WebConfigParams.Instance.CrossPromoBV_Cooldown;

    /// <summary>Whether the map's quest column shows the invitation.</summary>
    public bool IsNeedOnPanel()
    {
        if (!PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadBV))
            return false;
        if (DidAppearOnQuestsPanel)
            return true;

        var now = ConfigAndDateLoader.BestKnownDate;
        bool isPauseOver = now >= StoredDate.CorrectDistantEnd(ref cooldownEnd, Cooldown, now);
        return isPauseOver && !FeaturesLocker.Instance.IsLocked(FeatureKey) && StaminaManager.Instance.Stamina < 1;
    }

    /// <summary>Removes the entry and starts the cooldown, whatever the player answers.</summary>
    public void MenuShowed()
    {
        ResetQuest();
        cooldownEnd = ConfigAndDateLoader.BestKnownDate + Cooldown;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        OnSave(Prefix, saverLocal, saverServer);
        saverServer.SaveItem(Prefix + nameof(cooldownEnd), cooldownEnd);
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        OnLoad(Prefix, loaderLocal, loaderServer);
        cooldownEnd = loaderServer.LoadItem(Prefix + nameof(cooldownEnd), DateTime.MinValue);
    }
}
