using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;
using static Skelmoor.SpecialPowerManager.DeathrattleManager;

namespace Skelmoor.Tests;

/// <summary>Checks in fights that the game's own tables give units, sets and missions their intended behaviour.</summary>
public sealed class GameTablesTests : BattleTest
{
    static CommonUnitBehaviour PutWithSkin(CreatureType type, int skin) =>
        Battle.LeftTeam.Spawner.SpawnUnit(new Spawner.Options(type, 0, GameController.RoadMiddleZ, level: 0) { Skin = skin })!;

    /// <summary>Adds units of this type and kills them at once.</summary>
    static void PutAndKill(CreatureType type, int count)
    {
        for (int i = 0; i < count; i++)
            Kill(Put(type, 100));
    }

    static int Count(UnitTeam team, params CreatureType[] types) => types.Sum(type => Battle.UnitRegister.CountUnitsForTeam(team, type));

    [Theory]
    [InlineData(z_twins, z_nakedRun, 30, 75)]
    [InlineData(b_biker, b_naked, 30, 75)]
    [InlineData(z_naked, z_nakedRun, 0, 0)]
    public void Some_units_turn_into_another_as_they_die(CreatureType killedType, CreatureType successor, int minCount, int maxCount)
    {
        Begin();
        PutAndKill(killedType, 200);
        Assert.InRange(Count(UnitTeam.Right, successor), minCount, maxCount);
        Seconds(3);
        // it walks on from where the other died
        Assert.Equal(maxCount > 0, Battle.UnitRegister.RightUnits.Any(it => it.CreatureType == successor && it.XZ.X != 100));
    }

    [Theory]
    [InlineData(h_jailer, z_prisoner, 40, 90)]
    [InlineData(h_sniper, z_necromancer, 90, 200)]
    [InlineData(h_naked, z_prisoner, 40, 90, false)]
    public void Some_units_pass_others_to_reach_a_preferred_target(
        CreatureType unit, CreatureType preferredType, float nearerX, float fartherX, bool isPreferred = true)
    {
        Begin();
        Put(z_cop, nearerX, GameController.RoadMinZ);

        var preferred = Put(preferredType, fartherX);
        var person = Put(unit, -20);
        Until(() => person.Target != null);
        Assert.Equal(isPreferred, person.Target == preferred);
    }

    [Theory]
    [InlineData(h_austin, true)]
    [InlineData(h_naked, false)]
    public void People_beside_a_pickpocket_lose_morale_sooner(CreatureType neighbour, bool losesMorale)
    {
        Begin();
        var person = (CommonHumanBehaviour)Put(h_naked, 0);
        Put(neighbour, 2);

        for (int i = 0; i < 3; i++)
            Put(z_cop, 35);

        Steps(12);
        Assert.Equal(losesMorale, person.IsMoraleLow);
    }

    [Fact]
    public void Units_of_the_XMas_set_begin_with_a_critical_attack()
    {
        Begin();
        Assert.False(PutWithSkin(h_farmer, 1).HasPendingCriticalAttack);
        Battle.LeftTeam.SetDeck([new SkinnedCreature(h_naked, Skin: 1), new SkinnedCreature(h_farmer, Skin: 1)]);
        Assert.False(PutWithSkin(h_farmer, 0).HasPendingCriticalAttack);
        Assert.True(PutWithSkin(h_naked, 1).HasPendingCriticalAttack);

        var farmer = PutWithSkin(h_farmer, 1);
        var cage = farmer.Creature.Weapon!.Cage;
        Put(z_boomer, 60);

        // a critical shot fires both barrels at once
        Until(() => cage.Current < 2);
        Assert.Equal(0, cage.Current);
    }

    [Fact]
    public void The_Marines_set_gets_barrels_of_the_players_level_while_one_of_its_units_is_on_the_road()
    {
        var items = BattleItemUpgradeManager.Instance;
        items.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        items.IncrementLvl(item_barrel);
        Begin();
        Battle.LeftTeam.SetDeck([new SkinnedCreature(h_specops, Skin: 0), new SkinnedCreature(h_cop, Skin: 1)]);
        PutAndKill(z_naked, 60);
        Seconds(3);
        Assert.Equal(0, Count(UnitTeam.Left, item_barrel));
        PutWithSkin(h_cop, 1);
        PutAndKill(z_naked, 60);
        Seconds(3);

        // 8 % of the deaths drop one
        Assert.InRange(Count(UnitTeam.Left, item_barrel), 1, 15);

        int health = (int)items.GetParameterValue(item_barrel, BattleItemUpgradeManager.UpgradeType.HitPoints);
        Assert.All(Battle.UnitRegister.Units.OfType<BarrelBehaviour>(), barrel => Assert.Equal(health, barrel.HealthPoints.Max));
    }

