namespace Skelmoor;

/// <summary>
/// The current prices of people and items for one side. They start at their templates' values and may change during a battle.
/// </summary>
public sealed class BattleHireCostManager
{
    readonly Dictionary<CreatureType, MutableCreatureCost> costs = [];

    /// <summary>Returns the current price. All callers share one object and see its changes.</summary>
    public MutableCreatureCost GetCost(CreatureType creatureType)
    {
        if (costs.TryGetValue(creatureType, out var cost))
            return cost;

        var defaultCost = UnitsManager.Instance.GetTemplateUnitCost(creatureType);
        cost = new MutableCreatureCost(defaultCost.Resource, defaultCost.Amount);
        costs[creatureType] = cost;
        return cost;
    }
}
