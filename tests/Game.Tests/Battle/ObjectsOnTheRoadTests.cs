namespace Skelmoor.Tests;

public sealed class ObjectsOnTheRoadTests : BattleTest
{
    const float MiddleZ = GameController.RoadMiddleZ;

    [Fact]
    public void A_dropped_barrel_hurts_units_below_it_and_then_stands_on_the_road()
    {
        Begin();

        var below = Put(CreatureType.z_naked, 0);
        var beside = Put(CreatureType.z_naked, 60);
        var person = Put(CreatureType.h_naked, 10);
        int[] before = HealthOfAll();
        Battle.LeftTeam.Spawner.SpawnAction(
            CreatureType.item_barrel, new Vector3(0, 0, MiddleZ), options: new Spawner.Options(CreatureType.item_barrel, 0, 0, level: 1));

        // still falling
        Seconds(0.4f);
        Assert.Equal(before, HealthOfAll());
        Seconds(0.4f);
        Assert.True(below.IsDead || HealthOfAll()[0] < before[0]);
        Assert.Equal(before[1..], HealthOfAll()[1..]);
        Assert.DoesNotContain(Battle.LeftTeam.TeamUnits, it => it is BarrelBehaviour);
        Seconds(0.4f);

        var barrel = Assert.IsType<BarrelBehaviour>(Battle.LeftTeam.TeamUnits.Last());
        int health = barrel.HealthPoints.Current;
        Assert.True(health > 1);
        Assert.False(AttackManager.DoAttack(beside, barrel, health - 1, DamageType.Melee, dmgDirX: -1));
        Assert.True(AttackManager.DoAttack(beside, barrel, 1, DamageType.Melee, dmgDirX: -1));
        Assert.DoesNotContain(barrel, Battle.LeftTeam.TeamUnits);
        Seconds(1.5f);
        Assert.False(barrel.Exists());

        int[] HealthOfAll() => [.. new[] { below, beside, person }.Select(it => it.Creature.HealthPoints.Current)];
    }

    [Fact]
    public void An_explosion_hurts_units_once_and_the_ground_goes_on_burning()
    {
        Begin();

        var inside = Put(CreatureType.z_boomer, 0);
        var latecomer = Put(CreatureType.z_boomer, 100);
        int full = inside.Creature.HealthPoints.Current;
        var options = new Spawner.Options(CreatureType.h_welder, 0, 0, level: 0);
        var spawnInfo = new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = options };

        var area = Battle.AoeTemplates.Spawn(Aoe.Template.SmallFireExplosion, new Vector3(0, 0, MiddleZ), spawnInfo);

        // 75 by the explosion and about 5 by the fire
        Assert.InRange(inside.Creature.HealthPoints.Current, full - 85, full - 75);
        Assert.True(Battle.FireManager.IsTargetBurning(inside));
        latecomer.XZ = new Vector2(0, MiddleZ);
        Seconds(1.1f);

