namespace Skelmoor.Tests;

/// <summary>The way of one hit, and who hears of it.</summary>
public sealed class HitTests : BattleTest
{
    [Fact]
    public void A_side_takes_less_the_victim_resists_the_rest_and_the_dealer_hears_what_he_struck()
    {
        Begin();
        var dealer = Put(CreatureType.h_naked, 0);
        var victim = Put(CreatureType.z_naked, 200);
        victim.Creature!.HealthPoints = new HealthPoints(100, 0);
        victim.Creature.DamageResist.SetResist(DamageType.Melee, 0.5f);
        Battle.RightTeam.DamageModificationManager.SetReceivedDamageMultiplier(this, DamageType.Melee, 0.5f);
        int heard = 0;
        dealer.WasAttacking += (_, _, damage, _, _, _) => heard = damage;

        AttackManager.DoAttack(dealer, victim, 21, DamageType.Melee, 1);
        // 21 -> 10, cut off -> 5, resisted
        Assert.Equal((10, 95), (heard, victim.Creature.HealthPoints.Current));
        Battle.RightTeam.DamageModificationManager.ClearReceivedDamageMultiplier(this, DamageType.Melee);
        AttackManager.DoAttack(dealer, victim, 20, DamageType.Melee, 1, static it => it.Critical = true);
        Assert.Equal(75, victim.Creature.HealthPoints.Current);
    }

    [Fact]
    public void A_hit_within_a_hit_leaves_the_outer_ones_options_alone()
    {
        Begin();
        var first = Put(CreatureType.z_naked, 200);
        var second = Put(CreatureType.z_naked, 220);
        bool isCritical = false;
        first.WasAttacked += (_, _, _, _, _, options) =>
        {
            AttackManager.DoAttack(null, second, 1, DamageType.Explosion, 1);
            isCritical = options.Critical;
        };
        AttackManager.DoAttack(null, first, 1, DamageType.Melee, 1, static it => it.Critical = true);
        Assert.True(isCritical);
    }

    [Fact]
    public void Who_dies_leaves_his_side_at_once_and_is_gone_when_his_last_clip_ends()
    {
        Begin();
        var dealer = Put(CreatureType.h_naked, 0);
        var victim = Put(CreatureType.z_naked, 200);
        List<string> told = [];
        Battle.RightTeam.TeammateDied += _ => told.Add("died");
        Battle.RightTeam.TeammateRemoved += _ => told.Add("removed");
        Battle.LeftTeam.KilledByTeammate += (_, _) => told.Add("killed");
        Battle.UnitRegister.UnitDied += _ => told.Add("gone");

        Assert.True(AttackManager.DoAttack(dealer, victim, 9999, DamageType.Melee, 1));
        Assert.DoesNotContain(victim, Battle.RightTeam.TeamUnits);
        Assert.DoesNotContain("gone", told);
        Steps(1);
        Assert.Contains(victim, Battle.UnitRegister.DyingUnits);
        Seconds(4);
        Assert.Equal(["killed", "died", "removed", "gone"], told);
        Assert.Empty(Battle.UnitRegister.DyingUnits);
    }
}
