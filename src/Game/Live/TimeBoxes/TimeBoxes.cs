using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>
/// Boxes that can be opened after some time: first a short tutorial box, then three permanent ones. They also give spins, a currency that
/// is exchanged for shop boxes.
/// </summary>
public sealed class TimeBoxes() : CommonReader(""), ISaveable
{
    public const string FeatureKey = "Feature.TimeBoxes";

    /// <summary>The currency that the boxes also give, and that is exchanged for shop boxes.</summary>
    public const InGameCurrencies BoxCompleteCurrency = InGameCurrencies.Spins;

    const int CoinsBoxIndex = 1, BuffsBoxIndex = 2;
    const string TutorialKey = "TimeBoxes.IsTutorialDone", CounterKey = "TimeBoxes.ClockBoxOpenCounter";
    const string ClaimsKey = "TimeBoxes.ClaimCounter";

    readonly List<TimeBox> boxes = [];
    TimeBox? tutorialBox;
    List<TimeBoxInfo> infos = [];
    TimeBoxInfo? tutorialInfo;

    // the prices of the two shop boxes in spins, and how many ordinary boxes follow each better one
    int ordinaryBoxPrice, betterBoxPrice, ordinaryBoxesInRow;

    /// <summary>How many boxes the player has received for spins in this round. The first of each round is better.</summary>
    int clockBoxOpenCounter;

    /// <summary>Unused, but preserved in the save.</summary>
    int claimCounter;

    public static TimeBoxes Instance { get; } = new();

    public Func<DateTime> Now { get; set; } = () => ConfigAndDateLoader.BestKnownDate;

    public bool IsTutorialDone { get; private set; }
    public bool IsFeatureAvailable => !FeaturesLocker.Instance.IsLocked(FeatureKey);
    public IReadOnlyList<TimeBoxInfo> BoxInfos => IsTutorialDone || tutorialInfo == null ? infos : [tutorialInfo];
    public bool CanClaim => BoxInfos.Any(it => it.IsReady);

    /// <summary>Whether the player has enough spins for a shop box, which the boxes' screen gives him when it opens.</summary>
    public bool CanExchangeSpins => MoneyManager.Instance.CurrencyVisualAmount(BoxCompleteCurrency) >= NextBoxForSpins.NeedClocks;

    /// <summary>Whether the player has never opened the time boxes' screen.</summary>
    public bool IsUnseen => !IsTutorialDone && tutorialInfo is { HasStarted: false };

    /// <summary>The time until the next box can be opened; zero if none is pending.</summary>
    public TimeSpan TimeUntilClaim =>
        BoxInfos.Where(it => it is { HasStarted: true, IsReady: false })
            .Select(it => it.TimeRemaining).DefaultIfEmpty().Min();

    /// <summary>The coins box, which an advert makes ready at once; null until the tutorial box has been opened.</summary>
    public TimeBoxInfo? BoxInfoWithSpeedUp => IsTutorialDone ? infos[CoinsBoxIndex] : null;

    /// <summary>The buffs box, which premium currency makes ready at once; null until the tutorial box has been opened.</summary>
    public TimeBoxInfo? BuffsBoxInfo => IsTutorialDone ? infos[BuffsBoxIndex] : null;

    /// <summary>The price of opening <see cref="BuffsBoxInfo"/> at once; null if there is nothing to skip.</summary>
    public QuestReward? SkipBuffsBoxCost =>
        BuffsBoxInfo is { } box ? SkipForCurrencyCalc.TimeBoxes.Calculate((int)box.TimeRemaining.TotalSeconds) : null;

    /// <summary>The next shop box that the player gets for spins, and its price in spins.</summary>
    public (Shop.Box Box, int NeedClocks) NextBoxForSpins =>
        clockBoxOpenCounter == 0 ? (Shop.Box.LegBox, betterBoxPrice) : (Shop.Box.Shop_Box1, ordinaryBoxPrice);

    public override bool LoadItems(ConfigValues dict)
    {
        tutorialBox = ReadBox(dict, "tut");
        while (ReadBox(dict, $"{boxes.Count}") is { } box)
            boxes.Add(box);

        var values = dict.WithPrefix("timeboxes_");
        ordinaryBoxPrice = values.GetInt("points_Shop_Box1", min: 1);
        betterBoxPrice = values.GetInt("points_LegBox", min: 1);
        ordinaryBoxesInRow = values.GetInt("repeats_Shop_Box1", min: 0);

        int maxRank = WebConfigParams.Instance.MaxPlayerRank;
        foreach (var box in boxes.Where(it => it.Rewards.Count > maxRank))
            dict.ReportFault($"timeBoxReward1_{box.ID}_{maxRank + 1}",
                $"TimeBox rewards contain {box.Rewards.Count} levels, but maximum player rank is {maxRank}", isFatal: false);

        if (tutorialBox == null || boxes.Count <= BuffsBoxIndex)
            return false;

        return boxes.Append(tutorialBox).All(it => it.Rewards.Count > 0);
    }

