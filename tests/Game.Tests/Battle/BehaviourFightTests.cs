namespace Skelmoor.Tests;

/// <summary>Whole fights, and the hits, pushes and fears in them.</summary>
public sealed class BehaviourFightTests : BattleTest
{
    static readonly CreatureType[] everybody = [CreatureType.h_naked, CreatureType.h_cop, CreatureType.h_builder, CreatureType.h_farmer];
    static readonly CreatureType[] shooters = [CreatureType.h_cop, CreatureType.h_farmer];

    [Fact]
    public void The_same_seed_gives_the_same_fight_with_and_without_effects()
    {
        string first = Fight(everybody, seed: 3, out _);
        Reset();
        FontsController.Create();
        BattleEffects.IsShown = true;
        Assert.Equal(first, Fight(everybody, seed: 3, out _));
        BattleEffects.IsShown = false;
        Reset();
        Assert.NotEqual(first, Fight(everybody, seed: 4, out _));
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Units_never_stay_idle_and_one_side_wins(bool onlyShooters)
    {
        Fight(onlyShooters ? shooters : everybody, seed: 5, out float longestQuietSeconds);
        Assert.InRange(longestQuietSeconds, 0, 10);
        Assert.NotEqual(GameController.BattleStateEnum.InProgress, Battle.BattleState);
    }

    /// <summary>Plays a short mission in which another of these people joins every five seconds.</summary>
    /// <param name="longestQuietSeconds">the longest time in seconds in which nobody moved or was hit</param>
    /// <returns>every hit, in order</returns>
    static string Fight(CreatureType[] people, int seed, out float longestQuietSeconds)
    {
        Begin(start: "2z_naked", main: "4 z_naked 6 z_cop 5", final: "z_cop 5", seed: seed);

        var hits = new List<string>();
        Battle.UnitRegister.UnitWasAttacked += (dealer, attacked, damage, _, _, _) =>
            hits.Add($"{Battle.Tick} {dealer?.CreatureType} {attacked.CreatureType} {damage} {attacked.XZ}");
        longestQuietSeconds = 0;

        int quietSeconds = 0;
        string before = "";
        for (int second = 0; second < 600 && Battle.IsInProgress; second++)
        {
            if (second % 5 == 0 && second < 200)
                Put(people[second / 5 % people.Length], -180, z: 10 + second % 70);

            Seconds(1);

            // changes whenever somebody moves or is hit
            string now = hits.Count + string.Concat(Battle.UnitRegister.Units.Select(unit => unit.XZ));
            quietSeconds = now == before ? quietSeconds + 1 : 0;
            before = now;
            longestQuietSeconds = Math.Max(longestQuietSeconds, quietSeconds);
        }

        return string.Join('\n', hits);
    }

    static void Reset()
    {
        Battle.Object.Destroy();
        Frame.Reset();
    }

    [Fact]
    public void A_unit_hit_from_behind_faces_the_attacker_until_he_is_dead()
    {
        Begin();

        var zombie = Put(CreatureType.z_naked, 0);
        var attacker = Put(CreatureType.h_naked, 60);
        Assert.Equal(-1, zombie.MoveDirectionX);

        AttackManager.DoAttack(attacker, zombie, 1, DamageType.Melee, dmgDirX: -1);
        Seconds(2);
        Assert.Equal(1, zombie.MoveDirectionX);
        Kill(attacker);
        Seconds(3);
        Assert.Equal(-1, zombie.MoveDirectionX);
    }

    /// <summary>In some events, people turn after a zombie that has passed them.</summary>
    [Fact]
    public void A_zombie_does_not_walk_to_and_fro_in_front_of_an_attacker_who_stands_out_of_its_reach()
    {
        Begin();

        var zombie = Put(CreatureType.z_yellowFat, 0, z: 30);
        var attacker = PutStill(CreatureType.h_naked, 20, z: 46);
        attacker.Targeter.FindsTargetsEverywhere = true;

        AttackManager.DoAttack(attacker, zombie, 1, DamageType.Melee, dmgDirX: -1);
        Seconds(2);
        Assert.Equal(-1, zombie.MoveDirectionX);
    }

    /// <summary>He is slimmer than a person, and stands as far away as he can still bite.</summary>
    [Fact]
    public void A_person_who_strikes_the_barricade_also_strikes_a_slim_enemy_inside_it()
    {
        Begin();
        var person = Put(CreatureType.h_naked, 150);
        Until(() => !Battle.ZombieBase.HealthPoints.IsMax);
        var dog = PutStill(CreatureType.z_dog, person.XZ.X + 40, person.XZ.Y + 12);
        Until(() => !dog.Creature.HealthPoints.IsMax, seconds: 10);
    }

    [Fact]
    public void A_unit_that_killed_an_attacker_behind_it_never_walks_backwards()
    {
        Begin();

        var zombie = Put(CreatureType.z_cop, 0);
        zombie.Creature.Agility = 100;

        var attacker = Put(CreatureType.h_naked, 20);
        attacker.Creature.Speed.SetCustomSpeed(0);
        AttackManager.DoAttack(attacker, zombie, 1, DamageType.Melee, dmgDirX: -1);
        Until(() => zombie.Target == attacker, seconds: 10);

        float x = zombie.XZ.X;
        Kill(attacker);

        for (int step = 0; step < 240; step++)
        {
            Steps(1);
            Assert.True(zombie.XZ.X <= x);
        }
    }

    [Theory]
    [InlineData(CreatureType.z_naked, DamageType.Range, 1, true, true)]
    [InlineData(CreatureType.z_naked, DamageType.Melee, 3, false, false)]
    [InlineData(CreatureType.z_naked, DamageType.Melee, 4, false, true)]
    [InlineData(CreatureType.z_naked, DamageType.Poison, 4, true, false)]
    [InlineData(CreatureType.z_cop, DamageType.Melee, 4, true, false)]
    public void A_critical_or_very_strong_blow_tears_soft_units_apart(
        CreatureType type, DamageType damageType, int timesHealth, bool isCritical, bool isTorn)
    {
        Begin();
        var zombie = Put(type, 0);
        zombie.Creature.DamageResist.SetResist(damageType, 0);

        int damage = timesHealth * zombie.Creature.HealthPoints.Current;
        Assert.True(AttackManager.DoAttack(dealer: null, zombie, damage, damageType, dmgDirX: 1, options => options.Critical = isCritical));
        Assert.Equal(isTorn, zombie.Disintegrated);
    }

    [Theory]
    [InlineData(10, 0, false, 10)]
    [InlineData(10, 0.25f, false, 8)]
    [InlineData(10, 0.25f, true, 16)]
    [InlineData(10, 1, true, 0)]
    public void A_critical_hit_doubles_the_damage_that_resistance_leaves(int damage, float resist, bool isCritical, int loss)
    {
        Begin();

        foreach (var unit in (CommonUnitBehaviour[])[Put(CreatureType.h_naked, 0), Put(CreatureType.z_naked, 0)])
        {
            unit.Creature.DamageResist.SetResist(DamageType.Melee, resist);
            AttackManager.DoAttack(dealer: null, unit, damage, DamageType.Melee, dmgDirX: 1, options => options.Critical = isCritical);
            Assert.Equal(unit.Creature.HealthPoints.Max - loss, unit.Creature.HealthPoints.Current);
        }
    }

    [Theory]
    [InlineData(0.5f, 5)]
    [InlineData(1, 0)]
    public void A_push_throws_a_unit_back_as_far_as_its_resistance_allows(float resist, float distance)
    {
        Begin();

        var victim = Put(CreatureType.z_naked, 0);
        victim.Creature.PushInfo = new PushInfo(common: 0, critical: 0, resist);
        victim.Creature.Speed.SetCustomSpeed(0);
        victim.XZ = new Vector2(50, GameController.RoadMiddleZ);

        AttackManager.DoAttack(dealer: null, victim, 1, DamageType.Melee, dmgDirX: 1, options => options.ForcePush = 10);
        Seconds(0.2f);

        float spread = distance == 0 ? 0 : 10 * BattleParams.Instance.RandomPushResist;
        Assert.InRange(victim.XZ.X - 50, distance - spread, distance + spread);
    }

    [Theory]
    [InlineData(CreatureType.h_naked, DamageType.Melee, false, CreatureType.z_naked, 3)]
    [InlineData(CreatureType.h_naked, DamageType.Melee, true, CreatureType.z_naked, 10)]
    [InlineData(CreatureType.h_naked, DamageType.Fire, true, CreatureType.z_naked, 0)]
    [InlineData(CreatureType.h_naked, DamageType.Melee, true, CreatureType.z_boss, 0)]
    [InlineData(CreatureType.h_cop, DamageType.Range, false, CreatureType.z_naked, 0)]
    [InlineData(CreatureType.h_cop, DamageType.Range, true, CreatureType.z_naked, 5)] // half as far as a critical blow
    public void The_kind_of_a_hit_decides_how_far_it_pushes_and_it_never_pushes_a_boss(
        CreatureType by, DamageType damageType, bool isCritical, CreatureType type, float distance)
    {
        Begin();

        var dealer = Put(by, -150);
        var victim = Put(type, 50);
        dealer.Creature.PushInfo = new PushInfo(common: 3, critical: 10, resist: 0);
        victim.Creature.PushInfo = new PushInfo(common: 0, critical: 0, resist: 0);
        victim.Creature.Speed.SetCustomSpeed(0);

        float x = victim.XZ.X;
        AttackManager.DoAttack(dealer, victim, 1, damageType, dmgDirX: 1, options => options.Critical = isCritical);
        Seconds(0.2f);
        Assert.InRange(victim.XZ.X - x, distance * (1 - BattleParams.Instance.RandomPushResist) - 0.01f, distance + 0.01f);
    }

    [Fact]
    public void A_unit_near_too_many_zombies_is_afraid()
    {
        Begin();

        var person = (CommonHumanBehaviour)Put(CreatureType.h_naked, 0);

        // morale is updated every six steps
        Steps(6);
        Assert.False(person.IsMoraleLow);

        int agility = person.Agility;
        var crowd = Enumerable.Range(0, 12).Select(_ => Put(CreatureType.z_naked, 30, z: 90)).ToList();
        Steps(6);
        Assert.True(person.IsMoraleLow);
        Assert.True(person.Agility < agility);
        crowd.ForEach(it => it.Destroy());
        Steps(6);
        Assert.Equal(agility, person.Agility);
    }
}
