using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;
using Stat = Skelmoor.UnitUpgradeManager.UpgradeType;

namespace Skelmoor.Tests;

/// <summary>How units gain levels, and how these are saved and loaded.</summary>
public sealed class LevelTests : RosterTest
{
    static readonly UnitUpgradeManager levels = UnitUpgradeManager.Instance;
    static readonly UnitReservedItems slots = ItemStorage.Instance.UnitReservedItems;

    static int Coins => MoneyManager.Instance.Coins;

    static int GetLevel(CreatureType unit) => levels.GetRecord(unit)!.CurrentRank;

    [Fact]
    public void A_level_costs_coins_and_the_items_in_the_slots()
    {
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 25);

        // Reserve adds the items that it puts into the slots, so this radio is left
        ItemStorage.Instance.AddItem("item_radio", 1);
        Reserve(h_cop, "item_bread", "item_radio", "item_tablets");

        Assert.True(levels.Upgrade(h_cop, slots));

        // the items give 1 point of health, 2 of weapon damage and 3 of fortune; health and agility rise by 3 for each point
        var bonus = levels.GetBonusBattle(h_cop);
        Assert.Equal((3, 2, 0, 9), (bonus.Health, bonus.RangedDamage, bonus.MeleeDamage, bonus.Agility));
        Assert.Equal(0.03f, bonus.MeleeDamageCritChance, 0.0001f);
        Assert.Equal(14, levels.GetRankValue(UnitsManager.GetTemplate(h_cop), Stat.Ranged));
        Assert.Equal((1, 15, 0), (GetLevel(h_cop), Coins, slots.GetItemsCount(h_cop)));
        Assert.Equal(["item_radio 1"], ItemStorage.Instance.InventoryWithReservedItems.Select(it => $"{it.Item.Id} {it.Count}"));

