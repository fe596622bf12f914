namespace Skelmoor;

/// <summary>Why a unit is locked, and whether the player can get it now.</summary>
public sealed partial class UnitsManager
{
    public enum UnitUnlockState { Locked, Unlocked }

    /// <summary>What the player still needs for a unit.</summary>
    [Flags]
    public enum UnitLockedFlags
    {
        Zero = 0,
        NeedSpendInGameCurrency = 1,
        NeedPlayerRank = 2,
        NeedBuyProduct = 4,
        NeedWinEvent = 8,
        NeedStars = 16,
    }

    public readonly record struct UnlockInfo(UnitLockedFlags LockedFlags)
    {
        public bool IsLocked => LockedFlags != UnitLockedFlags.Zero;
        public UnitUnlockState State => IsLocked ? UnitUnlockState.Locked : UnitUnlockState.Unlocked;

        /// <summary>Whether the unit is locked for all of these reasons.</summary>
        public bool IsAllCheckingFlagsLocked(UnitLockedFlags flags) => (LockedFlags & flags) == flags;

        /// <summary>Whether the unit is locked for at least one of these reasons.</summary>
        public bool IsAnyCheckingFlagsLocked(UnitLockedFlags flags) => (LockedFlags & flags) != 0;
    }

    public UnlockInfo GetUnitUnlockInfo(CreatureTemplate creature) => new(GetUnitLockedFlags(creature));

    public UnlockInfo GetUnitUnlockInfo(CreatureType unitId) =>
        GetUnitUnlockInfo(GetCreature(unitId) ?? throw new ArgumentException("Can't get unlock state of null unit"));

    /// <summary>Returns all reasons why the unit is locked.</summary>
    public UnitLockedFlags GetUnitLockedFlags(CreatureTemplate creature)
    {
        if (IsUnitOwned(creature.UnitId))
            return UnitLockedFlags.Zero;

        return If(StarsManager.Instance.StarsToUnlockUnit(creature.UnitId) != null, UnitLockedFlags.NeedStars)
            | If(ProductsManager.Instance.HasProductWithUnit(creature.UnitId), UnitLockedFlags.NeedBuyProduct)
            | If(creature.BuyCondition != null, UnitLockedFlags.NeedSpendInGameCurrency)
            | If(NeedsRank(creature), UnitLockedFlags.NeedPlayerRank)
            | If(WeeklyEventManager.CanGetUnitByEvent(creature.UnitId), UnitLockedFlags.NeedWinEvent);

        static UnitLockedFlags If(bool isLocked, UnitLockedFlags flag) => isLocked ? flag : UnitLockedFlags.Zero;
    }

    /// <summary>Whether the player's rank is too low. Ranks beyond the last one are ignored.</summary>
    static bool NeedsRank(CreatureTemplate creature) =>
        RankStorage.Instance.PlayerLevel < creature.PlayerRank && creature.PlayerRank <= RankStorage.Instance.MaxPlayerLevel;

    /// <summary>Whether the unit is for sale at the player's rank, even if he can't pay yet.</summary>
    public bool CanGetLockedUnitByInGameCurrency(CreatureTemplate creature)
    {
        var flags = GetUnitLockedFlags(creature);
        return flags.HasFlag(UnitLockedFlags.NeedSpendInGameCurrency) && !flags.HasFlag(UnitLockedFlags.NeedPlayerRank);
    }

    /// <summary>Whether the unit is part of a current offer.</summary>
    public bool CanGetLockedUnitByProduct(CreatureTemplate creature) =>
        GetUnitLockedFlags(creature).HasFlag(UnitLockedFlags.NeedBuyProduct) && DiscountsManager.Instance.IsOnOffer(creature.UnitId);

    public bool CanGetLockedUnitByWeeklyEvent(CreatureTemplate creature) =>
        GetUnitLockedFlags(creature).HasFlag(UnitLockedFlags.NeedWinEvent) && creature.UnitId == Shop.SeasonalUnit
        && WeeklyEventManager.Instance.IsSeasonalEventTime;

    /// <summary>Whether the unit is locked and on the stars road. The player may not have enough stars yet.</summary>
    public bool CanGetLockedUnitByStars(CreatureTemplate creature) => GetUnitLockedFlags(creature).HasFlag(UnitLockedFlags.NeedStars);

    /// <summary>Whether there is a way to get the unit now, even if the player lacks the coins or stars.</summary>
    public bool CanGetLockedUnit(CreatureTemplate creature) =>
        CanGetLockedUnitByInGameCurrency(creature) || CanGetLockedUnitByProduct(creature)
        || CanGetLockedUnitByWeeklyEvent(creature) || CanGetLockedUnitByStars(creature);

