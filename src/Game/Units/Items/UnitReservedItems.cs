namespace Skelmoor;

/// <summary>The items reserved for the next level of the player's people: one for each of a unit's three stats.</summary>
public sealed class UnitReservedItems(ItemStorage itemStorage) : ReservedItems<CreatureType>(itemStorage, "UnitReservedItems")
{
    protected override bool ParseKey(string text, out CreatureType key) => CreatureTemplate.TryParseUnit(text, out key, warnIfFailed: true);

    protected override int GetSlotCount(CreatureType key) => UnitUpgradeManager.UpgradeSlotCount;

    /// <summary>Returns what the next level would add to each stat.</summary>
    public UnitUpgradeManager.BonusTotal GetReservedItemsBonusTotal(CreatureType unitId)
    {
        var total = new UnitUpgradeManager.BonusTotal();
        foreach (var item in GetItems(unitId).OfType<CollectableItem>())
            total.AddItemBonus(item);

        return total;
    }

    /// <summary>Returns a bonus that adds the same points to each of the unit's three stats.</summary>
    public static UnitUpgradeManager.BonusTotal GetBonus(CreatureType unitId, int itemsBonus)
    {
        var creature = UnitsManager.GetTemplate(unitId);
        var total = new UnitUpgradeManager.BonusTotal();
        for (int slot = 0; slot < UnitUpgradeManager.UpgradeSlotCount; slot++)
            total.SetValue(UnitUpgradeManager.GetUpgradeTypeForSlot(slot, creature), itemsBonus);

        return total;
    }
}
