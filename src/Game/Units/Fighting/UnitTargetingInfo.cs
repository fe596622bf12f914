namespace Skelmoor;

/// <summary>How far ahead a unit sees, and which targets it prefers.</summary>
public sealed record UnitTargetingInfo(int VisRadius, IReadOnlyList<CreatureType> PriorityTargets)
{
    public static readonly UnitTargetingInfo Empty = new(0, []);

    /// <summary>The unit marches on the barricade or the bus.</summary>
    public bool IsEnemyBaseAttacker { get; } = PriorityTargets.Any(UnitsManager.IsBase);

    /// <summary>Without a radius the unit sees nothing ahead.</summary>
    public static UnitTargetingInfo Read(ConfigValues row)
    {
        if (!row.Has("visRadius"))
            return Empty;
        var targets = row.Parsed("priorityTargets", static text => text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(EnumNames.Parse<CreatureType>).ToArray(), "", "list of creatures");
        return new UnitTargetingInfo(row.Whole("visRadius", min: 0), targets ?? []);
    }
}
