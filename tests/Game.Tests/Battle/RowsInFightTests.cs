using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>What rows of the game's own tables make of single people, sets and missions. Each of them has to be seen in a fight.</summary>
public sealed class RowsInFightTests : BattleTest
{
    public override void Dispose()
    {
        SpecialPowerManager.Instance.CleanupBeforeOnLoad();
        base.Dispose();
    }

    static CommonUnitBehaviour PutInCoat(CreatureType type, int skin) =>
        Battle.LeftTeam.Spawner.SpawnUnit(new Spawner.Options(type, 0, GameController.RoadMiddleZ, 0) { Skin = skin })!;

    static CommonUnitBehaviour Learned(CreatureType type, float x = 0)
    {
        SpecialPowerManager.Instance.SetSpecialPowerOpen(type, true);
        return Put(type, x);
    }

    static void Kill(CreatureType type, int count = 1)
    {
        for (int i = 0; i < count; i++)
            AttackManager.DoAttack(null, Put(type, 100), 99_999, DamageType.Melee, 1);
    }

    static int Count(UnitTeam team, params CreatureType[] types) => types.Sum(type => Battle.UnitRegister.CountUnitsForTeam(team, type));

    [Theory]
    [InlineData(z_twins, z_nakedRun, 30, 75)]
    [InlineData(b_biker, b_naked, 30, 75)]
    [InlineData(z_naked, z_nakedRun, 0, 0)]
    public void Some_units_turn_into_another_as_they_die(CreatureType fallen, CreatureType goesOn, int atLeast, int atMost)
    {
        Begin();
        Kill(fallen, 200);
        Assert.InRange(Count(UnitTeam.Right, goesOn), atLeast, atMost);
        Seconds(3);
        Assert.Equal(atMost > 0, Battle.UnitRegister.RightUnits.Any(it => it.CreatureType == goesOn && it.XZ.X != 100));
    }

    [Theory]
    [InlineData(h_jailer, z_prisoner, 40, 90)]
    [InlineData(h_sniper, z_necromancer, 90, 200)]
    [InlineData(h_naked, z_prisoner, 40, 90, false)]
    public void Some_units_pass_others_to_reach_a_preferred_target(
        CreatureType who, CreatureType wanted, float nearer, float farther, bool isFirst = true)
    {
        Begin();
        Put(z_cop, nearer, GameController.RoadMinZ);
        var prey = Put(wanted, farther);
        var person = Put(who, -20);
        Until(() => person.Target != null);
        Assert.Equal(isFirst, person.Target == prey);
    }

    [Theory]
    [InlineData(h_austin, true)]
    [InlineData(h_naked, false)]
    public void People_beside_a_pickpocket_lose_morale_sooner(CreatureType company, bool losesHeart)
    {
        Begin();
        var person = (CommonHumanBehaviour)Put(h_naked, 0);
        Put(company, 2);
        for (int i = 0; i < 3; i++)
            Put(z_cop, 35);
        Steps(12);
        Assert.Equal(losesHeart, person.IsMoraleLow);
    }

    [Fact]
    public void Units_of_the_XMas_set_begin_with_a_critical_attack()
    {
        Begin();
        Assert.False(PutInCoat(h_farmer, 1).HasPendingCriticalAttack);
        Battle.LeftTeam.SetDeck([new SkinnedCreature(h_naked, 1), new SkinnedCreature(h_farmer, 1)]);
        Assert.False(PutInCoat(h_farmer, 0).HasPendingCriticalAttack);
        Assert.True(PutInCoat(h_naked, 1).HasPendingCriticalAttack);

        var shepherd = PutInCoat(h_farmer, 1);
        var cage = shepherd.Creature.Weapon!.Cage;
        Put(z_boomer, 60);
        Until(() => cage.Current < 2);
        Assert.Equal(0, cage.Current);
    }

    [Fact]
    public void The_Marines_set_gets_barrels_while_one_of_its_units_is_on_the_road()
    {
        Begin();
        Battle.LeftTeam.SetDeck([new SkinnedCreature(h_specops, 0), new SkinnedCreature(h_cop, 1)]);
        Kill(z_naked, 60);
        Seconds(3);
        Assert.Equal(0, Count(UnitTeam.Left, item_barrel));
        PutInCoat(h_cop, 1);
        Kill(z_naked, 60);
        Seconds(3);
        Assert.InRange(Count(UnitTeam.Left, item_barrel), 1, 15);
    }

    [Fact]
    public void The_TMF_set_replaces_some_of_its_dead_and_the_Faculty_set_gets_a_discount()
    {
        Begin(deck: [h_gorvash, h_queen, h_sonya, h_carol]);
        Kill(h_queen, 60);
        Assert.InRange(Count(UnitTeam.Left, h_gorvash, h_carlos), 1, 15);

        int PriceOfAll() =>
            Battle.LeftTeam.BattleSynergyManager.Deck.Sum(static card => Battle.LeftTeam.CostManager.GetCost(card.CreatureType).Amount);
        int before = PriceOfAll();
        for (int i = 0; i < 40; i++)
            Put(h_sonya, 0);
        Assert.InRange(before - PriceOfAll(), 3, 20);
    }

    [Fact]
    public void Special_powers_add_damage_to_bases_and_push_enemies_back()
    {
        Begin();
        var zombie = Put(z_naked, 200);
        int Hit(CommonUnitBehaviour who, ICommonBehaviour target) =>
            Battle.BattleSpecialPowerManager.ModifyDamage(who, target, 100, DamageType.Melee);
        var surgeon = Learned(h_saw);
        Assert.Equal((120, 100), (Hit(surgeon, Battle.RightTeam.Base!), Hit(surgeon, zombie)));

        var officer = Learned(h_swat, 100);
        float place = zombie.XZ.X;
        AttackManager.DoAttack(officer, zombie, 1, DamageType.Range, 1);
        Steps(7);
        Assert.True(zombie.XZ.X > place);
    }

    [Fact]
    public void Two_medkits_land_apart_and_the_hero_leaves_a_random_item()
    {
        Begin();
        new SpecialPowerManager.SpawnValue(SpecialPowerManager.DeathrattleItem.DoubleMedkit).Execute(Put(h_medic, 0));
        Seconds(4);
        Assert.Equal(2, Battle.UnitRegister.Medkits.Count());

        SpecialPowerManager.Instance.SetSpecialPowerOpen(h_hero, true);
        Kill(h_hero, 30);
        Seconds(4);
        Assert.True(Count(UnitTeam.Left, item_turret) > 0 && Count(UnitTeam.Left, item_generator) > 0);
    }

    [Fact]
    public void Too_much_noise_spawns_the_noise_wave_and_then_none_for_a_while()
    {
        BeginWith(""" "noiseLevel": 50, "noiseWave": "2z_skeleton" """);
        var ear = ((CommonHumanBehaviour)Put(h_naked, -100)).NoiseEmitter!;
        ear.EmitNoise(49);
        Assert.Equal(0, Count(UnitTeam.Right, z_skeleton));
        ear.EmitNoise(1);
        ear.EmitNoise(100);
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
}