    static TimeBox? ReadBox(ConfigValues dict, string id)
    {
        if (GetValues(dict, "timeBox1_" + id, warn: false) is not { } row)
            return null;

        var rewards = new List<QuestReward>();
        while (GetValues(dict, $"timeBoxReward1_{id}_{rewards.Count + 1}", warn: false) is { } rankRow)
            rewards.Add(rankRow.GetReward("Reward"));

        float hours = row.GetFloat("Duration", min: 0.001f, max: 24 * 7);
        return new TimeBox(id, TimeSpan.FromSeconds(Math.Round(3600 * hours)), rewards);
    }

    public override void ClearLoadedItems() => boxes.Clear();

    /// <summary>Marks the boxes as seen. Starts the tutorial box on the first visit.</summary>
    public void TimeBoxesMenuShowed()
    {
        SpecialQuestManager.Instance.TimeBoxesQuest.RemoveNewState();
        if (IsUnseen)
            tutorialInfo!.Start();
    }

    /// <summary>Gives a box's contents and restarts it. The tutorial box starts all others.</summary>
    /// <returns>what was given; null if the box can't be opened yet</returns>
    public QuestReward? Claim(TimeBoxInfo box, bool animate)
    {
        if (!box.IsReady)
        {
            Log.Warning("ClaimReward, invalid state: Opening");
            return null;
        }

        if (!BoxInfos.Contains(box))
            return null;

        var reward = box.Reward;
        reward.Give(animate, markAsGiven: true, DropManager.RandomSeed.Common);
        box.Start();

        if (!IsTutorialDone)
            infos.ForEach(it => it.Start());

        IsTutorialDone = true;
        return reward;
    }

    /// <summary>Takes the price and makes the box ready.</summary>
    /// <returns>false if the player can't pay</returns>
    public bool SpeedUpBuffsBox()
    {
        if (SkipBuffsBoxCost is { } cost && !ShopUtils.TrySpendCurrency(cost, nameof(SpeedUpBuffsBox), allowSpend: true))
            return false;

        BuffsBoxInfo?.ForceEnd();
        return true;
    }

    /// <summary>Exchanges the spins that have arrived in their bar for shop boxes. The remainder is kept.</summary>
    /// <returns>what was given; null if there aren't enough spins</returns>
    public QuestReward? ProcessClockReward(bool animate)
    {
        var wallet = MoneyManager.Instance;
        var reward = new QuestReward();
        while (CanExchangeSpins)
        {
            var (box, need) = NextBoxForSpins;
            wallet.RemoveCurrency(BoxCompleteCurrency, need);
            reward += QuestRewardFactory.OneShopBox(box);
            clockBoxOpenCounter = clockBoxOpenCounter >= ordinaryBoxesInRow ? 0 : clockBoxOpenCounter + 1;
        }

        if (reward.IsEmpty)
            return null;

        reward.Give(animate, markAsGiven: true, DropManager.RandomSeed.Common);
        return reward;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(TutorialKey, IsTutorialDone);
        saverServer.SaveItem(ClaimsKey, claimCounter);
        saverServer.SaveItem(CounterKey, clockBoxOpenCounter);
        tutorialInfo?.OnSave(saverServer);
        infos.ForEach(it => it.OnSave(saverServer));
    }

    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        IsTutorialDone = loaderServer.LoadItem(TutorialKey, false);
        claimCounter = loaderServer.LoadItem(ClaimsKey, 3);
        clockBoxOpenCounter = loaderServer.LoadItem(CounterKey, 0);

        tutorialInfo = tutorialBox == null ? null : new TimeBoxInfo(tutorialBox);
        tutorialInfo?.OnLoad(loaderServer);

        infos = boxes.ConvertAll(box => new TimeBoxInfo(box));
        foreach (var info in infos)
        {
            info.OnLoad(loaderServer);
            if (IsTutorialDone && !info.HasStarted)
                info.Start();
        }
    }
}
