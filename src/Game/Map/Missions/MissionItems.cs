namespace Skelmoor;

/// <summary>
/// The items that can be found in a mission, in the order of its row. A found item leaves a null entry, because finds are saved by index.
/// </summary>
public sealed class PossibleMissionReward
{
    /// <summary>Percentage points that each earlier win adds to every chance.</summary>
    const int ChancePerWin = 10;

    /// <param name="RealChance">in percent, including the bonus for earlier wins</param>
    /// <param name="ConfigChance">in percent, at the first win</param>
    public sealed record PossibleRewardItem(CollectableItem Item, int RealChance, int ConfigChance);

    /// <summary>The items by index; null if already found or unknown.</summary>
    public IReadOnlyList<PossibleRewardItem?> Items { get; }

    /// <param name="items">entries of an id and a chance</param>
    /// <param name="foundIndices">indices of the items already found</param>
    public PossibleMissionReward(string items, int wins, IReadOnlyCollection<int> foundIndices)
    {
        string[] entries = items.Split(';', StringSplitOptions.RemoveEmptyEntries);
        Items = [.. entries.Select((entry, i) => foundIndices.Contains(i) ? null : Read(entry, wins))];
    }

    static PossibleRewardItem? Read(string entry, int wins)
    {
        string[] parts = entry.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        int chance = ContentNumber.ParseInt(parts[1]);
        return RewardServices.Instance.FindItem(parts[0]) is { } item
            ? new PossibleRewardItem(item, IncreaseChanceByWins(chance, wins), chance)
            : null;
    }

    public static int IncreaseChanceByWins(int chance, int wins) =>
        (int)Math.Min(Math.Clamp(chance, 0, 100) + (long)ChancePerWin * wins, 100);
}

/// <summary>The items that a win actually gives.</summary>
public sealed class ActualMissionReward
{
    readonly List<(int Index, CollectableItem Item)> items = [];

    ActualMissionReward(PossibleMissionReward possible, Func<int, PossibleMissionReward.PossibleRewardItem, bool> isGiven)
    {
        foreach (var (index, item) in possible.Items.Index())
        {
            if (item != null && isGiven(index, item))
                items.Add((index, item.Item));
        }
    }

    public QuestReward Reward
    {
        get
        {
            var reward = new QuestReward();
            foreach (var (item, count) in items.CountBy(it => it.Item))
                reward.Items[item] = count;

            return reward;
        }
    }

    /// <summary>Decides for each item, by its chance, whether the player gets it.</summary>
    public static ActualMissionReward PickItems(PossibleMissionReward possible)
    {
        VictoryMenuDebugRewards.Clear();
        if (VictoryMenuDebugRewards.IsEnabled)
            VictoryMenuDebugRewards.Log("Give reward if chance [0..100] > random [0..99]");

        return new ActualMissionReward(possible, (_, item) => Roll(item));
    }

    static bool Roll(PossibleMissionReward.PossibleRewardItem item)
    {
        int roll = DropManager.Instance.RandomInt(0, 100, DropManager.RandomSeed.Common);
        if (VictoryMenuDebugRewards.IsEnabled)
            VictoryMenuDebugRewards.Log($"{item.Item.Id}, chance: {item.RealChance}, random: {roll}");

        return roll < item.RealChance;
    }

    /// <summary>Restores the items that were picked when the battle was won.</summary>
    public static ActualMissionReward Restore(PossibleMissionReward possible, ICollection<int> indices) =>
        new(possible, (index, _) => indices.Contains(index));

    /// <summary>Makes the items part of the pending reward, which the map gives after the battle.</summary>
    public void SaveItemIndicesToGiveAfterMission() =>
        MissionsStorage.Instance.ItemIndicesToGiveAfterMission = items.ConvertAll(it => it.Index);

    /// <summary>Marks the items as found, so that the mission doesn't offer them again.</summary>
    public void RegisterRewardItemsGiven(MissionData data)
    {
        foreach (var (index, _) in items)
            data.SetGivenRewardItem(index);
    }
}
