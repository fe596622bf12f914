namespace Skelmoor.Tests;

/// <summary>Which targets a unit reaches, sees and prefers. No unit moves here.</summary>
public sealed class BehaviourTargetingTests : BattleTest
{
    /// <summary>Width and depth of a unit of normal size.</summary>
    const float Width = 20;

    /// <summary>Adds a unit of normal size at exactly this place.</summary>
    static CommonUnitBehaviour PutAt(CreatureType type, float x, float z = GameController.RoadMiddleZ)
    {
        var unit = Put(type, x, z);
        unit.Width = Width;
        unit.Depth = Width;
        // the unit took a step when it was added
        unit.XZ = new Vector2(x, z);
        return unit;
    }

    /// <summary>
    /// The zombie stands at 100 and faces left. Its reach is 28 units from its middle, less its extra move: how much closer it gets before
    /// the first blow.
    /// </summary>
    [Theory]
    [InlineData(72, 0, true)]
    [InlineData(71.9f, 0, false)]
    [InlineData(80, 8, true)]
    [InlineData(79.9f, 8, false)]
    [InlineData(99.95f, 50, true)]
    [InlineData(99.8f, 50, false)]
    [InlineData(112, 0, false)]
    public void Extra_move_shortens_a_units_reach_but_never_to_nothing(float right, float extraMoveX, bool isReached)
    {
        Begin();
        var zombie = PutAt(CreatureType.z_naked, 100);
        var person = PutAt(CreatureType.h_naked, right - Width / 2);

        Assert.Equal(isReached, zombie.Targeter.IsTargetInMeleeZone(person, extraMoveX));
        person.XZ += new Vector2(0, Width / 2 + 0.1f);
        Assert.False(zombie.Targeter.IsTargetInMeleeZone(person, extraMoveX));
    }

    [Theory]
    [InlineData(0, 0, 38, 10, true, "the usual reach is enough")]
    [InlineData(0, 0, 38.1f, 0, false, "too far")]
    [InlineData(0, 0, 0, -10, true, "on the same spot")]
    [InlineData(0, 0, -0.1f, 0, false, "the middle of the target is behind the unit")]
    [InlineData(50, 0, 60, 0, true, "a long reach")]
    [InlineData(5, 0, 20, 0, false, "a short reach")]
    [InlineData(0, 12, 20, -22, true, "a wide reach")]
    [InlineData(0, 12, 20, 22.1f, false, "too far aside even for a wide reach")]
    public void Melee_reach_is_the_same_to_the_left_and_to_the_right(
        float zoneX, float zoneZ, float distanceAhead, float offsetZ, bool isReached, string why)
    {
        Begin();

        foreach (var type in (CreatureType[])[CreatureType.h_naked, CreatureType.z_naked])
        {
            var unit = PutAt(type, 0);
            unit.Targeter.MeleeZoneX = zoneX;
            unit.Targeter.MeleeZoneZ = zoneZ;

            var other = PutAt(CreatureType.z_cop, distanceAhead * unit.MoveDirectionX, GameController.RoadMiddleZ + offsetZ);
            Assert.True(isReached == unit.Targeter.IsTargetInMeleeZone(other), why);
        }
    }

    [Theory]
    [InlineData(25, 15, -1, false, 0, "of two equal enemies the first, though he is farther away")]
    [InlineData(25, 15, 1, false, 1, "the current target rather than an equal one")]
    [InlineData(35, 15, 0, false, 1, "only the second is near enough for a first blow")]
    [InlineData(35, 15, 0, true, 0, "an enemy that the unit is already striking may be farther away")]
    [InlineData(15, 35, 0, true, 0, "a nearer enemy doesn't replace the one that the unit is already striking")]
    [InlineData(35, 35, -1, false, -1, "nobody is near enough")]
    public void A_unit_strikes_the_right_one_of_two_enemies_within_reach(
        float firstX, float secondX, int active, bool isAttacking, int expectedIndex, string why)
    {
        const float extraMoveX = 8;
        Begin();

        foreach (var (type, enemy) in new[] { (CreatureType.h_naked, CreatureType.z_cop), (CreatureType.z_cop, CreatureType.h_naked) })
        {
            var unit = PutAt(type, 0);
            CommonUnitBehaviour[] others = [PutAt(enemy, firstX * unit.MoveDirectionX), PutAt(enemy, secondX * unit.MoveDirectionX)];
            unit.IsAttackingMeleeTarget = isAttacking;

            // -1 means none of them
            var activeTarget = others.ElementAtOrDefault(active);
            var expected = others.ElementAtOrDefault(expectedIndex);
            Assert.True(expected == unit.Targeter.GetMeleeTarget(activeTarget, extraMoveX), why);
            Array.ForEach([unit, .. others], it => it.Destroy());
        }
    }