        // this unit arrives after the explosion, but is hurt by the burning ground
        Assert.InRange(latecomer.Creature.HealthPoints.Current, full - 20, full - 1);
        Assert.True(Battle.FireZonesTracker.IsInAnyFireZone(inside, out _));
        Seconds(7);
        Assert.False(area.Exists());
        Assert.False(Battle.FireZonesTracker.IsInAnyFireZone(area, out _));
    }

    [Fact]
    public void Frost_freezes_the_units_that_stand_in_it_when_it_begins()
    {
        Begin();

        var inside = Put(CreatureType.z_naked, 0);
        var latecomer = Put(CreatureType.z_naked, 100);
        var options = new Spawner.Options(CreatureType.item_nitrogen, 0, 0, level: 1);
        var spawnInfo = new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = options };

        Battle.AoeTemplates.Spawn(Aoe.Template.Freeze, new Vector3(0, 0, MiddleZ), spawnInfo);
        latecomer.XZ = new Vector2(0, MiddleZ);
        Seconds(1.2f);
        Assert.True(inside.IsFrozen);
        Assert.False(latecomer.IsFrozen);
    }

    static AoeObject Spawn(Aoe.Template kind) => Battle.AoeTemplates.Spawn(kind, new Vector3(0, 0, MiddleZ), BarrelSpawnInfo);

    static Spawner.SpawnInfo BarrelSpawnInfo =>
        new() { Spawner = Battle.LeftTeam.Spawner, Options = new Spawner.Options(CreatureType.item_barrel, 0, 0, level: 1) };

    static BarrelBehaviour PutBarrel(float x)
    {
        var container = new SceneObject("barrel") { Position = new Vector3(x, 0, MiddleZ), Layer = BattleLayers.LeftTeamVictim };
        var barrel = container.Add<BarrelBehaviour>();
        barrel.Init(BarrelSpawnInfo);
        return barrel;
    }

    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(0.5f, 0, false)]
    [InlineData(0, 0.5f, false)]
    public void An_explosion_hits_a_unit_that_only_touches_it(float gapX, float gapZ, bool isHit)
    {
        Begin();

        var unit = Put(CreatureType.z_boomer, 0);
        unit.Width = 20;
        unit.Depth = 10;

        // half the size of the explosion, half that of the unit, and the gap between them
        unit.XZ = new Vector2(25 + 10 + gapX, MiddleZ + 17 + 5 + gapZ);
        Spawn(Aoe.Template.GrenadeExplosion);
        Assert.Equal(isHit, !unit.Creature.HealthPoints.IsMax);
    }

    [Fact]
    public void An_explosion_spares_barrels_but_burning_ground_does_not()
    {
        Begin();
        var barrel = PutBarrel(0);
        Spawn(Aoe.Template.GrenadeExplosion);
        Assert.True(barrel.HealthPoints.IsMax);
        Spawn(Aoe.Template.SmallFireExplosion);

        // about 5 by the fire, nothing by the explosion
        Assert.InRange(barrel.HealthPoints.Max - barrel.HealthPoints.Current, 4, 6);
    }

    /// <summary>An effect that only records its calls.</summary>
    sealed class RecordingEffect : AoeEffectEvents
    {
        public List<string> Calls { get; } = [];

        public override void OnTargetsUpdated(AoeObject aoe, bool firstTime) => Calls.Add(firstTime ? "first update" : "update");

        public override void OnTargetAppeared(AoeObject aoe, IBounds target, bool firstTime) => Calls.Add(firstTime ? "new" : "again");
    }

    [Fact]
    public void An_area_looks_for_targets_every_61_steps_and_remembers_earlier_ones()
    {
        Begin();

        var barrel = PutBarrel(0);
        var effect = new RecordingEffect();
        var area = new SceneObject("area") { Position = barrel.XYZ }.Add(new AoeObject { TargetsUpdaterStartDelayed = true });
        area.Init(new AoeTemplate(new Vector2(10), LifeTime: 0, IsTrackingUnits: true, [effect]), BarrelSpawnInfo);
        Steps(30);
        Assert.Empty(effect.Calls);

        area.TargetsUpdaterStartDelayed = false;
        Steps(1 + 60);
        Assert.Equal(["first update", "new"], effect.Calls);

        // the barrel is seen inside, then outside, then inside again
        foreach (var (x, steps) in new[] { (0, 1), (100, 61), (0, 61) })
        {
            barrel.XZ = new Vector2(x, MiddleZ);
            Steps(steps);
        }

        Assert.Equal(["first update", "new", "update", "update", "update", "again"], effect.Calls);
    }

    [Fact]
    public void Rain_puts_out_burning_ground_and_leaves_frost_alone()
    {
        BeginWith(""" "weather": "Rain" """);
        var fire = Spawn(Aoe.Template.SmallFireExplosion);
        var frost = Spawn(Aoe.Template.Freeze);
        Seconds(0.6f);
        Assert.False(fire.Exists());
        Assert.True(frost.Exists());
    }

    [Fact]
    public void The_necromancers_zone_lasts_and_spawns_one_skeleton_when_asked()
    {
        Begin();

        var zone = Spawn(Aoe.Template.NecromancerZone);
        Seconds(10);
        zone.Object.WorldPosition = new Vector3(100, 0, MiddleZ);
        zone.RaiseEvent(Aoe.Event.Spawn);
        Seconds(0.1f);

        var skeleton = Assert.Single(Battle.UnitRegister.Units, it => it.CreatureType == CreatureType.z_blackSkeleton);
        // the zone is 70 wide
        Assert.InRange(skeleton.XZ.X, 100 - 35, 100 + 35);
    }

    [Fact]
    public void Only_zombies_who_die_count_as_killed_by_a_barrel()
    {
        Begin();

        int kills = 0;
        Events.Instance.ZombieKilledByBarrel += () => kills++;

        // the last one survives
        CommonUnitBehaviour[] all = [Put(CreatureType.z_naked, 0), Put(CreatureType.h_naked, 5), Put(CreatureType.z_boomer, 10, level: 20)];
        BoxColliderExplosion.Create(all[0].XYZ, BattleLayers.AllAttacker)
            .Init(CreatureType.item_barrel, damage: 150, overrideColliderSize: null, raiseZombieKilledByBarrel: true);
        Seconds(0.3f);
        Assert.Equal([true, true, false], all.Select(it => it.IsDead));
        Assert.Equal(1, kills);
    }

    [Fact]
    public void A_destroyer_of_items_hurts_no_units()
    {
        Begin();

        var barrel = PutBarrel(0);
        var unit = Put(CreatureType.h_naked, 0);
        var crusher = new SceneObject("crusher") { Position = barrel.XYZ, Layer = BattleLayers.AllAttacker };
        crusher.Add(new Footprint { Radius = 20 });
        crusher.Add<ColliderSupportTypeDestroyer>();
        Steps(2);
        Assert.True(barrel.IsDead);
        Assert.True(unit.Creature.HealthPoints.IsMax);
    }

    [Fact]
    public void Lightning_kills_units_of_both_sides_and_spares_the_barricade()
    {
        Begin();

        // the last one is out of its reach of 50 units
        CommonUnitBehaviour[] all = [Put(CreatureType.h_naked, 180), Put(CreatureType.z_naked, 225), Put(CreatureType.z_naked, 140)];
        DamageExplosion.Create(new Vector3(220, 0, MiddleZ)).InitLightingExplosion(dealer: null, explosionTime: 0.1f);
        Steps(2);
        Assert.Equal([true, true, false], all.Select(it => it.IsDead));
        Assert.True(Battle.ZombieBase.HealthPoints.IsMax);
    }
}
