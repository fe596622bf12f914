using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class ZombieTricksTests : BattleTest
{
    const int HugeHealth = 10_000;
    const float Middle = GameController.RoadMiddleZ;

    public ZombieTricksTests() => Begin();

    /// <summary>Adds a unit that never moves, does no damage and survives many hits.</summary>
    static CommonUnitBehaviour PutDummy(CreatureType type, float x, float z = Middle)
    {
        var unit = Put(type, x, z);
        var creature = unit.Creature;
        creature.HealthPoints.Max = HugeHealth;
        creature.HealthPoints.Current = HugeHealth;
        creature.Agility = 0;
        creature.Aggression = 0;
        creature.MeleeDamage.Value = 0;
        creature.Weapon?.RangeRadius = 0;
        creature.Speed.SetCustomSpeed(0);

        // the unit took a step when it was added
        unit.XZ = new Vector2(x, z);
        return unit;
    }

    static int LostHealth(CommonUnitBehaviour unit) => unit.Creature.HealthPoints.Max - unit.Creature.HealthPoints.Current;

    static void Until(Func<bool> condition) => Until(condition, seconds: 20);

    /// <summary>Adds a zombie that never walks, and plays until it begins its special action.</summary>
    /// <param name="state">the animation of the action</param>
    static T PutInAction<T>(CreatureType type, float x, string state = "Special", Action<T>? prepare = null) where T : ZombieBehaviour
    {
        var zombie = (T)Put(type, x);
        zombie.Creature.Agility = 0;
        zombie.SpecialActionProbability = 100;
        prepare?.Invoke(zombie);

        Until(() =>
        {
            zombie.XZ = new Vector2(x, Middle);
            return Plays(zombie, state);
        });

        zombie.SpecialActionProbability = 0;
        return zombie;
    }

    static bool Plays(CommonUnitBehaviour unit, string state) => unit.BattleUnit.IsPlayingClip(ClipData.Hash(state));

    static void Hit(CommonUnitBehaviour unit, DamageType damageType, int damage = 20) =>
        AttackManager.DoAttack(dealer: null, unit, damage, damageType, dmgDirX: 1);

    static int Count(CreatureType type) => Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Right, type);

    [Theory]
    [InlineData(z_rotten)]
    [InlineData(z_prisonerLocusts)]
    public void Some_zombies_poison_a_victim_after_several_hits(CreatureType type)
    {
        var victim = PutDummy(h_cop, 0);
        bool isPoisoned = false;
        victim.WasAttacked += (_, _, _, damageType, _, _) => isPoisoned |= damageType == DamageType.Poison;
        Put(type, 30);

        Until(() => isPoisoned, seconds: 60);
    }

    [Fact]
    public void A_smoker_winds_up_and_then_fires_one_volley()
    {
        var victim = PutDummy(h_naked, 0);
        int hits = 0;
        var smoker = PutInAction<SmokerBehaviour>(z_smoker, 70, "Fire");
        // 100 marks a wrong hit
        victim.WasAttacked += (dealer, _, _, type, _, _) => hits += dealer == smoker && type == DamageType.Range ? 1 : 100;

        Seconds(0.7f);
        Assert.Equal(0, hits);
        Seconds(3);
        Assert.Equal(smoker.Creature.Weapon!.Charges, hits);
    }

    [Theory]
    [InlineData(-100, 0.5f, 50)]
    [InlineData(-195, 0, 0)] // too far away
    [InlineData(40, 0, 0)] // behind him
    public void A_psy_pushes_and_hurts_units_in_front_of_him_more_strongly_at_close_range(float offsetX, float share, float push)
    {
        var victim = PutDummy(h_naked, 100 + offsetX);
        var psy = PutInAction<PsyBehaviour>(z_psy, 100);
        Seconds(3);
        Assert.Equal(MathF.Round(share * psy.Creature.MeleeDamage.Value), LostHealth(victim));
        Assert.Equal(100 + offsetX - victim.Creature.PushInfo.ApplyResistTo(push, GameController.Instance.Dice), victim.XZ.X, 0.1f);
    }

    [Fact]
    public void A_psy_killed_in_his_wind_up_does_nothing_and_leaves_no_body()
    {
        var victim = PutDummy(h_naked, 0);
        Hit(PutInAction<PsyBehaviour>(z_psy, 100), DamageType.Poison, HugeHealth);
        Seconds(3);
        Assert.Equal(0, LostHealth(victim));
        Assert.Empty(Battle.CorpseManager.Corpses);
    }

    [Fact]
    public void A_shielder_shields_the_zombies_near_him_but_not_himself()
    {
        int radius = BattleParams.Instance.ShieldRadius;
        var near = PutDummy(z_cop, radius + 0.9f);
        var far = PutDummy(z_cop, radius + 1.1f);
        var shielder = PutInAction<ShielderBehaviour>(z_shielder, 0);
        Seconds(3);
        Assert.Equal([true, false, false],
            ((CommonUnitBehaviour[])[near, far, shielder]).Select(it => it.Creature.HealthPoints.ShieldCurrent > 0));
    }

    [Fact]
    public void A_demons_wave_hits_all_people_however_far_away_and_spares_bus_and_zombies()
    {
        var near = PutDummy(h_naked, 60);
        var far = PutDummy(h_naked, -150, z: 5);
        var zombie = PutDummy(z_cop, 120);
        PutInAction<DemonBehaviour>(z_demon, 170, "Megahit");
        Seconds(4);

        int wave = BattleParams.Instance.DemonSpecialDmg;
        Assert.Equal((wave, wave, 0), (LostHealth(near), LostHealth(far), LostHealth(zombie)));
        Assert.True(Battle.HumanBase.HealthPoints.IsMax);
    }

    [Fact]
    public void Bullets_cannot_hurt_a_charged_megavolt_and_a_blow_sets_off_lightning()
    {
        var beside = PutDummy(z_cop, 130);
        var megavolt = PutInAction<MegavoltBehaviour>(z_megavolt, 100, "Discharge");

        Hit(megavolt, DamageType.Range);
        Assert.True(megavolt.IsCharged);
        Hit(megavolt, DamageType.Melee);
        Hit(megavolt, DamageType.Melee);
        Seconds(0.5f);
        Assert.Equal(0, LostHealth(megavolt));
        // one lightning for both blows
        Assert.Equal(300, LostHealth(beside));
        Assert.False(megavolt.IsCharged);

        Hit(megavolt, DamageType.Melee);
        Assert.Equal(20, LostHealth(megavolt));
    }

    [Fact]
    public void A_frozen_megavolt_can_be_struck_without_lightning_and_keeps_his_charge_longer()
    {
        var megavolt = PutInAction<MegavoltBehaviour>(z_megavolt, 100, "Discharge");
        Battle.FreezeManager.AddZoneFreeze(megavolt, duration: 5, strength: 1);
        Steps(2);
        Hit(megavolt, DamageType.Melee);
        Assert.Equal(20, LostHealth(megavolt));

        // the charge lasts twenty seconds, and the frost five
        Seconds(23);
        Assert.True(megavolt.IsCharged);
        Seconds(3);
        Assert.False(megavolt.IsCharged);
    }

    [Fact]
    public void A_witch_rushes_once_and_only_at_a_unit_in_her_way()
    {
        // out of her way
        PutDummy(h_naked, 100, z: 5);

        var witch = (WitchBehaviour)Put(z_witch, 220);
        Steps(5);
        Assert.False(witch.DidCry);

        var victim = PutDummy(h_naked, 60);
        Steps(2);
        Assert.Equal(witch.SpeedFastPPS, witch.Creature.Speed.CustomSpeed);
        Until(() => LostHealth(victim) > 0);
        victim.XZ = new Vector2(-150, Middle);
        Seconds(1);
        Assert.Equal(witch.SpeedSlowPPS, witch.Creature.Speed.CustomSpeed);
        Assert.True(Plays(witch, "Move"));
    }

    [Fact]
    public void A_kamikaze_lights_his_fuse_rushes_strikes_once_and_is_gone()
    {
        var victim = PutDummy(h_naked, -50);
        var kamikaze = Put(z_kamikaze, 200);
        Seconds(1);
        Assert.Equal(200, kamikaze.XZ.X);
        Seconds(4);
        Assert.Equal(kamikaze.Creature.MeleeDamage.Value, LostHealth(victim));
        Assert.True(kamikaze.IsDead);
        Assert.Empty(Battle.CorpseManager.Corpses);
    }

    [Fact]
    public void A_kamikaze_who_survives_his_blast_does_not_hang_the_game()
    {
        var victim = PutDummy(h_naked, 0);
        var kamikaze = Put(z_kamikaze, 100);
        kamikaze.Creature.HealthPoints.Subtracted += () => kamikaze.Creature.HealthPoints.Current = 1;
        Until(() => LostHealth(victim) > 0);
        Assert.Equal(kamikaze.Creature.MeleeDamage.Value, LostHealth(victim));
    }

    [Fact]
    public void A_crank_moves_only_while_he_pulls_himself_forward_and_reaches_his_average_speed()
    {
        var crank = Put(z_crank, 200);
        crank.Creature.Agility = 100;
        Until(() => Plays(crank, "Move"));

        // whether he moved in a step, with one entry for each change
        var moved = new List<bool>();
        float start = crank.XZ.X;
        double startTime = Clock.Fixed;
        while (crank.BattleUnit.Animator.NormalizedTime < 0.97f)
        {
            float before = crank.XZ.X;
            Steps(1);

            bool hasMoved = crank.XZ.X < before;
            if (moved.Count == 0 || moved[^1] != hasMoved)
                moved.Add(hasMoved);
        }

        Assert.Equal([false, true, false], moved);

        float averageSpeed = CreatureSpeed.MoveSpeedVisualToBattle(crank.Creature.Template.AverageSpeed);
        Assert.InRange((start - crank.XZ.X) / (Clock.Fixed - startTime), 0.85 * averageSpeed, 1.15 * averageSpeed);
    }

    [Theory]
    [InlineData(DamageType.Range, true)]
    [InlineData(DamageType.Melee, false)]
    public void A_running_builder_crashes_into_a_unit_unless_a_blow_stops_him_first(DamageType hit, bool crashes)
    {
        var victim = PutDummy(h_naked, 0);
        var runner = Put(z_builderRun, 150);
        int runDamage = runner.Creature.MeleeDamage.Value;
        Steps(5);
        Hit(runner, hit, 1);
        Until(() => Plays(runner, "MeleeSpecial"));

        // the hit above took 1
        Assert.Equal(crashes ? 1 + BattleParams.Instance.BuilderRunSelfDamage : 1, LostHealth(runner));
        Assert.Equal(crashes ? 2 * runDamage : 0, LostHealth(victim));
        Until(() => !Plays(runner, "MeleeSpecial"));
        Assert.Equal(runDamage / 2, runner.Creature.MeleeDamage.Value);
        Assert.Null(runner.Creature.Speed.CustomSpeed);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(HugeHealth, 0)]
    public void A_pre_egg_becomes_an_egg_unless_he_is_killed_first(int damage, int eggs)
    {
        Hit(PutInAction<PreEggBehaviour>(z_preEgg, 100), DamageType.Poison, damage);
        Seconds(3);
        Assert.Equal((0, eggs), (Count(z_preEgg), Count(z_egg)));
    }

    [Theory]
    [InlineData(100, 1)]
    [InlineData(300, 0)] // behind the barricade
    public void A_waiting_pre_egg_settles_only_where_people_can_reach_the_egg(float x, int eggs)
    {
        Battle.ZombieSpawner.SpawnUnit(new Spawner.Options(z_preEgg, x, Middle, level: 0) { FromStartWave = true });
        Seconds(30);
        Assert.Equal(eggs, Count(z_egg));
    }

    [Fact]
    public void Pre_eggs_stop_at_the_bus_although_they_do_no_damage()
    {
        var crowd = Enumerable.Range(0, 9).Select(_ => Put(z_preEgg, BusBehaviour.BusRight + 20)).ToList();
        Seconds(9);
        Assert.DoesNotContain(crowd, it => it.XZ.X < BusBehaviour.BusRight);
    }

    [Fact]
    public void Bullets_cannot_hurt_a_closed_egg_and_other_hits_open_it_and_hatch_a_sphere()
    {
        int hatchedCount = 0;
        Battle.UnitRegister.UnitAdded += it => hatchedCount += it.CreatureType == z_sphere ? 1 : 0;

        var egg = (EggBehaviour)Put(z_egg, 200);
        Hit(egg, DamageType.Range);
        Seconds(3);
        Assert.Equal((0, 0), (LostHealth(egg), hatchedCount));

        Hit(egg, DamageType.Melee, 1);
        Hit(egg, DamageType.Melee, 1);
        Until(() => egg.IsOpen);
        Hit(egg, DamageType.Range);
        Assert.True(LostHealth(egg) > 2);

        Seconds(BattleParams.Instance.EggChargeCooldown - 0.5f);
        Assert.Equal(1, hatchedCount);
        Seconds(20);
        Assert.Equal(2, hatchedCount);
        Assert.False(egg.IsOpen);
    }

    [Fact]
    public void An_alien_cop_heals_himself_when_he_is_wounded()
    {
        int wound = BattleParams.Instance.AlienCopRestoreHP + 5;
        var cop = PutInAction<AlienCopBehaviour>(z_alienCop, 100, prepare: it => it.Creature.HealthPoints.Subtract(wound));
        Seconds(3);
        Assert.Equal(5, LostHealth(cop));
    }

    [Fact]
    public void An_insect_jumps_at_a_shooter_and_cannot_be_touched_on_the_way()
    {
        var shooter = PutDummy(h_cop, -40);
        var fighter = PutDummy(h_naked, 0, z: 5);
        var insect = PutInAction<InsectBehaviour>(
            z_insect, 180, prepare: it => it.Randomizer.ChangeCurrentBonus(UnitRandomizer.Bonus.Rage));
        int damage = insect.Creature.MeleeDamage.Value;

        // in the air, it isn't among the units on the road
        Hit(insect, DamageType.Melee);
        Assert.Equal((0, 0), (LostHealth(insect), Count(z_insect)));
        Assert.False(Battle.AllUnitsDead(UnitTeam.Right));

        Until(() => !insect.IsJumping);
        Assert.Equal(0, Battle.UnitRegister.GetUnitsCountWithDelayedSpawn(UnitTeam.Right));
        Assert.Equal(new Vector2(-20, Middle - 5), insect.XZ);
        Assert.Equal(BattleParams.Instance.InsectJumpDamage, LostHealth(shooter));
        Assert.Equal((0, 0), (LostHealth(fighter), LostHealth(insect)));
        Assert.Equal(1, Count(z_insect));
        Assert.Equal((UnitRandomizer.Bonus.Rage, damage), (insect.Randomizer.CurrentBonus, insect.Creature.MeleeDamage.Value));
    }

    [Fact]
    public void An_insect_whose_victim_dies_lands_where_he_stood()
    {
        var shooter = PutDummy(h_cop, -40);
        var insect = PutInAction<InsectBehaviour>(z_insect, 180);
        Hit(shooter, DamageType.Poison, 10 * HugeHealth);
        Until(() => !insect.IsJumping);
        Assert.Equal(-40, insect.XZ.X, 2f);
    }
}
