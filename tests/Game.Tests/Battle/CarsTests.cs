namespace Skelmoor.Tests;

public sealed class CarsTests : BattleTest
{
    static BattleBus Bus => (BattleBus)Battle.BattleBus;

    [Fact]
    public void A_door_that_is_locked_while_it_opens_lets_nobody_out_until_it_is_unlocked()
    {
        Begin();
        Seconds(2);
        Bus.Spawner.SpawnQueue.Enqueue(CreatureType.h_cop);

        // the door has begun to open
        Steps(3);
        Bus.Spawner.LockDoorNow();
        Seconds(3);
        Assert.DoesNotContain(Battle.LeftTeam.TeamUnits, it => it.CreatureType == CreatureType.h_cop);
        Bus.Spawner.Activate();
        Seconds(1);
        Assert.Single(Battle.LeftTeam.TeamUnits, it => it.CreatureType == CreatureType.h_cop);
    }

    [Fact]
    public void A_car_that_is_reset_stops_where_it_is_and_can_be_sent_on_again()
    {
        Begin();
        Seconds(2);
        Bus.CarState = CommonCar.State.Moving;
        Seconds(1);
        Bus.ResetState();

        float x = Bus.Object.Position.X;
        Seconds(1);
        Assert.Equal((x, CommonCar.State.Waiting), (Bus.Object.Position.X, Bus.CarState));
        Bus.CarState = CommonCar.State.Moving;
        Seconds(1);
        Assert.True(Bus.Object.Position.X > x);
    }

    [Fact]
    public void The_gunner_stays_inside_while_she_is_seen_beside_the_bus_as_the_driver()
    {
        Begin();

        var driver = new SceneObject("driver").Add<BillReference>();
        Put(CreatureType.z_naked, 0);
        Seconds(2);
        Assert.Equal(BillBehaviour.AnimState.Hidden, Bus.Bill!.CurrentState);
        driver.Object.Destroy();
        Steps(2);
        Assert.Equal(BillBehaviour.AnimState.AppearingDefault, Bus.Bill.CurrentState);
    }

    [Fact]
    public void The_minigun_comes_out_even_if_the_gunner_has_not_begun_to_shoot()
    {
        Begin();

        // without aggression the gunner never shoots
        Bus.Bill!.Creature.Aggression = 0;
        Put(CreatureType.z_naked, -120);
        Seconds(3);
        Assert.False(BillBehaviour.DidFire);
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);
        Steps(2);

        // she goes down to change her gun
        Assert.Equal(BillBehaviour.AnimState.HidingDefault, Bus.Bill.CurrentState);

        // the minigun counts as firing, too
        Until(() => BillBehaviour.DidFire);
    }

    [Fact]
    public void A_barricade_takes_no_damage_after_the_battle_and_a_destroyed_one_disappears()
    {
        Begin();

        var intactBarricade = AddBarricade();
        var destroyedBarricade = AddBarricade();

        DestroyBase(destroyedBarricade);
        Seconds(2.4f);
        Assert.True(destroyedBarricade.Exists());
        Seconds(0.4f);
        Assert.False(destroyedBarricade.Exists() || destroyedBarricade.ParticleContainer.Exists());

        DestroyBase(Bus.BusBehaviour);
        DestroyBase(intactBarricade);
        Assert.True(intactBarricade.HealthPoints.IsMax);

        static BarricadeBehaviour AddBarricade()
        {
            var it = new SceneObject("barricade", Battle.Object) { Position = GameController.BarricadePosition }.Add<BarricadeBehaviour>();
            it.ZombieSpawner.InitZombieSpawner(new() { Team = UnitTeam.Right, UnitUpgradesProvider = CreatureUpgradesProvider.Zombie });
            it.InitBarricade(100, destroyDelay: 1, isImmortalAfterBattleEnd: true);
            return it;
        }
    }

    /// <summary>
    /// The car has 1000 health. The first fire begins at 99 %, the second below 30 %, each with two clouds of smoke. A wreck has none.
    /// </summary>
    [Theory]
    [InlineData(1000, 0, 0)]
    [InlineData(996, 1, 2)]
    [InlineData(300, 1, 2)]
    [InlineData(299, 2, 4)]
    [InlineData(5, 2, 0)]
    public void Fire_and_smoke_on_a_car_follow_its_health_down_and_up(int healthLeft, int fires, int smokes)
    {
        var car = new SceneObject("car");
        var fire = new Template("fire", _ => { });
        var effects = car.Add<CarDamageEffects>();
        effects.InitFireAndSmoke(FxBlackSmoke.Template,
            [new(Border: 100, fire, default, default, default), new(Border: 30, fire, default, default, default)], car, car, dirX: 1);

        var health = new HealthPoints(1000, shieldMax: 0);
        health.Changed += () => effects.UpdateEffects(health);

        // first down to 100, then up or down to the given value
        health.Subtract(900);

        if (healthLeft > health.Current)
            health.Restore(healthLeft - health.Current);
        else
            health.Subtract(health.Current - healthLeft);

        Seconds(3);

        Assert.Equal((fires, smokes), (car.Children.Count(it => it.Name == "fire"), car.GetInChildren<FxBlackSmoke>().Count));
    }

    [Fact]
    public void The_explosions_of_a_group_come_one_by_one_and_the_group_disappears_afterwards()
    {
        var group = new SceneObject("group");
        SceneObject[] fireballs = [BlastChain.Fireball.Create(group), BlastChain.Fireball.Create(group), BlastChain.Fireball.Create(group)];
        group.Add<CarGroupExplosion>().Explode();

        // an explosion begins every 12 steps and lasts 60
        Steps(18);
        Assert.Equal([true, true, false], fireballs.Select(it => it.Active));
        Steps(62);
        Assert.Equal([false, false, true], fireballs.Select(it => it.Exists()));
        Steps(12);
        Assert.False(group.Exists());
    }

    [Fact]
    public void Exploding_cargo_flies_apart_in_a_ring_and_can_do_so_again()
    {
        var cargo = new SceneObject("cargo", active: false);
        SceneObject[] pieces = [.. Enumerable.Range(0, 4).Select(_ => new SceneObject("piece", cargo))];
        cargo.Add<CargoBlow>();

        for (int blow = 0; blow < 2; blow++)
        {
            const float radius = 388;
            cargo.Active = true;
            Seconds(1.9f);
            Assert.Equal(radius, pieces[0].Position.Y, 1f);
            Assert.Equal(radius, pieces[1].Position.X, 1f);
            Seconds(0.2f);
            Assert.False(cargo.Active);
            Assert.All(pieces, it => Assert.Equal(default, it.Position));
        }
    }
}