    /// <summary>The person stands at 0, in the middle of the road.</summary>
    [Theory]
    [InlineData(CreatureType.h_naked, 100, 24, 100, -24, false, 0, "of two equally near enemies the first")]
    [InlineData(CreatureType.h_naked, 100, 24, 100, -23, false, 1, "the nearer enemy")]
    [InlineData(CreatureType.h_naked, -20, 0, 300, 0, false, 1, "an enemy ahead rather than one behind or the barricade")]
    [InlineData(CreatureType.h_naked, 50, 18, 100, 17, true, 1, "an enemy who isn't in the way of the bus")]
    [InlineData(CreatureType.h_naked, -20, 0, 0, -36, false, -1, "the barricade if no enemy is ahead")]
    [InlineData(CreatureType.h_welder, 50, 0, 100, 0, false, 0, "a base comes last even for a unit that prefers bases")]
    public void A_unit_walks_to_the_right_one_of_two_enemies_ahead(
        CreatureType type, float x, float z, float secondX, float secondZ, bool hasMadeRoomForBus, int expectedIndex, string why)
    {
        Begin();

        var person = PutAt(type, 0);
        ICommonBehaviour[] others = [PutZombie(x, z), PutZombie(secondX, secondZ)];
        var expected = others.ElementAtOrDefault(expectedIndex) ?? Battle.ZombieBase;
        Assert.True(expected == person.Targeter.FindDistantTarget(hasMadeRoomForBus), why);

        static CommonUnitBehaviour PutZombie(float x, float z) =>
            PutAt(CreatureType.z_naked, x, GameController.RoadMiddleZ + z);
    }

    [Fact]
    public void Zombies_strike_the_bus_before_people_and_people_strike_the_barricade_last()
    {
        Begin();

        // the bus has to arrive first
        Seconds(10);

        float bus = Battle.HumanBase.Right;
        var zombie = PutAt(CreatureType.z_naked, bus + 25);
        PutAt(CreatureType.h_naked, bus + 10);
        Assert.Equal(Battle.HumanBase, GetMeleeTarget(zombie));

        float barricade = Battle.ZombieBase.Left;
        var person = PutAt(CreatureType.h_naked, barricade - 20);
        Assert.Equal(Battle.ZombieBase, GetMeleeTarget(person));

        var first = PutAt(CreatureType.z_naked, barricade - 5);
        var second = PutAt(CreatureType.z_naked, barricade - 10);
        Assert.Equal(first, GetMeleeTarget(person));
        Assert.Equal(second, GetMeleeTarget(person, current: second));

        static ICommonBehaviour? GetMeleeTarget(CommonUnitBehaviour unit, ICommonBehaviour? current = null) =>
            unit.Targeter.GetMeleeTarget(current, extraMoveX: 0);
    }

    /// <summary>The current target is 40 units away. Another one has to be at least 12 units nearer.</summary>
    [Theory]
    [InlineData(30, false)]
    [InlineData(28.1f, false)]
    [InlineData(27.9f, true)]
    public void A_shooter_changes_its_target_only_for_a_much_nearer_one(float distance, bool changes)
    {
        Begin();
        var shooter = PutAt(CreatureType.h_cop, 0);
        var current = PutAt(CreatureType.z_naked, 40 + Width / 2);
        var other = PutAt(CreatureType.z_naked, distance + Width / 2);

        var chosen = shooter.Targeter.FindBestDistTargetForRangedHumanAttacker(current, _ => true);
        Assert.Equal(changes ? other : current, chosen);
    }

    [Theory]
    [InlineData(100, 0, true, "wholly in it")]
    [InlineData(100, 14, false, "half out of it")]
    [InlineData(30, 0, true, "fills it")]
    [InlineData(30, 8, false, "covers one edge")]
    [InlineData(5, 4, true, "the gun points into him")]
    [InlineData(-50, 0, false, "behind")]
    public void Shooters_shoot_only_if_the_whole_target_is_in_the_cone_of_fire_or_fills_it(float x, float z, bool isGood, string where)
    {
        Begin();

        foreach (var type in (CreatureType[])[CreatureType.h_cop, CreatureType.z_naked])
        {
            var shooter = PutAt(type, 0);
            var cone = new UnitShootingUtils();
            cone.Init(shooter.Targeter, () => shooter.XZ, weaponRangeRadius: 120, shootAngle: 20);

            foreach (int side in (int[])[1, -1])
            {
                var target = PutAt(CreatureType.z_naked, x * shooter.MoveDirectionX, GameController.RoadMiddleZ + z * side);
                Assert.True(isGood == cone.IsGoodShootAngle(target), where);
            }
        }
    }

    [Theory]
    [InlineData(100, 20, 30, 30, 48, 20)] // less than half way, because one of them also crosses the road
    [InlineData(100, 20, 30, 0, 100, 20)] // the other one stands still
    [InlineData(10, 80, 30, 30, 0, 80)] // the other one arrives while the first is still crossing the road
    [InlineData(0, 0, 30, 30, 0, 0)]
    public void The_speeds_of_two_units_decide_where_they_meet(
        float x, float z, float speed, float targetSpeed, float meetingX, float meetingZ)
    {
        var meeting = UnitMover.FindMeetingPoint(Vector2.Zero, new Vector2(x, z), speed, targetSpeed, direction: 1);
        Assert.Equal(new Vector2(meetingX, meetingZ), meeting);
    }
}
