using static Skelmoor.UnitRandomizer;

namespace Skelmoor.Tests;

/// <summary>Elite and raging units, low morale, and temporary effects that slow or weaken a unit.</summary>
public sealed class MoraleTests : BattleTest
{
    static CommonUnitBehaviour PutWith(CreatureType type, Bonus bonus) =>
        Battle.GetTeam(Spawner.GetSpawnTeamForUnit(type, UnitTeam.None)).Spawner
            .SpawnUnit(new Spawner.Options(type, 0, GameController.RoadMiddleZ, level: 0) { Bonus = bonus })!;

    static bool SpawnsAnyWith(CreatureType type, Bonus bonus) =>
        Enumerable.Range(0, 300).Any(_ => Put(type, 0).Randomizer.CurrentBonus == bonus);

    [Fact]
    public void No_unit_is_elite_before_the_player_has_dropped_a_first_barrel()
    {
        Begin();
        Assert.False(SpawnsAnyWith(CreatureType.h_naked, Bonus.Elite));
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.BattleTutorialNameBarrel, param: 0);
        Assert.True(SpawnsAnyWith(CreatureType.h_naked, Bonus.Elite));
    }

    [Theory]
    [InlineData(CreatureType.h_naked, false), InlineData(CreatureType.item_barrel, true)]
    public void Zombies_rage_only_if_the_player_can_spend_rage(CreatureType card, bool rages)
    {
        Begin(deck: card);
        Assert.Equal(rages, SpawnsAnyWith(CreatureType.z_naked, Bonus.Rage));
    }

    [Fact]
    public void Elite_units_are_faster_and_more_aggressive_and_raging_ones_hit_harder()
    {
        Begin();

        var elite = PutWith(CreatureType.h_naked, Bonus.Elite).Creature;
        Assert.Equal(1.2f * elite.Speed.DefaultSpeed, elite.Speed.MoverSpeed, 0.001f);
        Assert.Equal(Math.Min(100, elite.Template.Aggression + 5), elite.Aggression);

        var zombie = PutWith(CreatureType.z_naked, Bonus.Disable);
        zombie.Creature.MeleeDamage.Value = 10;

        // the bonus of a fifth is given once
        zombie.Randomizer.ChangeCurrentBonus(Bonus.Rage);
        zombie.Randomizer.ChangeCurrentBonus(Bonus.Rage);
        Assert.Equal(12, zombie.Creature.MeleeDamage.Value);
    }

    [Theory]
    [InlineData(CreatureType.h_naked, false, true)]
    [InlineData(CreatureType.None, false, true)]
    [InlineData(CreatureType.z_naked, false, false)]
    [InlineData(CreatureType.h_naked, true, false)]
    public void A_death_gives_rage_unless_its_own_side_or_the_minigun_caused_it(CreatureType killer, bool minigunRuns, bool pays)
    {
        Begin();

        var victim = PutWith(CreatureType.z_naked, Bonus.Rage);
        int deathRage = victim.Creature.Template.Cost.Rage + BattleParams.Instance.BonusZombieRage;
        var rage = Battle.LeftTeam.WaterManager.Rage;
        rage.Resource = 0;

        if (minigunRuns)
            XRayManager.Instance.ActivateSpecial(XRayManager.SpecialsType.Minigun, battlePoint: default);

        var dealer = killer == CreatureType.None ? null : Put(killer, -50);
        AttackManager.DoAttack(dealer, victim, 9999, DamageType.Melee, dmgDirX: 1);
        Assert.Equal(pays ? deathRage : 0, rage.Resource);
    }

    [Theory]
    [InlineData(CreatureType.h_naked), InlineData(CreatureType.h_builder), InlineData(CreatureType.h_cop)]
    public void A_person_alone_with_the_most_frightening_zombie_loses_morale_but_the_fight_ends(CreatureType type)
    {
        Begin();
        var human = (CommonHumanBehaviour)Put(type, 0);
        var boomer = Put(CreatureType.z_boomer, 30);
        Seconds(1);
        Assert.True(human.IsMoraleLow);

        Until(() => human.IsDead || boomer.IsDead, seconds: 60);
    }

    [Fact]
    public void A_pushed_unit_is_weakened_for_a_while_and_a_new_push_restarts_that()
    {
        Begin();

        var unit = Put(CreatureType.z_naked, 0);
        float weakSeconds = BattleParams.Instance.UnitFreezeDebuffTime;
        List<bool> changes = [];
        unit.PushFreezeDebuffActiveChanged += () => changes.Add(unit.PushFreezeDebuffActive);

        for (int push = 0; push < 2; push++)
        {
            Battle.FreezeManager.PushFreeze(unit);
            Battle.FreezeManager.PushUnfreeze(unit);
            Seconds(0.7f * weakSeconds);
            Assert.Equal((0, 0), (unit.Agility, unit.Aggression));
        }

        Seconds(0.5f * weakSeconds);
        Assert.Equal([true, false, true, false], changes);
        Assert.Equal(unit.Creature.Agility, unit.Agility);
    }

    [Theory]
    [InlineData(1, -8), InlineData(0.5f, -4), InlineData(0, 0)]
    public void A_storm_pulls_a_unit_as_far_as_its_resistance_allows(float pushShare, float offsetX)
    {
        Begin();

        var unit = Put(CreatureType.z_naked, 0);
        unit.Creature.Speed.SetCustomSpeed(0);
        unit.Creature.PushInfo = new PushInfo(common: 0, critical: 0, 1 - pushShare);

        float before = unit.XZ.X;
        unit.PullByStorm();
        Seconds(0.3f);
        Assert.Equal(offsetX, unit.XZ.X - before, 0.001f + 8 * BattleParams.Instance.RandomPushResist);
    }

    [Fact]
    public void Frost_slows_movement_and_animation_and_each_other_factor_changes_only_one_of_them()
    {
        // the random variation doesn't move a unit that has no speed of its own
        var speed = new CreatureSpeed();
        speed.SetRandomSpeedDelta(10);
        Assert.Equal(0, speed.MoverSpeed);

        speed.SetCustomSpeed(30);
        speed.SetFreezeMult(0.5f);
        speed.AddCustomSpeedMultiplier(4);
        speed.SetCustomMoverMult(3);
        Assert.Equal(((30 + 10) * 0.5f * 3, 30 + 10, 0.5f * 4), (speed.MoverSpeed, speed.AnimatorMovePPS, speed.AnimatorSpeed));
    }
}
