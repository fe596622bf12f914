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

    [Fact]
    public void A_blast_hurts_all_who_stand_there_once_and_the_ground_burns_on()
    {
        Begin();
        CommonUnitBehaviour inside = Put(CreatureType.z_boomer, 0), late = Put(CreatureType.z_boomer, 100);
        int full = inside.Creature!.HealthPoints.Current;
        var cause = new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = new Spawner.Options(CreatureType.h_welder, 0, 0, 0) };

        var area = Battle.AoeTemplates.Spawn(Aoe.Template.SmallFireExplosion, new Vector3(0, 0, 46), cause);
        Assert.InRange(inside.Creature.HealthPoints.Current, full - 85, full - 75);
        Assert.True(Battle.FireManager.IsTargetBurning(inside));
        late.XZ = new Vector2(0, 46);
        Seconds(1.1f);
        // No blast for who comes later, but he burns.
        Assert.InRange(late.Creature!.HealthPoints.Current, full - 20, full - 1);
        Assert.True(Battle.FireZonesTracker.IsInAnyFireZone(inside, out _));
        Seconds(7);
        Assert.False(area.Exists());
        Assert.False(Battle.FireZonesTracker.IsInAnyFireZone(area, out _));
    }

    [Fact]
    public void Frost_holds_whoever_stands_there_when_it_comes()
    {
        Begin();
        CommonUnitBehaviour inside = Put(CreatureType.z_naked, 0), late = Put(CreatureType.z_naked, 100);
        var options = new Spawner.Options(CreatureType.item_nitrogen, 0, 0, level: 1);
        var cause = new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = options };

        Battle.AoeTemplates.Spawn(Aoe.Template.Freeze, new Vector3(0, 0, 46), cause);
        late.XZ = new Vector2(0, 46);
        Seconds(1.2f);
        Assert.Equal((true, false), (inside.IsFrozen, late.IsFrozen));
    }
}
