using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>The effects that a battle shows: health bars, damage numbers, critical words, speech balloons and glows.</summary>
public sealed class BattleEffectsTests : WatchedBattleTest
{
    static void Hit(ICommonBehaviour target, int damage, DamageType type = DamageType.Melee, bool isCritical = false) =>
        AttackManager.DoAttack(dealer: null, target, damage, type, dmgDirX: 1, options =>
        {
            options.Critical = isCritical;
            // a critical hit does the given damage, too
            options.CritMultiplier = 1;
        });

    static void Win() => AttackManager.DoAttack(Battle.HumanBase, Battle.ZombieBase, 9999, DamageType.Melee, dmgDirX: 1);

    static List<T> GetEffects<T>() where T : class => Effects.EffectsParent.GetInChildren<T>();

    [Fact]
    public void Last_words_of_a_unit_that_turns_into_another_cause_no_error()
    {
        Begin();
        Effects.Chatter.AlwaysSaysLastWords = true;

        for (int i = 0; i < 12; i++)
            Hit(Put(b_biker, 100), 9999);

        Assert.Contains(Battle.RightTeam.TeamUnits, it => it.CreatureType == b_naked);
    }

    [Fact]
    public void The_icon_of_a_synergy_shows_without_a_bar_until_the_first_wound()
    {
        Begin(deck: [h_sonya, h_carol]);

        var sonya = Put(h_sonya, 0);
        Assert.True(sonya.HealthBar is { IsHealthVisible: true, ShowsOnlyBadge: true });
        Hit(sonya, 1);
        Assert.False(sonya.HealthBar.ShowsOnlyBadge);

        Assert.False(Put(h_cop, 0).HealthBar!.IsHealthVisible);
    }

    [Fact]
    public void A_health_bar_appears_with_a_shield_or_the_first_hit_and_disappears_for_good_at_death()
    {
        Begin();

        var points = new HealthPoints(100, shieldMax: 0);
        var bar = Effects.CreateBaseBar(Effects.EffectsParent, default, isEnemy: true)!;
        bar.Init(points, big: false);
        Steps(2);
        Assert.False(bar.IsHealthVisible);

        const int fullWidth = 18;
        points.SetShield(10);
        Seconds(0.25f);
        Assert.True(bar.IsHealthVisible);
        Assert.True(bar.IsShieldVisible);
        Assert.Equal(fullWidth, bar.ShieldParts[0].Width);

        // without shield or wounds there is nothing to show
        points.Subtract(10, pastShield: false);
        Seconds(1.1f);
        Assert.False(bar.IsHealthVisible);
        Assert.False(bar.IsShieldVisible);

        points.Subtract(50, pastShield: false);
        var part = bar.HealthParts[0];
        Assert.True(bar.IsHealthVisible);
        Assert.Equal(fullWidth, part.Width);
        Assert.Equal(1, part.Flash);
        Seconds(0.25f);
        Assert.Equal((fullWidth / 2, 0), (part.Width, part.Flash));

        // dead, so that healing doesn't bring the bar back
        points.Subtract(50, pastShield: false);
        points.Restore(20);
        Seconds(0.4f);
        Assert.Equal(0, bar.Tint.A);
    }

    [Fact]
    public void A_health_bar_does_not_blink_over_somebody_who_is_hurt_and_healed_in_turn()
    {
        Begin();

        var person = Put(h_naked, 0);
        var points = person.Creature.HealthPoints;
        var bar = person.HealthBar!;
        for (int i = 0; i < 3; i++)
        {
            points.Subtract(10);
            points.Restore(10);
            Seconds(0.8f);
            Assert.True(bar.IsHealthVisible);
        }

        // further healing doesn't keep it, nor does time that is stopped to place people
        points.Restore(10);
        Battle.BattleSpeed = 0;
        Seconds(0.3f);
        Assert.False(bar.IsHealthVisible);
        Battle.BattleSpeed = 1;

        // in mid-air, it is hidden at once
        points.Subtract(10);
        points.Restore(10);
        bar.HiddenBySpecial = true;
        Assert.False(bar.IsHealthVisible);
        bar.HiddenBySpecial = false;
        Seconds(1.1f);
        Assert.False(bar.IsHealthVisible);
    }

    [Fact]
    public void Armour_plates_share_the_shield_bar_in_proportion_to_their_strength()
    {
        Begin();
        var bar = Effects.CreateBaseBar(Effects.EffectsParent, default, isEnemy: false)!;
        bar.Init([new(500, 0)], [new(100, 0), new(100, 0), new(200, 0)], HealthPoints.ValueType.HP, HealthPoints.ValueType.HP, big: true);
        Assert.Equal([14, 14, 28], bar.ShieldParts.Select(it => it.Width));
    }

    [Fact]
    public void A_damage_number_lasts_a_second_and_none_appears_after_the_battle()
    {
        Begin();
        Effects.ShowDamage(default, 7, x: 0, y: 0);

        var number = Assert.Single(GetEffects<FxDamageText>());

        // faded out, but still there
        Seconds(0.95f);
        Assert.Equal(("7", 0), (number.Text, number.Tint.A));
        Seconds(0.15f);
        Assert.Empty(GetEffects<FxDamageText>());

        Win();
        Effects.ShowDamage(default, 7, x: 0, y: 0);
        Seconds(0.4f);
        Assert.Empty(GetEffects<FxDamageText>());
    }

