namespace Skelmoor;

/// <summary>Determines the level badge of the player's units.</summary>
public static class UnitBadge
{
    /// <summary>Returns the badge of a unit. A purchased special power shows even on golden people.</summary>
    public static LevelBadge.Look GetLook(CreatureType unit)
    {
        if (SpecialPowerManager.Instance.IsSpecialPowerAvailableAndBought(unit))
            return LevelBadge.Look.Special;
        return IsGolden(unit) ? LevelBadge.Look.Golden : LevelBadge.Look.Plain;
    }

    /// <summary>Whether this is a person who gains levels with the bus.</summary>
    public static bool IsGolden(CreatureType unit) =>
        UnitsManager.Instance.GetUpgradeCategory(unit) == CreatureTemplate.CreatureUpgradeCategory.Golden;
}
