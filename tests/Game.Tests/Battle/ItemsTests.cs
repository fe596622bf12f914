using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using UpgradeType = Skelmoor.BattleItemUpgradeManager.UpgradeType;

namespace Skelmoor.Tests;

/// <summary>Items that the player drops on the road: medkit, red barrel, molotov, nitrogen, and the parachutist.</summary>
public sealed class ItemsTests : ItemDropTest
{
    /// <summary>Adds a barrel or bottle that is already on the road.</summary>
    static T PutBarrel<T>(T barrel, int level = 1, float z = GameController.RoadMiddleZ) where T : BarrelBehaviour
    {
        new SceneObject("barrel") { Position = new Vector3(0, 0, z) }.Add(barrel);
        var options = new Spawner.Options(barrel.CreatureType, 0, z, level);
        barrel.Init(new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = options });
        return barrel;
    }

    static int HealthOf(CommonUnitBehaviour unit) => unit.Creature.HealthPoints.Current;

    [Fact]
    public void A_medkit_heals_friends_nearby_a_fixed_number_of_times()
    {
        Begin();

        var near = Put(CreatureType.h_naked, 20);
        var far = Put(CreatureType.h_naked, -150);
        var zombie = Put(CreatureType.z_naked, 40);
        foreach (var unit in new[] { near, far, zombie })
        {
            unit.Creature.HealthPoints.Subtract(HealthOf(unit) - 1, pastShield: true);
            unit.Creature.Speed.AddCustomSpeedMultiplier(0);
        }

        Drop(CreatureType.item_medkit, 20);
        Seconds(0.9f);

        int first = HealthOf(near);
        Assert.True(first > 1);
        Assert.Single(Battle.UnitRegister.Medkits);

        Seconds(BattleParams.Instance.MedkitHealDelaySec);

        // 1 and twice the same gain
        Assert.Equal(1 + 2 * (first - 1), HealthOf(near));
        Assert.Equal((1, 1), (HealthOf(far), HealthOf(zombie)));

        Seconds(BattleParams.Instance.MedkitHealCount * BattleParams.Instance.MedkitHealDelaySec + 3);
        Assert.Empty(Battle.UnitRegister.Medkits);
    }

    /// <summary>z_bulletproof resists bullets and explosions, but is hurt if a barrel falls on him.</summary>
    [Theory]
    [InlineData(CreatureType.z_bulletproof, false)]
    [InlineData(CreatureType.z_monk, true)]
    public void An_enemy_is_called_blastproof_only_if_a_barrel_hardly_hurts_it(CreatureType zombie, bool isBlastproof)
    {
        Begin();
        var unit = PutStill(zombie, 12);
        int before = HealthOf(unit);
        Drop(CreatureType.item_barrel, 12);
        Seconds(1.5f);
        Assert.Equal(isBlastproof, Perils.Get(unit.Creature.Template).Contains(Peril.Blastproof));
        Assert.Equal(isBlastproof, before - HealthOf(unit) < 10);
    }

    [Fact]
    public void A_boomer_does_not_wait_in_front_of_a_barrel()
    {
        Begin();
        Drop(CreatureType.item_barrel, 0);
        Seconds(3);
        var boomer = Put(CreatureType.z_boomer, 60);
        Until(() => boomer.XZ.X < -60, seconds: 60);
    }

    [Fact]
    public void An_enemy_without_damage_does_not_strike_a_barrel_forever()
    {
        Begin();
        Drop(CreatureType.item_nitrogen, 0);
        Seconds(3);
        Put(CreatureType.z_preEgg, 12);
        Until(() => Battle.UnitRegister.Units.Any(it => it.CreatureType == CreatureType.z_egg), seconds: 120);
    }

    [Fact]
    public void A_dropped_barrel_keeps_its_kind()
    {
        const CreatureType kind = CreatureType.item_red_barrel;
        Begin();

        var options = new Spawner.Options(kind, 0, GameController.RoadMiddleZ, level: 1);
        new SceneObject("drop").Add(BarrelDrop.Create<BarrelBehaviour>(kind))
            .InitSpawnable(new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = options });
        Until(() => Battle.LeftTeam.TeamUnits.OfType<BarrelBehaviour>().Any());
        Assert.Equal(kind, Battle.LeftTeam.TeamUnits.OfType<BarrelBehaviour>().Single().CreatureType);
    }

    [Fact]
    public void The_parachutist_lands_where_the_player_pointed()
    {
        Begin();
        Drop(CreatureType.h_specops, 30);
        // until he has landed
        Until(() => Battle.UnitRegister.GetUnitsCountWithDelayedSpawn(UnitTeam.Left) == 0);

        var unit = Assert.Single(Battle.LeftTeam.TeamUnits, it => it.CreatureType == CreatureType.h_specops);
        Assert.Equal(30, unit.Object.Position.X, tolerance: 5f);
    }

    [Fact]
    public void A_molotov_burns_units_only_after_it_has_landed()
    {
        Begin();
        var zombie = PutStill(CreatureType.z_boomer, 12);
        var molotov = Drop(CreatureType.item_molotov, 0);
        Seconds(0.2f);
        Assert.False(molotov.Exists() || Battle.FireManager.IsTargetBurning(zombie));
        Seconds(0.4f);
        Assert.True(Battle.FireManager.IsTargetBurning(zombie));
    }

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 0)]
    public void A_tapped_red_barrel_explodes_at_its_level_and_a_missions_own_one_at_level_0(bool isMissionObject, int level)
    {
        Begin();

        var zombie = PutStill(CreatureType.z_boomer, 12, level: 20);
        var barrel = PutBarrel(new RedBarrelBehaviour { IsMissionObject = isMissionObject }, level: 3);
        int blast = 0;
        zombie.WasAttacked += (_, _, damage, type, _, _) => blast += type == DamageType.Explosion ? damage : 0;
        Assert.Equal(GetValue(UpgradeType.HitPoints), barrel.HealthPoints.Max);

        // a second tap doesn't explode it again
        barrel.OnBarrelButtonClicked();
        barrel.OnBarrelButtonClicked();
        Assert.Equal(GetValue(UpgradeType.Explosive), blast);
        Seconds(1);
        Assert.False(barrel.Exists());

        int GetValue(UpgradeType type) =>
            (int)BattleItemUpgradeManager.Instance.GetParameterValue(CreatureType.item_red_barrel, type, level);
    }

    [Fact]
    public void The_statistics_of_a_fight_credit_an_explosion_to_the_barrel()
    {
        Begin();
        var statistics = new FightStatistics();
        statistics.Observe(Battle);
        PutStill(CreatureType.z_boomer, 12);
        PutBarrel(new RedBarrelBehaviour()).OnBarrelButtonClicked();
        Assert.DoesNotContain("nobody", statistics.ToString());
    }

    [Fact]
    public void After_a_win_a_red_barrel_ignores_taps_but_the_bus_still_runs_it_over()
    {
        Begin();

        // the bus drives along the far edge of the road
        var barrel = PutBarrel(new RedBarrelBehaviour(), z: GameController.RoadMaxZ);
        Seconds(2);
        AttackManager.DoAttack(barrel, Battle.ZombieBase, 9999, DamageType.Melee, dmgDirX: 1);
        barrel.OnBarrelButtonClicked();
        Assert.False(barrel.IsDead);
        Seconds(12);
        Assert.True(barrel.IsDead);
    }

    [Fact]
    public void Red_barrels_that_a_developer_drops_wake_no_zombies()
    {
        Begin();
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        Battle.DropRedBarrels();
        Seconds(4);
        Assert.Equal(6, Battle.LeftTeam.TeamUnits.OfType<RedBarrelBehaviour>().DistinctBy(it => it.XZ).Count());
        Assert.False(Battle.UnitRegister.HumanUnitHired);
    }

    static AoeObject[] FreezingAreas => [.. Battle.AoeTemplates.Object.GetInChildren<AoeObject>().Where(it => it.Exists())];

    [Fact]
    public void A_nitrogen_bottle_freezes_once_and_again_after_a_hit_without_damage()
    {
        Begin();

        var zombie = PutStill(CreatureType.z_boomer, 40);
        Drop(CreatureType.item_nitrogen, 0);
        Seconds(1);
        Assert.Empty(FreezingAreas);
        Seconds(0.3f);

        var first = Assert.Single(FreezingAreas);
        Seconds(6);
        Assert.Equal([first], FreezingAreas);

        var bottle = Battle.LeftTeam.TeamUnits.OfType<NitrogenBehaviour>().Single();
        zombie.XZ = new Vector2(12, GameController.RoadMiddleZ);

        // a hit removes the old frost at once, and the new frost comes a moment later
        AttackManager.DoAttack(dealer: null, bottle, 0, DamageType.Melee, dmgDirX: -1);
        Assert.Empty(FreezingAreas);
        Seconds(0.3f);
        Assert.True(zombie.IsFrozen);

        CarBumper.KillByBumper(bottle);
        Seconds(1.5f);
        Assert.Empty(FreezingAreas);
        Assert.False(bottle.Exists());
    }

    [Fact]
    public void A_nitrogen_bottle_that_is_destroyed_at_once_still_freezes_once()
    {
        Begin();
        var bottle = PutBarrel(new NitrogenBehaviour());
        CarBumper.KillByBumper(bottle);
        CarBumper.KillByBumper(bottle);
        Seconds(1.5f);
        Assert.Single(FreezingAreas);
        Assert.False(bottle.Exists());
    }
}
