namespace Skelmoor;

/// <summary>Maps units to their sets. The set of a unit can depend on its skin.</summary>
public sealed class UnitSetManager : CommonReader
{
    readonly Dictionary<string, UnitSet> stringToUnitSet = [];
    readonly OrderedDictionary<SkinnedCreature, UnitSet> unitSetMap = [];

    public static UnitSetManager Instance { get; } = new();

    public UnitSetManager() : base("UnitSet_") { }

    public override void ClearLoadedItems()
    {
        stringToUnitSet.Clear();
        unitSetMap.Clear();
    }

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var (number, row) in GetValuesByIncrement(dict, startValue: 1))
        {
            var set = (UnitSet)number;
            string name = row.GetString("Name");
            if (!stringToUnitSet.TryAdd(name, set))
                row.ReportFault("Name", $"duplicate name {name}");

            foreach (var unit in row.GetParsed("Units", ParseUnits, kind: "list \"h_cop; h_cop#1\"") ?? [])
            {
                if (!unitSetMap.TryAdd(unit, set))
                    row.ReportFault("Units",
                        $"UnitSetManager.LoadItems: Set {set} contains {unit.CreatureType}#{unit.Skin} "
                        + $"from another set ({unitSetMap[unit]})");
            }
        }

        return true;
    }

    static List<SkinnedCreature> ParseUnits(string text)
    {
        var units = text.Split("; ", StringSplitOptions.RemoveEmptyEntries).Select(SkinnedCreature.Parse).ToList();
        return units.Exists(unit => unit.IsNone) ? throw new FormatException("it contains an unknown unit") : units;
    }

    public UnitSet ParseUnitSet(string token) =>
        stringToUnitSet.TryGetValue(token, out var set) ? set : throw new FormatException("ParseUnitSet failed. Token: " + token);

    /// <summary>Returns the set of a unit in this skin, or None.</summary>
    public UnitSet GetUnitSet(SkinnedCreature unit) => unitSetMap.GetValueOrDefault(unit);

    /// <summary>Returns the set of a unit in its current skin.</summary>
    public UnitSet GetUnitSet(CreatureType unit) => GetUnitSet(new SkinnedCreature(unit, UnitSkinsManager.Instance.GetCurrentSkin(unit)));

    public bool IsUnitFromSet(UnitSet set, SkinnedCreature unit) => GetUnitSet(unit) == set;

    public int CountUnits(UnitSet set, IEnumerable<SkinnedCreature> deck) => deck.Count(unit => IsUnitFromSet(set, unit));

    public IEnumerable<SkinnedCreature> GetUnits(UnitSet set) => unitSetMap.Where(it => it.Value == set).Select(it => it.Key);
}
