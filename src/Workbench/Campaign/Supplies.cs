using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor.Workbench;

/// <summary>
/// The items with which people rise, by the stat that they are for: how many there are, and how often a level had to wait for them alone. A
/// kind that runs out while another piles up means that the rewards bring the wrong kinds.
/// </summary>
sealed class Supplies
{
    public const string Titles = "health  blows  bullets  luck";

    /// <summary>Percent of the battles after which one kind of item may be lacking.</summary>
    const int MostWaits = 25;

    /// <summary>Items of another kind that may lie about meanwhile.</summary>
    const int Pile = 25;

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

    /// <summary>Notes that a unit can't rise a level because these items are missing.</summary>
    public void NoteLack(IEnumerable<Stat> missing) => lacking.UnionWith(missing);

    /// <summary>Counts a battle, and one wait for each kind of item that was noted as lacking since the last battle.</summary>
    public void NoteBattle()
    {
        battles++;
        foreach (var stat in lacking)
            waits[stat] = waits.GetValueOrDefault(stat) + 1;
        lacking.Clear();
    }

    int PercentWaited(Stat stat) => 100 * waits.GetValueOrDefault(stat) / Math.Max(1, battles);

    /// <summary>Says which kind of item runs out while another piles up; null if none does.</summary>
    public string? FindFault()
    {
        Stat scarce = stats.MaxBy(PercentWaited), plenty = stats.MaxBy(CountOf);
        return PercentWaited(scarce) > MostWaits && CountOf(plenty) > Pile
            ? $"{scarce} ran out after {PercentWaited(scarce)} % of his battles, while {CountOf(plenty)} items for {plenty} lay about"
            : null;
    }

    public override string ToString() => string.Join(' ', stats.Select(it => $"{CountOf(it),3}/{PercentWaited(it),2}%"));
}
