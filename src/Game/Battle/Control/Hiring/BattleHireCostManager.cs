namespace Skelmoor;

/// <summary>What people and things cost one side right now. Prices begin as their templates have them and may change in a battle.</summary>
public sealed class BattleHireCostManager
{
    /// <param name="sender">who changed it</param>
    public delegate void CostChanged(CreatureType unit, CreatureCost old, object? sender);

    readonly Dictionary<CreatureType, CreatureCost> costs = [];

    public event CostChanged Changed = delegate { };

    public CreatureCost GetCost(CreatureType creatureType)
    {
        if (!costs.TryGetValue(creatureType, out var cost))
            costs[creatureType] = cost = UnitsManager.Instance.GetTemplateUnitCost(creatureType);
        return cost;
    }

    public void ChangeCost(CreatureType creatureType, int newValue, object? sender)
    {
        var old = GetCost(creatureType);
        costs[creatureType] = new CreatureCost(old.Resource, newValue);
        Changed(creatureType, old, sender);
    }
}
