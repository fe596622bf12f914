using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Gives four gifts, one after the other, for the time spent in the game.</summary>
public sealed class OnLineRewardManager() : CommonReader("OnLineReward_"), ISaveable
{
    const string GivenKey = "OnLineRewardManager.Given";

    readonly List<QuestReward> gifts = [];

    public static OnLineRewardManager Instance { get; } = new();

    /// <summary>The next gift; null when the player has had them all.</summary>
    public QuestReward? NextGift => gifts.ElementAtOrDefault(Ads.OnlineRewardIndex);

    /// <summary>The number of the next gift, from 1, and the number of all gifts.</summary>
    public (int Number, int Total) Step => (Ads.OnlineRewardIndex + 1, gifts.Count);

    public bool IsRewardToClaim => NextGift != null && Ads.TimeToOnlineReward < TimeSpan.FromSeconds(1);

    /// <summary>The replacement for the next gift if the player already owns all units in it; null if there is a new one or none.</summary>
    public QuestReward? AlternativeReward
    {
        get
        {
            var units = NextGift?.Units ?? [];
            if (!units.TrueForAll(RewardServices.Instance.HasUnit))
                return null;

            return units.Select(StarsManager.GetRewardForDuplicate).FirstOrDefault(it => !it.IsEmpty);
        }
    }

    static TessikAdManager Ads => TessikAdManager.Instance;

    public override bool LoadItems(ConfigValues dict)
    {
        gifts.AddRange(GetValuesByIncrement(dict, startValue: 0).Take(TessikAdManager.OnlineRewardCount)
            .Select(it => it.Row.GetReward("MainReward") + it.Row.Optional.GetReward("ExtraReward", "")));
        return true;
    }

    public override void ClearLoadedItems() => gifts.Clear();

    /// <summary>Gives the next gift.</summary>
    /// <returns>what was given; null if no gift is due</returns>
    public QuestReward? ClaimProgress(bool animate)
    {
        if (!IsRewardToClaim)
            return null;

        var gift = NextGift!.Clone();
        gift.Give(animate, markAsGiven: true, DropManager.RandomSeed.StarsRoad);
        DirectClaimProgress();
        return gift;
    }

    /// <summary>Advances to the next gift, after the player has received this one or its replacement.</summary>
    public static void DirectClaimProgress()
    {
        TessikAnalyticsManager.DesignEvent("Behavior", "click", $"OnlineReward{Ads.OnlineRewardIndex}");
        Ads.OnlineRewardIndex++;
    }

    // Saved with the gift, because CryptoPrefs are written later: a game killed in between would give it again.
    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(GivenKey, Ads.OnlineRewardIndex);

    public void CleanupBeforeOnLoad() { }

    // The number on this machine may be that of another journey, which the player has given up for this one.
    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) =>
        Ads.OnlineRewardIndex = loaderServer.LoadItem(GivenKey, Ads.OnlineRewardIndex);
}