    [Fact]
    public void The_TMF_set_replaces_some_of_its_dead_and_the_Faculty_set_gets_a_discount()
    {
        Begin(deck: [h_gorvash, h_queen, h_sonya, h_carol]);
        PutAndKill(h_queen, 60);

        // 10 % of the dead
        Assert.InRange(Count(UnitTeam.Left, h_gorvash, h_carlos), 1, 15);

        int PriceOfAll() =>
            Battle.LeftTeam.BattleSynergyManager.Deck.Sum(card => Battle.LeftTeam.CostManager.GetCost(card.CreatureType).Amount);

        int before = PriceOfAll();

        // each arrival lowers a price by 1, with a chance of a quarter
        for (int i = 0; i < 40; i++)
            Put(h_sonya, 0);

        Assert.InRange(before - PriceOfAll(), 3, 20);
    }

    [Fact]
    public void Special_powers_add_damage_to_bases_and_push_enemies_back()
    {
        Begin();

        var zombie = Put(z_naked, 200);

        int GetDamage(CommonUnitBehaviour unit, ICommonBehaviour target) =>
            Battle.BattleSpecialPowerManager.ModifyDamage(unit, target, 100, DamageType.Melee);

        var saw = PutWithPower(h_saw);
        Assert.Equal((120, 100), (GetDamage(saw, Battle.RightTeam.Base!), GetDamage(saw, zombie)));

        var swat = PutWithPower(h_swat, 100);
        float place = zombie.XZ.X;
        AttackManager.DoAttack(swat, zombie, 1, DamageType.Range, dmgDirX: 1);
        Steps(7);
        Assert.True(zombie.XZ.X > place);
    }

    [Fact]
    public void The_double_medkit_power_leaves_two_medkits_and_the_hero_leaves_a_random_item()
    {
        Begin();
        new SpawnValue(DeathrattleItem.DoubleMedkit).Execute(Put(h_medic, 0));
        Seconds(4);
        Assert.Equal(2, Battle.UnitRegister.Medkits.Count());

        SpecialPowerManager.Instance.SetSpecialPowerOpen(h_hero, true);
        PutAndKill(h_hero, 30);
        Seconds(4);
        Assert.True(Count(UnitTeam.Left, item_turret) > 0 && Count(UnitTeam.Left, item_generator) > 0);
    }

    [Fact]
    public void Too_much_noise_spawns_the_noise_wave_and_then_none_for_a_while()
    {
        BeginWith(""" "noiseLevel": 50, "noiseWave": "2z_skeleton" """);
        var emitter = ((CommonHumanBehaviour)Put(h_naked, -100)).NoiseEmitter!;
        emitter.EmitNoise(49);
        Assert.Equal(0, Count(UnitTeam.Right, z_skeleton));
        emitter.EmitNoise(1);
        emitter.EmitNoise(100);
        Assert.Equal(2, Count(UnitTeam.Right, z_skeleton));
    }

    [Fact]
    public void The_driver_speaks_beside_the_bus_and_then_gets_on_again()
    {
        BeginWith(""" "driver": "Tutorial2" """);
        var driver = ((BattleBus)Battle.BattleBus).DriverMoveFromBus.Object;
        Assert.True(driver.Active);
        Until(() => !driver.Active);
    }

    [Fact]
    public void The_bus_door_is_heard_closing_once_behind_the_driver()
    {
        AssetBundleUtils.Register("sounds", SoundTemplates.Find);
        new SceneObject("sounds").Add<SoundManager>().Init();
        BeginWith(""" "driver": "Tutorial2" """);

        var bus = (BattleBus)Battle.BattleBus;
        Until(() => bus.DriverMoveFromBus.Object.FindChild("sprites")!.Active);

        var door = Assert.Single(bus.Object.GetInChildren<AudioSource>(), it => it.Clip?.Name == "soundBusDoorsClose");
        // so that a pause silences it, like all sounds of the fight
        Assert.Equal("Battle", door.Group!.Name);
    }
}
