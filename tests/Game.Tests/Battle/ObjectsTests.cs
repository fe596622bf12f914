namespace Skelmoor.Tests;

public sealed class ObjectsTests : BattleTest
{
    static BattleBus Bus => (BattleBus)Battle.BattleBus;

    /// <summary>Strikes a base, as one of its enemies would. Returns whether that destroyed it.</summary>
    static bool Hit(CommonBaseBehaviour it, int damage, bool pastShield = false)
    {
        var dealer = Put(it.Team == UnitTeam.Left ? CreatureType.z_naked : CreatureType.h_naked, 0);
        return AttackManager.DoAttack(dealer, it, damage, DamageType.Melee, dmgDirX: 1, o => o.DamagePastShield = pastShield);
    }

    [Fact]
    public void People_wait_until_the_bus_has_stopped_and_get_off_one_by_one()
    {
        Begin();

        var spawner = (HumanSpawner)Battle.LeftTeam.Spawner;
        Battle.LeftTeam.WaterManager.Water.Resource = 100;
        spawner.SpawnFromDoorAndPay(CreatureType.h_cop);
        spawner.SpawnFromDoorAndPay(CreatureType.h_naked);

        Seconds(0.5f);
        Assert.True(Bus.Object.Position.X < BusBehaviour.BusCenterX);
        Seconds(0.5f);
        Assert.Single(Battle.LeftTeam.TeamUnits);
        Seconds(0.8f);
        Assert.Equal(BusBehaviour.BusCenterX, Bus.Object.Position.X, 0.01f);

        var first = Battle.LeftTeam.TeamUnits.Last();
        Assert.Equal(CreatureType.h_cop, first.CreatureType);

        // beside the door
        Assert.InRange(first.XZ.X, -255, -215);
        Seconds(1);

        var second = Battle.LeftTeam.TeamUnits.Last();
        Assert.Equal(CreatureType.h_naked, second.CreatureType);
        Assert.False(Bus.IsInsideBus(second.XZ.X, second.XZ.Y));
        Assert.True(Bus.IsInsideBus(BusBehaviour.BusRight, 70));
    }

    [Fact]
    public void Damage_to_the_shield_breaks_the_plates_of_the_bus_from_the_door_to_the_rear()
    {
        CarPartsManager.Instance.CleanupBeforeOnLoad();

        var rearPlate = Fit(CarPartId.Window2, 8);
        int shield = rearPlate.Shield + Fit(CarPartId.Window1, 9).Shield;
        Begin();

        var bus = Bus.BusBehaviour;
        int health = bus.HealthPoints.Current;

        Assert.False(Hit(bus, shield - 5));
        Assert.Equal([rearPlate], CarPartsManager.Instance.GetEquippedParts().Where(it => it.Category == CarPartCategory.Window));
        Assert.Equal(5, Assert.Single(Bus.Presenter.GetWindowsForMakeDamage()!).HP!.Current);

        // the hit that breaks the shield doesn't damage the bus
        Assert.False(Hit(bus, 50));
        Assert.Equal(health, bus.HealthPoints.Current);
        Assert.Null(Bus.Presenter.GetWindowsForMakeDamage());
        Assert.Equal(2, bus.LostParts.Count);
        Assert.False(Hit(bus, 50));
        Assert.Equal(health - 50, bus.HealthPoints.Current);

        static OwnedPart Fit(CarPartId id, int position)
        {
            var part = CarPartsManager.Instance.AddOwnedPart(id);
            CarPartsManager.Instance.EquipPart(CarId.Bus1, part, new CarPartPositionId(position));
            return part;
        }
    }

