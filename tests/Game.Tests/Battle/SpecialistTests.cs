using System.Text;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;
using static Skelmoor.SpecialPowerManager.TraitManager;

namespace Skelmoor.Tests;

/// <summary>The special behaviour of individual people, with the game's own tables and animations.</summary>
public sealed class SpecialistTests : BattleTest
{
    const int HugeHealth = 100_000;

    public SpecialistTests()
    {
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        Begin(barricade: HugeHealth);
    }

    /// <summary>Adds an enemy that never moves, does no damage and survives many hits.</summary>
    static CommonUnitBehaviour PutDummy(float x, float z = GameController.RoadMiddleZ, int health = HugeHealth)
    {
        var dummy = Put(z_cop, x, z);
        dummy.Creature.HealthPoints = new HealthPoints(health, shieldMax: 0);
        // without the armour of a z_cop
        dummy.Creature.DamageResist = UnitsManager.GetTemplate(z_naked).DamageResistConfig.Clone();
        dummy.Creature.MeleeDamage.Value = 0;
        dummy.Creature.Speed.SetCustomSpeed(0);
        return dummy;
    }

    /// <summary>Adds a person, with or without the special power.</summary>
    static CommonUnitBehaviour PutPerson(CreatureType type, float x = 0, bool hasPower = false)
    {
        SpecialPowerManager.Instance.SetSpecialPowerOpen(type, hasPower);
        return Put(type, x);
    }

    /// <summary>Returns a list to which every later hit by this unit is added.</summary>
    static List<(int Damage, DamageType Type, bool IsCritical)> RecordHits(CommonUnitBehaviour dealer)
    {
        var hits = new List<(int, DamageType, bool)>();
        Battle.UnitRegister.UnitWasAttacked += (by, _, damage, type, _, options) =>
        {
            if (by == dealer)
                hits.Add((damage, type, options.Critical));
        };

        return hits;
    }

    static void Hurt(ICommonBehaviour unit, int damage) =>
        AttackManager.DoAttack(dealer: null, unit, damage, DamageType.Poison, dmgDirX: -1);

    /// <summary>Returns where the unit is drawn along the road.</summary>
    static float GetPictureX(CommonUnitBehaviour unit) => unit.BattleUnit.Animator.FindJointPosition("hips")!.Value.X;

    [Theory]
    [InlineData(h_judi, 73)]
    [InlineData(h_hero, 16)]
    public void A_dodging_shooter_cannot_be_hurt_and_lands_where_the_clip_ends(CreatureType type, float distance)
    {
        var dodger = (DodgeableBehaviour)PutPerson(type);
        // with an empty gun it strikes a close enemy, or leaps instead
        dodger.Creature.Weapon!.Cage.Reload(0);
        PutDummy(30);
        Until(() => dodger.IsDodging);

        float from = dodger.XZ.X;
        Hurt(dodger, HugeHealth);
        Assert.False(dodger.IsDead);

        float lastShownX = 0;
        Until(() =>
        {
            bool hasLanded = dodger.XZ.X != from;
            if (!hasLanded)
                lastShownX = GetPictureX(dodger);

            return hasLanded;
        });

        Assert.Equal(from - distance, dodger.XZ.X, 1f);
        Assert.Equal(dodger.XZ.X, lastShownX, 3f);

        // too near to the bus
        dodger.XZ = new Vector2(Battle.LeftTeam.Spawner.XPosUnderShooterFire + distance - 1, 10);
        Assert.False(dodger.CanMakeDodge());
    }

    [Theory]
    [InlineData(h_cop)]
    [InlineData(h_charlotte)]
    public void After_the_last_wave_shooters_walk_past_eggs_that_bullets_cannot_hurt(CreatureType type)
    {
        PutPerson(type);
        var egg = Put(z_egg, 100);
        Seconds(10);
        Battle.RightTeam.Spawner.Stop();
        Until(() => !Battle.ZombieBase.HealthPoints.IsMax);
        Assert.True(egg.Creature.HealthPoints.IsMax);
    }

    [Fact]
    public void After_the_last_wave_an_egg_does_not_shield_the_zombie_behind_it()
    {
        PutPerson(h_cop);
        var shield = Put(z_egg, 30);
        var zombie = PutDummy(60);
        Seconds(10);
        Assert.True(zombie.Creature.HealthPoints.IsMax);

        Battle.RightTeam.Spawner.Stop();
        Until(() => !zombie.Creature.HealthPoints.IsMax);
        Assert.True(shield.Creature.HealthPoints.IsMax);
    }

