namespace Skelmoor;

/// <summary>What people and things cost one side right now. Prices begin as their templates have them and may change in a battle.</summary>
public sealed class BattleHireCostManager
{
    readonly Dictionary<CreatureType, MutableCreatureCost> costs = [];

    /// <summary>Returns the current price. All callers get the same object and see its changes.</summary>
    public MutableCreatureCost GetCost(CreatureType creatureType)
    {
        if (costs.TryGetValue(creatureType, out var cost))
            return cost;
        var usual = UnitsManager.Instance.GetTemplateUnitCost(creatureType);
        return costs[creatureType] = new MutableCreatureCost(usual.Resource, usual.Amount);
    }
}
