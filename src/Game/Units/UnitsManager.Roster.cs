namespace Skelmoor;

/// <summary>Whom the player has, and whom he has been shown.</summary>
public sealed partial class UnitsManager
{
    public const CreatureType FirstPassenger = CreatureType.h_naked;

    readonly SortedSet<CreatureType> owned = [];
    readonly SortedSet<CreatureType> showed = [];

    /// <summary>Somebody got on, or could now.</summary>
    public event Action<CreatureType> UnitLockingChanged = delegate { };

    public event Action<CreatureType> UnitShowedFirstTime = delegate { };

    public bool IsUnitOwned(CreatureType unitId) => owned.Contains(unitId);

    /// <summary>Whom the player may hire, whether he ever paid for him or not.</summary>
    public bool IsHumanUnitAvailable(CreatureTemplate creature) =>
        IsHumanPersonOrItem(creature.UnitId)
            ? !GetUnitUnlockInfo(creature).IsLocked
            : throw new ArgumentException("UnitsManager, unexpected unit: " + creature.UnitId);

    public IEnumerable<CreatureTemplate> AvailableHumanPeople => CollectableHumanPeople.Where(IsHumanUnitAvailable);
    public IEnumerable<CreatureTemplate> AvailableHumanItems => HumanItems.Where(IsHumanUnitAvailable);
    public IEnumerable<CreatureTemplate> AvailableUnits => HumanUnits.Where(IsHumanUnitAvailable);
    public IEnumerable<CreatureTemplate> UnavailableUnits => HumanUnits.Where(unit => !IsHumanUnitAvailable(unit));
    public IEnumerable<CreatureTemplate> UnitsAvailableForPVP => AvailableHumanPeople.Where(static unit => unit.AvailableInPVP);

    /// <summary>Somebody gets on. False if he is here already; then nothing is paid.</summary>
    /// <param name="spendAction">pays for him</param>
    public bool SetUnitOwned(CreatureType unitId, Action? spendAction = null)
    {
        if (!IsHumanPersonOrItem(unitId) || GetCreature(unitId) == null)
        {
            Log.Warning("SetUnitBought, ignoring unknown unit: " + unitId);
            return false;
        }
        if (IsUnitOwned(unitId))
        {
            Log.Line($"Creature {unitId} is already owned");
            return false;
        }
        spendAction?.Invoke();
        owned.Add(unitId);
        showed.Add(unitId);
        UnitLockingChanged(unitId);
        return true;
    }

    /// <summary>The player has seen his card.</summary>
    public void SetUnitShowed(CreatureType type)
    {
        if (showed.Add(type))
            UnitShowedFirstTime(type);
    }

    /// <summary>The player could have him now, and hasn't seen his card yet.</summary>
    public bool IsNewHumanUnit(CreatureType unitId) =>
        IsHumanPersonOrItem(unitId)
            ? unitId != FirstPassenger && !showed.Contains(unitId) && CanGetLockedUnit(unitId)
            : throw new ArgumentException("IsNewHumanUnit: unit is NOT HumanPersonOrItem: " + unitId);

    /// <summary>For developers.</summary>
    public void UnlockAllUnits()
    {
        foreach (var unit in HumanUnits)
            SetUnitOwned(unit.UnitId);
    }

    // levels

    /// <summary>Of people and things; 0 for anybody else.</summary>
    public static int GetPersonOrItemLevel(CreatureType unitId) =>
        IsCollectableHumanPerson(unitId) ? UnitUpgradeManager.Instance.GetRecord(unitId)?.CurrentRank ?? 0
        : IsHumanItem(unitId) ? BattleItemUpgradeManager.Instance.GetCurrentLevel(unitId)
        : 0;

    public bool CanUpgradeHumanUnit(CreatureType unitId) => IsUnitOwned(unitId) && HasResourcesForUpgrade(unitId);

    static bool HasResourcesForUpgrade(CreatureType unitId) => IsCollectableHumanPerson(unitId)
        ? UnitUpgradeManager.Instance.HasResourcesForPersonUpgrade(unitId)
        : BattleItemUpgradeManager.Instance.HasResourcesForBattleItemUpgrade(unitId);

    public bool CanUpgradeAnyHumanPerson => AvailableHumanPeople.Any(static unit => HasResourcesForUpgrade(unit.UnitId));
    public bool CanUpgradeAnyHumanItem => AvailableHumanItems.Any(static unit => HasResourcesForUpgrade(unit.UnitId));
    public bool CanUpgradeAnyHumanUnit => CanUpgradeAnyHumanPerson || CanUpgradeAnyHumanItem;

    /// <summary>His levels can be given other items.</summary>
    public bool CanChangeUnitStats(CreatureType unitType) =>
        IsCollectableHumanPerson(unitType)
        && GetCreature(unitType) is { UpgradeCategory: not CreatureTemplate.CreatureUpgradeCategory.Golden }
        && RankStorage.Instance.PlayerLevel >= WebConfigParams.Instance.RankToUnlockUnitReset
        && GetPersonOrItemLevel(unitType) > 0;

    public bool CanResetAnyHumanPersonStats => CollectableHumanPeople.Any(unit => CanChangeUnitStats(unit.UnitId));
}
