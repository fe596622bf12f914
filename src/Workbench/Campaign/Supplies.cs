using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor.Workbench;

/// <summary>
/// Counts the items needed for levels, by stat: how many there are, and how often only they were missing. If one kind runs out while
/// another piles up, the rewards give the wrong kinds.
/// </summary>
sealed class Supplies
{
    public const string Titles = "health  blows  bullets  luck";

    const int MostPercentWaited = 25;
    const int MostItems = 25;

    static readonly Stat[] stats = [Stat.Health, Stat.Melee, Stat.Ranged, Stat.Fortune];

    readonly Dictionary<Stat, int> waits = [];
    readonly HashSet<Stat> lacking = [];
    int battles;

    static int CountOf(Stat stat) =>
        ItemStorage.Instance.AvailableInventory.Where(it => it.Item.GetValue(stat) != 0).Sum(static it => it.Count);

    public void BeginStage()
    {
        waits.Clear();
        battles = 0;
    }

    /// <summary>Notes that a unit can't level up because these items are missing.</summary>
    public void NoteLack(IEnumerable<Stat> missing) => lacking.UnionWith(missing);

    /// <summary>Counts a battle, and one wait for each kind of item noted as missing since the last battle.</summary>
    public void NoteBattle()
    {
        battles++;
        foreach (var stat in lacking)
            waits[stat] = waits.GetValueOrDefault(stat) + 1;
        lacking.Clear();
    }

    int PercentWaited(Stat stat) => 100 * waits.GetValueOrDefault(stat) / Math.Max(1, battles);

    /// <summary>Returns which kind of item runs out while another piles up; null if none does.</summary>
    public string? FindFault()
    {
        var scarce = stats.MaxBy(PercentWaited);
        var plenty = stats.MaxBy(CountOf);
        if (PercentWaited(scarce) <= MostPercentWaited || CountOf(plenty) <= MostItems)
            return null;
        return $"{scarce} ran out after {PercentWaited(scarce)} % of his battles, while {CountOf(plenty)} items for {plenty} lay about";
    }

    public override string ToString() => string.Join(' ', stats.Select(it => $"{CountOf(it),3}/{PercentWaited(it),2}%"));
}
