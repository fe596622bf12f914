using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Invites a player without fuel to the earlier game of the same house. Whether he has it can't be found out here.</summary>
public sealed class CrossPromoQuest : SpecialQuest
{
    const string Prefix = "Quest.CrossPromoQuest.DownloadBV.", FeatureId = "Feature.CrossPromo.DownloadBV";

    DateTime cooldownEnd;

    public bool IsNeedOnPanel() => PlatformConstants.HaveValue(PlatformConstants.Keys.DownloadBV) && (DidAppearOnQuestsPanel
        || ConfigAndDateLoader.TrustedDate >= cooldownEnd && !FeaturesLocker.Instance.IsLocked(FeatureId) && StaminaManager.Instance.Stamina < 1);

    /// <summary>The pause begins when he has seen it, whatever he does then.</summary>
    public void MenuShowed()
    {
        ResetQuest();
        cooldownEnd = ConfigAndDateLoader.TrustedDate + WebConfigParams.Instance.CrossPromoBV_Cooldown;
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
