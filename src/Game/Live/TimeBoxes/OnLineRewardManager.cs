using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>Gives four gifts for the time that the player has spent in the game, one after the other.</summary>
public sealed class OnLineRewardManager() : CommonReader("OnLineReward_"), ISaveable
{
    const string GivenItem = "OnLineRewardManager.Given";

    readonly List<QuestReward> gifts = [];

    public static OnLineRewardManager Instance { get; } = new();

    /// <summary>The next gift; null when the player has had them all.</summary>
    public QuestReward? NextGift => gifts.ElementAtOrDefault(Times.OnlineRewardIndex);

    /// <summary>The number of the next gift, from 1, and how many there are.</summary>
    public (int Number, int Of) Step => (Times.OnlineRewardIndex + 1, gifts.Count);

    public bool IsDue => NextGift != null && Times.TimeToOnlineReward < TimeSpan.FromSeconds(1);

    /// <summary>What replaces the next gift if that is a unit that the player has already; otherwise null.</summary>
    public QuestReward? AlternativeReward =>
        NextGift?.Units.Where(Belongings.Instance.HasUnit).Select(StarsManager.AlternativeTo).FirstOrDefault(static it => !it.IsEmpty);

    static TessikAdManager Times => TessikAdManager.Instance;

    public override bool LoadItems(ConfigValues dict)
    {
        gifts.AddRange(GetValuesByIncrement(dict, 0)
            .Select(static it => it.Row.Reward("MainReward") + it.Row.Optional.Reward("ExtraReward", "")));
        return true;
    }

    public override void ClearLoadedItems() => gifts.Clear();

    /// <returns>what was given; null if it isn't due</returns>
    public QuestReward? Claim(bool animate)
    {
        if (!IsDue)
            return null;
        var gift = NextGift!.Clone();
        gift.Give(animate, markAsGiven: true, DropManager.RandomSeed.StarsRoad);
        Advance();
        return gift;
    }

    /// <summary>Goes on to the next gift, after the player has got this one or what replaces it.</summary>
    public static void Advance()
    {
        TessikAnalyticsManager.DesignEvent("Behavior", "click", $"OnlineReward{Times.OnlineRewardIndex}");
        Times.OnlineRewardIndex++;
    }

    // The machine's own note is written later than the gift: a game that is killed in between would give it again.
    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(GivenItem, Times.OnlineRewardIndex);

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) =>
        Times.OnlineRewardIndex = Math.Max(Times.OnlineRewardIndex, loaderServer.LoadItem(GivenItem, 0));
}