    public bool CanGetLockedUnit(CreatureType unitId) => GetCreature(unitId) is { } creature && CanGetLockedUnit(creature);

    public IEnumerable<CreatureTemplate> UnitsCanBeBoughtForInGameCurrency => UnavailableUnits.Where(CanGetLockedUnitByInGameCurrency);
    public IEnumerable<CreatureTemplate> UnitsCanBeBoughtForBundle => UnavailableUnits.Where(CanGetLockedUnitByProduct);
    public IEnumerable<CreatureTemplate> UnitsCanBeUnlockedByWeeklyEvent => UnavailableUnits.Where(CanGetLockedUnitByWeeklyEvent);
    public IEnumerable<CreatureTemplate> UnitsCanBeUnlockedByStars => UnavailableUnits.Where(CanGetLockedUnitByStars);

    /// <summary>Returns the one-time price of a unit.</summary>
    public QuestReward GetCost(CreatureType unitType) =>
        GetCreature(unitType)?.BuyCondition?.Cost ?? throw new ArgumentException("Can't get cost for: " + unitType);

    public bool CanBuyUnitForInGameCurrencyNow(CreatureTemplate creature) =>
        CanGetLockedUnitByInGameCurrency(creature) && MoneyManager.Instance.CanPayCost(creature.BuyCondition!.Cost);

    public bool CanBuyUnitForInGameCurrencyNow(CreatureType unitType) =>
        GetCreature(unitType) is { } creature && CanBuyUnitForInGameCurrencyNow(creature);

    public bool CanBuyOrUnlockUnitNow(CreatureType unitType) =>
        CanBuyUnitForInGameCurrencyNow(unitType) || CanUnlockUnitForStarsNow(unitType);

    bool CanUnlockUnitForStarsNow(CreatureType unitType) =>
        GetCreature(unitType) is { } creature && CanGetLockedUnitByStars(creature) && HasStarsFor(unitType) == true;

    /// <summary>Whether the unit needs more stars than the player has.</summary>
    public bool NeedStarForUnit(CreatureType unitId) =>
        GetCreature(unitId) is { Rarity: CreatureTemplate.CreatureRarity.StarReward } && HasStarsFor(unitId) == false;

    /// <summary>Whether the player has enough stars for the unit; null if it isn't available for stars.</summary>
    static bool? HasStarsFor(CreatureType unitId)
    {
        if (StarsManager.Instance.StarsToUnlockUnit(unitId) is not { } neededStars)
            return null;

        int stars = StarsManager.Instance.Stars ?? 0;
        return stars >= neededStars;
    }

    /// <summary>Whether the player has reached the unit's rank and taken its reward.</summary>
    public bool UnitAbleByRankCheckRewardTaken(CreatureType unitType) =>
        GetCreature(unitType) is { } creature && RankStorage.Instance.IsLevelReachedAndRewardTaken(creature.PlayerRank);

    /// <summary>Whether the player can pay for a person, and has taken the reward of the rank that unlocks it.</summary>
    public bool CanBuyHumanPersonRankTaken(CreatureType unitType) =>
        IsCollectableHumanPerson(unitType) && UnitAbleByRankCheckRewardTaken(unitType) && CanBuyUnitForInGameCurrencyNow(unitType);

    public bool CanBuyAnyHumanPersonRankTaken => CollectableHumanPeople.Any(unit => CanBuyHumanPersonRankTaken(unit.UnitId));

    /// <summary>Returns the units that are locked for all of these reasons, sorted by rank.</summary>
    public IEnumerable<CreatureTemplate> GetUnavailableUnitsLockedByAllFlags(UnitLockedFlags flags) =>
        UnavailableUnits.Where(unit => GetUnitUnlockInfo(unit).IsAllCheckingFlagsLocked(flags)).OrderBy(unit => unit.PlayerRank);

    public IEnumerable<CreatureType> GetUnitsUnlockedAtPlayerRank(int playerRank) =>
        SortUnits(UnavailableUnits.Where(unit => unit.PlayerRank == playerRank));

    /// <summary>Fills the list with the units that the player can only get at a higher rank, by rank.</summary>
    public void GetUnavailableUnits_NeedPlayerRank(SortedList<int, List<CreatureType>> listToFill)
    {
        listToFill.Clear();
        var lockedByRank = GetUnavailableUnitsLockedByAllFlags(UnitLockedFlags.NeedPlayerRank).Where(unit => !CanGetLockedUnit(unit));
        foreach (var group in lockedByRank.GroupBy(unit => unit.PlayerRank))
            listToFill.Add(group.Key, [.. SortUnits(group)]);
    }

    static IEnumerable<CreatureType> SortUnits(IEnumerable<CreatureTemplate> units) =>
        units.OrderBy(unit => unit.PresentationOrderId).Select(unit => unit.UnitId);
}
