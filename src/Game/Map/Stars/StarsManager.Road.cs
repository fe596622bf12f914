namespace Skelmoor;

/// <summary>The stars road: gifts at certain numbers of stars, which are claimed in order.</summary>
public sealed partial class StarsManager
{
    /// <summary>A milestone: the number of stars, and the gift for them.</summary>
    /// <param name="ConfigIndex">index of the row</param>
    public sealed record StarsRoadConfig(int ConfigIndex, string ID, int Stars, string MainRewardText, string ExtraRewardText)
    {
        QuestReward? mainReward, extraReward, reward;

        // Parsed lazily, because the road is read before the things that it gives.

        /// <summary>The reward shown at the milestone.</summary>
        public QuestReward MainReward => mainReward ??= QuestReward.Parse(MainRewardText);

        /// <summary>An additional reward; usually empty.</summary>
        public QuestReward ExtraReward => extraReward ??= QuestReward.Parse(ExtraRewardText);

        /// <summary>The main and the additional reward together. Cached, because every screen with units needs it.</summary>
        internal QuestReward Reward => reward ??= MainReward + ExtraReward;
    }

    readonly List<StarsRoadConfig> roadElements = [];
    HashSet<string> claimedRoadElementsIDs = [];

    /// <summary>Whether the player has been compensated for the stars earned before the road existed.</summary>
    bool isCompensationTaken;

    public event Action ProgressClaimed = delegate { };

    /// <summary>Raised with an explanation when a gift can't be claimed yet, or was already claimed.</summary>
    public event Action<string> ClaimRefused = delegate { };

    public IReadOnlyList<StarsRoadConfig> RoadElements => roadElements;

    /// <summary>The number of stars up to which all gifts are claimed.</summary>
    public int ClaimedProgress { get; private set; }

    IEnumerable<StarsRoadConfig> ClaimedElements => roadElements.Where(it => it.Stars <= ClaimedProgress);

    /// <summary>Whether the gift was claimed, even if it has since moved to more stars.</summary>
    public bool IsClaimed(StarsRoadConfig element) => ClaimedProgress >= element.Stars || claimedRoadElementsIDs.Contains(element.ID);

    public bool CanClaim(StarsRoadConfig element, int stars) => stars >= element.Stars && !IsClaimed(element);

    /// <summary>Returns the next gift that can be claimed; null if there is none.</summary>
    public StarsRoadConfig? NextToClaim(int stars) => roadElements.Find(it => CanClaim(it, stars));

    /// <summary>Returns the next gift that the player hasn't reached; null at the end of the road.</summary>
    public StarsRoadConfig? NextToReach(int stars) => roadElements.Find(it => it.Stars > stars && !IsClaimed(it));

    /// <summary>Returns the stars of the last milestone reached, or 0.</summary>
    public int GetReachedMilestoneStars(int stars) => roadElements.LastOrDefault(it => it.Stars <= stars)?.Stars ?? 0;

    /// <summary>Returns the stars of the milestone before this one, or 0.</summary>
    public int GetPreviousMilestoneStars(StarsRoadConfig element) => roadElements.LastOrDefault(it => it.Stars < element.Stars)?.Stars ?? 0;

    /// <summary>Returns how many gifts can be claimed.</summary>
    public int StepsCountToClaim(int stars) => roadElements.Count(it => CanClaim(it, stars));

    /// <summary>Returns the stars at which the road gives the unit, or null.</summary>
    public int? StarsToUnlockUnit(CreatureType unit) => roadElements.Find(it => it.Reward.Units.Contains(unit))?.Stars;

    /// <summary>Returns the stars at which the road unlocks the feature, or null.</summary>
    public int? StarsToUnlockFeature(string featureId) => roadElements.Find(it => it.Reward.Features.Contains(featureId))?.Stars;

    /// <summary>Gives a milestone's reward. Returns null if it can't be claimed now.</summary>
    /// <param name="onGiven">called with each part after its random contents were decided</param>
    public StarsRoadConfig? ClaimProgress(int configIndex, bool animate, Action<QuestReward>? onGiven = null)
    {
        if (ValidateClaimProgress(configIndex) is not { } element)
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

    /// <summary>Marks all gifts up to this number of stars as claimed, without giving them.</summary>
    public void DirectClaimProgress(int stars)
    {
        ClaimedProgress = stars;
        claimedRoadElementsIDs.UnionWith(ClaimedElements.Select(it => it.ID));
        Log.SafeInvoke(ProgressClaimed);
    }

    /// <summary>Returns the replacement for the gift's unit if the player already owns it; otherwise null.</summary>
    public QuestReward? GetAlternativeReward(int configIndex)
    {
        if (ValidateClaimProgress(configIndex) is not { MainReward.Units: [var unit, ..] })
            return null;
        if (!RewardServices.Instance.HasUnit(unit))
            return null;

        var alternative = GetRewardForDuplicate(unit);
        return alternative.IsEmpty ? null : alternative;
    }

    /// <summary>Returns the coins or box that replace a unit which the player already owns.</summary>
    public static QuestReward GetRewardForDuplicate(CreatureType unit) => UnitsManager.GetTraits(unit).DuplicateCoins is { } coins
        ? QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, coins)
        : QuestRewardFactory.OneShopBox(Shop.Box.Shop_Box1);

