using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class BossTests : BattleTest
{
    const int LastBossMissionId = 808;

    static int HealthOf(CommonUnitBehaviour unit) => unit.Creature.HealthPoints.Current;

    static int Count(CreatureType type) => Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Right, type);

    static void Hit(ICommonBehaviour target, int damage) =>
        AttackManager.DoAttack(dealer: null, target, damage, DamageType.Melee, dmgDirX: 1);

    static CephalopodaBehaviour BeginLastBossMission()
    {
        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[LastBossMissionId]);
        GameController.Settings.Deck = [h_naked];
        BeginWithSettings();
        Battle.ZombieSpawner.Stop();
        return Battle.UnitRegister.RightUnits.OfType<CephalopodaBehaviour>().Single();
    }

    [Fact]
    public void The_template_of_the_last_boss_shows_its_true_health_and_damage()
    {
        var boss = BeginLastBossMission().Creature;
        Assert.Equal(
            (boss.HealthPoints.Total, BattleParams.Instance.CephalopodaSimpleAttackDamage),
            (boss.Template.MaxHP, boss.Template.MeleeDamage.Value));
    }

    static void WoundTo(CommonUnitBehaviour unit, int percent) =>
        unit.Creature.HealthPoints.Subtract(HealthOf(unit) - unit.Creature.HealthPoints.Max * percent / 100, pastShield: true);

    [Fact]
    public void The_first_boss_can_be_hurt_only_after_its_first_stamp_which_hits_all_but_other_bosses()
    {
        Begin();

        var boss = (BossBehaviour)Put(z_boss, 150);
        var twin = PutStill(z_boss, 200);
        var zombie = PutStill(z_yellow, 220);
        var person = PutStill(h_builder, -20);
        var barricade = Battle.ZombieBase.HealthPoints;
        Hit(boss, 50);
        Assert.True(boss.Creature.HealthPoints.IsMax);

        Until(() => !person.Creature.HealthPoints.IsMax, seconds: 40);
        Hit(boss, 50);

        Assert.Equal(boss.Creature.HealthPoints.Max - 50, HealthOf(boss));
        Assert.True(twin.Creature.HealthPoints.IsMax);
        Assert.False(zombie.Creature.HealthPoints.IsMax);
        Assert.Equal(barricade.Max - BossBehaviour.DamageToBase, barricade.Current);
    }

    [Fact]
    public void A_boss_that_met_a_unit_behind_its_barricade_comes_out_once_the_unit_is_gone()
    {
        Begin();
        var person = PutStill(h_builder, 280);
        var boss = Put(z_boss, 310);
        Seconds(2);
        person.Destroy();

        Until(() => boss.XZ.X < GameController.DefaultBarricadePositionX, seconds: 30);
    }

    [Fact]
    public void The_final_strike_destroys_the_bus_in_three_blows()
    {
        var boss = BeginLastBossMission();
        var bus = Battle.HumanBase.HealthPoints;
        List<int> percentsLeft = [];
        // rounded to 5 %
        bus.Changed += () => percentsLeft.Add((int)MathF.Round(bus.CurrentInPercent / 5f) * 5);
        Seconds(30);
        Assert.Empty(percentsLeft);

        var person = PutStill(h_builder, -100);

        // so badly hurt, the boss begins its final strike
        WoundTo(boss, percent: 10);
        Until(() => percentsLeft.Count == 2, seconds: 15);
        Assert.True(person.IsDead);
        Seconds(BattleParams.Instance.CephalopodaFinalStrikeCooldown);
        Assert.Equal(GameController.BattleStateEnum.InProgress, Battle.BattleState);
        Seconds(10);

        Assert.Equal([75, 50, 0], percentsLeft);
        Assert.True(Battle.IsTeamWon(UnitTeam.Right));
    }

    [Fact]
    public void A_slam_hurts_less_from_afar_sets_all_on_fire_and_spares_the_bus()
    {
        var boss = BeginLastBossMission();
        CommonUnitBehaviour[] people = [PutStill(h_builder, 80), PutStill(h_builder, -150)];
        foreach (var person in people)
            person.Creature.HealthPoints = new HealthPoints(1000, shieldMax: 0);

        boss.Attack(isCritical: false);

        Assert.InRange(HealthOf(people[1]), HealthOf(people[0]) + 1, 999);
        Assert.All(people, it => Assert.True(Battle.FireManager.IsTargetBurning(it)));
        Assert.True(Battle.HumanBase.HealthPoints.IsMax);
    }

    [Fact]
    public void The_last_boss_kills_its_own_side_as_it_dies_and_a_strike_it_had_begun_never_lands()
    {
        var boss = BeginLastBossMission();
        PutStill(z_yellow, 200);
        PutStill(z_blackSkeleton, 160);
        PutStill(z_putrid, 180);

        bool hasBegun = false;
        boss.UltimateStrike += () => hasBegun = true;
        WoundTo(boss, percent: 60);
        Until(() => hasBegun, seconds: 10);
        Seconds(1);

        Hit(boss, 1_000_000);
        Seconds(6);

        Assert.Empty(Battle.UnitRegister.RightUnits);
        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
        Assert.True(Battle.HumanBase.HealthPoints.IsMax);
    }

    [Fact]
    public void The_driver_is_never_seen_on_the_roof_and_on_the_road_at_once()
    {
        var boss = BeginLastBossMission();
        var bus = (BattleBus)Battle.BattleBus;
        XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);
        Until(() => bus.Bill!.CurrentState == BillBehaviour.AnimState.FireMinigun, seconds: 10);

        Hit(boss, 1_000_000);

        Until(() => bus.DriverMoveFromBus.Object.FindChild("sprites") is { Active: true }, seconds: 10);
        Assert.False(bus.Bill!.BattleUnit.AnimatorSprite.Visible);
    }

    [Fact]
    public void The_necromancer_walks_past_people_to_the_bus_and_raises_three_zombies_of_its_level()
    {
        Begin();

        // keeps the gunner inside the bus, so that she shoots nobody
        Battle.BillReferenceManager.RegisterNewBill(new BillReference());

        var person = PutStill(h_builder, -150);
        var necromancer = Put(z_necromancer, -120, level: 2);
        List<int> levels = [];
        Battle.ZombieSpawner.UnitSpawned += unit =>
        {
            Assert.Equal(z_blackSkeleton, unit.CreatureType);
            Assert.InRange(unit.XZ.X - necromancer.XZ.X, -35, 35);
            levels.Add(unit.SpawnInfo.Options.Level);
            unit.Destroy();
        };

        bool HasFinishedRaising() => levels.Count > 0 && !necromancer.BattleUnit.IsPlayingClip(necromancer.ClipSpecial);

        Until(() => necromancer.IsEnemyBaseReached && HasFinishedRaising(), seconds: 60);

        // it may have raised several times
        Assert.Equal(0, levels.Count % 3);
        Assert.All(levels, it => Assert.Equal(2, it));
        Assert.True(person.Creature.HealthPoints.IsMax);
        Seconds(20);
        Assert.True(necromancer.XZ.X > Battle.HumanBase.Right - 30);
    }

    [Fact]
    public void A_sphere_turns_units_it_touches_into_zombies_and_leaves_no_corpses()
    {
        Begin();

        var person = PutStill(h_builder, 60, z: 10);
        var sphere = Put(z_sphere, 180, z: 80);

        Until(() => sphere.IsDead, seconds: 5);

        Assert.True(person.IsDead);
        Assert.Equal(1, Count(SphereBehaviour.ConvertingPreyTo));
        Seconds(2);
        Assert.False(Battle.CorpseManager.HasCorpses);
    }

    [Fact]
    public void A_sphere_without_a_target_strikes_the_bus_once()
    {
        Begin();

        var sphere = Put(z_sphere, -120);
        int hits = 0;
        Battle.HumanBase.HealthPoints.Changed += () => hits++;

        Seconds(3);

        Assert.True(sphere.IsDead);
        Assert.Equal(1, hits);
    }
}
