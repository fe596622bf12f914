namespace Skelmoor;

/// <summary>The prize for a range of places in the final list.</summary>
public sealed record WeeklyEventReward(QuestReward RewardCommon,
    QuestReward RewardSeasonalEvent, WeeklyEventReward.Range PositionsForReward)
{
    /// <summary>Places in the list from 1, both ends included.</summary>
    public sealed record Range(int MinValue, int MaxValue)
    {
        public static Range Parse(string text) => text.Split('-', StringSplitOptions.RemoveEmptyEntries) is [var min, var max]
            ? new Range(ContentNumber.ParseInt(min), ContentNumber.ParseInt(max))
            : throw new FormatException("String: " + text);

        public bool IsValueInRange(int value) => value >= MinValue && value <= MaxValue;
    }

    public QuestReward GetRewardClone(EventTypes eventType) =>
        (eventType == WeeklyEventManager.SeasonalEventType ? RewardSeasonalEvent : RewardCommon).Clone();
}

/// <summary>The prizes of an event, from the first place down.</summary>
public sealed class WeeklyEventRewardsStorage() : CommonReader("weeklyEventReward_")
{
    readonly List<ConfigValues> rows = [];
    readonly List<WeeklyEventReward> rewards = [];

    public IReadOnlyList<WeeklyEventReward> Rewards => rewards;

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (_, row) in GetValuesByIncrement(dict, startValue: 1))
            rows.Add(row);

        return true;
    }

    public override void PostLoadItems()
    {
        // Prizes refer to people and boxes, which have all been loaded by now.
        foreach (var row in rows)
        {
            var places = row.GetParsed("Range", WeeklyEventReward.Range.Parse, kind: "places") ?? new(0, 0);
            int lastPlace = rewards.LastOrDefault()?.PositionsForReward.MaxValue ?? 0;
            int nextPlace = lastPlace + 1;
            if (places.MinValue != nextPlace || places.MaxValue < nextPlace)
                row.ReportFault("Range", $"must start at {nextPlace}, and must not end before that", isFatal: false);

            rewards.Add(new WeeklyEventReward(
                row.GetReward("Reward"), row.GetReward($"Reward{WeeklyEventManager.SeasonalEventType}"), places));
        }
    }

    public override void ClearLoadedItems()
    {
        rows.Clear();
        rewards.Clear();
    }

    /// <summary>Returns the prize for a place. Units that the player already owns are replaced as on the stars road.</summary>
    /// <returns>null if the place has no prize</returns>
    public QuestReward? GetReward(int place, EventTypes eventType)
    {
        if (rewards.Find(it => it.PositionsForReward.IsValueInRange(place)) is not { } tier)
            return null;

        var prize = tier.GetRewardClone(eventType);
        CreatureType[] owned = [.. prize.Units.Where(RewardServices.Instance.HasUnit)];
        prize.Units.RemoveAll(owned.Contains);

        foreach (var unit in owned)
            prize += StarsManager.GetRewardForDuplicate(unit);

        return prize;
    }
}
