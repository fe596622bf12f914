using Skelmoor.SaveGame;
using static Skelmoor.CreatureType;
using static Skelmoor.UnitReplics;

namespace Skelmoor.Tests;

/// <summary>How a crowd of units is drawn and speaks, so that the player can distinguish them.</summary>
public sealed class CrowdTests : WatchedBattleTest
{
    [Fact]
    public void Two_units_on_one_spot_are_drawn_apart_without_being_moved()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        CommonUnitBehaviour[] pair = [Put(z_naked, 100), Put(z_naked, 100)];
        foreach (var unit in pair)
            unit.Creature.Speed.SetFreezeMult(0);

        var spot = pair[0].XZ = pair[1].XZ;
        Seconds(2);

        Assert.All(pair, unit => Assert.Equal(spot, unit.XZ));
        Assert.True(Vector2.Distance(pair[0].BattleUnit.VisualOffset, pair[1].BattleUnit.VisualOffset) > 25);
    }

    [Fact]
    public void The_pictures_of_standing_units_drift_apart_only_slowly()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        CommonUnitBehaviour[] pair = [Put(z_naked, 100), Put(z_naked, 100)];
        // without agility they stop and stay where they are
        foreach (var unit in pair)
            unit.Creature.Agility = 0;

        while (pair[0].BattleUnit.IsPlayingClip(pair[0].ClipMove))
            Steps(1);

        var before = pair[0].BattleUnit.VisualOffset;
        Seconds(1);

        // at most 6 units per second
        Assert.InRange(Vector2.Distance(before, pair[0].BattleUnit.VisualOffset), 1, 6.1f);
    }

    [Fact]
    public void The_picture_of_a_walking_unit_doesnt_jump_at_the_corner_of_the_bus()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        var unit = Put(z_naked, UnitMover.BusCornerX + 1);
        unit.Creature.Speed.SetFreezeMult(0);
        // a crowd has pushed the picture to the far edge of the road, which the bus blocks
        var before = unit.BattleUnit.VisualOffset = new Vector2(0, GameController.RoadMaxZ - unit.XZ.Y);
        unit.XZ -= new Vector2(2, 0);
        Steps(1);

        Assert.InRange(Vector2.Distance(before, unit.BattleUnit.VisualOffset), 0.5f, 3);
    }

    [Fact]
    public void In_a_crowd_the_players_units_are_outlined_while_they_live_and_only_one_shield_shows()
    {
        Begin();
        Battle.Object.Add<CrowdOutlines>();

        var person = Put(h_naked, 100, z: 10);
        CommonUnitBehaviour[] enemies = [Put(z_naked, 100, z: 20), Put(z_naked, 102, z: 40), Put(z_naked, 104, z: 60)];
        var distantPerson = Put(h_naked, -100);
        foreach (var enemy in enemies)
            enemy.BattleUnit.SetShieldEffects(true);

        Steps(1);

        Assert.Equal([true, false], new[] { person, distantPerson }.Select(it => it.BattleUnit.AnimatorSprite.Edge.A > 0));
        Assert.Equal([false, true, true], enemies.Select(it => it.BattleUnit.Shield!.IsHidden));
        Kill(person);
        Steps(2);
        Assert.Equal(0, person.BattleUnit.AnimatorSprite.Edge.A);
    }

    [Fact]
    public void In_a_crowd_a_boss_is_outlined_and_not_hazy_and_units_near_death_have_a_redder_outline()
    {
        Begin();
        Battle.Object.Add<CrowdOutlines>();

        var dyingPerson = Put(h_naked, 100, z: 10);
        var unhurtPerson = Put(h_naked, 102, z: 14);
        Put(z_naked, 102, z: 20);

        var boss = Put(z_boss, 104, z: 50);
        var farthest = Put(z_naked, 104, z: 52);
        dyingPerson.Creature.HealthPoints.Subtract(dyingPerson.Creature.HealthPoints.Max * 4 / 5, pastShield: true);

        Steps(10);

        Assert.Equal([false, true], new[] { boss, farthest }.Select(it => it.BattleUnit.ColorController.CrowdTint.A > 0.1f));
        Assert.Equal([true, false], new[] { boss, farthest }.Select(it => it.BattleUnit.AnimatorSprite.Edge.A > 0));
        Assert.True(dyingPerson.BattleUnit.AnimatorSprite.Edge.G < unhurtPerson.BattleUnit.AnimatorSprite.Edge.G - 0.1f);
    }

    [Fact]
    public void Damage_numbers_cover_no_bars_faces_or_one_another_and_stay_near_their_victim()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        CommonUnitBehaviour[] crowd = [Put(h_naked, 100, z: 0), Put(h_builder, 100, z: 40), Put(h_builder, 110, z: 80)];
        foreach (var unit in crowd)
            unit.Creature.Speed.SetFreezeMult(0);

        Seconds(2);
        foreach (var unit in crowd)
            unit.Creature.HealthPoints.Subtract(5, pastShield: true);

        for (int hit = 0; hit < 3; hit++)
        {
            foreach (var unit in crowd)
                Effects.ShowDamage(unit, 12, DamageType.Melee, isCritical: false);

            for (int look = 0; look < 4; look++)
            {
                Seconds(0.1f);

                var numbers = Effects.EffectsParent.GetInChildren<FxDamageText>().FindAll(it => it.Tint.A > 0);
                var numberAreas = numbers.Select(it => it.ScreenArea).ToList();
                Assert.True(numbers.Count >= crowd.Length);

                var bars = crowd.Select(it => it.HealthBar!.ScreenArea).OfType<Bounds>();
                Bounds[] occupiedAreas = [.. crowd.Select(CrowdFaces.GetFace), .. bars];
                Assert.All(numberAreas, area => Assert.DoesNotContain(occupiedAreas, area.Overlaps));
                // a number overlaps only itself
                Assert.All(numberAreas, area => Assert.Single(numberAreas, area.Overlaps));
                Assert.All(numbers, it => Assert.InRange(it.ScreenArea.Center.X - it.Victim!.XZ.X, -60, 60));
            }
        }
    }

    [Fact]
    public void An_enemy_behind_the_barricade_is_drawn_further_forward()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        float edge = Battle.ZombieBase.Left;
        var newcomer = Put(z_naked, edge + 40);
        newcomer.Creature.Speed.SetFreezeMult(0);

        Seconds(1);

        Assert.InRange(newcomer.VisualXYZ.X, edge, newcomer.XZ.X - 10);
    }

    [Fact]
    public void In_a_crowd_only_one_of_several_frightened_faces_shows()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        CommonUnitBehaviour[] frightenedUnits = [Put(h_naked, -100), Put(h_naked, -95), Put(h_naked, 100)];
        foreach (var unit in frightenedUnits)
            unit.BattleUnit.StartMoraleIndication(FearAndRageAnimation.AnimationType.Fear);

        Steps(2);

        Assert.Equal([false, true, false], frightenedUnits.Select(it => it.BattleUnit.Morale!.IsFaceHidden));
    }

    [Fact]
    public void A_corpse_is_pale_and_drawn_behind_living_units_and_regains_its_colours_before_it_rises()
    {
        Begin();

        var person = Put(h_naked, 0, z: 0);
        Kill(person);
        Seconds(3);

        var corpse = Assert.Single(Battle.CorpseManager.Corpses);
        var body = Assert.Single(corpse.Object.GetInChildren<FigureRenderer>());
        Assert.True(body.Material!.GreyAmount > 0.5f);
        Assert.True(body.Object.WorldDepth > GameController.RoadMaxZ);

        float lastPaleness = 1;
        while (corpse.Exists())
        {
            lastPaleness = body.Material.GreyAmount;
            Steps(1);
        }

        Assert.Equal(0, lastPaleness);
    }

    static string FigureOf(CommonUnitBehaviour unit) => unit.BattleUnit.Animator.Figure.Name;

    [Fact]
    public void Units_of_the_first_kind_all_look_different_unless_they_wear_a_bought_skin()
    {
        Begin();
        var units = Enumerable.Range(0, 5).Select(i => Put(h_naked, 20 * i)).ToList();
        var unitWithSkin = Battle.LeftTeam.Spawner.SpawnUnit(new Spawner.Options(h_naked, 0, 0, level: 0) { Skin = 1 })!;

        Assert.Equal(5, units.Select(FigureOf).Distinct().Count());
        Assert.All(units, it => Assert.Equal(0, it.SpawnInfo.Options.Skin));
        Assert.Equal("h_naked#1", FigureOf(unitWithSkin));
    }

    [Fact]
    public void The_health_bar_of_a_boss_always_shows_and_lies_over_the_middle_of_its_picture()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        var boss = Put(z_cephalopoda, 50);
        Put(z_naked, 50);
        Put(h_builder, 45);

        Seconds(1);

        var bar = boss.HealthBar;
        Assert.True(bar is { Visible: true, IsHealthVisible: true, IsBig: true });
        Assert.InRange(bar.Object.Position.X, 50, 150);
    }

    [Fact]
    public void A_health_bar_does_not_flicker_while_faces_pass_it()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        var person = PutStill(h_naked, 0, z: 0);
        person.Creature.HealthPoints.Subtract(10);
        var passer = PutStill(h_naked, 100, z: 40);

        var bar = person.HealthBar!;
        int changes = 0;
        for (int i = 0; i < 20; i++)
        {
            bool wasVisible = bar.Visible;
            passer.XZ = passer.XZ with { X = 100 - passer.XZ.X };
            Seconds(0.1f);
            changes += bar.Visible == wasVisible ? 0 : 1;
        }

        Assert.InRange(changes, 1, 4);
    }

    [Fact]
    public void Enemies_hidden_behind_the_last_boss_show_no_level()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();
        Put(z_cephalopoda, 50);

        CommonUnitBehaviour[] enemies = [Put(z_naked, 0, level: 1), Put(z_naked, 100, level: 1)];

        Steps(2);

        Assert.Equal([true, false], enemies.Select(it => it.HealthBar!.Visible));
    }

    [Fact]
    public void The_elite_sign_of_a_unit_disappears_when_it_gets_on_the_bus()
    {
        Begin();

        var person = Put(h_naked, -120);
        person.BattleUnit.StartMoraleIndication(FearAndRageAnimation.AnimationType.Elite);
        DestroyBase(Battle.ZombieBase);
        Assert.True(person.BattleUnit.FearAnimationPlace!.Active);

        Until(() => person.BattleUnit.AnimatorSprite.Opening != Bounds.Infinite);

        Assert.False(person.BattleUnit.FearAnimationPlace.Active);
    }

    [Fact]
    public void No_spoken_line_is_repeated_before_the_others_were_said()
    {
        var chatter = new Chatter();
        const int lines = 3;
        int[] spokenLines = [.. Enumerable.Range(0, 300).Select(_ => chatter.PickLine(ReplicType.Sorry, lines))];

        Assert.All(spokenLines.Chunk(lines), round => Assert.Equal([0, 1, 2], round.Order()));
        Assert.All(spokenLines.Zip(spokenLines.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void When_two_speech_balloons_meet_the_less_important_one_closes()
    {
        Begin();

        var speaker = Put(h_naked, -40);
        var captain = Put(h_naked, 100);
        var smallTalk = FxBalloon.Spawn(speaker, "Nice weather.", ReplicType.HumanShoot)!;
        var command = FxBalloon.Spawn(captain, "Halt!", ReplicType.BanditYouShellNotPass)!;
        Steps(1);
        Assert.False(smallTalk.BalloonHidden);

        speaker.XZ = captain.XZ;
        Steps(2);

        Assert.True(smallTalk.BalloonHidden);
        Assert.False(command.BalloonHidden);
    }

    [Fact]
    public void A_balloon_with_small_talk_closes_when_it_would_cover_a_face()
    {
        Begin();
        Battle.Object.Add<CrowdSpacing>();

        var speaker = Put(h_naked, -40, z: 0);
        var other = Put(h_naked, 100, z: 80);
        var balloon = FxBalloon.Spawn(speaker, "Nice weather.", ReplicType.HumanShoot)!;
        Steps(2);
        Assert.False(balloon.BalloonHidden);

        other.XZ = speaker.XZ with { Y = 80 };
        Steps(2);

        Assert.True(balloon.BalloonHidden);
    }

    [Theory]
    [InlineData(-40, false, true)]
    [InlineData(-40, true, false)]
    [InlineData(170, false, false)] // near the barricade's bar
    public void Small_talk_never_covers_the_bars_of_the_bases_and_pauses_after_a_line(float x, bool wasJustSaid, bool speaks)
    {
        Begin();

        var speaker = (CommonHumanBehaviour)Put(h_naked, x, z: 80);
        if (wasJustSaid)
            Effects.Chatter.PickLine(ReplicType.HumanConfused, count: 5);

        speaker.SpawnBalloon(ReplicType.HumanConfused);

        Assert.Equal(speaks, speaker.Balloon != null);
    }

    [Fact]
    public void The_boilermaker_says_his_own_line_while_he_mends_a_machine()
    {
        // 0 is below every chance
        GameRandom.Shared = new ZeroRandom();
        BattleItemUpgradeManager.Instance.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);
        Begin();
        Battle.LeftTeam.Spawner.SpawnAction(item_generator, Vector3.Zero)!.Require<GeneratorBehaviour>().HealthPoints.Current = 1;

        var welder = (CommonHumanBehaviour)Put(h_welder, -40);
        Until(() => welder.Balloon != null, seconds: 10);
        Assert.Equal(Texts.Get("replic.h_welder.0"), welder.Balloon!.Text);
    }

    sealed class ZeroRandom : Random
    {
        protected override double Sample() => 0;
    }
}
