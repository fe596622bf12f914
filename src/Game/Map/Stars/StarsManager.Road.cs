namespace Skelmoor;

/// <summary>The stars road: gifts that wait at certain numbers of stars. They are taken one after the other.</summary>
public sealed partial class StarsManager
{
    /// <param name="ConfigIndex">of its row</param>
    public sealed record StarsRoadConfig(int ConfigIndex, string ID, int Stars, string MainRewardText, string ExtraRewardText)
    {
        QuestReward? mainReward, extraReward, reward;

        /// <summary>Read when it is first asked for: the road is there before the things that it gives.</summary>
        public QuestReward MainReward => mainReward ??= QuestReward.Parse(MainRewardText);

        /// <summary>Mostly empty.</summary>
        public QuestReward ExtraReward => extraReward ??= QuestReward.Parse(ExtraRewardText);

        /// <summary>Both together. Kept, because every screen with units on it asks for them.</summary>
        internal QuestReward Reward => reward ??= MainReward + ExtraReward;
    }

    readonly List<StarsRoadConfig> roadElements = [];
    HashSet<string> claimedRoadElementsIDs = [];

    /// <summary>Players from before the road were given its first part at once; others never need that.</summary>
    bool isOldRoadSettled;

    public event Action ProgressClaimed = delegate { };

    /// <summary>A gift can't be taken yet, or any more. Told with a text for the player.</summary>
    public event Action<string> ClaimRefused = delegate { };

    public IReadOnlyList<StarsRoadConfig> RoadElements => roadElements;

    /// <summary>Gifts up to so many stars were taken.</summary>
    public int ClaimedProgress { get; private set; }

    IEnumerable<StarsRoadConfig> ClaimedElements => roadElements.Where(it => it.Stars <= ClaimedProgress);

    /// <summary>Also one that was taken before it moved to more stars.</summary>
    public bool IsClaimed(StarsRoadConfig element) => ClaimedProgress >= element.Stars || claimedRoadElementsIDs.Contains(element.ID);

    public bool CanClaim(StarsRoadConfig element, int stars) => stars >= element.Stars && !IsClaimed(element);

    /// <summary>The next reward that the player can take; none if there isn't one.</summary>
    public StarsRoadConfig? NextToClaim(int stars) => roadElements.Find(it => CanClaim(it, stars));

    /// <summary>The next reward that the player hasn't reached; none at the end of the road.</summary>
    public StarsRoadConfig? NextToReach(int stars) => roadElements.Find(it => it.Stars > stars && !IsClaimed(it));

    /// <summary>Where the last milestone stands that so many stars have passed.</summary>
    public int LastPassed(int stars) => roadElements.LastOrDefault(it => it.Stars <= stars)?.Stars ?? 0;

    /// <summary>Where the way to that milestone begins.</summary>
    public int StarsBefore(StarsRoadConfig element) => roadElements.LastOrDefault(it => it.Stars < element.Stars)?.Stars ?? 0;

    public int StepsCountToClaim(int stars) => roadElements.Count(it => CanClaim(it, stars));

    /// <summary>None if the road doesn't bring the unit.</summary>
    public int? StarsToUnlockUnit(CreatureType unit) => roadElements.Find(it => it.Reward.Units.Contains(unit))?.Stars;

    /// <summary>None if the road doesn't open it.</summary>
    public int? StarsToUnlockFeature(string featureId) => roadElements.Find(it => it.Reward.Features.Contains(featureId))?.Stars;

    /// <summary>Gives what waits there. None if it may not be taken now.</summary>
    /// <param name="onGiven">told each part, with what was drawn for it</param>
    public StarsRoadConfig? ClaimProgress(int configIndex, bool animate, Action<QuestReward>? onGiven = null)
    {
        if (FindToClaim(configIndex) is not { } element)
            return null;
        Give(element.MainReward.Clone());
        if (!element.ExtraReward.IsEmpty)
            Give(element.ExtraReward.Clone());
        DirectClaimProgress(element.Stars);
        return element;

        void Give(QuestReward part)
        {
            part.Give(animate, markAsGiven: true, DropManager.RandomSeed.StarsRoad);
            onGiven?.Invoke(part);
        }
    }

    /// <summary>Goes on along the road without giving anything.</summary>
    public void DirectClaimProgress(int stars)
    {
        ClaimedProgress = stars;
        claimedRoadElementsIDs.UnionWith(ClaimedElements.Select(static it => it.ID));
        Log.Guard(ProgressClaimed);
    }

