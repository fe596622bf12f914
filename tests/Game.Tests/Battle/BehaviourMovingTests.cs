namespace Skelmoor.Tests;

/// <summary>How units walk: out of the door, past the bus, round fires.</summary>
public sealed class BehaviourMovingTests : BattleTest
{
    /// <summary>Burning ground.</summary>
    sealed record Fire(float Left, float Right, float Front, float Back) : IBounds;

    static void AssertOutsideBus(CommonUnitBehaviour person) =>
        Assert.False(person.XZ.X < UnitMover.BusCornerX - 0.1f && person.XZ.Y > UnitMover.BusCornerZ, $"in the bus at {person.XZ}");

    [Fact]
    public void A_units_custom_action_stops_when_it_dies()
    {
        Begin();

        var bandit = (CommonHumanBehaviour)Put(CreatureType.b_naked, 100);
        int steps = 0;
        bandit.HighPriorityCustomMainLoopAction = CoRun();
        Seconds(1);
        Kill(bandit);

        int before = steps;
        Seconds(1);
        Assert.True(before > 0);
        Assert.Equal(before, steps);

        IEnumerator<float> CoRun()
        {
            while (true)
            {
                yield return Skedra.Timing.WaitForFrame;
                steps++;
            }
        }
    }

    [Theory]
    [InlineData(-240, 55, -180, 90)]
    [InlineData(-200, 50, -150, 80)]
    [InlineData(-180, 90, -260, 55)]
    [InlineData(-191, 80, -240, 64)]
    public void People_go_round_the_corner_of_the_bus_both_ways(float x, float z, float targetX, float targetZ)
    {
        Begin();

        var person = Put(CreatureType.h_naked, x, z);
        // exactly there, even if the person has already taken a step
        person.XZ = new Vector2(x, z);
        person.LookAtDirection(right: targetX > x);

        for (int step = 0; step < 400; step++)
        {
            if (person.Mover.MoveToXZ(targetX, targetZ) == UnitMover.MoveResult.NotMoved)
                break;

            AssertOutsideBus(person);
        }

        Assert.Equal(new Vector2(targetX, targetZ), person.XZ);
    }

    [Theory]
    [InlineData(0, 46, 30, 60, "room on both sides")]
    [InlineData(0, 10, 0, 70, "room only behind")]
    [InlineData(-250, 60, 40, 70, "beside the bus there is none behind")]
    public void People_find_a_way_round_a_fire(float x, float z, float front, float back, string why)
    {
        Begin();

        var fire = new Fire(x + 25, x + 55, front, back);
        Battle.FireZonesTracker.Track(fire);

        // the unit would prefer to pass the fire on the side of its target
        Put(CreatureType.z_cop, x + 300, z: 66).Creature.Speed.SetCustomSpeed(0);

        var person = Put(CreatureType.h_naked, x, z);
        for (int step = 0; step < 30 * 60 && person.Left <= fire.Right; step++)
        {
            Steps(1);
            AssertOutsideBus(person);
            Assert.False(UnitMath.Intersects(person, fire), why);
        }

        Assert.True(person.Left > fire.Right, why);
    }

    [Fact]
    public void A_person_who_was_pulled_into_the_corner_of_the_bus_walks_out_at_a_fire_step_by_step()
    {
        Begin();
        Battle.FireZonesTracker.Track(new Fire(-185, -155, 40, 92));

        var person = Put(CreatureType.h_naked, -200);
        person.XZ = new Vector2(-200, 87);
        for (int step = 0; step < 10 * 60; step++)
        {
            var before = person.XZ;
            Steps(1);
            Assert.InRange(Vector2.Distance(before, person.XZ), 0, 2);
        }

        Assert.True(person.XZ.X > -155);
    }

    [Fact]
    public void A_unit_waits_in_front_of_a_wall_of_fire_until_the_fire_is_out()
    {
        Begin();

        var fire = new Fire(30, 60, 0, 92);
        Battle.FireZonesTracker.Track(fire);

        var person = Put(CreatureType.h_naked, 0);
        Seconds(5);
        Assert.True(person.Right < fire.Left && person.BattleUnit.IsPlayingClip(person.ClipIdle));

        Battle.FireZonesTracker.Untrack(fire);
        Seconds(3);
        Assert.True(person.Left > fire.Right);
    }

    /// <summary>In some events and in the arena, people fight enemies on both sides.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_person_stays_abreast_of_an_enemy_across_a_fire_without_turning_or_stopping_at_every_step(bool isEnemyWalking)
    {
        Begin();
        Battle.FireZonesTracker.Track(new Fire(-60, 60, 40, 50));
        if (isEnemyWalking)
            Put(CreatureType.z_cop, 40, z: 80);
        else
            PutStill(CreatureType.z_cop, 0, z: 80);

        var person = Put(CreatureType.h_naked, 0, z: 10);
        person.Targeter.FindsTargetsEverywhere = true;
        int changeCount = 0;
        for (int step = 0; step < 4 * 60; step++)
        {
            var before = (person.MoveDirectionX, person.BattleUnit.IsPlayingClip(person.ClipMove));
            Steps(1);
            if (before != (person.MoveDirectionX, person.BattleUnit.IsPlayingClip(person.ClipMove)))
                changeCount++;
        }

        Assert.InRange(changeCount, 0, 6);
    }

    [Fact]
    public void A_unit_that_leaves_the_bus_steps_down_before_it_walks()
    {
        Begin();
        ((HumanSpawner)Battle.LeftTeam.Spawner).SpawnFromDoorAndPay(CreatureType.h_naked);

        CommonHumanBehaviour? person = null;
        Battle.UnitRegister.UnitAdded += unit => person ??= unit as HumanBehaviour;
        Until(() => person != null, seconds: 10);
        Assert.NotNull(person);

        var door = person.XZ;
        Seconds(0.5f);
        Assert.True(person.XZ == door && person.BattleUnit.IsPlayingClip(ClipData.HashSpawn));
        Seconds(1);
        Assert.True(person.XZ.X > door.X);
    }

    [Fact]
    public void People_make_room_for_the_bus()
    {
        Begin();

        var people = new[] { 0, 10, 62, 92 }.Select(z => (CommonHumanBehaviour)Put(CreatureType.h_naked, 0, z)).ToList();
        people.ForEach(it => it.MoveAwayFromBusWay());

        // those in the middle of the road, from 10 to 62, aren't in its way
        Assert.Equal([false, true, true, false], people.Select(it => it.DidMoveAwayFromBusWay));

        Seconds(5);
        Assert.All(people, it => Assert.True(it.DidMoveAwayFromBusWay && it.XZ.Y is >= 10 and <= 62));
    }

    [Fact]
    public void Zombies_of_the_start_wave_wait_until_a_unit_is_hired()
    {
        Begin(start: "z_naked");

        var zombie = Battle.UnitRegister.Units.OfType<ZombieBehaviour>().Single();

        // out of the gunner's reach
        var position = new Vector2(200, GameController.RoadMiddleZ);
        zombie.XZ = position;
        Seconds(10);
        Assert.Equal(position, zombie.XZ);

        Put(CreatureType.h_naked, -180);
        Seconds(8);
        Assert.True(zombie.XZ.X < position.X && zombie.Scale.X < 0);
    }
}
