namespace Skelmoor.Tests;

/// <summary>The Parish Pump and the Bird Scarer, at level 1.</summary>
public sealed class MachinesTests : RoofRackTest
{
    const float SpawnSeconds = 0.95f, PumpingSeconds = 1.4f;
    const float ShotSeconds = 0.45f;

    static float PumpPause => BattleItemUpgradeManager.Instance.GetParameterValue(
        CreatureType.item_generator, BattleItemUpgradeManager.UpgradeType.SpawnSpeed, itemLevel: 1);

    static int Buckets => Scene.Roots.Count(static it => it.Get<FxLoot>() != null && MathF.Abs(it.Position.X) <= 8);

    public override void Dispose()
    {
        BattleEffects.IsShown = false;
        base.Dispose();
    }

    [Fact]
    public void The_generator_gives_water_after_each_pause_until_it_is_worn_out()
    {
        Begin();
        var pump = Drop(CreatureType.item_generator, 0).Require<GeneratorBehaviour>();
        int health = pump.HealthPoints.Current;
        Seconds(SpawnSeconds + PumpPause + PumpingSeconds - 0.1f);
        Assert.Equal((0, health), (Buckets, pump.HealthPoints.Current));
        Seconds(0.3f);
        Assert.Equal((1, health - BattleParams.Instance.GeneratorOnSpawnDamage), (Buckets, pump.HealthPoints.Current));
        Seconds(4 * (PumpPause + PumpingSeconds) + 3);
        Assert.False(pump.Exists());
    }

    [Fact]
    public void A_generator_that_is_destroyed_while_it_works_still_gives_that_water()
    {
        Begin();
        var pump = Drop(CreatureType.item_generator, 0).Get<GeneratorBehaviour>();
        Seconds(SpawnSeconds + PumpPause + PumpingSeconds / 2);
        CarBumper.KillByBumper(pump);
        Seconds(3);
        Assert.Equal(1, Buckets);
    }

    [Fact]
    public void The_turret_empties_its_magazine_loses_health_for_it_and_cools_down()
    {
        Begin();
        var gun = Drop(CreatureType.item_turret, 60).Require<TurretBehaviour>();
        int health = gun.HealthPoints.Current;
        List<double> shots = [];
        var cage = gun.Creature!.Weapon!.Cage;
        int magazine = cage.Current, left = magazine;
        Battle.FixedStepEvent += () =>
        {
            if (cage.Current < left)
                shots.Add(Clock.Fixed);
            left = cage.Current;
        };
        // The barricade is within its reach.
        Seconds(3);
        Assert.Empty(shots);

        var foe = PutStill(CreatureType.z_boomer, 130, level: 20);
        Seconds(2.5f);
        Assert.False(foe.Creature.HealthPoints.IsMax);
        foe.Destroy();
        Seconds(magazine * ShotSeconds - 1);
        Assert.Equal((magazine, health - BattleParams.Instance.TurretOnReloadDamage), (shots.Count, gun.HealthPoints.Current));
        Assert.Equal(ShotSeconds, shots[2] - shots[1], 0.02);

        PutStill(CreatureType.z_boomer, 130, level: 20);
        Seconds(4);
        Assert.InRange(shots[magazine] - shots[magazine - 1] - BattleParams.Instance.TurretRechargeTime, 0.3, 0.5);
    }

    [Theory]
    [InlineData(CreatureType.item_generator, false, "wreck")]
    [InlineData(CreatureType.item_generator, true, "heap")]
    [InlineData(CreatureType.item_turret, false, "wreck")]
    [InlineData(CreatureType.item_turret, true, "heap")]
    public void A_machine_that_is_destroyed_burns_and_one_that_is_worn_out_does_not(CreatureType type, bool isWornOut, string remains)
    {
        _ = new FontsController();
        BattleEffects.IsShown = true;
        Begin();
        var machine = Drop(type, 0).Require<MachineBehaviour>();
        Seconds(1.2f);
        Assert.True(AttackManager.DoAttack(isWornOut ? machine : null, machine, 999, DamageType.Melee, 1));
        Assert.DoesNotContain(machine, Battle.LeftTeam.TeamUnits);
        Assert.Equal(!isWornOut, Battle.FireZonesTracker.IsInAnyFireZone(machine, out _));
        Seconds(2.2f);
        Assert.False(machine.Exists());
        Assert.Single(Scene.Roots,
            it => it.Get<SpriteRenderer>() is { Sprite: { } sprite } && sprite == Assets.GetSprite($"{type}/{remains}"));
    }

    /// <summary>People of either side may leave some of them where they fall.</summary>
    [Fact]
    public void The_health_bar_of_a_machine_shows_which_side_it_belongs_to()
    {
        _ = new FontsController();
        BattleEffects.IsShown = true;
        Begin();
        Spawner[] sides = [Battle.LeftTeam.Spawner, Battle.CreateZombieSpawner(UnitTeam.Right, CreatureUpgradesProvider.Zombie).Spawner];
        var machine = new Spawner.Options(CreatureType.item_generator, 0, 0, level: 1);
        var bars = sides.Select(it => it.SpawnAction(machine.RealType, default, options: machine)!.Require<MachineBehaviour>().HealthBar!);
        Assert.Equal([false, true], bars.Select(static it => it.IsEnemy));
    }

    [Fact]
    public void The_turrets_shots_are_heard()
    {
        Bundles.Provide("sounds", SoundTemplates.Find);
        new SceneObject("sounds").Add<SoundManager>().Init();
        Begin();
        var gun = Drop(CreatureType.item_turret, 0);
        PutStill(CreatureType.z_boomer, 100, level: 20);
        Seconds(2);
        var shots = Assert.Single(gun.GetInChildren<SoundList>());
        Assert.Contains(shots.Object.GetInChildren<AudioSource>(), it => it.Clip == shots.Clips[0]);
    }
}