    /// <summary>Finds a gift by its row. If it can't be claimed now, raises <see cref="ClaimRefused"/> and returns null.</summary>
    StarsRoadConfig? ValidateClaimProgress(int configIndex)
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
        Log.SafeInvoke(ClaimRefused, string.Format(text, element.Stars));
        return null;
    }

    /// <summary>Gives the player missing units and features of claimed gifts, because a new version may have added some.</summary>
    public void CheckUnlockedByStarsFeaturesAndUnits()
    {
        foreach (var reward in ClaimedElements.Select(it => it.Reward).ToList())
        {
            foreach (var unit in reward.Units.Where(unit => !RewardServices.Instance.HasUnit(unit)))
                RewardServices.Instance.AddUnit(unit);

            foreach (string feature in reward.Features.Where(feature => FeaturesLocker.Instance.IsLocked(feature)))
                FeaturesLocker.Instance.ClaimFeature(feature);
        }
    }

    /// <summary>
    /// Returns what the road owes the player, and marks it as claimed: gifts that a new version has added below his progress, or, if he
    /// played before the road existed, all gifts up to his stars.
    /// </summary>
    public QuestReward TakeCompensation()
    {
        bool playedBeforeRoad = !isCompensationTaken;
        isCompensationTaken = true;

        var compensation = playedBeforeRoad ? GetCompensationForOldPlayer() : GetCompensationByConfigChange();
        int compensatedStars = playedBeforeRoad ? (Stars ?? 0) : ClaimedProgress;
        if (!compensation.IsEmpty)
            DirectClaimProgress(compensatedStars);

        return compensation;
    }

    /// <summary>Returns the road's rewards up to the player's stars, but only those that he can't have received otherwise.</summary>
    QuestReward GetCompensationForOldPlayer()
    {
        var passedRewards = SumRewards(roadElements.Where(it => it.Stars <= Stars));
        var compensation = passedRewards.ExtractPacks() + passedRewards.ExtractCurrencies();
        compensation.Stamina = passedRewards.Stamina;
        compensation.Features.UnionWith(passedRewards.Features);

        foreach (var unit in passedRewards.Units)
            compensation += RewardServices.Instance.HasUnit(unit) ? GetRewardForDuplicate(unit) : new QuestReward { Units = { unit } };

        return compensation;
    }

    QuestReward GetCompensationByConfigChange() => SumRewards(ClaimedElements.Where(it => !claimedRoadElementsIDs.Contains(it.ID)));

    static QuestReward SumRewards(IEnumerable<StarsRoadConfig> elements) =>
        elements.Aggregate(new QuestReward(), (sum, it) => sum + it.Reward);

    public override void ClearLoadedItems() => roadElements.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (index, row) in GetValuesByIncrement(dict, startValue: 0))
        {
            var element = new StarsRoadConfig(
                index, row.GetString("ID"), row.GetInt("Stars", min: 1),
                row.GetString("MainReward", kind: TextKinds.Reward), row.GetString("ExtraReward", "", TextKinds.Reward));
            if (roadElements.Exists(it => it.ID == element.ID))
                row.ReportFault("ID", "duplicate " + element.ID, isFatal: false);
            if (roadElements.LastOrDefault()?.Stars >= element.Stars)
                row.ReportFault("Stars", "should be more than in the previous row", isFatal: false);
            if (element.MainRewardText.Contains(QuestRewardTokens.SplitRewards))
                row.ReportFault("MainReward", "a milestone shows one thing; the rest belongs in ExtraReward", isFatal: false);

            roadElements.Add(element);
        }

        return true;
    }

    public override void PostLoadItems()
    {
        // Parses the rewards, so that mistakes show at the start. Everything that the road can give has been loaded by now.
        foreach (var element in roadElements)
            _ = element.Reward;
    }
}
