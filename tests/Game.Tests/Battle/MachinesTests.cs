namespace Skelmoor.Tests;

/// <summary>The machines that the player drops, at level 1: the generator, which gives water, and the turret.</summary>
public sealed class MachinesTests : ItemDropTest
{
    /// <summary>How long a generator takes to land, and then for each drop of water after its pause.</summary>
    const float SpawnSeconds = 0.95f, WorkSeconds = 1.4f;

    /// <summary>Time between two shots of the turret.</summary>
    const float ShotSeconds = 0.45f;

    static float GeneratorPause => BattleItemUpgradeManager.Instance.GetParameterValue(
        CreatureType.item_generator, BattleItemUpgradeManager.UpgradeType.SpawnSpeed, itemLevel: 1);

    /// <summary>The drops beside a generator at 0.</summary>
    static int WaterDropCount => Scene.Roots.Count(it => it.Get<FxLoot>() != null && MathF.Abs(it.Position.X) <= 8);

    [Fact]
    public void The_generator_gives_water_after_each_pause_until_it_is_worn_out()
    {
        Begin();

        var generator = Drop(CreatureType.item_generator, 0).Require<GeneratorBehaviour>();
        int health = generator.HealthPoints.Current;
        Seconds(SpawnSeconds + GeneratorPause + WorkSeconds - 0.1f);
        Assert.Equal((0, health), (WaterDropCount, generator.HealthPoints.Current));
        Seconds(0.3f);
        Assert.Equal((1, health - BattleParams.Instance.GeneratorOnSpawnDamage), (WaterDropCount, generator.HealthPoints.Current));

        // four more drops
        Seconds(4 * (GeneratorPause + WorkSeconds) + 3);
        Assert.False(generator.Exists());
    }

    [Fact]
    public void A_generator_that_is_destroyed_while_it_works_still_gives_that_water()
    {
        Begin();
        var generator = Drop(CreatureType.item_generator, 0).Get<GeneratorBehaviour>();
        Seconds(SpawnSeconds + GeneratorPause + WorkSeconds / 2);
        CarBumper.KillByBumper(generator);
        Seconds(3);
        Assert.Equal(1, WaterDropCount);
    }

    [Fact]
    public void The_turret_empties_its_magazine_loses_health_for_it_and_cools_down()
    {
        Begin();

        var turret = Drop(CreatureType.item_turret, 60).Require<TurretBehaviour>();
        int health = turret.HealthPoints.Current;
        List<double> shotTimes = [];
        var cage = turret.Creature!.Weapon!.Cage;
        int magazineSize = cage.Current;
        int cartridgesLeft = magazineSize;
        Battle.FixedStepEvent += () =>
        {
            if (cage.Current < cartridgesLeft)
                shotTimes.Add(Clock.Fixed);

            cartridgesLeft = cage.Current;
        };

        // the turret doesn't shoot at the barricade, although it is within range
        Seconds(3);
        Assert.Empty(shotTimes);

        var zombie = PutStill(CreatureType.z_boomer, 130, level: 20);
        Seconds(2.5f);
        Assert.False(zombie.Creature.HealthPoints.IsMax);
        zombie.Destroy();
        Seconds(magazineSize * ShotSeconds - 1);
        Assert.Equal((magazineSize, health - BattleParams.Instance.TurretOnReloadDamage), (shotTimes.Count, turret.HealthPoints.Current));
        Assert.Equal(ShotSeconds, shotTimes[2] - shotTimes[1], 0.02);

        PutStill(CreatureType.z_boomer, 130, level: 20);
        Seconds(4);
        Assert.InRange(shotTimes[magazineSize] - shotTimes[magazineSize - 1] - BattleParams.Instance.TurretRechargeTime, 0.3, 0.5);
    }

    [Theory]
    [InlineData(CreatureType.item_generator, false, "wreck")]
    [InlineData(CreatureType.item_generator, true, "heap")]
    [InlineData(CreatureType.item_turret, false, "wreck")]
    [InlineData(CreatureType.item_turret, true, "heap")]
    public void A_machine_that_is_destroyed_burns_and_one_that_is_worn_out_does_not(CreatureType type, bool isWornOut, string remains)
    {
        FontsController.Create();
        BattleEffects.IsShown = true;
        Begin();

        var machine = Drop(type, 0).Require<MachineBehaviour>();
        Seconds(1.2f);

        // wear is damage that a machine does to itself
        Assert.True(AttackManager.DoAttack(isWornOut ? machine : null, machine, 999, DamageType.Melee, dmgDirX: 1));
        Assert.DoesNotContain(machine, Battle.LeftTeam.TeamUnits);
        Assert.Equal(!isWornOut, Battle.FireZonesTracker.IsInAnyFireZone(machine, out _));
        Seconds(2.2f);
        Assert.False(machine.Exists());
        Assert.Single(Battle.CorpseManager.GetCorpsesHolder().Children,
            it => it.Get<SpriteRenderer>() is { Sprite: { } sprite } && sprite == Assets.GetSprite($"{type}/{remains}"));
    }

    /// <summary>Units of either side may leave a machine behind when they die.</summary>
    [Fact]
    public void The_health_bar_of_a_machine_shows_which_side_it_belongs_to()
    {
        FontsController.Create();
        BattleEffects.IsShown = true;
        Begin();

        Spawner[] sides = [Battle.LeftTeam.Spawner, Battle.CreateZombieSpawner(UnitTeam.Right, CreatureUpgradesProvider.Zombie).Spawner];
        var options = new Spawner.Options(CreatureType.item_generator, 0, 0, level: 1);
        var bars = sides.Select(it => it.SpawnAction(options.RealType, default, options: options)!.Require<MachineBehaviour>().HealthBar!);
        Assert.Equal([false, true], bars.Select(it => it.IsEnemy));
    }

    [Fact]
    public void The_turrets_shots_are_heard()
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        new SceneObject("sounds").Add<SoundManager>().Init();
        Begin();

        var turret = Drop(CreatureType.item_turret, 0);
        PutStill(CreatureType.z_boomer, 100, level: 20);
        Seconds(2);

        var shots = Assert.Single(turret.GetInChildren<SoundList>());
        Assert.Contains(shots.Object.GetInChildren<AudioSource>(), it => it.Clip == shots.Clips[0]);
    }
}
