namespace Skelmoor;

/// <summary>Tracks all loot on the road.</summary>
public sealed class LootRegister
{
    readonly Dictionary<BattleLoot.InBattleItemType, List<FxLoot>> loot = [];

    public void RegisterLoot(BattleLoot.InBattleItemType type, FxLoot pickup)
    {
        if (!loot.TryGetValue(type, out var pickups))
        {
            pickups = [];
            loot[type] = pickups;
        }

        pickups.Add(pickup);
    }

    public void UnregisterLoot(BattleLoot.InBattleItemType type, FxLoot pickup)
    {
        if (!loot.TryGetValue(type, out var pickups))
            throw new KeyNotFoundException($"Loot {pickup} of type {type} was not found in Loot Registry");

        pickups.Remove(pickup);
    }

    public void Collect(BattleLoot.InBattleItemType type)
    {
        foreach (var pickup in loot.GetValueOrDefault(type)?.ToArray() ?? [])
            pickup.Collect(instant: false);
    }

    /// <summary>The water and rage on the road. They are lost if nobody picks them up.</summary>
    public IEnumerable<FxLoot> WaterAndRage =>
        loot.Where(kind => BattleLoot.IsCurrencyForHiring(kind.Key)).SelectMany(kind => kind.Value);

    /// <summary>
    /// The loot that the player should tap next, if any: water and rage first, because they can be lost, and the oldest of each type.
    /// Skips water and rage that would overflow the player's tank.
    /// </summary>
    public FxLoot? Next => loot
        .OrderByDescending(kind => BattleLoot.IsCurrencyForHiring(kind.Key))
        .SelectMany(kind => kind.Value)
        .FirstOrDefault(pickup => pickup is { IsCollected: false, Overflows: false });

    public void CollectNext() => Next?.Collect(instant: false);

    /// <param name="instant">whether the loot disappears at once, without numbers</param>
    public void CollectAll(bool instant)
    {
        foreach (var pickup in loot.Values.SelectMany(it => it).ToArray())
            pickup.Collect(instant);
    }
}
