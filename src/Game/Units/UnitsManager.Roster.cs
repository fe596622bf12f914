namespace Skelmoor;

/// <summary>The player's units, and the units whose cards have been seen.</summary>
public sealed partial class UnitsManager
{
    public const CreatureType StarterUnit = CreatureType.h_naked;

    readonly SortedSet<CreatureType> ownedUnits = [];
    readonly SortedSet<CreatureType> seenUnits = [];

    /// <summary>Raised when the player has received a unit.</summary>
    public event Action<CreatureType> UnitLockingChanged = delegate { };

    /// <summary>Raised when the player has seen a unit's card for the first time.</summary>
    public event Action<CreatureType> UnitShowedFirstTime = delegate { };

    public bool IsUnitOwned(CreatureType unitId) => ownedUnits.Contains(unitId);

    /// <summary>Whether the player can use the unit, even if it was never paid for.</summary>
    public bool IsHumanUnitAvailable(CreatureTemplate creature)
    {
        if (!IsHumanPersonOrItem(creature.UnitId))
            throw new ArgumentException("UnitsManager, unexpected unit: " + creature.UnitId);

        return !GetUnitUnlockInfo(creature).IsLocked;
    }

    public IEnumerable<CreatureTemplate> AvailableHumanPeople => CollectableHumanPeople.Where(IsHumanUnitAvailable);
    public IEnumerable<CreatureTemplate> AvailableHumanItems => HumanItems.Where(IsHumanUnitAvailable);

    /// <summary>All people and battle items that the player can use.</summary>
    public IEnumerable<CreatureTemplate> AvailableUnits => HumanUnits.Where(IsHumanUnitAvailable);

    public IEnumerable<CreatureTemplate> UnavailableUnits => HumanUnits.Where(unit => !IsHumanUnitAvailable(unit));
    public IEnumerable<CreatureTemplate> UnitsAvailableForPVP => AvailableHumanPeople.Where(unit => unit.AvailableInPVP);

    /// <summary>Gives the player a unit. Returns false without paying if he already has it.</summary>
    /// <param name="spendAction">pays for the unit</param>
    public bool SetUnitOwned(CreatureType unitId, Action? spendAction = null)
    {
        if (!IsHumanPersonOrItem(unitId) || GetCreature(unitId) == null)
        {
            Log.Warning("SetUnitBought, ignoring unknown unit: " + unitId);
            return false;
        }

        if (IsUnitOwned(unitId))
        {
            Log.Info($"Creature {unitId} is already owned");
            return false;
        }

        spendAction?.Invoke();
        ownedUnits.Add(unitId);
        seenUnits.Add(unitId);
        UnitLockingChanged(unitId);

        return true;
    }

    /// <summary>Marks the unit's card as seen.</summary>
    public void SetUnitShowed(CreatureType type)
    {
        if (seenUnits.Add(type))
            UnitShowedFirstTime(type);
    }

    /// <summary>Whether there is a way to get the unit now, and the player hasn't seen its card yet.</summary>
    public bool IsNewHumanUnit(CreatureType unitId)
    {
        if (!IsHumanPersonOrItem(unitId))
            throw new ArgumentException("IsNewHumanUnit: unit is NOT HumanPersonOrItem: " + unitId);

        return unitId != StarterUnit && !seenUnits.Contains(unitId) && CanGetLockedUnit(unitId);
    }

    /// <summary>Gives the player all units, for developers.</summary>
    public void UnlockAllUnits()
    {
        foreach (var unit in HumanUnits)
            SetUnitOwned(unit.UnitId);
    }

    /// <summary>Returns the level of a person or battle item; 0 for other units.</summary>
    public static int GetPersonOrItemLevel(CreatureType unitId)
    {
        if (IsCollectableHumanPerson(unitId))
            return UnitUpgradeManager.Instance.GetRecord(unitId)?.CurrentRank ?? 0;

        return IsHumanItem(unitId) ? BattleItemUpgradeManager.Instance.GetCurrentLevel(unitId) : 0;
    }

    public bool CanUpgradeHumanUnit(CreatureType unitId) => IsUnitOwned(unitId) && HasResourcesForUpgrade(unitId);

    static bool HasResourcesForUpgrade(CreatureType unitId) => IsCollectableHumanPerson(unitId)
        ? UnitUpgradeManager.Instance.HasResourcesForPersonUpgrade(unitId)
        : BattleItemUpgradeManager.Instance.HasResourcesForBattleItemUpgrade(unitId);

    public bool CanUpgradeAnyHumanPerson => AvailableHumanPeople.Any(unit => HasResourcesForUpgrade(unit.UnitId));
    public bool CanUpgradeAnyHumanItem => AvailableHumanItems.Any(unit => HasResourcesForUpgrade(unit.UnitId));
    public bool CanUpgradeAnyHumanUnit => CanUpgradeAnyHumanPerson || CanUpgradeAnyHumanItem;

    /// <summary>Whether the unit has levels bought with items, and the player's rank allows replacing these.</summary>
    public bool CanChangeUnitStats(CreatureType unitType)
    {
        if (!IsCollectableHumanPerson(unitType) || GetCreature(unitType) is not { } person)
            return false;

        bool buysLevels = person.UpgradeCategory != CreatureTemplate.CreatureUpgradeCategory.Golden;
        bool isUnlocked = RankStorage.Instance.PlayerLevel >= WebConfigParams.Instance.RankToUnlockUnitReset;
        return buysLevels && isUnlocked && GetPersonOrItemLevel(unitType) > 0;
    }

    public bool CanResetAnyHumanPersonStats => CollectableHumanPeople.Any(unit => CanChangeUnitStats(unit.UnitId));
}
