using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Invites a player without fuel to the earlier game of the same house. Whether he has it can't be found out here.</summary>
public sealed class CrossPromoQuest : SpecialQuest
{
    const string Prefix = "Quest.CrossPromoQuest.DownloadBV.", FeatureId = "Feature.CrossPromo.DownloadBV";

    DateTime cooldownEnd;

    static TimeSpan Cooldown => WebConfigParams.Instance.CrossPromoBV_Cooldown;

    public bool IsNeedOnPanel()
    {
        var now = ConfigAndDateLoader.TrustedDate;
        return PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadBV) && (DidAppearOnQuestsPanel
            || now >= StoredDate.End(ref cooldownEnd, Cooldown, now)
                && !FeaturesLocker.Instance.IsLocked(FeatureId) && StaminaManager.Instance.Stamina < 1);
    }

    /// <summary>The pause begins when the player has seen the window, whatever the answer.</summary>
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