    [Fact]
    public void Hits_at_nearly_the_same_moment_add_up_in_one_number()
    {
        Begin();

        var victim = Put(z_builder, 200);
        Show(5);
        Seconds(0.2f);
        Show(7);
        Assert.Equal("12", Assert.Single(GetEffects<FxDamageText>()).Text);
        Seconds(0.2f);
        Show(3);
        Assert.Equal(["12", "3"], GetEffects<FxDamageText>().Select(it => it.Text));

        void Show(int damage) => Effects.ShowDamage(victim, damage, DamageType.Melee, isCritical: false);
    }

    [Fact]
    public void The_objects_of_faded_critical_words_are_reused()
    {
        Begin();

        var victim = Put(z_builder, 200);
        for (int round = 0; round < 2; round++)
        {
            for (int i = 0; i < 3; i++)
                Hit(victim, 5, isCritical: true);

            Assert.Equal(3, Assert.Single(victim.Object.GetInChildren<FxCritEffect>()).Object.Children.Count);

            // until the words have faded
            Seconds(1.2f);
        }
    }

    /// <summary>The victim has 10 health left. A critical hit or more than three times that tears it apart.</summary>
    [Theory]
    [InlineData(z_naked, 31, DamageType.Melee, false, true)]
    [InlineData(z_naked, 30, DamageType.Melee, false, false)]
    [InlineData(z_naked, 10, DamageType.Range, true, true)]
    [InlineData(z_naked, 99, DamageType.Fire, true, false)]
    [InlineData(z_cop, 99, DamageType.Melee, true, false)] // too tough a body
    public void Only_a_critical_or_overwhelming_hit_shows_a_zombie_torn_apart(
        CreatureType type, int damage, DamageType by, bool isCritical, bool isTorn)
    {
        Begin();

        var victim = Put(type, 200);
        var points = victim.Creature.HealthPoints;
        points.Subtract(points.Total - 10, pastShield: true);
        Hit(victim, damage, by, isCritical);

        // the pieces disappear after seven seconds
        Seconds(6.8f);
        Assert.Equal(isTorn ? 1 : 0, GetEffects<FxZombieMegaDamage>().Count);
        Seconds(0.4f);
        Assert.Empty(GetEffects<FxZombieMegaDamage>());
    }

    [Fact]
    public void Speech_balloons_come_three_seconds_apart_and_the_last_one_stays_after_the_battle()
    {
        Begin();
        FxBalloon.Spawn(Effects.EffectsParent, default, "First.", default);
        Seconds(2.9f);
        Assert.False(FxBalloon.CanSpawnBalloon(ignoreCooldown: false));
        Assert.True(FxBalloon.CanSpawnBalloon(ignoreCooldown: true));
        Seconds(0.1f);
        Assert.True(FxBalloon.CanSpawnBalloon(ignoreCooldown: false));

        var last = FxBalloon.Spawn(Effects.EffectsParent, new Vector3(5, 70, 0), "Last.", default)!;
        Win();
        Assert.False(FxBalloon.CanSpawnBalloon(ignoreCooldown: true));
        Seconds(2.1f);
        Assert.False(last.BalloonHidden);
        Assert.Equal(new Vector3(5, 70, 0), last.Object.WorldPosition);
        Seconds(0.5f);
        Assert.False(last.Exists());
    }

    [Fact]
    public void The_glow_of_a_buff_lasts_two_seconds_unless_it_is_meant_to_stay()
    {
        Begin();

        var unit = Put(h_cop, -150);
        var shortGlow = Effects.ShowBuff(unit.BattleUnit, BuffManager.Type.EnhancedTeam, autoDestroy: true, fadeGlow: 1);
        const float glow = 0.47f;
        var lastingGlow = Effects.ShowBuff(unit.BattleUnit, BuffManager.Type.EnhancedTeam, autoDestroy: false, glow)!;

        Seconds(2);
        Assert.True(shortGlow.Exists());
        Seconds(0.2f);
        Assert.False(shortGlow.Exists());
        Assert.Equal([glow, 0.39f], lastingGlow.Object.GetInChildren<SpriteRenderer>().Select(it => MathF.Round(it.Tint.A, 2)));
    }

    [Fact]
    public void A_synergy_blinks_once_on_an_enemy_that_it_weakens()
    {
        Begin(deck: [h_cop, h_guard]);
        Put(h_cop, -180);
        Put(h_guard, -180);

        var victim = Put(z_builder, 220);

        // the two units on the road make all shots stronger
        Hit(victim, 2, DamageType.Range);
        Hit(victim, 2, DamageType.Range);
        Assert.Equal(UnitSet.Cops, Assert.Single(victim.Object.GetInChildren<FxSynergyBlink>()).UnitSet);
        Seconds(1.1f);
        Assert.Empty(victim.Object.GetInChildren<FxSynergyBlink>());
    }

    [Fact]
    public void A_besieged_bus_flashes_at_most_three_times_per_second()
    {
        Begin();
        Seconds(2);

        var body = ((BattleBus)Battle.BattleBus).Presenter.Skin.LayerFront.Object.GetInChildren<SpriteRenderer>()[0];
        const int seconds = 3;
        int flashes = 0;
        bool isBrightening = false;
        for (int step = 0; step < seconds * 60; step++)
        {
            if (step % 6 == 0)
                AttackManager.DoAttack(Battle.ZombieBase, Battle.HumanBase, 1, DamageType.Melee, dmgDirX: -1);

            float before = body.Mix.A;
            Steps(1);
            if (body.Mix.A > before && !isBrightening)
                flashes++;

            isBrightening = body.Mix.A > before;
        }

        Assert.InRange(flashes, 1, 3 * seconds);
    }

    [Fact]
    public void Every_unit_set_has_a_badge() =>
        Assert.All(
            Enum.GetValues<UnitSet>().Except([UnitSet.None]), set => Assert.True(Assets.TryGetSprite("icons/set_" + set, out _)));
}
