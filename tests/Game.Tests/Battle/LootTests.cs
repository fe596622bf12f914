namespace Skelmoor.Tests;

public sealed class LootTests : BattleTest
{
    static List<FxLoot> LootOnRoad => [.. Scene.Roots.Select(it => it.Get<FxLoot>()).OfType<FxLoot>()];

    [Fact]
    public void Coins_are_collected_by_themselves_but_water_only_by_the_player()
    {
        Begin();

        int coins = MoneyManager.Instance.Coins;
        var water = Battle.LeftTeam.WaterManager.Water;
        var coin = FxLoot.Create(default, BattleLoot.InBattleItemType.Coins, 5);
        var waterDrop = FxLoot.Create(default, BattleLoot.InBattleItemType.Water, 20);
        FxLoot.Create(default, BattleLoot.InBattleItemType.Water, 20);

        // the second tap on a drop does nothing
        int before = water.Resource;
        waterDrop.Collect(instant: false);
        waterDrop.Collect(instant: false);
        Assert.Equal(before + 20, water.Resource);

        // coins wait for six seconds
        Seconds(5.9f);
        Assert.Equal(coins, MoneyManager.Instance.Coins);
        Seconds(0.4f);
        Assert.Equal(coins + 5, MoneyManager.Instance.Coins);
        Assert.False(coin.Exists());

        // without the usual supply, any new water would be that of the other drop
        water.Resource = 0;
        Battle.LeftTeam.WaterManager.SetActive(false);
        Seconds(BattleParams.Instance.TimeToAutoHideWater);
        Assert.Empty(LootOnRoad);
        Assert.Equal(0, water.Resource);
    }

    [Fact]
    public void Collected_water_shows_only_the_amount_that_there_was_room_for()
    {
        Begin();
        var water = Battle.LeftTeam.WaterManager.Water;
        water.Resource = water.MaxValue - 5;

        int shownAmount = 0;
        Battle.BattleEffects.LootEarned += (_, _, count) => shownAmount = count;
        FxLoot.Create(default, BattleLoot.InBattleItemType.Water, 20).Collect(instant: false);
        Assert.Equal((water.MaxValue, 5), (water.Resource, shownAmount));
    }

    [Fact]
    public void A_mission_drops_no_more_loot_than_its_pool_holds()
    {
        // type, number of drops, amount of each, and weight
        var pool = new BattleLoot.InBattleItemsPool();
        pool.Init("coins 2 5 1;gems 1 1 1;coins 1 2;water 1 x 1;stamina 1 3 1");

        Assert.Equal(
            ["in battle reward, unknown item: gems", "in battle reward parsing failed: coins 1 2",
                "in battle reward parsing failed: water 1 x 1"],
            Lines);

        // two drops of coins, one of fuel, and then nothing
        var dice = new Dice(3);
        string[] drops =
            [.. Enumerable.Range(0, 5).Select(_ => pool.GetItem(dice)).Select(it => $"{it?.Type} {it?.AmountPerDrop}").Order()];
        Assert.Equal([" ", " ", "Coins 5", "Coins 5", "Fuel 3"], drops);
    }

    /// <summary>Adds zombies and kills them at once.</summary>
    /// <param name="resurrectCount">how often each of them has risen from a corpse before</param>
    static void PutAndKill(int count, ICommonBehaviour? dealer = null, int resurrectCount = 0)
    {
        var options = new Spawner.Options(CreatureType.z_naked, 0, GameController.RoadMiddleZ, level: 0)
        {
            ResurrectCounter = resurrectCount,
        };

        for (int i = 0; i < count; i++)
        {
            var unit = Battle.RightTeam.Spawner.SpawnUnit(options)!;
            AttackManager.DoAttack(dealer, unit, 9999, DamageType.Melee, dmgDirX: 1);
        }
    }

    [Fact]
    public void Zombies_drop_water_once_in_an_interval_and_risen_ones_never()
    {
        Begin();

        // the mission that Begin makes has no water
        var mission = MissionsStorage.Instance.Missions[102];
        GameController.Settings.Mission = mission;

        PutAndKill(30, resurrectCount: 1);
        Assert.Empty(LootOnRoad);
        PutAndKill(30);
        Assert.Single(LootOnRoad);
        Seconds(mission.WaterDropInterval);
        Assert.Empty(LootOnRoad);
        PutAndKill(30);

        var water = Battle.LeftTeam.WaterManager.Water;
        water.Resource = 0;
        Battle.LootRegister.CollectAll(instant: true);
        Assert.Equal(mission.WaterPerDrop, water.Resource);
        Steps(1);
        Assert.Empty(LootOnRoad);
    }

