using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Invites a player without fuel to the earlier game of the same publisher. Whether he has it can't be found out here.</summary>
public sealed class CrossPromoQuest : SpecialQuest
{
    const string Prefix = "Quest.CrossPromoQuest.DownloadBV.", FeatureId = "Feature.CrossPromo.DownloadBV";

    DateTime cooldownEnd;

    static TimeSpan Cooldown => WebConfigParams.Instance.CrossPromoBV_Cooldown;

    public bool IsNeedOnPanel()
    {
        if (!PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadBV))
            return false;
        if (DidAppearOnQuestsPanel)
            return true;
        var now = ConfigAndDateLoader.TrustedDate;
        bool isPauseOver = now >= StoredDate.End(ref cooldownEnd, Cooldown, now);
        return isPauseOver && !FeaturesLocker.Instance.IsLocked(FeatureId) && StaminaManager.Instance.Stamina < 1;
    }

    /// <summary>Takes the entry away and begins the pause, whatever the player will answer.</summary>
    public void MenuShowed()
    {
        ResetQuest();
        cooldownEnd = ConfigAndDateLoader.TrustedDate + Cooldown;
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