    /// <summary>What the player takes in place of a unit that is owned already. None if it isn't.</summary>
    public QuestReward? GetAlternativeReward(int configIndex)
    {
        if (FindToClaim(configIndex)?.MainReward.Units is not [var unit, ..] || !Belongings.Instance.HasUnit(unit))
            return null;
        var alternative = AlternativeTo(unit);
        return alternative.IsEmpty ? null : alternative;
    }

    /// <summary>For a unit that the player has already.</summary>
    public static QuestReward AlternativeTo(CreatureType unit) => UnitsManager.NatureOf(unit).CoinsInstead is { } coins
        ? QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, coins)
        : QuestRewardFactory.OneShopBox(Shop.Box.Shop_Box1);

    StarsRoadConfig? FindToClaim(int configIndex)
    {
        if (roadElements.Find(it => it.ConfigIndex == configIndex) is not { } element)
            return null;
        int stars = Stars ?? 0;
        if (element == NextToClaim(stars))
            return element;
        string reason = IsClaimed(element) ? "AlreadyReached" : stars < element.Stars ? "MoreStars" : "CollectPrevious";
        string text = Texts.Get("menu.StarsRewardMenu.Warn." + reason);
        Log.Guard(ClaimRefused, string.Format(text, element.Stars));
        return null;
    }

    /// <summary>Whatever the road has given stays the player's, even if a gift holds more than when it was taken.</summary>
    public void CheckUnlockedByStarsFeaturesAndUnits()
    {
        foreach (var reward in ClaimedElements.Select(static it => it.Reward).ToList())
        {
            foreach (var unit in reward.Units.Where(static unit => !Belongings.Instance.HasUnit(unit)))
                Belongings.Instance.AddUnit(unit);
            foreach (string feature in reward.Features.Where(static feature => FeaturesLocker.Instance.IsLocked(feature)))
                FeaturesLocker.Instance.ClaimFeature(feature);
        }
    }

    /// <summary>
    /// After every load: what the road owes the player. Gifts that were put behind him while he was away, and all that he has passed if he
    /// played before there was a road.
    /// </summary>
    public QuestReward TakeCompensation()
    {
        bool isNewHere = !isOldRoadSettled;
        isOldRoadSettled = true;
        var owed = isNewHere ? GetCompensationForOldPlayer() : GetCompensationByConfigChange();
        if (!owed.IsEmpty)
            DirectClaimProgress(isNewHere ? Stars ?? 0 : ClaimedProgress);
        return owed;
    }

    /// <summary>Only what the player can't have got in another way.</summary>
    QuestReward GetCompensationForOldPlayer()
    {
        var passed = roadElements.Where(it => it.Stars <= Stars).Aggregate(new QuestReward(), static (sum, it) => sum + it.Reward);
        var owed = passed.ExtractPacks() + passed.ExtractCurrencies();
        owed.Stamina = passed.Stamina;
        owed.Features.UnionWith(passed.Features);
        foreach (var unit in passed.Units)
            owed += Belongings.Instance.HasUnit(unit) ? AlternativeTo(unit) : new QuestReward { Units = { unit } };
        return owed;
    }

    QuestReward GetCompensationByConfigChange() => ClaimedElements.Where(it => !claimedRoadElementsIDs.Contains(it.ID))
        .Aggregate(new QuestReward(), static (sum, it) => sum + it.Reward);

    public override void ClearLoadedItems() => roadElements.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (index, row) in GetValuesByIncrement(dict, 0))
        {
            var element = new StarsRoadConfig(
                index, row.Text("ID"), row.Whole("Stars", min: 1),
                row.Text("MainReward", kind: TextKinds.Reward), row.Text("ExtraReward", "", TextKinds.Reward));
            if (roadElements.Exists(it => it.ID == element.ID))
                row.Note("ID", element.ID + " has a row already", isFatal: false);
            if (roadElements.LastOrDefault()?.Stars >= element.Stars)
                row.Note("Stars", "the road should lead to more stars than before", isFatal: false);
            if (element.MainRewardText.Contains(QuestRewardTokens.SplitRewards))
                row.Note("MainReward", "a milestone shows one thing; what comes with it is its ExtraReward", isFatal: false);
            roadElements.Add(element);
        }
        return true;
    }

    /// <summary>By now all that the road can give is known.</summary>
    public override void PostLoadItems()
    {
        foreach (var element in roadElements)
            _ = element.Reward;
    }
}
