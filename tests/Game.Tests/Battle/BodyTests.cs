using static Skelmoor.FearAndRageAnimation;

namespace Skelmoor.Tests;

/// <summary>What shows on the bodies of units: rage and fear, marks, tints, and fire.</summary>
public sealed class BodyTests : WatchedBattleTest
{
    static string[] MarksOf(CommonUnitBehaviour unit) => [.. unit.Object.GetInChildren<BodyEffect>().Select(it => it.Object.Name).Order()];

    [Fact]
    public void Rage_hides_fear_and_only_the_glow_of_the_elite_does_not_pulse()
    {
        Begin();

        var body = Put(CreatureType.z_naked, 150).BattleUnit;
        body.StartMoraleIndication(AnimationType.Elite);

        var sign = Assert.Single(body.Object.GetInChildren<FearAndRageAnimation>());

        (AnimationType, AnimationType, bool) GetAnimations() => (sign.CurrentFearOrRageAnim, sign.CurrentGlowColor, sign.IsLoopingGlow);

        Assert.Equal((AnimationType.None, AnimationType.Elite, false), GetAnimations());

        body.StartMoraleIndication(AnimationType.Fear);
        body.StartMoraleIndication(AnimationType.Fear);
        body.StartMoraleIndication(AnimationType.Rage);
        Assert.Equal((AnimationType.Rage, AnimationType.Rage, true), GetAnimations());

        body.StopMoraleIndication(AnimationType.Rage);
        body.StartMoraleIndication(AnimationType.ZombieSpecial);
        Assert.Equal((AnimationType.Fear, AnimationType.ZombieSpecial, true), GetAnimations());

        body.StopMoraleIndication(AnimationType.Fear);
        Assert.Equal(AnimationType.None, sign.CurrentFearOrRageAnim);
        body.StopAllMoraleIndications();
        Assert.False(sign.Object.Active);
    }

    [Fact]
    public void The_sign_of_fear_outlasts_a_short_moment_of_courage_but_not_its_owner()
    {
        Begin();

        CommonUnitBehaviour[] people = [Put(CreatureType.h_naked, 0), Put(CreatureType.h_naked, 0)];
        Array.ForEach(people, it => it.ApplyMoraleDebuff(true));
        IEnumerable<bool> AreSignsShown() => people.Select(it => it.BattleUnit.Morale!.IsActive(AnimationType.Fear));

        // the battle finds that nobody has a reason for fear
        Seconds(0.5f);
        Assert.Equal([true, true], AreSignsShown());
        Kill(people[0]);
        Assert.Equal([false, true], AreSignsShown());
        Seconds(0.7f);
        Assert.Equal([false, false], AreSignsShown());
    }

    [Fact]
    public void A_dying_unit_no_longer_shows_rage()
    {
        Begin();

        var unit = Put(CreatureType.h_naked, 0);
        // rage is shown while a unit's damage is raised
        unit.ApplyEnhancedTeam(0.3f);

        var sign = Assert.Single(unit.Object.GetInChildren<FearAndRageAnimation>());
        AttackManager.DoAttack(dealer: null, unit, unit.Creature.HealthPoints.Current - 1, DamageType.Melee, dmgDirX: 1);
        Assert.True(sign.Object.Active);
        AttackManager.DoAttack(dealer: null, unit, 1, DamageType.Melee, dmgDirX: 1);
        Steps(1);
        Assert.True(unit.Exists());
        Assert.False(sign.Object.Active);
    }

    [Fact]
    public void A_units_button_ignores_clicks_while_it_is_switched_off()
    {
        Begin();
        new SceneObject("events").Add<TwoFingerInputModule>();

        var camera = new SceneObject("camera").Add<Camera>();
        Battle.BattleEffects.Camera = camera;

        var body = Put(CreatureType.h_naked, 0).BattleUnit;
        const float height = 60;
        var button = body.GetBattleUnitButtonInstance(height);
        button.Init(BattleUnitButton.Type.Grenade);

        int clicks = 0;
        button.Clicked += () => clicks++;

        foreach (bool isOn in (bool[])[true, false, true])
        {
            body.GetBattleUnitButtonInstance(height).Toggle(isOn);
            Steps(1);
            var position = camera.ToScreen(button.Object.World.Translation);
            new Hand().Tap(position.X, position.Y);
        }

        Assert.Equal(2, clicks);
    }

