using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>The tutorials in battles, in the game's own missions with a new player.</summary>
public sealed class LessonTests : BattleTest
{
    const CreatureType Person = CreatureType.h_naked, Barrel = CreatureType.item_barrel;

    static CanvasHudBattle Hud => Battle.Hud;
    static WaterManager Water => Battle.LeftTeam.WaterManager;
    static bool IsSpeaking => Hud.DriverMenu.Driver.CurrentState != Character.State.None;

    public LessonTests()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    static void BeginMission(int mission, params CreatureType[] ownedUnits)
    {
        foreach (var unit in ownedUnits)
            UnitsManager.Instance.SetUnitOwned(unit);

        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[mission]);
        GameController.Seed = 7;
        BattleScene.Build();
    }

    static bool IsPassed(string name) => TutorialStorage.Instance.IsTutorialPassed(name);

    /// <summary>Marks a tutorial as passed, so that it doesn't come before those of the test.</summary>
    static void Pass(string name) => TutorialStorage.Instance.UpdateTutorial(name, param: 0);

    /// <summary>Waits until the driver speaks, and presses keys until she has finished.</summary>
    /// <returns>the end of the speech's text key, such as "4.1"</returns>
    static string SkipNextSpeech()
    {
        for (int frame = 0; !IsSpeaking; frame++)
        {
            const int framesPerSecond = 20;
            Assert.InRange(frame, 0, 30 * framesPerSecond);
            Frames(1, steps: 3);
        }

        string speech = Hud.DriverMenu.Balloon.BalloonDescId["balloon.tutorial_".Length..];

        // the key of the first card hires nobody now
        Press(Key.D1);

        for (int frame = 0; IsSpeaking; frame++)
        {
            Assert.InRange(frame, 0, 100);
            Press(Key.Space);
        }

        return speech;
    }

    [Fact]
    public void Water_waits_for_the_first_hire_and_keys_do_nothing_while_the_driver_speaks()
    {
        BeginMission(1);
        Assert.Equal("1.2", SkipNextSpeech());

        int water = Water.Water.Resource;
        Seconds(5);
        Assert.Equal(water, Water.Water.Resource);
        Assert.Equal(Person, Hud.TutorialArrowHireUnit.Target);
        Assert.False(Battle.UnitRegister.HumanUnitHired);

        Press(Key.D1);
        Assert.Null(Hud.TutorialArrowHireUnit.Target);
        Assert.False(IsPassed(TutorialStorage.BattleTutorialNameHireNaked));
        Assert.Equal("1.3", SkipNextSpeech());
        // she has told the player to spend his water
        Assert.True(Battle.HireDesk.CanBuy(Person));
        Assert.True(IsPassed(TutorialStorage.BattleTutorialNameHireNaked));

        while (Battle.IsInProgress && Battle.BattleDuration < 100)
            Press(Key.D1);

        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
    }

    [Fact]
    public void A_team_of_shooters_can_win_the_first_mission_again()
    {
        BeginMission(1);
        SkipNextSpeech();

        for (int z = 20; z <= 60; z += 20)
            Put(CreatureType.h_cop, 50, z);

        while (Battle.IsInProgress && Battle.BattleDuration < 200)
            Seconds(5);

        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
    }

    [Fact]
    public void The_first_mission_ends_by_itself_if_the_player_stops_hiring()
    {
        BusManager.Instance.Level = BusManager.MaxLevel;
        BeginMission(1);
        SkipNextSpeech();
        Press(Key.D1);
        SkipNextSpeech();

        while (Battle.IsInProgress && Battle.BattleDuration < 400)
            Seconds(5);

        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
    }

    [Fact]
    public void A_missed_barrel_is_refunded_and_a_hit_is_praised()
    {
        BeginMission(102, Barrel);

        var units = Battle.UnitRegister;
        Assert.Equal("4.1", SkipNextSpeech());

        // the tutorial puts its zombie at 142
        var target = units.RightUnits.Where(it => it.Type == UnitType.Zombie).MinBy(it => Math.Abs(it.XZ.X - 142))!;
        var position = target.XYZ;
        for (int miss = 0; miss < 2; miss++)
        {
            // far from all zombies
            Assert.True(Battle.HireDesk.BuyAndDrop(Barrel, new Vector3(-120, 0, 10)));
            Assert.Equal("4.3", SkipNextSpeech());
            Frames(2);
            Assert.Equal((0, Barrel), (units.CountUnitsForTeam(UnitTeam.Left, Barrel), Hud.TutorialArrowHireUnit.Target));
        }

        // the driver has said that this zombie stands still, and the barrels have woken the others
        Seconds(8);
        Assert.Equal(position, target.XYZ);
        Assert.True(Battle.HireDesk.BuyAndDrop(Barrel, position));
        Assert.Equal("4.2", SkipNextSpeech());
        Assert.Equal(Person, Hud.TutorialArrowHireUnit.Target);
        Assert.True(Battle.HireDesk.Hire(Person));
        Assert.False(Battle.TutorialManager.IsTutorialStepInProgress || Battle.TutorialManager.AllowsElites);
    }

    [Fact]
    public void No_rage_is_sold_until_a_barrel_has_hit_because_the_tutorial_would_take_it_away()
    {
        // rage is sold from the final wave on, which now comes after a second
        SettingsFile.Set("publisher.parameters", """{"missionTime": 1}""");
        BeginMission(102, Barrel);
        Assert.Equal("4.1", SkipNextSpeech());
        Seconds(2);
        Assert.True(Water.SecondsUntilRageOffer < 0);
        Assert.False(Water.CanBuyRage);

        var target = Battle.UnitRegister.RightUnits.OfType<TutorialZombieBehaviour>().Single();
        Assert.True(Battle.HireDesk.BuyAndDrop(Barrel, target.XYZ));
        Assert.Equal("4.2", SkipNextSpeech());
        Assert.True(Water.CanBuyRage);
    }

    [Fact]
    public void Tutorials_that_are_due_together_take_turns_and_each_comes_once()
    {
        Pass(TutorialStorage.BattleTutorialNameBarrel);
        Pass(TutorialStorage.BattleTutorialNameMorale);
        BeginMission(103, Barrel, CreatureType.item_medkit);
        Water.Rage.Resource = WaterManager.MaxRage;
        Put(Person, -150).Randomizer.ChangeCurrentBonus(UnitRandomizer.Bonus.Elite);
        Assert.Equal(["medkit.1", "minigun.1", "elite.1"], [SkipNextSpeech(), SkipNextSpeech(), SkipNextSpeech()]);

        Seconds(6);
        Assert.False(IsSpeaking);
        Assert.False(Battle.IsBattlePaused);
        Assert.Equal(1, Hud.BottomPanels.Opacity);
    }

    [Fact]
    public void A_tutorial_in_a_fight_counts_as_passed_when_it_begins_and_keeps_the_cards_visible()
    {
        Pass(TutorialStorage.BattleTutorialNameBarrel);
        BeginMission(103);
        Put(Person, -150).Randomizer.ChangeCurrentBonus(UnitRandomizer.Bonus.Elite);

        for (int frame = 0; !IsSpeaking && frame < 300; frame++)
            Frames(1, steps: 3);

        Assert.True(IsPassed(TutorialStorage.BattleTutorialNameEliteUnit));
        Assert.Equal(1, Hud.BottomPanels.Opacity);
        Assert.Equal(0, Hud.TopLeftPanels.Opacity);
    }

    [Fact]
    public void The_driver_doesn_t_explain_the_roof_gun_if_the_player_fires_it_before_she_speaks()
    {
        Pass(TutorialStorage.BattleTutorialNameBarrel);
        BeginMission(103);
        Seconds(3);
        Water.Rage.Resource = WaterManager.MaxRage;
        Steps(5);
        Hud.UnitsPanel.MinigunButton.Tap();
        Seconds(1);
        Assert.False(IsSpeaking);

        Until(() => XRayManager.Instance.ActiveSpecial == XRayManager.SpecialsType.Default);
        Water.Rage.Resource = WaterManager.MaxRage;
        Assert.Equal("minigun.1", SkipNextSpeech());
    }

    [Fact]
    public void The_final_wave_is_explained_during_its_countdown_which_waits_for_a_cutscene()
    {
        const int firstBossMission = 210;
        SettingsFile.Set("publisher.parameters", """{"missionTime": 20}""");
        Pass(TutorialStorage.BattleTutorialNameMorale);
        BeginMission(firstBossMission);
        Until(() => Battle.ZombieSpawner.IsSpawning);

        Assert.Equal("finalbar.1", SkipNextSpeech());
        int seconds = Battle.ZombieSpawner.SecondsFromStartToFinalWave;
        Assert.InRange(Clock.Fixed - Battle.ZombieSpawner.StartTime, 0.8 * seconds, seconds);
    }

    [Fact]
    public void The_driver_explains_longer_cooldowns_in_the_first_mission_that_has_them()
    {
        Pass(TutorialStorage.BattleTutorialNameBarrel);
        BeginMission(201);
        Seconds(4);
        Assert.False(IsSpeaking);
        Assert.True(Battle.HireDesk.Hire(Person));
        Assert.Equal("rest.1", SkipNextSpeech());
    }

    [Theory]
    [InlineData(1, TutorialStorage.BattleTutorialNameHireNaked, false)]
    [InlineData(102, TutorialStorage.BattleTutorialNameBarrel, true)]
    public void Of_interrupted_tutorials_only_the_one_on_hiring_comes_again_and_none_keeps_listening(
        int mission, string name, bool isPassed)
    {
        BeginMission(mission, Barrel);
        SkipNextSpeech();
        Battle.Object.Destroy();
        Frames(2);

        // what the two tutorials were waiting for
        Events.Instance.RaiseUnitHired(Person);
        Events.Instance.RaiseZombieKilledByBarrel();
        Assert.Equal(isPassed, IsPassed(name));
    }
}
