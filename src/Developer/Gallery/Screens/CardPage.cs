using static Skelmoor.CreatureType;

namespace Skelmoor.Debugging;

/// <summary>The unit card in each of its states.</summary>
/// <param name="prepare">puts the player into this state, and returns the unit whose card is shown</param>
/// <param name="explainsPower">the player has asked what the special power does</param>
/// <param name="wins">missions won; after a few the card no longer explains how to hire</param>
/// <param name="isUpgrading">the player has just paid for the next level</param>
/// <param name="hasChosenItems">the items for the last level are chosen, and only the price is left to pay</param>
sealed class CardPage(
    Func<CreatureType> prepare, bool isChangingStats = false, bool explainsPower = false, int wins = 4, bool isUpgrading = false,
    bool hasChosenItems = false) : MapPage(wins)
{
    CreatureType unit;

    public static new IEnumerable<NamedPage> Pages =>
    [
        new("card", () => new CardPage(() => FillSlots(GiveUnit(h_farmer, level: 6, busLevel: 7)))),
        new("card:level", () => new CardPage(() => FillSlots(GiveUnit(h_farmer, level: 6, busLevel: 7)), isUpgrading: true)),
        new("card:learnt", () => new CardPage(() => UnlockPower(GiveUnit(h_naked, BusManager.MaxLevel, BusManager.MaxLevel)))),
        new("card:first", () => new CardPage(() => h_naked)),
        new("card:second", () => new CardPage(() => GiveUnit(h_farmer, level: 0, busLevel: 1))),
        new("card:bus", () => new CardPage(() => GiveUnit(h_builder, level: 3, busLevel: 3))),
        new("card:item", () => new CardPage(() => GiveUnit(item_red_barrel, level: 0, busLevel: 3))),
        new("card:power", () => new CardPage(() => GiveUnit(h_naked, BusManager.MaxLevel, BusManager.MaxLevel))),
        // the powers with the longest texts
        new("card:power:shepherd", () => new CardPage(() => GiveUnit(h_farmer, BusManager.MaxLevel, BusManager.MaxLevel))),
        new("card:power:captain", () => new CardPage(() => GiveUnit(h_soldierCap, BusManager.MaxLevel, BusManager.MaxLevel))),
        new("card:power:stuntman", () => new CardPage(() => GiveUnit(h_hero, BusManager.MaxLevel, BusManager.MaxLevel))),
        new("card:power:rider", () => new CardPage(() => GiveUnit(h_chopper, BusManager.MaxLevel, BusManager.MaxLevel))),
        new("card:about", () => new CardPage(() => GiveUnit(h_carol, level: 3, busLevel: 3), explainsPower: true)),
        new("card:golden", () => new CardPage(() => GiveUnit(FirstGolden, level: 4, busLevel: 4))),
        new("card:skins", () => new CardPage(EquipSecondSkin)),
        new("card:season", () => new CardPage(BeginSeason)),
        new("card:hire", () => new CardPage(() => Units.UnitsCanBeBoughtForInGameCurrency.First().UnitId)),
        // the person with the longest description
        new("card:hire:sniper", () => new CardPage(() => ReachRankFor(h_sniper))),
        new("card:fare", () => new CardPage(() => Units.UnitsCanBeBoughtForInGameCurrency.First().UnitId, wins: 1)),
        new("card:buy", () => new CardPage(() => item_medkit)),
        new("card:collect", () => new CardPage(() => h_farmer)),
        new("card:stars", () => new CardPage(() => h_judi)),
        new("card:redo", () => new CardPage(() => GiveUnit(h_farmer, level: 6, busLevel: 7), isChangingStats: true)),
        new("card:redo:chosen", () => new CardPage(() =>
            KeepOneItemPerStat(GiveUnit(h_farmer, level: 6, busLevel: 7)), isChangingStats: true, hasChosenItems: true)),
    ];

    public override double ScreenshotDelaySeconds => isUpgrading ? 5 : base.ScreenshotDelaySeconds;

    static UnitsManager Units => UnitsManager.Instance;

    static CreatureType FirstGolden =>
        Units.CollectableHumanPeople.First(it => it.UpgradeCategory == CreatureTemplate.CreatureUpgradeCategory.Golden).UnitId;

    protected override void PreparePlayer()
    {
        foreach (var item in ItemStorage.Instance.AllItems)
            ItemStorage.Instance.AddItem(item.Id, 3);

        unit = prepare();
    }

    protected override void UnlockEvent()
    {
        if (unit == Shop.SeasonalUnit)
            Give("Feature.WeeklyEvent");
    }

    protected override void Open()
    {
        var card = Menus.Present<UnitMenu280>(card => card.InitUnit(unit, denySwipe: false))
            ?? throw new InvalidOperationException("another card is open already");

        var content = card.CurrentUnitUpgradeContent;
        if (isChangingStats)
            content.OnChangeUnitStatsButtonClicked();
        if (hasChosenItems)
            ChooseItems(card.LevelReset.Object.GetInChildren<UnitUpgradePanel>()[0].Object);
        if (isUpgrading)
            PayForLevel(content.Object);
        if (explainsPower)
            Skedra.Timing.CallDelayed(0.6f, () => ExplainPower(content.Object), card.Object);
    }

    static void PayForLevel(SceneObject content)
    {
        // the new level is only compared with enemies that the player has killed before
        foreach (var enemy in Units.Creatures)
            ZombiepediaManager.Instance.AddKill(enemy.UnitId);

        var payButton = content.GetInChildren<GreenButton>().First(it => it.IsActiveInScene && it.CostNameplate != null);
        payButton.Clicked!();
    }

    static void ExplainPower(SceneObject content)
    {
        var powerButton = content.GetInChildren<UnitSpecialAbilityButton>().First(it => it.IsActiveInScene);
        powerButton.IsOn = true;
    }

    static CreatureType GiveUnit(CreatureType unit, int level, int busLevel)
    {
        BusManager.Instance.Level = busLevel;
        Units.SetUnitOwned(unit);
        // each call adds one level
        for (int i = 0; i < level; i++)
            UnitUpgradeManager.Instance.DebugUpgrade(unit, targetLevel: level, itemsBonus: 1 + i % ItemStorage.MaxItemLevel);

        return unit;
    }

    /// <summary>Raises the player's rank until it is high enough for the unit.</summary>
    static CreatureType ReachRankFor(CreatureType unit)
    {
        var ranks = RankStorage.Instance;
        while (Units.GetUnitLockedFlags(UnitsManager.GetTemplate(unit)).HasFlag(UnitsManager.UnitLockedFlags.NeedPlayerRank))
            ranks.AddXP(ranks.RequiredXP);

        // the windows of the new ranks would cover the card
        ranks.LevelToTakeReward = ranks.PlayerLevel + 1;
        return unit;
    }

    static CreatureType UnlockPower(CreatureType unit)
    {
        TutorialStorage.Instance.PassAll();
        SpecialPowerManager.Instance.SetSpecialPowerOpen(unit, isOpened: true);
        return unit;
    }

    static CreatureType FillSlots(CreatureType unit)
    {
        TutorialStorage.Instance.PassAll();

        var items = ItemStorage.Instance;
        for (int slot = 0; slot < UnitUpgradeManager.UpgradeSlotCount; slot++)
        {
            var stat = UnitUpgradeManager.GetUpgradeTypeForSlot(slot, UnitsManager.GetTemplate(unit));
            items.UnitReservedItems.AddItem(unit,
                items.GetAbstractItem(stat, ItemStorage.MaxItemLevel - slot, throwIfUnknown: true)!, slot);
        }

        return unit;
    }

    /// <summary>Leaves the player one kind of item per stat, so that a click on a slot fills it.</summary>
    static CreatureType KeepOneItemPerStat(CreatureType unit)
    {
        var items = ItemStorage.Instance;
        var keptItems = Enumerable.Range(0, UnitUpgradeManager.UpgradeSlotCount)
            .Select(slot => UnitUpgradeManager.GetUpgradeTypeForSlot(slot, UnitsManager.GetTemplate(unit)))
            .Select(stat => items.GetAbstractItem(stat, ItemStorage.MaxItemLevel, throwIfUnknown: true)).ToList();
        foreach (var other in items.AvailableInventory.Where(it => !keptItems.Contains(it.Item)))
            items.RemoveItem(other.Item.Id, other.Count);

        return unit;
    }

    static void ChooseItems(SceneObject row)
    {
        var openButton = row.GetInChildren<GreenButton>().Last(it => it.IsActiveInScene && !it.IsPriced);
        openButton.Click();
        foreach (var slot in row.GetInChildren<CollectableItemSlot>())
            slot.Object.GetInChildren<Button>()[0].Click();
    }

    static CreatureType BeginSeason()
    {
        WeeklyEventManager.Instance.SeasonalEventPlayTimeEnd = WeeklyEventManager.Now + 3600;
        return Shop.SeasonalUnit;
    }

    static CreatureType EquipSecondSkin()
    {
        TutorialStorage.Instance.PassAll();
        UnitSkinsManager.Instance.SetOwnedSkin(new SkinnedCreature(h_cop, 1));
        UnitSkinsManager.Instance.SetOwnedSkin(new SkinnedCreature(h_cop, 2));
        UnitSkinsManager.Instance.SetCurrentSkin(new SkinnedCreature(h_cop, 1));
        return GiveUnit(h_cop, level: 2, busLevel: 3);
    }
}