    [Theory]
    [InlineData(h_cop)]
    [InlineData(h_charlotte)]
    public void Some_shooters_never_strike_a_zombie_but_do_strike_the_barricade(CreatureType type)
    {
        var shooter = PutPerson(type);
        var hits = RecordHits(shooter);
        var zombie = PutDummy(30);
        // no hit pushes it out of reach
        zombie.Creature.PushInfo = new PushInfo(common: 0, critical: 0, resist: 1);
        shooter.Creature.Weapon!.Cage.Reload(0);
        Until(() => shooter.Creature.Weapon.Cage.Current > 0);

        // the cop reloads one cartridge at a time
        Assert.Equal(type == h_cop ? 1 : shooter.Creature.Weapon.Cage.AmmoOnReload, shooter.Creature.Weapon.Cage.Current);
        Seconds(15);
        Assert.Equal([DamageType.Range], hits.Select(it => it.Type).Distinct());

        zombie.Destroy();
        Battle.RightTeam.Spawner.Stop();
        Until(() => !Battle.ZombieBase.HealthPoints.IsMax);
    }

    [Theory]
    [InlineData(h_cop, DamageType.Melee)]
    [InlineData(h_charlotte, DamageType.Range)]
    public void Some_shooters_also_hit_a_small_enemy_on_their_own_position(CreatureType type, DamageType damage)
    {
        var shooter = PutPerson(type);
        var hits = RecordHits(shooter);
        var enemy = PutDummy(0);
        enemy.Width = shooter.Width - 4;
        enemy.XZ = shooter.XZ;
        Until(() => hits.Count > 0);
        Assert.Equal(damage, hits[0].Type);
    }

    [Fact]
    public void The_parachutist_lands_where_he_was_dropped_and_fires_once_as_he_dies()
    {
        Battle.LeftTeam.Spawner.SpawnAction(h_specops, new Vector3(20, 0, 30));
        Assert.Equal(1, Battle.UnitRegister.GetUnitsCountWithDelayedSpawn(UnitTeam.Left));
        Until(() => Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Left, h_specops) == 1);

        var parachutist = Battle.UnitRegister.LeftUnits.OfType<SpecopsBehaviour>().Single();
        Assert.True(Vector2.Distance(new Vector2(20, 30), parachutist.XZ) < 2);
        Assert.Equal(0, Battle.UnitRegister.GetUnitsCountWithDelayedSpawn(UnitTeam.Left));

        var hits = RecordHits(parachutist);
        PutDummy(80, z: 30);
        Hurt(parachutist, HugeHealth);
        Seconds(3);
        Assert.Single(hits);

