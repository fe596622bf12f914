namespace Skelmoor.Tests;

public sealed class ObjectsOnTheRoadTests : BattleTest
{
    static List<FxLoot> LootOnRoad => [.. Scene.Roots.Select(static it => it.Get<FxLoot>()).OfType<FxLoot>()];

    [Fact]
    public void A_barrel_crushes_whom_it_falls_on_and_then_bars_the_way()
    {
        Begin();
        CommonUnitBehaviour below = Put(CreatureType.z_naked, 0), beside = Put(CreatureType.z_naked, 60), friend = Put(CreatureType.h_naked, 10);
        int[] before = Health();
        Battle.LeftTeam.Spawner.SpawnAction(
            CreatureType.item_barrel, new Vector3(0, 0, 46), options: new Spawner.Options(CreatureType.item_barrel, 0, 0, level: 1));

        Seconds(0.4f);
        Assert.Equal(before, Health());
        Seconds(0.4f);
        Assert.True(below.IsDead || Health()[0] < before[0]);
        Assert.Equal(before[1..], Health()[1..]);
        Assert.DoesNotContain(Battle.LeftTeam.TeamUnits, static it => it is BarrelBehaviour);
        Seconds(0.4f);
        var barrel = Assert.IsType<BarrelBehaviour>(Battle.LeftTeam.TeamUnits.Last());

        int[] health = [barrel.HealthPoints.Current];
        Assert.True(health[0] > 1);
        Assert.False(AttackManager.DoAttack(beside, barrel, health[0] - 1, DamageType.Melee, -1));
        Assert.True(AttackManager.DoAttack(beside, barrel, 1, DamageType.Melee, -1));
        Assert.DoesNotContain(barrel, Battle.LeftTeam.TeamUnits);
        Seconds(1.5f);
        Assert.False(barrel.Exists());

        int[] Health() => [.. new[] { below, beside, friend }.Select(static it => it.Creature!.HealthPoints.Current)];
    }

    [Fact]
    public void Coins_come_by_themselves_and_water_only_to_who_picks_it_up()
    {
        Begin();
        int coins = MoneyManager.Instance.Coins;
        var water = Battle.LeftTeam.WaterManager!.Water;
        FxLoot coin = FxLoot.Make(default, BattleLoot.InBattleItemType.Coins, 5), drop = FxLoot.Make(default, BattleLoot.InBattleItemType.Water, 20);
        FxLoot.Make(default, BattleLoot.InBattleItemType.Water, 20);

        int before = water.Resource;
        drop.Collect(instant: false);
        drop.Collect(instant: false);
        Assert.Equal(before + 20, water.Resource);
        Seconds(5.9f);
        Assert.Equal(coins, MoneyManager.Instance.Coins);
        Seconds(0.4f);
        Assert.Equal(coins + 5, MoneyManager.Instance.Coins);
        Assert.False(coin.Exists());
        water.Resource = 0;
        Seconds(BattleParams.Instance.TimeToAutoHideWater);
        Assert.Empty(LootOnRoad);
        Assert.True(water.Resource <= 13);
    }

    [Fact]
    public void A_mission_lets_fall_no_more_than_it_has()
    {
        var pool = new BattleLoot.InBattleItemsPool();
        pool.Init("coins 2 5 1;gems 1 1 1;coins 1 2;stamina 1 3 1");
        Assert.Equal(["in battle reward, unknown item: gems", "in battle reward parsing failed: coins 1 2"], Lines);

        var dice = new Dice(3);
        string[] drawn = [.. Enumerable.Range(0, 5).Select(_ => pool.GetItem(dice)).Select(static it => $"{it?.Type} {it?.AmountPerDrop}").Order()];
        Assert.Equal([" ", " ", "Coins 5", "Coins 5", "Fuel 3"], drawn);
    }
}
