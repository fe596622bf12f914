namespace Skelmoor;

/// <summary>The stars road: gifts that wait at certain numbers of stars. They are taken one after the other.</summary>
public sealed partial class StarsManager
{
    /// <summary>A milestone: so many stars, and the gift that waits there.</summary>
    /// <param name="ConfigIndex">the number of its row</param>
    public sealed record StarsRoadConfig(int ConfigIndex, string ID, int Stars, string MainRewardText, string ExtraRewardText)
    {
        QuestReward? mainReward, extraReward, reward;

        // Parsed when first asked for: the road is read before the things that it gives.

        /// <summary>The thing that the milestone shows.</summary>
        public QuestReward MainReward => mainReward ??= QuestReward.Parse(MainRewardText);

        /// <summary>What comes with it; mostly nothing.</summary>
        public QuestReward ExtraReward => extraReward ??= QuestReward.Parse(ExtraRewardText);

        /// <summary>Both together. Kept, because every screen with units on it asks for them.</summary>
        internal QuestReward Reward => reward ??= MainReward + ExtraReward;
    }

    readonly List<StarsRoadConfig> roadElements = [];
    HashSet<string> claimedRoadElementsIDs = [];

    /// <summary>Whether the player has got the gifts that he had passed before there was a road.</summary>
    bool isOldRoadSettled;

    public event Action ProgressClaimed = delegate { };

    /// <summary>Raised when a gift can't be taken yet, or any more, with a text that says so.</summary>
    public event Action<string> ClaimRefused = delegate { };

    public IReadOnlyList<StarsRoadConfig> RoadElements => roadElements;

    /// <summary>The number of stars up to which all gifts were taken.</summary>
    public int ClaimedProgress { get; private set; }

    IEnumerable<StarsRoadConfig> ClaimedElements => roadElements.Where(it => it.Stars <= ClaimedProgress);

    /// <summary>Whether the gift was taken, even if it has moved to more stars since.</summary>
    public bool IsClaimed(StarsRoadConfig element) => ClaimedProgress >= element.Stars || claimedRoadElementsIDs.Contains(element.ID);

    public bool CanClaim(StarsRoadConfig element, int stars) => stars >= element.Stars && !IsClaimed(element);

    /// <summary>Returns the next gift that the player can take; null if none waits.</summary>
    public StarsRoadConfig? NextToClaim(int stars) => roadElements.Find(it => CanClaim(it, stars));

    /// <summary>Returns the next gift that the player hasn't reached; null at the end of the road.</summary>
    public StarsRoadConfig? NextToReach(int stars) => roadElements.Find(it => it.Stars > stars && !IsClaimed(it));

    /// <summary>Returns the stars of the last milestone that so many stars have passed, or 0.</summary>
    public int LastPassed(int stars) => roadElements.LastOrDefault(it => it.Stars <= stars)?.Stars ?? 0;

    /// <summary>Returns the stars of the milestone before this one, or 0.</summary>
    public int StarsBefore(StarsRoadConfig element) => roadElements.LastOrDefault(it => it.Stars < element.Stars)?.Stars ?? 0;

    /// <summary>Returns how many gifts wait to be taken.</summary>
    public int StepsCountToClaim(int stars) => roadElements.Count(it => CanClaim(it, stars));

    /// <summary>Returns the stars at which the road brings the unit, or null.</summary>
    public int? StarsToUnlockUnit(CreatureType unit) => roadElements.Find(it => it.Reward.Units.Contains(unit))?.Stars;

    /// <summary>Returns the stars at which the road opens the feature, or null.</summary>
    public int? StarsToUnlockFeature(string featureId) => roadElements.Find(it => it.Reward.Features.Contains(featureId))?.Stars;

    /// <summary>Gives what waits at a milestone. Returns null if it can't be taken now.</summary>
    /// <param name="onGiven">called for each part, with what was drawn for it</param>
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

    /// <summary>Marks all gifts up to so many stars as taken, and gives nothing.</summary>
    public void DirectClaimProgress(int stars)
    {
        ClaimedProgress = stars;
        claimedRoadElementsIDs.UnionWith(ClaimedElements.Select(static it => it.ID));
        Log.Guard(ProgressClaimed);
    }

    /// <summary>Returns what the player gets in place of the gift's unit, if he owns that unit already; otherwise null.</summary>
    public QuestReward? GetAlternativeReward(int configIndex)
    {
        if (FindToClaim(configIndex)?.MainReward.Units is not [var unit, ..] || !Belongings.Instance.HasUnit(unit))
            return null;
        var alternative = AlternativeTo(unit);
        return alternative.IsEmpty ? null : alternative;
    }

    /// <summary>Returns coins or a box, for a unit that the player owns already.</summary>
    public static QuestReward AlternativeTo(CreatureType unit) => UnitsManager.NatureOf(unit).CoinsInstead is { } coins
        ? QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, coins)
        : QuestRewardFactory.OneShopBox(Shop.Box.Shop_Box1);

    /// <summary>Finds a gift by its row. If it can't be taken now, says why and returns null.</summary>
    StarsRoadConfig? FindToClaim(int configIndex)
    {
        if (roadElements.Find(it => it.ConfigIndex == configIndex) is not { } element)
            return null;
        int stars = Stars ?? 0;
        if (element == NextToClaim(stars))
            return element;
        string reason = "CollectPrevious";
        if (IsClaimed(element))
            reason = "AlreadyReached";
        else if (stars < element.Stars)
            reason = "MoreStars";
        string text = Texts.Get("menu.StarsRewardMenu.Warn." + reason);
        Log.Guard(ClaimRefused, string.Format(text, element.Stars));
        return null;
    }

    /// <summary>Gives the player the units and features of taken gifts that he lacks: a new version may have added some.</summary>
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
    /// Returns what the road owes the player, and counts it as taken: gifts that a new version has put behind him, or all that he has
    /// passed if he played before there was a road.
    /// </summary>
    public QuestReward TakeCompensation()
    {
        bool playedBeforeRoad = !isOldRoadSettled;
        isOldRoadSettled = true;
        var owed = playedBeforeRoad ? GetCompensationForOldPlayer() : GetCompensationByConfigChange();
        if (!owed.IsEmpty)
            DirectClaimProgress(playedBeforeRoad ? Stars ?? 0 : ClaimedProgress);
        return owed;
    }

    /// <summary>Returns the rewards of the road so far, but only what the player can't have got in another way.</summary>
    QuestReward GetCompensationForOldPlayer()
    {
        var passed = SumOf(roadElements.Where(it => it.Stars <= Stars));
        var owed = passed.ExtractPacks() + passed.ExtractCurrencies();
        owed.Stamina = passed.Stamina;
        owed.Features.UnionWith(passed.Features);
        foreach (var unit in passed.Units)
            owed += Belongings.Instance.HasUnit(unit) ? AlternativeTo(unit) : new QuestReward { Units = { unit } };
        return owed;
    }

    QuestReward GetCompensationByConfigChange() => SumOf(ClaimedElements.Where(it => !claimedRoadElementsIDs.Contains(it.ID)));

    static QuestReward SumOf(IEnumerable<StarsRoadConfig> elements) =>
        elements.Aggregate(new QuestReward(), static (sum, it) => sum + it.Reward);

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

    public override void PostLoadItems()
    {
        // by now all that the road can give is known
        foreach (var element in roadElements)
            _ = element.Reward;
    }
}
