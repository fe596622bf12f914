namespace Skelmoor;

/// <summary>How far ahead a unit sees, and which targets it prefers.</summary>
public sealed record UnitTargetingInfo(int VisRadius, IReadOnlyList<CreatureType> PriorityTargets)
{
    public static readonly UnitTargetingInfo Empty = new(0, []);

    /// <summary>Whether the unit targets the barricade or the bus.</summary>
    public bool IsEnemyBaseAttacker { get; } = PriorityTargets.Any(UnitsManager.IsBase);

    /// <summary>Reads a unit's row. Without a radius, the unit sees nothing, and its priority targets are ignored.</summary>
    public static UnitTargetingInfo Read(ConfigValues row)
    {
        if (!row.Has("visRadius"))
            return Empty;

        var targets = row.GetParsed("priorityTargets", ParseTargets, defaultValue: "", kind: "list of creatures");
        return new UnitTargetingInfo(row.GetInt("visRadius", min: 0), targets ?? []);
    }

    static CreatureType[] ParseTargets(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(EnumUtils.Parse<CreatureType>)];
}
