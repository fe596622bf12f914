namespace Skelmoor;

/// <summary>
/// The levels of the player's people. Each costs coins and three items, one for each of the unit's stats, and can't exceed the level of
/// the bus. Golden people always have the level of the bus, for free.
/// </summary>
public sealed partial class UnitUpgradeManager : CommonReader
{
    /// <param name="UpgradeLevel">the level to buy, which the bus must have reached</param>
    public sealed record UnitUpgradeRequirement(int UpgradeLevel, QuestReward UpgradeCostQR);

    public sealed record UnitUpgradedEventArgs(CreatureType UnitId, int NewLevel);

    public delegate void UnitUpgradedEventHandler(object sender, UnitUpgradedEventArgs args);

    /// <summary>Points that each level adds to each stat of golden people.</summary>
    public const int GoldenUpgradeBonus = 3;

    readonly Dictionary<CreatureType, List<UnitUpgradeRequirement>> requirements = [];
    readonly OrderedDictionary<CreatureType, UnitUpgradeRecord> records = [];

    public static UnitUpgradeManager Instance { get; } = new();

    public event UnitUpgradedEventHandler UnitUpgraded = delegate { };

    public UnitUpgradeManager() : base(itemPrefix: "") { }

    /// <summary>Keeps golden people at the level of the bus.</summary>
    public void Init()
    {
        SaveGame.SaveGameService.Instance.LoadedMultiple += _ => ReUpgradeSpecialUpgradableUnit();
        UnitsManager.Instance.UnitLockingChanged += _ => UpgradeSpecialUpgradableUnit();
    }

