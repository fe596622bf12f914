namespace Skelmoor;

/// <summary>The deck: up to six units that the player takes into battle.</summary>
public sealed partial class UnitsManager
{
    public const int MaxUnitsForBattle = 6;

    /// <summary>Replaced with each change, so that whoever is going through the old deck can go on.</summary>
    CreatureType[] unitsSelectedForBattle = [];

    bool wasAnyBattleUnitRageable;

    /// <summary>
    /// The deck. With up to six units it contains them all; with more the player chooses. An incomplete deck is replaced by the first six
    /// units.
    /// </summary>
    public IReadOnlyList<CreatureType> UnitsSelectedForBattle
    {
        get
        {
            var availableUnits = AvailableUnits.Select(unit => unit.UnitId).ToList();
            if (!CanChooseDeck(availableUnits.Count) || unitsSelectedForBattle.Length != MaxUnitsForBattle)
                SelectForBattle(availableUnits);

            return unitsSelectedForBattle;
        }
    }

    /// <summary>Whether a player with this many units chooses his deck. With fewer, they are all in it.</summary>
    public static bool CanChooseDeck(int unitCount) => unitCount > MaxUnitsForBattle;

    public IEnumerable<SkinnedCreature> SkinnedUnitsSelectedForBattle =>
        UnitsSelectedForBattle.Select(unit => new SkinnedCreature(unit, UnitSkinsManager.Instance.GetCurrentSkin(unit)));

    /// <summary>Returns the special weapon of the unit's skin; null for most skins.</summary>
    public static Weapon.WeaponType? GetSkinWeapon(SkinnedCreature unit)
    {
        if (GetTraits(unit.CreatureType).SkinWeapon is not { } skinWeapon)
            return null;

        return skinWeapon.Skin == unit.Skin ? skinWeapon.Weapon : null;
    }

    /// <summary>Whether the deck has ever held a unit that costs rage.</summary>
    public bool WasAnyBattleUnitRageable
    {
        get
        {
            if (!wasAnyBattleUnitRageable)
                wasAnyBattleUnitRageable = IsAnyBattleUnitRageable();

            return wasAnyBattleUnitRageable;
        }
    }

    public bool IsAnyBattleUnitRageable() => UnitsSelectedForBattle.Any(CostsRage);

    void SelectForBattle(IEnumerable<CreatureType> units) =>
        unitsSelectedForBattle = [.. units.Distinct().Take(MaxUnitsForBattle)];

    public void ReplaceUnitSelectedForBattle(CreatureType unitToUse, CreatureType unitToRemove) =>
        SelectForBattle(UnitsSelectedForBattle.Select(unit => unit == unitToRemove ? unitToUse : unit));

    /// <summary>
    /// Whether this exchange would leave only units that cost rage. Then the battle couldn't be won: rage comes only from kills, so none of
    /// them could be hired first, and battle items alone can't destroy a barricade.
    /// </summary>
    public bool WouldLeaveOnlyRageUnits(CreatureType unitToUse, CreatureType unitToRemove) =>
        CostsRage(unitToUse) && UnitsSelectedForBattle.All(unit => unit == unitToRemove || CostsRage(unit));

    bool CostsRage(CreatureType unit) => GetTemplateUnitCost(unit).Rage > 0;

    /// <summary>Whether the deck is full, and the unit isn't in it.</summary>
    public bool CanUnitReplaceSomeone(CreatureType unitId) =>
        UnitsSelectedForBattle.Count == MaxUnitsForBattle && !UnitsSelectedForBattle.Contains(unitId);

    public IEnumerable<CreatureType> GetAvailableUnselectedUnits() => SortUnits(AvailableUnits).Except(UnitsSelectedForBattle);

    /// <summary>
    /// Returns the locked units that could be hired now, and those on the stars road even if the player lacks stars. The cheapest for stars
    /// are first.
    /// </summary>
    public IEnumerable<CreatureType> GetLockedUnitsAvailableToHire() =>
        UnavailableUnits.Where(CanGetLockedUnit)
            .OrderBy(unit => StarsManager.Instance.StarsToUnlockUnit(unit.UnitId) ?? int.MaxValue)
            .ThenBy(unit => unit.PresentationOrderId)
            .Select(unit => unit.UnitId);

    /// <summary>The player's units outside the deck, and then those that he could get now.</summary>
    public IEnumerable<CreatureType> GetTeamMenuCollectionPanelUnits =>
        GetAvailableUnselectedUnits().Concat(GetLockedUnitsAvailableToHire());
}
