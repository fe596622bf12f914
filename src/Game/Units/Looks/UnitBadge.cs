namespace Skelmoor;

/// <summary>Determines the level badge of the player's units.</summary>
public static class UnitBadge
{
    /// <summary>Returns the badge of a unit. A purchased special power shows even on golden people.</summary>
    public static LevelBadge.BadgeKind GetKind(CreatureType unit)
    {
        if (SpecialPowerManager.Instance.IsSpecialPowerAvailableAndBought(unit))
            return LevelBadge.BadgeKind.Special;

        return IsGolden(unit) ? LevelBadge.BadgeKind.Golden : LevelBadge.BadgeKind.Plain;
    }

    /// <summary>Whether this is a person who gains levels with the bus.</summary>
    public static bool IsGolden(CreatureType unit) =>
        UnitsManager.Instance.GetUpgradeCategory(unit) == CreatureTemplate.CreatureUpgradeCategory.Golden;
}
