namespace Skelmoor;

/// <summary>What kinds of people can do that others can't.</summary>
public static class UnitAbilitiesManager
{
    public static bool HasShield(CreatureTemplate unit) => unit.MaxShield > 0 && UnitsManager.IsCollectableHumanPerson(unit.UnitId);

    /// <summary>Ready when the battle begins.</summary>
    public static bool HasHeadStart(CreatureTemplate unit) => unit.UnitId == CreatureType.h_agent;

    /// <summary>Wakes nobody when he gets off.</summary>
    public static bool IsSilent(CreatureTemplate unit) => unit.UnitId == CreatureType.h_agent;
}