        Battle.LeftTeam.Spawner.SpawnAction(h_specops, Vector3.Zero)!.Destroy();
        Assert.Equal(0, Battle.UnitRegister.GetUnitsCountWithDelayedSpawn(UnitTeam.Left));
    }

    [Fact]
    public void The_agent_brings_one_partner()
    {
        PutPerson(h_agent);
        Assert.Equal([h_agent, h_agent002], Battle.UnitRegister.LeftUnits.OfType<AgentBehaviour>().Select(it => it.VisualType));
    }

    [Fact]
    public void The_heavy_guard_drops_his_used_up_shield_once_and_fights_on()
    {
        var guard = PutPerson(h_heavyGuard);
        var states = new List<int>();
        guard.AnimationChanged += (_, state) => states.Add(state);
        PutDummy(100);
        Seconds(1);

        float from = guard.XZ.X;
        Hurt(guard, guard.Creature.HealthPoints.ShieldCurrent);
        Seconds(3);
        Hurt(guard, 1);
        Seconds(3);
        Assert.Single(states, ClipData.Hash("ChangeState"));
        Assert.Contains(ClipData.Hash("Fire2"), states);
        Assert.Equal(from - 20, guard.XZ.X, 1f);
    }

    [Theory]
    [InlineData(0.2f)] // before he steps back
    [InlineData(0.5f)] // on the way
    [InlineData(0.8f)] // after it
    public void The_heavy_guard_who_is_killed_as_he_drops_his_shield_falls_where_he_is_seen(float seconds)
    {
        var guard = PutPerson(h_heavyGuard);
        Hurt(guard, guard.Creature.HealthPoints.ShieldCurrent);
        Until(() => guard.BattleUnit.IsPlayingClip(ClipData.Hash("ChangeState")));
        Seconds(seconds);

        float seenX = GetPictureX(guard);
        Hurt(guard, HugeHealth);
        Assert.Equal(seenX, GetPictureX(guard), 2f);
        Steps(2);
        Assert.Equal(seenX, GetPictureX(guard), 2f);
    }

    [Theory]
    [InlineData(100, 1)]
    [InlineData(110, 0)]
    public void The_medic_sets_down_one_medkit_if_somebody_near_is_hurt(float distance, int medkits)
    {
        var medic = PutPerson(h_medic);
        var patient = PutPerson(h_builder, -distance);
        medic.Creature.Speed.SetCustomSpeed(0);
        patient.Creature.Speed.SetCustomSpeed(0);
        Hurt(patient, 50);
        Seconds(3.5f);
        Assert.Equal(medkits, Battle.UnitRegister.Medkits.Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_captain_makes_others_elite_and_with_his_power_his_squad_reloads_faster(bool hasPower)
    {
        var captain = PutPerson(h_soldierCap, hasPower: hasPower);
        var soldier = (HumanRangeBehaviour)PutPerson(h_lightSoldier, -100);
        var cop = (HumanRangeBehaviour)PutPerson(h_cop, -100);
        for (int i = 0; i < 30; i++)
        {
            var target = PutDummy(captain.XZ.X + 100);
            Seconds(1);
            target.Destroy();
        }

        Assert.All([soldier, cop], it => Assert.Equal(UnitRandomizer.Bonus.Elite, it.Randomizer.CurrentBonus));
        Assert.Equal(hasPower ? BattleParams.Instance.SoldierCapSwatReloadBoost : 1, soldier.ReloadSpeed);
        Assert.Equal(1, cop.ReloadSpeed);
    }

    [Fact]
    public void The_captain_strengthens_each_of_his_squad_once_even_if_none_reloads_faster()
    {
        var table = JsonNode.Parse(Assets.ReadBytes(WebConfigLoader.DefaultConfigFile))!;
        table["battleparam_soldierCapSwatReloadBoost"] = 1;
        WebConfigLoader.Readers.Apply(ConfigValues.Read(Encoding.UTF8.GetBytes(table.ToJsonString()), new ConfigReport()));

        var captain = PutPerson(h_soldierCap, hasPower: true);
        var soldier = PutPerson(h_lightSoldier, -100);
        int damage = soldier.Creature.Weapon!.Damage.Value;
        for (int i = 0; i < 40; i++)
        {
            var target = PutDummy(captain.XZ.X + 100);
            Seconds(1);
            target.Destroy();
        }

        Assert.Equal((int)MathF.Round(damage * BattleParams.Instance.SoldierCapSquadDamageFactor), soldier.Creature.Weapon.Damage.Value);
    }

    [Theory]
    [InlineData(h_grenader, false, false)]
    [InlineData(h_queen, false, false)]
    [InlineData(h_queen, true, true)]
    public void A_grenade_is_thrown_by_the_units_button_lands_far_ahead_and_has_a_cooldown(CreatureType type, bool hasPower, bool burns)
    {
        var thrower = (GrenaderBehaviour)PutPerson(type, hasPower: hasPower);
        thrower.Creature.Speed.SetCustomSpeed(0);

        var target = PutDummy(190, GameController.RoadMiddleZ - 11);
        var button = thrower.BattleUnit.GetBattleUnitButtonInstance(0).Object;
        Seconds(3);
        Assert.True(target.Creature.HealthPoints.IsMax && button.Active);

        // one grenade, however often it is requested
        button.Require<Button>().Clicked!();
        thrower.Special.RequestSpecialAction();
        Seconds(4);
        Assert.False(target.Creature.HealthPoints.IsMax || button.Active);
        Assert.Equal(burns, Battle.FireManager.IsTargetBurning(target));

        Until(() => button.Active);
        Battle.FreezeManager.AddZoneFreeze(thrower, duration: 1, strength: 1);
        Assert.False(button.Active);
        Until(() => button.Active);
    }

    [Fact]
    public void The_grenader_explodes_when_he_dies_and_leaves_no_body()
    {
        var grenader = PutPerson(h_grenader);
        var beside = PutDummy(-38);
        Hurt(grenader, HugeHealth);
        Seconds(2);
        Assert.False(beside.Creature.HealthPoints.IsMax);
        Assert.Empty(Battle.CorpseManager.Corpses);
    }

    [Fact]
    public void The_chopper_can_heal_himself_only_when_no_health_would_be_wasted()
    {
        var chopper = (HumanChopperBehaviour)PutPerson(h_chopper, -150);
        var health = chopper.Creature.HealthPoints;
        // in four equal portions
        int healAmount = 4 * (int)MathF.Round(health.Max * BattleParams.Instance.ChopperPercentForHeal / 4);

        health.Subtract(healAmount - 1);
        Assert.False(chopper.Special.IsActionRequestAvailable);
        health.Subtract(1);
        chopper.Special.RequestSpecialAction();
        Seconds(2.5f);
        Assert.True(health.IsMax);

        // he can't heal himself again during the cooldown
        health.Subtract(healAmount);
        Assert.False(chopper.Special.IsActionRequestAvailable);
    }

    [Fact]
    public void The_welder_repairs_bus_and_generator_passes_a_zombie_and_attacks_the_barricade()
    {
        Seconds(5);

        var bus = Battle.HumanBase.HealthPoints;
        var generator = Battle.LeftTeam.Spawner.SpawnAction(item_generator, new Vector3(-80, 0, 30))!.Require<GeneratorBehaviour>();
        Seconds(2);
        bus.Current = 1;
        generator.HealthPoints.Max = 100;
        generator.HealthPoints.Current = 50;

        int highestHealth = 0;
        generator.HealthPoints.Changed += () => highestHealth = Math.Max(highestHealth, generator.HealthPoints.Current);

        var welder = Battle.LeftTeam.Spawner.SpawnUnit(new Spawner.Options(h_welder, Battle.BattleBus.DoorX, 58, level: 0))!;
        var zombie = PutDummy(100, z: 30);
        zombie.Creature.Speed.SetFreezeMult(0);
        Until(() => !Battle.ZombieBase.HealthPoints.IsMax, seconds: 60);
        Assert.Equal(1 + MathF.Round(bus.Max * BattleParams.Instance.WelderRepairForBase, MidpointRounding.AwayFromZero), bus.Current);
        Assert.True(highestHealth > 50);
        Assert.Equal(Battle.ZombieBase, welder.Target);
    }

    [Theory]
    [InlineData(150, true)]
    [InlineData(70, false)] // too near
    [InlineData(260, false)] // behind the barricade
    public void Carol_vaults_onto_a_distant_enemy_but_not_behind_the_barricade(float x, bool leaps)
    {
        // only the blow after her vault is critical
        var carol = PutPerson(h_carol);
        var hits = RecordHits(carol);
        carol.Creature.MeleeDamage.CritChance = 0;
        PutDummy(x);
        Seconds(1.2f);
        Assert.Equal(leaps, hits.Any(it => it.IsCritical));
        Assert.Equal(leaps, carol.XZ.X > 100);
    }

    [Theory]
    [InlineData(28, false)] // where she would land
    [InlineData(-28, true)]
    public void Carol_vaults_onto_an_enemy_behind_her_unless_she_would_land_in_a_fire(float fireOffsetX, bool leaps)
    {
        const float enemyX = -150;
        var fire = new BoundsDummy();
        Battle.FireZonesTracker.Track(fire);
        fire.Set(PutDummy(enemyX), new Vector2(fireOffsetX, 0));

        var carol = PutPerson(h_carol);
        carol.Targeter.FindsTargetsEverywhere = true;
        Seconds(1.2f);
        Assert.Equal(leaps, carol.XZ.X < -100);
    }

    [Fact]
    public void Carol_who_is_killed_in_mid_air_falls_where_she_is_seen()
    {
        var carol = PutPerson(h_carol);
        PutDummy(150);
        Until(() => GetPictureX(carol) > 60);

        float seenX = GetPictureX(carol);
        Hurt(carol, HugeHealth);
        Steps(2);
        Assert.Equal(seenX, GetPictureX(carol), 2f);

        Until(() => Battle.CorpseManager.HasCorpses);
        Assert.Equal(seenX, Battle.CorpseManager.Corpses[0].Object.WorldPosition.X, 2f);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Gorvash_throws_a_knife_only_with_his_power_and_not_at_every_target(bool hasPower, int knives)
    {
        var hits = RecordHits(PutPerson(h_gorvash, -150, hasPower));
        PutDummy(200);
        Seconds(1.5f);

        // a new target during the cooldown
        PutDummy(150);
        Seconds(1.5f);
        Assert.Equal(knives, hits.Count(it => it.Type == DamageType.Range));
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void The_mechanic_charges_once_or_with_his_power_as_long_as_he_kills(bool hasPower, int chargeHits)
    {
        var mechanic = PutPerson(h_mechanic, 20, hasPower);
        var hits = RecordHits(mechanic);
        PutDummy(80, health: 1);
        PutDummy(130, health: 1);
        PutDummy(180);
        Until(() => hits.Count == 5);

        int normalDamage = mechanic.Creature.MeleeDamage.Value;
        Assert.Equal(chargeHits, hits.Count(it => it.IsCritical && it.Damage == 3 * normalDamage));

        // by 100 %
        mechanic.ApplyEnhancedTeam(1);
        Until(() => hits.Count == 8);
        Assert.Equal(2 * normalDamage, hits[^1].Damage);
    }

    [Fact]
    public void A_damage_bonus_given_during_the_mechanics_charge_outlasts_it_and_can_be_removed()
    {
        int normalDamage = UnitsManager.GetTemplate(h_mechanic).MeleeDamage.Value;
        var mechanic = (MechanicBehaviour)PutPerson(h_mechanic, 20);
        mechanic.ApplyEnhancedTeam(0.5f);
        PutDummy(80);
        Until(() => !mechanic.IsCharging);
        Assert.Equal(normalDamage + (int)MathF.Ceiling(normalDamage * 0.5f), mechanic.Creature.MeleeDamage.Value);
        mechanic.RemoveEnhancedTeam();
        Assert.Equal(normalDamage, mechanic.Creature.MeleeDamage.Value);
    }

    [Fact]
    public void A_critical_attack_with_the_saw_hits_five_times()
    {
        var saw = PutPerson(h_saw);
        var hits = RecordHits(saw);
        saw.Creature.MeleeDamage.CritChance = 0;
        saw.HasPendingCriticalAttack = true;
        PutDummy(30);

        // the critical attack and two normal hits
        Until(() => hits.Count == 5 + 2);
        Assert.Equal(5, hits.Count(it => it.IsCritical));
    }

    [Fact]
    public void The_elite_team_trait_works_for_any_unit_and_the_berserker_trait_can_be_reverted()
    {
        var leader = PutPerson(h_naked);
        var other = PutPerson(h_builder);
        new TraitValue(TraitType.EliteTeamBoost).Execute(leader);

        var berserkerTrait = new TraitValue(TraitType.Berserker);
        berserkerTrait.Execute(other);
        berserkerTrait.Execute(other);
        other.Creature.HealthPoints.Subtract(other.Creature.HealthPoints.Max - 1);
        berserkerTrait.Revert(other);
        Seconds(2);
        Assert.Equal((UnitRandomizer.Bonus.Elite, 1), (other.Randomizer.CurrentBonus, other.Creature.Speed.AnimatorSpeed));
    }

    [Fact]
    public void A_furious_unit_takes_more_steps_but_no_shorter_ones()
    {
        var person = PutPerson(h_berserker, x: -150);
        float calmStep = WalkOnePlay(person);

        new TraitValue(TraitType.Berserker).Execute(person);
        person.Creature.HealthPoints.Subtract(person.Creature.HealthPoints.Max - 1, pastShield: true);
        Assert.NotEqual(1, person.Creature.Speed.AnimatorSpeed);
        Assert.Equal(calmStep, WalkOnePlay(person), 0.1f);
    }

    /// <summary>Returns how far the unit walks in each play of its clip.</summary>
    static float WalkOnePlay(CommonUnitBehaviour unit)
    {
        while (!unit.BattleUnit.IsPlayingClip(unit.ClipMove))
            Steps(1);

        var (x, plays) = (unit.XZ.X, unit.BattleUnit.Animator.NormalizedTime);
        Seconds(0.5f);
        return (unit.XZ.X - x) / (unit.BattleUnit.Animator.NormalizedTime - plays);
    }
}
