namespace Skelmoor;

/// <summary>
/// The items that a mission may bring, in the order of its row. Each is found once, and leaves its place empty: finds are saved by place.
/// </summary>
public sealed class PossibleMissionReward
{
    /// <summary>Percent that each earlier win adds to every chance.</summary>
    const int ChancePerWin = 10;

    /// <param name="RealChance">percent, with what earlier wins have added</param>
    /// <param name="ConfigChance">percent at the first win</param>
    public sealed record PossibleRewardItem(CollectableItem Item, int RealChance, int ConfigChance);

    /// <summary>The items by their places; null where the item was found, or isn't known.</summary>
    public IReadOnlyList<PossibleRewardItem?> Items { get; }

    /// <param name="items">entries of an id and a chance</param>
    /// <param name="found">places of the items that the player has found</param>
    public PossibleMissionReward(string items, int wins, IReadOnlyCollection<int> found)
    {
        string[] entries = items.Split(';', StringSplitOptions.RemoveEmptyEntries);
        Items = [.. entries.Select((entry, i) => found.Contains(i) ? null : Read(entry, wins))];
    }

    static PossibleRewardItem? Read(string entry, int wins)
    {
        string[] words = entry.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        int chance = ContentNumber.Whole(words[1]);
        return Belongings.Instance.FindItem(words[0]) is { } item
            ? new PossibleRewardItem(item, IncreaseChanceByWins(chance, wins), chance)
            : null;
    }

    public static int IncreaseChanceByWins(int chance, int wins) =>
        (int)Math.Min(Math.Clamp(chance, 0, 100) + (long)ChancePerWin * wins, 100);
}

/// <summary>The items that one win really brings.</summary>
public sealed class ActualMissionReward
{
    readonly List<(int Place, CollectableItem Item)> items = [];

    ActualMissionReward(PossibleMissionReward possible, Func<int, PossibleMissionReward.PossibleRewardItem, bool> isGiven)
    {
        foreach (var (place, item) in possible.Items.Index())
        {
            if (item != null && isGiven(place, item))
                items.Add((place, item.Item));
        }
    }

    /// <summary>The items' places in the mission's row.</summary>
    public IEnumerable<int> Indices => items.Select(static it => it.Place);

    public QuestReward Reward
    {
        get
        {
            var reward = new QuestReward();
            foreach (var (item, count) in items.CountBy(static it => it.Item))
                reward.Items[item] = count;
            return reward;
        }
    }

    /// <summary>Draws each item by its chance.</summary>
    public static ActualMissionReward Draw(PossibleMissionReward possible)
    {
        VictoryMenuDebugRewards.Clear();
        if (VictoryMenuDebugRewards.IsWanted)
            VictoryMenuDebugRewards.Log("Give reward if chance [0..100] > random [0..99]");
        return new ActualMissionReward(possible, static (_, item) => Roll(item));
    }

    static bool Roll(PossibleMissionReward.PossibleRewardItem item)
    {
        int rolled = DropManager.Instance.RandomInt(0, 100, DropManager.RandomSeed.Common);
        if (VictoryMenuDebugRewards.IsWanted)
            VictoryMenuDebugRewards.Log($"{item.Item.Id}, chance: {item.RealChance}, random: {rolled}");
        return rolled < item.RealChance;
    }

    /// <summary>Returns what was drawn when the battle was won.</summary>
    public static ActualMissionReward Restore(PossibleMissionReward possible, ICollection<int> indices) =>
        new(possible, (place, _) => indices.Contains(place));
}