        // the next two levels cost more
        int laterPrice = levels.GetNextRequirement(h_cop)!.UpgradeCostQR.CurrencyAmount;
        Assert.Equal((20, 30), (levels.GetUpgradeCost(h_cop).CurrencyAmount, laterPrice));
    }

    /// <summary>Each case lacks one thing: coins, a level of the bus, or an item in the slots.</summary>
    [Theory]
    [InlineData(9, 1, 3)]
    [InlineData(99, 0, 3)]
    [InlineData(99, 1, 2)]
    public void An_upgrade_that_is_not_possible_costs_nothing(int coins, int busLevel, int items)
    {
        BusManager.Instance.Level = busLevel;
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, coins);
        Reserve(h_naked, new[] { "item_bread", "item_brush", "item_fizzy" }.AsSpan(0, items));
        Assert.False(levels.Upgrade(h_naked, slots));
        Assert.Equal((0, coins, items), (GetLevel(h_naked), Coins, slots.GetItemsCount(h_naked)));
    }

    /// <summary>Each case lacks one thing: coins, the items, or a difference to the items used before.</summary>
    [Theory]
    [InlineData(9, 1, 1)]
    [InlineData(99, 0, 1)]
    [InlineData(99, 1, 2)]
    public void A_level_that_cannot_be_redone_stays_as_it_is_and_costs_nothing(int coins, int itemsOfEach, int oldBonus)
    {
        levels.DebugUpgrade(h_naked, targetLevel: 1, itemsBonus: oldBonus);
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, coins);

        var storage = ItemStorage.Instance;
        string[] items = ["item_stew", "item_flank", "item_chocolate"];
        foreach (string item in items)
            storage.AddItem(item, itemsOfEach);

        Assert.False(levels.TryRedoLevel(h_naked, level: 1, [.. items.Select(it => storage.GetAbstractItem(it, throwIfUnknown: true))]));
        Assert.Equal(($"1 {oldBonus} {oldBonus} {oldBonus}", coins, 3 * itemsOfEach),
            (levels.GetRecord(h_naked)!.ToString(), Coins, storage.AvailableInventory.Sum(it => it.Count)));
    }

    [Fact]
    public void A_battle_item_cannot_outgrow_the_bus_or_the_highest_level()
    {
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 99);
        var items = BattleItemUpgradeManager.Instance;
        for (int busLevel = 0; busLevel <= 3; busLevel++)
        {
            BusManager.Instance.Level = busLevel;
            if (items.HasResourcesForBattleItemUpgrade(item_barrel))
                items.Upgrade(item_barrel);

            Assert.Equal((busLevel, false), (items.GetCurrentLevel(item_barrel), items.HasResourcesForBattleItemUpgrade(item_barrel)));
        }

        Assert.True(items.IsMaxLevelReached(item_barrel));
    }

    [Fact]
    public void Golden_people_always_have_the_level_of_the_bus()
    {
        UnitsManager.Instance.SetUnitOwned(h_guard);
        BusManager.Instance.Level = 2;
        levels.UpgradeSpecialUpgradableUnit();
        Assert.Equal((2, 0), (GetLevel(h_guard), GetLevel(h_naked)));
        // each of the two levels adds 3 points to each stat
        Assert.Equal((18, 6), (levels.GetBonusBattle(h_guard).Health, levels.GetBonusBattle(h_guard).MeleeDamage));
    }

    [Fact]
    public void Units_in_another_players_deck_have_the_levels_stored_in_it()
    {
        var cop = new ServerUnit(h_cop, 0, SkinId: 2) { UnitLevel = 5, HealthBonus = 3, AttackBonus = 4, LuckBonus = 1 };
        // the deck has points, of which each is worth 3 health or 3 agility
        var rival = new CreatureUpgradesProvider.FromServerDeck([cop]);
        var bonus = rival.GetBonus(UnitsManager.GetTemplate(h_cop), null!);
        Assert.Equal((9, 4, 0, 3), (bonus.Health, bonus.RangedDamage, bonus.MeleeDamage, bonus.Agility));
        Assert.Equal((5, 2), (rival.GetLevel(h_cop), rival.GetSkin(h_cop)));
        Assert.False(rival.HasLevelData(h_farmer));
    }

    [Fact]
    public void The_first_six_units_join_the_deck_and_the_seventh_has_to_replace_one()
    {
        var roster = UnitsManager.Instance;
        CreatureType[] six = [h_naked, h_builder, h_carlos, h_jailer, h_judi, item_barrel];
        foreach (var unit in six)
            roster.SetUnitOwned(unit);

        Assert.Equal(six, roster.UnitsSelectedForBattle.Order());

        int payments = 0;
        roster.SetUnitOwned(h_farmer, spendAction: () => payments++);

        // a unit can't be bought twice
        Assert.False(roster.SetUnitOwned(h_farmer, spendAction: () => payments++));
        Assert.Equal(1, payments);

        Assert.DoesNotContain(h_farmer, roster.UnitsSelectedForBattle);
        Assert.Equal([h_farmer], roster.GetAvailableUnselectedUnits());
        roster.ReplaceUnitSelectedForBattle(h_farmer, h_judi);
        Assert.Equal([h_naked, h_farmer, h_builder, h_carlos, h_jailer, item_barrel], roster.UnitsSelectedForBattle.Order());
    }

    [Fact]
    public void Levels_items_and_skins_of_units_are_saved_and_loaded()
    {
        BusManager.Instance.Level = 2;
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, 500);
        UnitsManager.Instance.SetUnitOwned(h_cop);
        UnitsManager.Instance.SetUnitShowed(h_judi);

        Reserve(h_cop, "item_bread", "item_powder", "item_fizzy");
        levels.Upgrade(h_cop, slots);
        Reserve(h_cop, "item_blood", "item_drug", "item_fizzy");
        levels.Upgrade(h_cop, slots);
        Reserve(h_naked, "item_stew");
        BattleItemUpgradeManager.Instance.Upgrade(item_barrel);

        UnitSkinsManager.Instance.SetOwnedSkin(new(h_cop, 3));
        UnitSkinsManager.Instance.SetOwnedSkin(new(h_cop, 1));
        UnitSkinsManager.Instance.SetCurrentSkin(new(h_cop, 3));
        BuffManager.Instance.AddBuffToStorage(BuffManager.Type.EnergyDrink, 2);
        SpecialPowerManager.Instance.SetSpecialPowerOpen(h_cop, true);

        var saver = Save();

        // a new player
        Load(SaveGameLoaders.Default);
        Assert.Equal((0, false), (GetLevel(h_cop), UnitsManager.Instance.IsUnitOwned(h_cop)));
        Load(SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));

        Assert.Equal(saver.JsonObject.ToJsonString(), Save().JsonObject.ToJsonString());
        // level 2, and the points of each level: 1 and 3 of health, 1 and 3 of weapon damage, 1 and 1 of fortune
        Assert.Equal("2 1 3 1 3 1 1", levels.GetRecord(h_cop)!.ToString());
        Assert.Equal([0, 1, 3], UnitSkinsManager.Instance.GetOwnedSkins(h_cop));
        Assert.Equal(53, BattleItemUpgradeManager.Instance.GetParameterValue(item_barrel, BattleItemUpgradeManager.UpgradeType.Damage));
        Assert.Equal("item_stew", slots.GetItem(h_naked, 0)!.Id);
    }

    [Fact]
    public void Items_in_the_slots_for_a_level_that_no_longer_exists_can_be_used_for_others()
    {
        Reserve(h_naked, "item_bread");
        var profile = Save().JsonObject;
        profile["UnitUpgradeManager.recordsKeysV2"] = "h_naked";
        profile["UnitUpgradeManager.recordsValuesV2"] = "3 1 1 1 1 1 1 1 1 1";
        Load(SaveGameJsonLoader.FromServerJsonObject(profile));
        Assert.Equal("item_bread", Assert.Single(ItemStorage.Instance.AvailableInventory).Item.Id);
    }

    [Fact]
    public void A_battle_item_that_is_not_in_the_game_at_the_moment_keeps_its_level()
    {
        var saver = new SaveGameJsonSaver();
        saver.SaveItem("BattleItemUpgradeManager.levels", new JsonObject { ["item_medkit"] = 2 });
        Load(SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
        Assert.Contains("\"item_medkit\":2", Save().JsonObject.ToJsonString());
    }

    /// <summary>
    /// A record is a level, and then the points that each level added to health, damage and fortune. An invalid record counts as no level.
    /// </summary>
    [Theory]
    // the first format has the total points of health, melee damage, weapon damage, speed and fortune
    [InlineData("recordsKeys", "recordsValues", "3 7 5 0 0 4", "3 1 3 3 1 1 3 1 1 2")]
    // three of the best and three of the weakest items
    [InlineData("recordsKeys", "recordsValues", "3 9 3 0 0 3", "3 3 3 3 1 1 1 1 1 1")]
    // three levels must have at least three points
    [InlineData("recordsKeys", "recordsValues", "3 7 0 0 0 4", "0")]
    // the current format, with points outside the range of 1 to 3
    [InlineData("recordsKeysV2", "recordsValuesV2", "2 5 0 3 3 1 1", "2 3 1 3 3 1 1")]
    // one number is missing
    [InlineData("recordsKeysV2", "recordsValuesV2", "2 1 2 3 3 1", "0")]
    public void Levels_saved_by_older_versions_are_converted(string keys, string values, string savedRecord, string expected)
    {
        var saver = new SaveGameJsonSaver();
        saver.SaveItem("UnitUpgradeManager." + keys, "h_builder h_naked");
        saver.SaveItem("UnitUpgradeManager." + values, savedRecord + "|0");
        Load(SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));
        Assert.Equal(expected, levels.GetRecord(h_builder)!.ToString());
    }

    /// <summary>Level 13 is the highest since version 292. Golden people never paid for theirs.</summary>
    [Fact]
    public void Levels_that_a_later_version_removed_are_refunded()
    {
        var saver = new SaveGameJsonSaver();
        saver.SaveItem("saver.version", 29100);
        saver.SaveItem("UnitUpgradeManager.recordsKeysV2", "h_naked h_farmer h_guard");
        saver.SaveItem("UnitUpgradeManager.recordsValuesV2", string.Join('|', ((int[])[14, 13, 15]).Select(CreateRecord)));
        saver.SaveItem("BattleItemUpgradeManager.levels", new JsonObject { ["item_barrel"] = 15 });
        Load(SaveGameJsonLoader.FromServerJsonObject(saver.JsonObject));

        Assert.Equal((13, 13, 13), (GetLevel(h_naked), GetLevel(h_farmer), BattleItemUpgradeManager.Instance.GetCurrentLevel(item_barrel)));

        // the prices of level 14 and of level 15, and the items that h_naked's last level has used
        const int forLevel14 = 3654, forLevel15 = 9015;
        Assert.Equal($"Coins {forLevel14 + forLevel15};item_bread 1;item_brush 1;item_fizzy 1",
            CompensationManager.Instance.Get().Reward?.ToString());

        // a person who has lost a level gets the special power
        var powers = SpecialPowerManager.Instance;
        Assert.Equal((true, false), (powers.IsSpecialPowerBought(h_naked), powers.IsSpecialPowerBought(h_farmer)));

        // a level, and a point for each of its three items
        static string CreateRecord(int level) => level + string.Concat(Enumerable.Repeat(" 1", 3 * level));
    }
}
