using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>The enemy's minivan and its gunner, which usually appear in events, in an ordinary battle.</summary>
public sealed class MinivanTests : BattleTest
{
    static MinivanBehaviour BeginWithVan(int shield)
    {
        Begin();
        var van = Battle.CreateEnemyMinivan(CreatureUpgradesProvider.Zombie, []);
        van.InitHealth(100, shield);
        Steps(1);
        return van;
    }

    [Fact]
    public void Each_shield_point_of_the_minivan_absorbs_one_hit_and_kills_the_attacker()
    {
        var van = BeginWithVan(shield: 2);
        var people = Enumerable.Range(0, 3).Select(_ => PutStill(h_naked, 0)).ToList();

        foreach (var person in people)
            AttackManager.DoAttack(person, van, 30, DamageType.Melee, dmgDirX: 1);

        Seconds(0.3f);

        Assert.Equal([true, true, false], people.Select(it => it.IsDead));
        Assert.Equal((0, 70), (van.HealthPoints.ShieldCurrent, van.HealthPoints.Current));
    }

    [Fact]
    public void The_minivans_shield_also_kills_who_resists_fire_and_blows()
    {
        var van = BeginWithVan(shield: 1);
        var attacker = PutStill(z_prisonerLocusts, 0);
        AttackManager.DoAttack(attacker, van, 30, DamageType.Melee, dmgDirX: 1);
        Seconds(0.3f);
        Assert.True(attacker.IsDead);
    }

    [Fact]
    public void The_minivan_can_destroy_itself_despite_its_shield_and_that_ends_no_battle()
    {
        var van = BeginWithVan(shield: 5);
        bool haveExplosionsFinished = false;
        van.ExplosionsFinished += () => haveExplosionsFinished = true;

        Assert.True(
            AttackManager.DoAttackPastShield(van, van, van.HealthPoints.Total, DamageType.Melee, dmgDirX: -1));

        Until(() => haveExplosionsFinished, seconds: 1);
        Assert.Equal(GameController.BattleStateEnum.InProgress, Battle.BattleState);
    }

    [Fact]
    public void The_minivan_backs_out_of_sight_but_not_during_a_pause_and_comes_in_again()
    {
        var van = BeginWithVan(shield: 0);

        van.MoveBack(duration: 1);
        Battle.PauseBattle("menu");
        Seconds(2);
        Assert.Equal(MinivanBehaviour.BusCenterX, van.XZ.X);
        Battle.ResumeBattle("menu");
        Until(() => van.XZ.X == MinivanBehaviour.BusCenterX + 400, seconds: 2);
        van.MoveFromBack(duration: 1);
        Until(() => van.Minivan.CarState == CommonCar.State.Waiting, seconds: 2);

        Assert.Equal(MinivanBehaviour.BusCenterX, van.XZ.X);
    }

    [Fact]
    public void The_enemy_gunner_fires_first_after_five_seconds_and_throws_a_grenade_at_the_medic()
    {
        Begin();
        EventBillBehaviour.Add(Battle.RightTeam.Spawner)!
            .UpdateStats(new(Cooldown: 99, GrenadeCooldown: 3, Damage: 1, GrenadeDamage: 999, ShootingDuration: 1));

        var first = PutStill(h_builder, -100);
        var medic = PutStill(h_medic, 60);

        bool IsHurt(CommonUnitBehaviour unit) => !unit.Creature.HealthPoints.IsMax;

        Seconds(5);
        Assert.False(IsHurt(first) || IsHurt(medic));

        Until(() => IsHurt(first) || IsHurt(medic), seconds: 2);
        Until(() => medic.IsDead, seconds: 6);

        Assert.False(first.IsDead);
    }
}