    [Fact]
    public void A_destroyed_barricade_decides_the_battle_at_once_and_ends_it_after_its_explosions()
    {
        Begin(barricade: 100);

        var barricade = Battle.ZombieBase;
        int destroyedCount = 0;
        barricade.BaseDestroyed += () => destroyedCount++;

        Assert.False(AttackManager.DoAttack(dealer: null, barricade, 100, DamageType.Explosion, dmgDirX: 1));
        Assert.True(Hit(barricade, 100));
        Assert.False(Hit(barricade, 100));
        Assert.Equal(1, destroyedCount);
        Assert.True(Battle.IsTeamWon(UnitTeam.Left));

        Assert.False(Battle.HasLosingBaseCollapsed);
        Seconds(1.5f);
        Assert.False(Battle.HasLosingBaseCollapsed);
        Seconds(0.2f);
        Assert.True(Battle.HasLosingBaseCollapsed);
    }

    [Fact]
    public void The_bus_drives_over_units_in_its_way_after_a_won_battle()
    {
        Begin(barricade: 100);

        var person = Put(CreatureType.h_naked, 0);
        AttackManager.DoAttack(person, Battle.ZombieBase, 100, DamageType.Melee, dmgDirX: 1);
        person.Destroy();

        var bandit = Put(CreatureType.b_naked, 0, GameController.RoadMaxZ);
        Seconds(1.5f);
        Assert.False(bandit.IsDead);
        Seconds(3);
        Assert.True(bandit.IsDead);
        Assert.False(Bus.BusBehaviour.IsDead);
    }

    [Fact]
    public void A_bus_that_is_destroyed_while_it_arrives_stops_before_it_backs_out()
    {
        Begin();
        Assert.True(Hit(Bus.BusBehaviour, 9999, pastShield: true));
        Assert.True(Battle.IsTeamWon(UnitTeam.Right));
        Seconds(1);
        Assert.Equal(CommonCar.State.Slows, Bus.CarState);
        Seconds(2);
        Assert.True(Battle.HasLosingBaseCollapsed);
        Assert.True(Bus.Object.Position.X < BusBehaviour.BusCenterX - 50);
    }

    [Fact]
    public void The_gunner_appears_for_targets_in_range_and_hides_without_any()
    {
        Begin();
        Seconds(5);

        // a barricade alone doesn't make the gunner open the hatch
        Assert.Equal(BillBehaviour.AnimState.Hidden, Bus.Bill!.CurrentState);

        var zombie = Put(CreatureType.z_naked, -60);
        const int health = 1000;
        zombie.Creature.HealthPoints = new HealthPoints(health, shieldMax: 0);

        Seconds(5);
        Assert.Equal(BillBehaviour.AnimState.IdleAndFireAuto, Bus.Bill.CurrentState);

        int damageTaken = health - zombie.Creature.HealthPoints.Current;
        Assert.True(damageTaken > 0 && damageTaken % BusManager.Instance.Damage == 0);
        Assert.DoesNotContain(Battle.LeftTeam.TeamUnits, it => it.CreatureType == CreatureType.h_bill);
        AttackManager.DoAttack(dealer: null, zombie, health, DamageType.Melee, dmgDirX: 1);
        Seconds(6);
        Assert.Equal(BillBehaviour.AnimState.Hidden, Bus.Bill.CurrentState);
    }

    /// <summary>Most other fight tests run without blood, numbers, words, bars and smoke.</summary>
    [Fact]
    public void A_fight_ends_the_same_with_and_without_visible_effects()
    {
        int healthWithoutEffects = PlayFight(isShown: false);
        int healthWithEffects = PlayFight(isShown: true);

        Assert.True(healthWithoutEffects > 0);
        Assert.Equal(healthWithoutEffects, healthWithEffects);

        static int PlayFight(bool isShown)
        {
            FontsController.Create();
            BattleEffects.IsShown = isShown;
            Frame.Reset();
            Begin(start: "4z_naked", main: "2 z_cop 2 z_boomer");

            for (int i = 0; i < 10; i++)
                Put(i % 2 == 0 ? CreatureType.h_cop : CreatureType.h_builder, -100 + 10 * i, 9 * i);

            Seconds(20);
            Hit(Battle.ZombieBase, 9999);
            Seconds(8);

            return Battle.UnitRegister.Units.Sum(it => it.Creature?.HealthPoints.Current ?? 0);
        }
    }
}