    [Fact]
    public void Marks_on_a_unit_show_fire_poison_and_stun_only_while_they_last()
    {
        Begin();

        var unit = Put(CreatureType.h_cop, -150);
        unit.Creature.HealthPoints = new HealthPoints(1000, shieldMax: 0);
        Battle.PoisonManager!.MakeRepeatDamage(unit, 1);
        Battle.FireManager.MakeRepeatDamage(unit, FireManager.DefaultInterval, damageValue: 1, Battle.ZombieBase);
        Steps(2);

        // a push stuns a unit only while the push lasts
        Battle.FreezeManager.PushFreeze(unit);
        Battle.FreezeManager.PushUnfreeze(unit);
        Seconds(0.5f);
        Assert.Equal(["Blaze", "Poison"], MarksOf(unit));

        // the first freeze only puts out the fire
        Battle.FreezeManager.AddZoneFreeze(unit, duration: 1, strength: 1);
        Battle.FreezeManager.AddZoneFreeze(unit, duration: 1, strength: 1);
        Seconds(0.5f);
        Assert.Equal(["Poison", "Stun"], MarksOf(unit));
        Seconds(1);
        Assert.Equal(["Poison"], MarksOf(unit));

        DestroyBase(Battle.ZombieBase);
        Seconds(0.5f);
        Assert.Empty(MarksOf(unit));
    }

    [Fact]
    public void The_tint_of_a_stun_covers_that_of_a_slowdown_which_fades_out_at_its_end()
    {
        Begin();

        var unit = Put(CreatureType.z_naked, 220, z: 5);
        var sprite = unit.BattleUnit.AnimatorSprite;
        Battle.FreezeManager.AddZoneFreeze(unit, duration: 0.4f, strength: 0.5f);
        Battle.FreezeManager.AddZoneFreeze(unit, duration: 0.2f, strength: 1);
        Steps(3);
        Assert.Equal(BattleUnitColorLayerStunFreeze.EffectColor, sprite.Mix);

        // the stun's tint blinks, and the other one shows in between
        Steps(6);
        Assert.Equal(Colors.SlowFreezeEffectColorMax.R, sprite.Mix.R, 0.001f);

        Steps(21);
        Assert.False(unit.IsFrozen);
        Assert.InRange(sprite.Mix.A, 0.05f, 0.3f);

        Steps(12);
        Assert.Equal(0, sprite.Mix.A);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_molotov_burns_units_and_corpses_once_it_has_burst_and_leaves_nothing_behind(bool isShown)
    {
        BattleEffects.IsShown = isShown;
        Begin();
        Kill(Put(CreatureType.h_naked, 100));
        Seconds(2);

        var victim = Put(CreatureType.z_naked, 110);
        var options = new Spawner.Options(CreatureType.item_molotov, 0, 0, level: 1);
        var spawnInfo = new Spawner.SpawnInfo { Spawner = Battle.LeftTeam.Spawner, Options = options };
        Battle.AoeTemplates.Spawn(Aoe.Template.MolotovExplosion, victim.XYZ, spawnInfo);

        var zone = Assert.Single(Battle.BattleEffects.EffectsParent.GetInChildren<FireZoneEffect>());
        Steps(20);
        Assert.False(Battle.FireManager.IsTargetBurning(victim));
        Assert.True(Battle.CorpseManager.HasCorpses);

        Steps(4);
        Assert.True(Battle.FireManager.IsTargetBurning(victim));
        Assert.False(Battle.CorpseManager.HasCorpses);

        Seconds(8);
        Assert.False(zone.Exists());
        Assert.Empty(Battle.CorpseManager.GetCorpsesHolder().Children);
    }

    [Fact]
    public void A_charge_flies_from_the_hand_that_is_drawn_even_in_a_crowd()
    {
        Begin();
        var thrower = Put(CreatureType.h_grenader, 0);
        thrower.BattleUnit.VisualOffset = new Vector2(-40, 0);
        GrenadeBehaviour.SpawnGrenade(thrower);

        var hand = thrower.BattleUnit.Animator.FindJointPosition("item")!.Value;
        var charge = Assert.Single(Scene.Find("grenade")!.GetInChildren<SpriteRenderer>());
        Assert.Equal(0, Vector2.Distance(hand, charge.Object.World.Translation), 0.01f);
    }
}
