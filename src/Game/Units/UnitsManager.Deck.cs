namespace Skelmoor;

/// <summary>The six units that the player takes into battle.</summary>
public sealed partial class UnitsManager
{
    public const int MaxUnitsForBattle = 6;

    readonly List<CreatureType> unitsSelectedForBattle = [];

    bool wasAnyBattleUnitRageable;

    /// <summary>
    /// All that the player has, as long as these are no more than six. From the seventh on the player chooses; without six it begins anew.
    /// </summary>
    public IReadOnlyList<CreatureType> UnitsSelectedForBattle
    {
        get
        {
            var available = AvailableUnits.Select(static unit => unit.UnitId).ToList();
            if (available.Count <= MaxUnitsForBattle || unitsSelectedForBattle.Count != MaxUnitsForBattle)
                SelectForBattle(available);
            return unitsSelectedForBattle;
        }
    }

    public IEnumerable<SkinnedCreature> SkinnedUnitsSelectedForBattle =>
        UnitsSelectedForBattle.Select(static unit => new SkinnedCreature(unit, UnitSkinsManager.Instance.GetCurrentSkin(unit)));

    /// <summary>A skin is mostly only a look; then it leaves the weapon as it is, and this is none.</summary>
    public static Weapon.WeaponType? WeaponOfSkin(SkinnedCreature unit) =>
        NatureOf(unit.CreatureType).SkinWeapon is { } special && special.Skin == unit.Skin ? special.Weapon : null;

    /// <summary>The player has at some time had a unit in the deck that costs rage.</summary>
    public bool WasAnyBattleUnitRageable => wasAnyBattleUnitRageable = wasAnyBattleUnitRageable || IsAnyBattleUnitRageable();

    public bool IsAnyBattleUnitRageable() => UnitsSelectedForBattle.Any(IsForRage);

    void SelectForBattle(IEnumerable<CreatureType> units)
    {
        CreatureType[] selected = [.. units.Distinct().Take(MaxUnitsForBattle)];
        unitsSelectedForBattle.Clear();
        unitsSelectedForBattle.AddRange(selected);
    }

    public void ReplaceUnitSelectedForBattle(CreatureType unitToUse, CreatureType unitToRemove) =>
        SelectForBattle(UnitsSelectedForBattle.Select(unit => unit == unitToRemove ? unitToUse : unit));

    /// <summary>
    /// Only hands break a barricade: with items alone a battle might never end. And whoever costs rage can't be the first on the road, for
    /// it comes only from those who fall there.
    /// </summary>
    public bool WouldLeaveNobodyForWater(CreatureType unitToUse, CreatureType unitToRemove) =>
        IsForRage(unitToUse) && UnitsSelectedForBattle.All(unit => unit == unitToRemove || IsForRage(unit));

    bool IsForRage(CreatureType unit) => GetTemplateUnitCost(unit).Rage > 0;

    /// <summary>The deck is full, and the unit isn't in it.</summary>
    public bool CanUnitReplaceSomeone(CreatureType unitId) =>
        UnitsSelectedForBattle.Count == MaxUnitsForBattle && !UnitsSelectedForBattle.Contains(unitId);

    // the rest of the people, beside the deck

    public IEnumerable<CreatureType> GetAvailableUnselectedUnits() => InOrder(AvailableUnits).Except(UnitsSelectedForBattle);

    /// <summary>Those that could be hired now. Units that stars bring come first, the nearest before all others.</summary>
    public IEnumerable<CreatureType> GetLockedUnitsAvailableToHire() =>
        UnavailableUnits.Where(CanGetLockedUnit)
            .OrderBy(static unit => StarsManager.Instance.StarsToUnlockUnit(unit.UnitId) ?? int.MaxValue)
            .ThenBy(static unit => unit.PresentationOrderId)
            .Select(static unit => unit.UnitId);

    public IEnumerable<CreatureType> GetTeamMenuCollectionPanelUnits =>
        GetAvailableUnselectedUnits().Concat(GetLockedUnitsAvailableToHire());
}
