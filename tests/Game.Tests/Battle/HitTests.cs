namespace Skelmoor.Tests;

/// <summary>What one hit does to its victim, and which events it raises.</summary>
public sealed class HitTests : BattleTest
{
    [Fact]
    public void Damage_is_reduced_by_team_and_resistance_and_reported_to_its_dealer()
    {
        Begin();

        var dealer = Put(CreatureType.h_naked, 0);
        var victim = Put(CreatureType.z_naked, 200);
        victim.Creature.HealthPoints = new HealthPoints(100, shieldMax: 0);
        victim.Creature.DamageResist.SetResist(DamageType.Melee, 0.5f);
        Battle.RightTeam.DamageModificationManager.SetReceivedDamageMultiplier(this, DamageType.Melee, 0.5f);

        int reportedDamage = 0;
        dealer.WasAttacking += (_, _, damage, _, _, _) => reportedDamage = damage;

        AttackManager.DoAttack(dealer, victim, 21, DamageType.Melee, dmgDirX: 1);

        // the team's factor reduces 21 to 10, and resistance reduces 10 to 5
        Assert.Equal((10, 95), (reportedDamage, victim.Creature.HealthPoints.Current));
        Battle.RightTeam.DamageModificationManager.ClearReceivedDamageMultiplier(this, DamageType.Melee);

        // resistance halves 20, and a critical hit doubles the rest
        AttackManager.DoAttack(dealer, victim, 20, DamageType.Melee, dmgDirX: 1, it => it.Critical = true);
        Assert.Equal(75, victim.Creature.HealthPoints.Current);
    }

    [Fact]
    public void A_hit_that_another_hit_causes_leaves_the_options_of_the_first_unchanged()
    {
        Begin();

        var first = Put(CreatureType.z_naked, 200);
        var second = Put(CreatureType.z_naked, 220);
        bool isCritical = false;
        first.WasAttacked += (_, _, _, _, _, options) =>
        {
            AttackManager.DoAttack(dealer: null, second, 1, DamageType.Explosion, dmgDirX: 1);
            isCritical = options.Critical;
        };

        AttackManager.DoAttack(dealer: null, first, 1, DamageType.Melee, dmgDirX: 1, it => it.Critical = true);
        Assert.True(isCritical);
    }

    [Fact]
    public void A_dying_unit_leaves_its_team_at_once_and_the_road_when_its_last_clip_ends()
    {
        Begin();

        var dealer = Put(CreatureType.h_naked, 0);
        var victim = Put(CreatureType.z_naked, 200);
        List<string> events = [];
        Battle.RightTeam.TeammateDied += _ => events.Add("died");
        Battle.RightTeam.TeammateRemoved += _ => events.Add("removed");
        Battle.LeftTeam.KilledByTeammate += (_, _) => events.Add("killed");
        Battle.UnitRegister.UnitDied += _ => events.Add("gone");

        Assert.True(AttackManager.DoAttack(dealer, victim, 9999, DamageType.Melee, dmgDirX: 1));
        Assert.DoesNotContain(victim, Battle.RightTeam.TeamUnits);
        Assert.DoesNotContain("gone", events);
        Steps(1);
        Assert.Contains(victim, Battle.UnitRegister.DyingUnits);
        Seconds(4);
        Assert.Equal(["killed", "died", "removed", "gone"], events);
        Assert.Empty(Battle.UnitRegister.DyingUnits);
    }

    [Fact]
    public void The_events_of_a_kill_come_in_a_fixed_order()
    {
        Begin();

        var dealer = Put(CreatureType.z_naked, 200);
        var victim = Put(CreatureType.h_naked, 0);
        var register = Battle.UnitRegister;
        List<string> events = [];

        victim.Creature.HealthPoints.Subtracted += () => events.Add("Subtracted");
        victim.Creature.HealthPoints.Changed += () => events.Add("Changed");
        register.UnitWasAttacked += (_, _, _, _, _, _) => events.Add("UnitWasAttacked");
        Battle.LeftTeam.TeammateWasAttacked += _ => events.Add("TeammateWasAttacked");
        Battle.RightTeam.KilledByTeammate += (_, _) => events.Add("KilledByTeammate");
        Battle.LeftTeam.TeammateDied += _ => events.Add("TeammateDied");
        register.LeftUnitRemoved += _ => events.Add("LeftUnitRemoved");
        Battle.LeftTeam.TeammateRemoved += _ => events.Add("TeammateRemoved");
        register.UnitRemoved += _ => events.Add("UnitRemoved");
        dealer.WasAttacking += (_, _, _, _, _, isKill) => events.Add(isKill ? "WasAttacking" : "no kill");
        register.UnitDied += it => events.Add(it.Exists() ? "UnitDied" : "body gone too soon");
        Events.Instance.UnitReceivedFatalDamage += OnFatalDamage;
        Events.Instance.UnitKilled += OnKilled;

        AttackManager.DoAttack(dealer, victim, 9999, DamageType.Melee, dmgDirX: -1);
        Events.Instance.UnitReceivedFatalDamage -= OnFatalDamage;
        Events.Instance.UnitKilled -= OnKilled;
        events.Add("later");
        Seconds(4);

        Assert.Equal(
            [
                "Subtracted", "Changed", "UnitWasAttacked", "TeammateWasAttacked",
                "KilledByTeammate", "UnitReceivedFatalDamage", "UnitKilled",
                "TeammateDied", "LeftUnitRemoved", "TeammateRemoved", "UnitRemoved", "WasAttacking", "later", "UnitDied",
            ],
            events);

        Assert.Equal((-1, UnitTeam.Right), (victim.FatalDamageDirectionX, victim.FatalDamageDealerTeam));

        void OnFatalDamage(CommonUnitBehaviour _) => events.Add("UnitReceivedFatalDamage");
        void OnKilled(CommonUnitBehaviour _) => events.Add("UnitKilled");
    }

    [Theory]
    [InlineData(CreatureType.h_naked, DamageType.Melee, false, false)]
    [InlineData(CreatureType.h_naked, DamageType.Fire, false, true)]
    [InlineData(CreatureType.h_naked, DamageType.Fire, true, false)]
    [InlineData(CreatureType.h_welder, DamageType.Melee, false, true)]
    public void Units_that_burn_to_death_or_explode_leave_no_body(
        CreatureType type, DamageType damageType, bool deniesFireDisintegration, bool isGone)
    {
        Begin();

        var victim = Put(type, 0);
        victim.DenyFireDisintegration = deniesFireDisintegration;

        bool? wasDisintegrated = null;
        victim.Died += (_, disintegrated) => wasDisintegrated = disintegrated;

        AttackManager.DoAttack(dealer: null, victim, 9999, damageType, dmgDirX: 1);
        Seconds(6);
        Assert.Equal(isGone, wasDisintegrated);
        Assert.Equal(!isGone, Battle.CorpseManager.HasCorpses);
    }

    [Theory]
    [InlineData(CreatureType.h_naked, 1), InlineData(CreatureType.h_firefighter, 2)]
    public void An_area_attack_hits_all_enemies_within_reach_and_an_ordinary_one_only_its_target(CreatureType type, int hits)
    {
        Begin();

        var dealer = Put(type, 0);
        var target = Put(CreatureType.z_cop, 20);
        Put(CreatureType.z_cop, 25);
        var far = Put(CreatureType.z_cop, 90);

        int count = 0;
        dealer.WasAttacking += (_, _, _, _, _, _) => count++;

        dealer.SetTarget(target);
        dealer.Attack(isCritical: false);
        Assert.Equal(hits, count);
        Assert.True(far.Creature.HealthPoints.IsMax);
    }
}