    public override void ClearLoadedItems() => requirements.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var person in UnitsManager.Instance.CollectableHumanPeople)
        {
            var costs = LevelCosts.Read(dict, person.UnitId);
            requirements[person.UnitId] = [.. costs.Select((cost, i) => new UnitUpgradeRequirement(i + 1, cost))];
        }

        return true;
    }

    /// <summary>Returns a person's levels, hired or not; null for other units.</summary>
    public UnitUpgradeRecord? GetRecord(CreatureType unitId) => records.GetValueOrDefault(unitId);

    /// <summary>Returns what a unit's levels add to it in battle.</summary>
    public BonusBattle GetBonusBattle(CreatureType unitId) =>
        GetRecord(unitId) is { } record ? BonusBattle.FromUpgradeRecord(record) : BonusBattle.EmptyBonusBattle;

    /// <summary>
    /// Returns a stat including the bonus of the unit's levels. For golden people who aren't hired yet, these are the levels that they will
    /// have.
    /// </summary>
    public int GetRankValue(CreatureTemplate creature, UpgradeType type) =>
        creature.GetUpgradeableValue(type) + GetStatBonus(type, GetLevelPoints(creature, type));

    int GetLevelPoints(CreatureTemplate creature, UpgradeType type)
    {
        bool willGetBusLevel = IsGolden(creature) && !UnitsManager.Instance.IsHumanUnitAvailable(creature);
        if (willGetBusLevel)
            return IsUpgradeTypeUpgradeable(type, creature) ? GoldenUpgradeBonus * BusManager.Instance.Level : 0;

        return GetRecord(creature.UnitId)?.GetTotalUpgrade(type) ?? 0;
    }

    /// <summary>Returns the level bonus of another player's unit, from the stats sent by the service.</summary>
    public static BonusBattle CalculateBonusBattle(CreatureType unitId, int healthStat, int fortuneStat, int meleeOrRangedStat)
    {
        var total = new BonusTotal();
        total.SetValue(UpgradeType.Health, healthStat);
        total.SetValue(UpgradeType.Fortune, fortuneStat);
        total.SetValue(GetAttackStat(UnitsManager.GetTemplate(unitId)), meleeOrRangedStat);

        var record = new UnitUpgradeRecord();
        record.GainNextRank(total);
        return BonusBattle.FromUpgradeRecord(record);
    }

    /// <summary>Whether the unit has no next level. That includes units that never have levels.</summary>
    public bool IsMaxLevelReached(CreatureType unitId)
    {
        if (GetRecord(unitId) is not { } record)
            return true;

        return record.CurrentRank >= WebConfigParams.Instance.MaxBusLevel || FindRequirement(unitId, levelsAhead: 1) == null;
    }

    /// <summary>Returns what the unit's next level requires. Throws at the last one.</summary>
    public UnitUpgradeRequirement GetRequirement(CreatureType unitId) => GetRequirement(unitId, records[unitId].CurrentRank + 1);

    public UnitUpgradeRequirement GetRequirement(CreatureType unitId, int level) =>
        requirements[unitId].First(it => it.UpgradeLevel == level);

    /// <summary>Returns what the level after the next requires; null if there isn't one.</summary>
    public UnitUpgradeRequirement? GetNextRequirement(CreatureType unitId) => FindRequirement(unitId, levelsAhead: 2);

    UnitUpgradeRequirement? FindRequirement(CreatureType unitId, int levelsAhead) =>
        requirements.GetValueOrDefault(unitId)?.Find(it => it.UpgradeLevel == records[unitId].CurrentRank + levelsAhead);

    public QuestReward GetUpgradeCost(CreatureType unitId) => GetRequirement(unitId).UpgradeCostQR;

    /// <summary>Whether each of the unit's slots is filled, or an available item fits it.</summary>
    public static bool HasItemsForLevelUp(CreatureType unitId, ItemStorage itemStorage)
    {
        var availableItems = itemStorage.AvailableInventory;
        var creature = UnitsManager.GetTemplate(unitId);
        for (int slot = 0; slot < UpgradeSlotCount; slot++)
        {
            var stat = GetUpgradeTypeForSlot(slot, creature);
            bool isFilled = itemStorage.UnitReservedItems.GetItem(unitId, slot) != null;
            if (!isFilled && !availableItems.Exists(it => it.Item.GetValue(stat) != 0))
                return false;
        }

        return true;
    }

    /// <summary>Whether the player can buy the unit's next level now.</summary>
    public bool HasResourcesForPersonUpgrade(CreatureType unitId) =>
        IsNextLevelInReach(unitId) && HasItemsForLevelUp(unitId, ItemStorage.Instance);

    bool IsNextLevelInReach(CreatureType unitId) =>
        !IsMaxLevelReached(unitId)
        && GetRequirement(unitId).UpgradeLevel <= BusManager.Instance.Level
        && MoneyManager.Instance.CanPayCost(GetUpgradeCost(unitId));

    /// <summary>Buys the unit's next level with the items in its slots. Returns false if that isn't possible.</summary>
    public bool Upgrade(CreatureType unitId, UnitReservedItems reservedItems)
    {
        if (!IsNextLevelInReach(unitId) || !reservedItems.CanLevelUp(unitId))
            return false;

        var record = records[unitId];
        var cost = GetUpgradeCost(unitId);
        var items = reservedItems.GetItems(unitId).OfType<CollectableItem>().ToList();
        record.GainNextRank(reservedItems.GetReservedItemsBonusTotal(unitId));
        reservedItems.RemoveItems(unitId);

        foreach (var item in items)
            ItemStorage.Instance.RemoveItem(item.Id, 1);

        MoneyManager.Instance.RemoveCurrency(cost, $"Upgrade.{unitId}.lvl{record.CurrentRank}");
        AchievementService.Instance.Post(Achievement.FirstUpgrade, 1);
        UnitUpgraded(this, new UnitUpgradedEventArgs(unitId, record.CurrentRank));

        return true;
    }

    /// <summary>Buys one of the unit's levels again, with other items. Returns false if that isn't possible.</summary>
    /// <param name="items">one for each slot</param>
    public bool TryRedoLevel(CreatureType unitId, int level, IReadOnlyList<CollectableItem?> items)
    {
        var cost = GetRequirement(unitId, level).UpgradeCostQR;
        var storage = ItemStorage.Instance;
        bool areAllAvailable = items.GroupBy(item => item).All(group => AreAvailable(group.Key, group.Count()));
        if (!areAllAvailable || !MoneyManager.Instance.CanPayCost(cost) || !WouldChangeLevel(unitId, level, items))
            return false;

        foreach (var (slot, item) in items.Index())
        {
            var stat = GetUpgradeTypeForSlot(slot, UnitsManager.GetTemplate(unitId));
            records[unitId].SetUpgrade(stat, level, item!.GetValue(stat));
            storage.RemoveItem(item.Id, 1);
        }

        MoneyManager.Instance.RemoveCurrency(cost, $"Reset_{unitId}_lvl{level}");
        return true;

        bool AreAvailable(CollectableItem? item, int count) => item != null && storage.GetAvailableInventoryItem(item.Id).Count >= count;
    }

    /// <summary>Whether one of these items gives the unit more or less than the item that it has used for this level.</summary>
    /// <param name="items">one for each slot</param>
    public bool WouldChangeLevel(CreatureType unitId, int level, IReadOnlyList<CollectableItem?> items)
    {
        var record = records[unitId];
        var stats = items.Select((_, slot) => GetUpgradeTypeForSlot(slot, UnitsManager.GetTemplate(unitId)));
        return items.Zip(stats).Any(it => it.First?.GetValue(it.Second) != record.GetUpgrade(it.Second, level));
    }

    /// <summary>Raises a golden unit to a level. Does nothing for others.</summary>
    public void Upgrade(CreatureType unitId, CreatureTemplate.CreatureUpgradeCategory upgradeCategory, int targetLevel)
    {
        if (upgradeCategory != CreatureTemplate.CreatureUpgradeCategory.Golden)
            return;
        if (GetRecord(unitId) is not { } record || record.CurrentRank >= targetLevel)
            return;

        var bonus = UnitReservedItems.GetBonus(unitId, GoldenUpgradeBonus);
        while (record.CurrentRank < targetLevel)
            record.GainNextRank(bonus);

        UnitUpgraded(this, new UnitUpgradedEventArgs(unitId, record.CurrentRank));
    }

    /// <summary>Raises golden people to the level of the bus.</summary>
    public void UpgradeSpecialUpgradableUnit()
    {
        foreach (var person in UnitsManager.Instance.AvailableHumanPeople)
            Upgrade(person.UnitId, person.UpgradeCategory, BusManager.Instance.Level);
    }

    /// <summary>Gives golden people the level of the bus, whatever the save says.</summary>
    public void ReUpgradeSpecialUpgradableUnit()
    {
        foreach (var person in UnitsManager.Instance.AvailableHumanPeople.Where(IsGolden))
            ResetUpgradeState(person.UnitId);

        UpgradeSpecialUpgradableUnit();
    }

    static bool IsGolden(CreatureTemplate unit) => unit.UpgradeCategory == CreatureTemplate.CreatureUpgradeCategory.Golden;

    public void ResetUpgradeState(CreatureType unitId) => GetRecord(unitId)?.ResetUpgrade();

    /// <summary>Gives a unit one free level if it is below the target, for developers.</summary>
    public void DebugUpgrade(CreatureType unitId, int targetLevel, int itemsBonus)
    {
        if (records[unitId].CurrentRank < targetLevel)
            records[unitId].GainNextRank(UnitReservedItems.GetBonus(unitId, itemsBonus));

        ReleaseItemsAtMaxLevel(unitId);
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialUnitsUpgrade, 0);
    }

    /// <summary>Takes a level from a unit, for developers.</summary>
    /// <param name="targetLevel">the level below the current one; ignored if it is negative</param>
    public void DebugDowngrade(CreatureType unitId, int targetLevel)
    {
        if (targetLevel >= 0)
            records[unitId].RemoveCurrentRank();

        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialUnitsUpgrade, 0);
    }

    /// <summary>Empties the unit's slots if it has no next level.</summary>
    void ReleaseItemsAtMaxLevel(CreatureType unitId)
    {
        if (records[unitId].CurrentRank == WebConfigParams.Instance.MaxBusLevel)
            ItemStorage.Instance.UnitReservedItems.RemoveItems(unitId);
    }
}
