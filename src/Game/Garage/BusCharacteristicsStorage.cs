namespace Skelmoor;

/// <summary>One level of the bus.</summary>
/// <param name="Durability">its health in battle, without its parts</param>
/// <param name="Damage">of one shot from the hatch</param>
/// <param name="UpgradeCost">of reaching this level from the one below</param>
/// <param name="UnlockedSlots">that this level opens</param>
public sealed record BusCharacteristics(int Durability, int Damage, QuestReward UpgradeCost, string[] UnlockedSlots);

/// <summary>What the levels of the bus cost and bring.</summary>
public sealed class BusCharacteristicsStorage : CommonReader
{
    const string RowPrefix = "BusUpgrade_";

    /// <summary>From level 1 without gaps.</summary>
    readonly List<BusCharacteristics> levels = [];

    public static BusCharacteristicsStorage Instance { get; } = new();

    public bool IsLoaded => levels.Count > 0;

    BusCharacteristicsStorage() : base(RowPrefix) { }

    public override void ClearLoadedItems() => levels.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (_, row) in GetValuesByIncrement(dict, BusManager.StartLevel))
        {
            // A level that makes the bus worse would be a trap.
            var before = levels.LastOrDefault();
            levels.Add(new BusCharacteristics(
                row.Whole("durability", min: before?.Durability ?? 1), row.Whole("damage", min: before?.Damage ?? 0), row.Reward("upgradeCost2"),
                row.Parsed("SlotAdded", ParseSlots, "", "list of slots") ?? []));
        }
        int expected = WebConfigParams.Instance.MaxBusLevel;
        if (levels.Count < expected)
            dict.Note(RowPrefix + (levels.Count + 1), "BusUpgrade levels length must not be less than " + expected);
        else if (levels.Count > expected)
            dict.Note(RowPrefix + levels.Count, $"BusUpgrade has {levels.Count} levels, but maximum bus level is {expected}", isFatal: false);
        return true;
    }

    static string[] ParseSlots(string text)
    {
        string[] ids = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        foreach (string id in ids)
            BusManager.Instance.GetSlot(id);
        return ids;
    }

    public BusCharacteristics GetCharacteristics(int level) =>
        levels.ElementAtOrDefault(level - BusManager.StartLevel)
        ?? throw new ArgumentException("Not found bus characteristics for level: " + level);
}
