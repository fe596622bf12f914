namespace Skelmoor;

/// <summary>One level of the bus.</summary>
/// <param name="Durability">the bus's health in battle, without parts</param>
/// <param name="Damage">damage of one shot from the hatch</param>
/// <param name="UpgradeCost">the price of this level</param>
/// <param name="UnlockedSlots">the slots unlocked by this level</param>
public sealed record BusCharacteristics(int Durability, int Damage, QuestReward UpgradeCost, string[] UnlockedSlots);

/// <summary>The costs and benefits of the bus's levels.</summary>
public sealed class BusCharacteristicsStorage : CommonReader
{
    const string RowPrefix = "BusUpgrade_";

    /// <summary>The levels from 1, without gaps.</summary>
    readonly List<BusCharacteristics> levels = [];

    public static BusCharacteristicsStorage Instance { get; } = new();

    public bool IsLoaded => levels.Count > 0;

    BusCharacteristicsStorage() : base(RowPrefix) { }

    public override void ClearLoadedItems() => levels.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (_, row) in GetValuesByIncrement(dict, BusManager.StartLevel))
        {
            // A level must never make the bus worse.
            var before = levels.LastOrDefault();
            levels.Add(new BusCharacteristics(
                row.GetInt("durability", min: before?.Durability ?? 1, max: 10_000),
                row.GetInt("damage", min: before?.Damage ?? 0), row.GetReward("upgradeCost2", kind: TextKinds.Price),
                row.GetParsed("SlotAdded", ParseSlots, defaultValue: "", kind: "list of slots") ?? []));
        }

        CheckSlots(dict);

        int maxLevel = WebConfigParams.Instance.MaxBusLevel;
        if (levels.Count < maxLevel)
        {
            dict.ReportFault(RowPrefix + (levels.Count + 1), "BusUpgrade levels length must not be less than " + maxLevel);
            dict.ReportFault("param_MaxBusLevel", $"the bus has {levels.Count} levels", isFatal: false);
        }
        else if (levels.Count > maxLevel)
        {
            dict.ReportFault(
                RowPrefix + levels.Count, $"BusUpgrade has {levels.Count} levels, but maximum bus level is {maxLevel}", isFatal: false);
        }

        return true;
    }

    void CheckSlots(ConfigValues dict)
    {
        var unlockedSlots = new HashSet<string>();
        for (int i = 0; i < levels.Count; i++)
        {
            foreach (string duplicateSlot in levels[i].UnlockedSlots.Where(slot => !unlockedSlots.Add(slot)))
                dict.ReportFault($"{RowPrefix}{BusManager.StartLevel + i}", $"duplicate slot {duplicateSlot}", isFatal: false);
        }

        foreach (string missingSlot in BusManager.Instance.Slots.Keys.Except(unlockedSlots))
            dict.ReportFault($"{RowPrefix}{BusManager.StartLevel}", $"no level unlocks the slot {missingSlot}", isFatal: false);
    }

    static string[] ParseSlots(string text)
    {
        string[] ids = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // throws if there is no such slot
        foreach (string id in ids)
            BusManager.Instance.GetSlot(id);

        return ids;
    }

    public BusCharacteristics GetCharacteristics(int level) =>
        levels.ElementAtOrDefault(level - BusManager.StartLevel)
        ?? throw new ArgumentException("Not found bus characteristics for level: " + level);
}
