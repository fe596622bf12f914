using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor.Workbench;

/// <summary>
/// Counts the items needed for levels, by stat: how many there are, and how often only they were missing. If one kind runs out while
/// another piles up, the rewards give the wrong kinds.
/// </summary>
sealed class Supplies
{
    /// <summary>Headings for <see cref="ToString"/>: items owned, and percentage of battles after which only they were missing.</summary>
    public const string Titles = "health  melee   ranged  luck";

    const int MaxWaitPercent = 25;
    const int MaxItems = 25;

    static readonly Stat[] stats = [Stat.Health, Stat.Melee, Stat.Ranged, Stat.Fortune];

    readonly Dictionary<Stat, int> waits = [];
    readonly HashSet<Stat> missingStats = [];
    int battles;

    static int CountItems(Stat stat) =>
        ItemStorage.Instance.AvailableInventory.Where(it => it.Item.GetValue(stat) != 0).Sum(it => it.Count);

    public void BeginStage()
    {
        waits.Clear();
        battles = 0;
    }

    /// <summary>Records that a unit can't level up because these items are missing.</summary>
    public void RecordMissing(IEnumerable<Stat> missing) => missingStats.UnionWith(missing);

    /// <summary>Counts a battle, and one wait for each kind of item recorded as missing since the last battle.</summary>
    public void RecordBattle()
    {
        battles++;
        foreach (var stat in missingStats)
            waits[stat] = waits.GetValueOrDefault(stat) + 1;

        missingStats.Clear();
    }

    int GetWaitPercent(Stat stat) => 100 * waits.GetValueOrDefault(stat) / Math.Max(1, battles);

    /// <summary>Returns which kind of item runs out while another piles up; null if none does. A lack of all kinds goes unseen.</summary>
    public string? FindFault()
    {
        var scarceStat = stats.MaxBy(GetWaitPercent);
        var plentifulStat = stats.MaxBy(CountItems);
        if (GetWaitPercent(scarceStat) <= MaxWaitPercent || CountItems(plentifulStat) <= MaxItems)
            return null;

        return $"{scarceStat} ran out after {GetWaitPercent(scarceStat)} % of the battles,"
            + $" while {CountItems(plentifulStat)} items for {plentifulStat} were unused";
    }

    public override string ToString() => string.Join(' ', stats.Select(it => $"{CountItems(it),3}/{GetWaitPercent(it),2}%"));
}
