using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Boxes that open by themselves, a quick one to learn with and then three for good. They also bring chimes, which add up
/// to boxes of the shop.
/// </summary>
public sealed class TimeBoxes() : CommonReader(""), ISaveable
{
    public const string FeatureKey = "Feature.TimeBoxes";
    public const InGameCurrencies BoxCompleteCurrency = InGameCurrencies.Spins;

    const int CoinsBox = 1, BuffsBox = 2;
    const string TutorialItem = "TimeBoxes.IsTutorialDone", CounterItem = "TimeBoxes.ClockBoxOpenCounter";
    const string ClaimsItem = "TimeBoxes.ClaimCounter";

    readonly List<TimeBox> boxes = [];
    TimeBox? tutorialBox;
    List<TimeBoxInfo> infos = [];
    TimeBoxInfo? tutorialInfo;
    int clockPointsBox1, clockPointsLegBox, clockRepeatsBox1;

    /// <summary>Boxes that chimes have brought since the last strongbox was due.</summary>
    int clockBoxOpenCounter;

    /// <summary>Nothing here asks for it, but what a save holds must outlast the next one.</summary>
    int claimCounter;

    public static TimeBoxes Instance { get; } = new();

    public Func<DateTime> Now { get; set; } = static () => ConfigAndDateLoader.TrustedDate;

    public bool IsTutorialDone { get; private set; }
    public bool IsFeatureAvailable => !FeaturesLocker.Instance.IsLocked(FeatureKey);
    public IReadOnlyList<TimeBoxInfo> BoxInfos => IsTutorialDone || tutorialInfo == null ? infos : [tutorialInfo];
    public bool CanClaim => BoxInfos.Any(static it => it.IsReady);

    /// <summary>The player has never looked at them.</summary>
    public bool IsUnseen => !IsTutorialDone && tutorialInfo is { HasStarted: false };

    /// <summary>The time until the next box opens; zero if none runs.</summary>
    public TimeSpan TimeUntilClaim =>
        BoxInfos.Where(static it => it is { HasStarted: true, IsReady: false })
            .Select(static it => it.TimeRemaining).DefaultIfEmpty().Min();

    /// <summary>The one that an advert opens.</summary>
    public TimeBoxInfo? BoxInfoWithSpeedUp => IsTutorialDone ? infos[CoinsBox] : null;

    /// <summary>The one that premium currency opens.</summary>
    public TimeBoxInfo? BuffsBoxInfo => IsTutorialDone ? infos[BuffsBox] : null;

    /// <summary>The price of opening the box at once; none if there is nothing to wait for.</summary>
    public QuestReward? SkipBuffsBoxCost =>
        BuffsBoxInfo is { } box ? SkipForCurrencyCalc.TimeBoxes.Calculate((int)box.TimeRemaining.TotalSeconds) : null;

    /// <summary>What the chimes bring next, and how many that takes.</summary>
    public (Shop.Box Box, int NeedClocks) NextClockBox =>
        clockBoxOpenCounter == 0 ? (Shop.Box.LegBox, clockPointsLegBox) : (Shop.Box.Shop_Box1, clockPointsBox1);

    public override bool LoadItems(ConfigValues dict)
    {
        tutorialBox = ReadBox(dict, "tut");
        while (ReadBox(dict, $"{boxes.Count}") is { } box)
            boxes.Add(box);
        var values = dict.Family("timeboxes_");
        clockPointsBox1 = values.Whole("points_Shop_Box1", min: 1);
        clockPointsLegBox = values.Whole("points_LegBox", min: 1);
        clockRepeatsBox1 = values.Whole("repeats_Shop_Box1", min: 0);
        return tutorialBox != null && boxes.Count > BuffsBox && boxes.Append(tutorialBox).All(static it => it.Rewards.Count > 0);
    }

    static TimeBox? ReadBox(ConfigValues dict, string id)
    {
        if (GetValues(dict, "timeBox1_" + id, warn: false) is not { } row)
            return null;
        var rewards = new List<QuestReward>();
        while (GetValues(dict, $"timeBoxReward1_{id}_{rewards.Count + 1}", warn: false) is { } rank)
            rewards.Add(rank.Reward("Reward"));
        return new TimeBox(id, TimeSpan.FromSeconds(Math.Round(3600 * row.Number("Duration", min: 0.001f, max: 24 * 7))), rewards);
    }

    public override void ClearLoadedItems() => boxes.Clear();

    /// <summary>The first box begins when it is first seen.</summary>
    public void TimeBoxesMenuShowed()
    {
        SpecialQuestManager.Instance.TimeBoxesQuest.RemoveNewState();
        if (IsUnseen)
            tutorialInfo!.Start();
    }

    /// <summary>Gives what lies in a box, which begins again. After the first one, all others begin.</summary>
    /// <returns>none if it isn't open yet</returns>
    public QuestReward? Claim(TimeBoxInfo box, bool animate)
    {
        if (!box.IsReady || !BoxInfos.Contains(box))
            return null;
        var reward = box.Reward;
        reward.Give(animate, markAsGiven: true, DropManager.RandomSeed.Common);
        box.Start();
        if (!IsTutorialDone)
            infos.ForEach(static it => it.Start());
        IsTutorialDone = true;
        return reward;
    }

    /// <returns>false if the player can't pay</returns>
    public bool SpeedUpBuffsBox()
    {
        if (SkipBuffsBoxCost is { } cost && !ShopUtils.TrySpendCurrency(cost, nameof(SpeedUpBuffsBox), allowSpend: true))
            return false;
        BuffsBoxInfo?.ForceEnd();
        return true;
    }

    /// <summary>Turns the chimes that have landed into boxes, and gives those. The rest is kept.</summary>
    /// <returns>none if there aren't enough</returns>
    public QuestReward? ProcessClockReward(bool animate)
    {
        var wallet = MoneyManager.Instance;
        var reward = new QuestReward();
        while (Math.Min(wallet.CurrencyVisualAmount(BoxCompleteCurrency),
            wallet.CurrencyAmount(BoxCompleteCurrency)) >= NextClockBox.NeedClocks)
        {
            var (box, need) = NextClockBox;
            wallet.RemoveCurrency(BoxCompleteCurrency, need);
            reward += QuestRewardFactory.OneShopBox(box);
            clockBoxOpenCounter = (clockBoxOpenCounter + 1) % (clockRepeatsBox1 + 1);
        }
        if (reward.IsEmpty)
            return null;
        reward.Give(animate, markAsGiven: true, DropManager.RandomSeed.Common);
        return reward;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(TutorialItem, IsTutorialDone);
        saverServer.SaveItem(ClaimsItem, claimCounter);
        saverServer.SaveItem(CounterItem, clockBoxOpenCounter);
        tutorialInfo?.OnSave(saverServer);
        infos.ForEach(it => it.OnSave(saverServer));
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        IsTutorialDone = loaderServer.LoadItem(TutorialItem, false);
        claimCounter = loaderServer.LoadItem(ClaimsItem, 3);
        clockBoxOpenCounter = loaderServer.LoadItem(CounterItem, 0);
        tutorialInfo = tutorialBox == null ? null : new TimeBoxInfo(tutorialBox);
        tutorialInfo?.OnLoad(loaderServer);
        infos = boxes.ConvertAll(static box => new TimeBoxInfo(box));
        foreach (var info in infos)
        {
            info.OnLoad(loaderServer);
            if (IsTutorialDone && !info.HasStarted)
                info.Start();
        }
    }
}