    [Fact]
    public void A_win_collects_the_coins_and_nothing_more_is_dropped()
    {
        Begin();
        FxLoot.Create(default, BattleLoot.InBattleItemType.Coins, 5);
        FxLoot.Create(default, BattleLoot.InBattleItemType.Rage, 20);

        int coins = MoneyManager.Instance.Coins;
        AttackManager.DoAttack(Battle.HumanBase, Battle.ZombieBase, 9999, DamageType.Melee, dmgDirX: 1);
        Seconds(0.6f);

        // the coins are collected, but not the rage
        Assert.Equal((coins + 5, 0), (MoneyManager.Instance.Coins, Battle.LeftTeam.WaterManager.Rage.Resource));
        PutAndKill(30);
        Assert.Empty(LootOnRoad);
    }

    [Fact]
    public void Quitting_the_game_in_a_battle_collects_the_coins_on_the_road()
    {
        new SceneObject("game").Add<Game>();
        Begin();
        FxLoot.Create(default, BattleLoot.InBattleItemType.Coins, 5);

        int coins = MoneyManager.Instance.Coins;
        Game.Quit();
        Assert.Equal(coins + 5, MoneyManager.Instance.Coins);
    }

    [Fact]
    public void Kills_by_a_pickpocket_pay_coins_at_once_but_only_a_few_times_a_battle()
    {
        Begin();

        var payments = new List<int>();
        Battle.BattleEffects.LootEarned += (_, _, count) => payments.Add(count);

        int coins = MoneyManager.Instance.Coins;
        var pickpocket = Put(CreatureType.h_austin, -50);
        PutAndKill(20, Put(CreatureType.h_naked, -50));
        PutAndKill(20, pickpocket, resurrectCount: 1);
        Assert.Empty(payments);
        PutAndKill(60, pickpocket);

        // the maximum per battle, by the tables
        Assert.Equal(5, payments.Count);
        Assert.Equal(coins + payments.Sum(), MoneyManager.Instance.Coins);
    }

    /// <summary>A row has the maximum count, the minimum and maximum coins, and the chance in percent.</summary>
    [Theory]
    [InlineData("", "Invalid tokens count: 0 expected 4")]
    [InlineData("3 10 x y", "Failed to parse maxAmountPerDrop")]
    [InlineData("3 20 10 100", null)] // minimum and maximum are exchanged, which does no harm
    public void A_faulty_row_of_loot_by_unit_is_logged_and_never_ends_a_battle(string row, string? reason)
    {
        Begin();
        var bonus = new BattleLoot.LootByUnit();
        bonus.Init(CreatureType.h_naked, row);
        Assert.Equal(reason == null, bonus.TryMakeLoot(Put(CreatureType.h_naked, 0), Battle.Dice));

        if (reason != null)
            Assert.Contains("Failed to parse LootByUnit from config. CreatureType: h_naked, reason: " + reason, Lines);
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 0)]
    public void A_loot_box_opens_by_itself_and_only_once(bool givesItem, int givenCount)
    {
        Begin();

        var box = FxLootItem.Create(default);
        int openedCount = 0;
        box.Init(ItemStorage.Instance.AllItems[0], itemCount: 2, timeToAutoPick: 1.5f, givesItem);
        box.Opened += () => openedCount++;

        int before = ItemStorage.Instance.AvailableItemsCount;
        Seconds(1.4f);
        Assert.Equal(before, ItemStorage.Instance.AvailableItemsCount);

        // it has given its contents, and is still opening
        Seconds(0.2f);
        Assert.Equal((before + givenCount, 0), (ItemStorage.Instance.AvailableItemsCount, openedCount));

        box.OpenTheBox();
        Seconds(1.3f);
        Assert.Equal(before + givenCount, ItemStorage.Instance.AvailableItemsCount);
        Assert.Equal(1, openedCount);
        Assert.False(box.Exists());
    }

    [Fact]
    public void A_loot_box_left_unopened_at_the_end_still_gives_its_contents()
    {
        Begin();
        FxLootItem.Create(default).Init(ItemStorage.Instance.AllItems[0], itemCount: 2, timeToAutoPick: 1.5f, giveItemOnOpen: true);

        int before = ItemStorage.Instance.AvailableItemsCount;
        Battle.End(GameController.BattleStateEnum.RightTeamWon);
        Assert.Equal(before + 2, ItemStorage.Instance.AvailableItemsCount);
    }
}
