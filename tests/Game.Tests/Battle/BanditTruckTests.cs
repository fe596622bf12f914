using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class BanditTruckTests : BattleTest
{
    readonly BanditTruckController truck;

    public BanditTruckTests()
    {
        int truckMissionId = BattleParams.Instance.BanditTruckMissionId;
        GameController.Settings.SetCampaign(CreateMission(start: "b_farmer", main: "b_naked 2 b_biker 4z_dog 2", id: truckMissionId));
        GameController.Settings.Deck = [h_naked];
        BeginWithSettings();
        truck = ((BanditTruckBehaviour)Battle.ZombieBase).Truck;
    }

    float X => truck.Object.Position.X;

    /// <summary>Adds a person who never moves and survives many hits.</summary>
    static CommonUnitBehaviour PutDummy(float x, float z)
    {
        var unit = Put(h_naked, x, z);
        unit.Creature.Speed.SetFreezeMult(0);
        unit.Creature.HealthPoints = new HealthPoints(5000, shieldMax: 0);
        return unit;
    }

    [Fact]
    public void Bandits_get_off_where_the_truck_halts_and_zombies_walk_in_front_of_it()
    {
        List<CreatureType> bandits = [];
        List<float> depthsOfZombies = [];
        truck.DoorSpawner.UnitSpawned += unit =>
        {
            bandits.Add(unit.CreatureType);
            Assert.Equal(BanditTruckController.Position.X - BanditTruckController.UnloadDistance, unit.XZ.X, 4f);
        };

        truck.Spawner.UnitSpawned += unit => depthsOfZombies.Add(unit.SpawnInfo.Options.Z);

        Until(() => truck.CarState == CommonCar.State.Moving);
        Assert.Empty(bandits);
        Until(() => truck.CarState == CommonCar.State.Waiting, seconds: 15);

        Assert.Equal([b_farmer, b_naked, b_biker], bandits);
        Assert.Equal(4, depthsOfZombies.Count(z => z <= truck.GetSafePositionZ()));
        Assert.Equal(BanditTruckController.Position.X, X, 0.1f);
        Assert.False(truck.DoorSpawner.DoorActive);
    }

    [Theory]
    [InlineData(140, 64, true)]
    [InlineData(140, 20, false)]
    [InlineData(50, 64, false)]
    public void The_trucks_ram_kills_units_in_its_way(float x, float z, bool dies)
    {
        var person = PutDummy(x, z);

        // the truck rams, backs off, and then opens its door
        Until(() => truck.DoorSpawner.DoorActive);

        Assert.Equal(dies, person.IsDead);
    }

    [Fact]
    public void The_trucks_gunner_fires_bursts_of_seven_and_hides_while_the_truck_drives()
    {
        List<double> hitTimes = [];
        PutDummy(120, z: 10).WasAttacked += (_, _, _, _, _, _) => hitTimes.Add(Clock.Fixed);

        // from here on, the truck rams and backs off
        Until(() => X < BanditTruckController.Position.X - 1);

        int before = hitTimes.Count;
        Seconds(3);

        Assert.Equal(before, hitTimes.Count);

        // the last shot of the first burst comes soon after the first one, and the next burst after a pause
        Assert.True(hitTimes[6] - hitTimes[0] < BanditBillBehaviour.ShootCooldown);
        Assert.True(hitTimes[7] - hitTimes[6] > BanditBillBehaviour.ShootCooldown);
        Assert.DoesNotContain(truck.BanditBill, Battle.UnitRegister.Units);
    }

    [Fact]
    public void The_truck_cannot_be_hit_while_it_arrives_and_drives_away_when_beaten_which_wins_the_battle()
    {
        bool isResultDue = false;
        Battle.ResultDue += () => isResultDue = true;
        Steps(5);
        Assert.False(AttackManager.DoAttack(dealer: null, truck.Behaviour, 9999, DamageType.Melee, dmgDirX: 1));

        // the truck has arrived and rams
        Until(() => X < BanditTruckController.Position.X - 20);

        Assert.True(Battle.FireManager.MakeDamageOnce(truck.Behaviour, 9999, item_molotov, UnitTeam.Left));
        Until(() => isResultDue, seconds: 15);

        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
        Assert.DoesNotContain(Battle.UnitRegister.Units, it => UnitsManager.IsBandit(it.CreatureType));
        Until(() => X > 700, seconds: 3);
    }

    [Fact]
    public void After_the_last_wave_the_truck_lets_everybody_out_and_then_a_single_shooter_can_destroy_it()
    {
        CommonUnitBehaviour? lastBandit = null;
        truck.DoorSpawner.UnitSpawned += unit => lastBandit = unit;
        Until(() => truck.CarState == CommonCar.State.Waiting);
        Assert.Single(truck.DoorSpawner.SpawnQueue);
        truck.Spawner.Stop();
        Until(() => lastBandit != null);

        Kill(lastBandit!);
        Put(h_cop, 100, z: 2);

        Until(() => Battle.IsTeamWon(UnitTeam.Left), seconds: 300);
    }

    [Fact]
    public void A_bandit_that_looks_back_while_getting_off_still_comes_forward()
    {
        Until(() => truck.CarState == CommonCar.State.Waiting);
        var bandit = Put(b_builder, 260, z: 20);
        bandit.LookAtDirection(right: true);

        Until(() => bandit.XZ.X < truck.Spawner.XPosUnderShooterFire, seconds: 10);
    }

    [Fact]
    public void A_bandit_turns_once_to_an_attacker_beside_the_truck_and_then_walks_on()
    {
        Until(() => truck.CarState == CommonCar.State.Waiting);
        float line = truck.Spawner.XPosUnderShooterFire;
        var bandit = Put(b_builder, line - 5, z: 20);
        AttackManager.DoAttack(PutDummy(line + 50, z: 20), bandit, damage: 1, DamageType.Melee, dmgDirX: -1);

        List<int> directions = [bandit.MoveDirectionX];
        bandit.Targeter.MoveDirectionSetEvent += () => directions.Add(bandit.MoveDirectionX);
        Until(() => bandit.XZ.X < line - 20, seconds: 5);
        Assert.Equal([-1, 1, -1], directions);
    }

    [Fact]
    public void People_can_strike_the_trucks_bumper_from_the_front_edge_of_the_road()
    {
        Put(h_builder, 100, z: 2);

        Until(() => !truck.Behaviour.HealthPoints.IsMax, seconds: 8);
    }

    [Fact]
    public void A_person_who_has_gone_past_the_truck_turns_back_to_it()
    {
        Until(() => truck.CarState == CommonCar.State.Waiting);
        Put(h_builder, truck.Behaviour.Right + 20);

        Until(() => !truck.Behaviour.HealthPoints.IsMax, seconds: 15);
    }

    [Fact]
    public void A_person_who_is_hit_from_behind_by_the_trucks_gunner_still_strikes_the_truck()
    {
        Until(() => truck.CarState == CommonCar.State.Waiting);
        var gunner = truck.BanditBill!;
        var person = Put(h_builder, gunner.XZ.X + 10);
        person.LookAtDirection(right: false);

        AttackManager.DoAttack(gunner, person, damage: 1, DamageType.Range, dmgDirX: -1);

        Until(() => !truck.Behaviour.HealthPoints.IsMax, seconds: 8);
    }
}
