namespace Skelmoor.Services;

/// <summary>
/// Finds the unit that would help a crew most against a certain rival, and the one that it should replace. "./workbench strength told"
/// compares this advice with real fights.
/// </summary>
public static class CrewAdvice
{
    /// <param name="ReplacedUnit">null if there is enough water to add a unit</param>
    public sealed record Change(GridUnit Newcomer, GridUnit? ReplacedUnit);

    const int MeleeColumn = 3, ShooterColumn = 0;

    /// <summary>Returns the most helpful change; null if none helps.</summary>
    /// <param name="others">units that could join the crew</param>
    public static Change? Find(GridDeck own, GridDeck rival, IEnumerable<GridUnit> others, Roster roster)
    {
        var best = All(own, others, roster).MaxBy(GetChance);
        return best != null && GetChance(best) > Strength.Fitted.GetWinChance(own, rival, roster) ? best : null;

        double GetChance(Change change) => Strength.Fitted.GetWinChance(Apply(own, change, roster), rival, roster);
    }

    /// <summary>Returns every affordable way to add one unit, with or without replacing another.</summary>
    public static IEnumerable<Change> All(GridDeck own, IEnumerable<GridUnit> others, Roster roster)
    {
        var crew = own.GetUnits();
        int water = roster.Water - crew.Sum(GetCost);
        var newcomers = others.Where(it => Array.TrueForAll(crew, member => member.Type != it.Type));
        return newcomers.SelectMany(GetChanges);

        // Null means that nobody leaves.
        IEnumerable<Change> GetChanges(GridUnit newcomer) =>
            crew.Append(null).Where(replaced => GetCost(newcomer) <= water + GetCost(replaced))
                .Select(replaced => new Change(newcomer, replaced));

        int GetCost(GridUnit? unit)
        {
            var person = unit == null ? null : roster.Find(unit.Type);
            return person?.Cost ?? 0;
        }
    }

    /// <summary>Returns the deck after the change. The new unit gets the free cell closest to its proper column.</summary>
    public static GridDeck Apply(GridDeck own, Change change, Roster roster)
    {
        GridUnit[] remaining = [.. own.GetUnits().Where(it => it != change.ReplacedUnit)];
        int targetColumn = roster.Find(change.Newcomer.Type) is { IsMelee: true } ? MeleeColumn : ShooterColumn;
        int cell = Enumerable.Range(0, GridDeck.Cells).Except(remaining.Select(it => it.Cell))
            .MinBy(it => Math.Abs(it % GridDeck.Columns - targetColumn));
        return GridDeck.From([.. remaining, change.Newcomer with { Cell = cell }]);
    }
}
