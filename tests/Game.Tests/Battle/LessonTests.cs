using System.Numerics;

namespace Skelmoor.Tests;

/// <summary>The battle's tutorials as a new player meets them, with the game's own missions.</summary>
public sealed class LessonTests : BattleTest
{
    const CreatureType Swimmer = CreatureType.h_naked, Barrel = CreatureType.item_barrel;

    static CanvasHudBattle Hud => Battle.Hud;
    static WaterManager Water => Battle.LeftTeam.WaterManager;
    static bool IsSpeaking => Hud.DriverMenu.Driver.CurrentState != Character.State.None;

    public LessonTests()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    static void Enter(int mission, params CreatureType[] extra)
    {
        foreach (var unit in extra)
            UnitsManager.Instance.SetUnitOwned(unit);
        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[mission]);
        GameController.Seed = 7;
        BattleScene.Build();
    }

    static bool IsPassed(string name) => TutorialStorage.Instance.IsTutorialPassed(name);


    /// <summary>Waits for the next speech and hurries through it.</summary>
    static string Listen()
    {
        for (int frame = 0; !IsSpeaking; frame++)
        {
            Assert.InRange(frame, 0, 30 * 20);
            Frames(1, steps: 3);
        }
        string speech = Hud.DriverMenu.Balloon.BalloonDescId["balloon.tutorial_".Length..];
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
        Enter(1);
        Assert.Equal("1.2", Listen());
        int water = Water.Water.Resource;
        Seconds(5);
        Assert.Equal((water, Swimmer, false), (Water.Water.Resource, Hud.TutorialArrow.Target, Battle.UnitRegister.HumanUnitHired));

        Press(Key.D1);
        Assert.Equal((null, false), (Hud.TutorialArrow.Target, IsPassed(TutorialStorage.BattleTutorialNameHireNaked)));
        Assert.Equal("1.3", Listen());
        Assert.True(IsPassed(TutorialStorage.BattleTutorialNameHireNaked));

        while (Battle.BattleState == GameController.BattleStateEnum.InProgress && Battle.BattleDuration < 100)
            Press(Key.D1);
        Assert.True(Battle.IsTeamWon(UnitTeam.Left));
    }

    [Fact]
    public void A_missed_barrel_is_refunded_and_a_hit_is_praised()
    {
        Enter(102, Barrel);
        var target = Battle.UnitRegister;
        Assert.Equal("4.1", Listen());
        for (int miss = 0; miss < 2; miss++)
        {
            Assert.True(Battle.HireDesk.Drop(Barrel, new Vector3(-120, 0, 10)));
            Assert.Equal("4.3", Listen());
            Frames(2);
            Assert.Equal((0, Barrel), (target.CountUnitsForTeam(UnitTeam.Left, Barrel), Hud.TutorialArrow.Target));
        }

        var zombie = target.RightUnits.Where(static it => it.Type == UnitType.Zombie).MinBy(static it => Math.Abs(it.XZ.X - 142))!;
        Assert.True(Battle.HireDesk.Drop(Barrel, zombie.XYZ));
        Assert.Equal("4.2", Listen());
        Assert.Equal(Swimmer, Hud.TutorialArrow.Target);
        Assert.True(Battle.HireDesk.Hire(Swimmer));
        Assert.False(Battle.TutorialManager.IsTutorialStepInProgress || Battle.TutorialManager.AllowsElites);
    }

    [Fact]
    public void Tutorials_that_are_due_together_take_turns_and_each_comes_once()
    {
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.BattleTutorialNameBarrel, 0);
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.BattleTutorialNameMorale, 0);
        Enter(103, Barrel, CreatureType.item_medkit);
        Water.Rage.Resource = WaterManager.MaxRage;
        Put(Swimmer, -150).Randomizer.ChangeCurrentBonus(UnitRandomizer.Bonus.Elite);
        Assert.Equal(["medkit.1", "minigun.1", "elite.1"], [Listen(), Listen(), Listen()]);
        Seconds(6);
        Assert.Equal((false, false, 1), (IsSpeaking, Battle.IsBattlePaused, Hud.BottomPanels.Opacity));
    }

    [Fact]
    public void A_tutorial_in_a_fight_counts_as_passed_when_it_begins_and_keeps_the_cards_visible()
    {
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.BattleTutorialNameBarrel, 0);
        Enter(103);
        Put(Swimmer, -150).Randomizer.ChangeCurrentBonus(UnitRandomizer.Bonus.Elite);
        for (int frame = 0; !IsSpeaking && frame < 300; frame++)
            Frames(1, steps: 3);
        Assert.Equal((true, 1, 0),
            (IsPassed(TutorialStorage.BattleTutorialNameEliteUnit), Hud.BottomPanels.Opacity, Hud.TopLeftPanels.Opacity));
    }

    [Fact]
    public void The_driver_explains_longer_cooldowns_in_the_first_mission_that_has_them()
    {
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.BattleTutorialNameBarrel, 0);
        Enter(201);
        Seconds(4);
        Assert.False(IsSpeaking);
        Assert.True(Battle.HireDesk.Hire(Swimmer));
        Assert.Equal("rest.1", Listen());
    }

    [Theory]
    [InlineData(1, TutorialStorage.BattleTutorialNameHireNaked, false)]
    [InlineData(102, TutorialStorage.BattleTutorialNameBarrel, true)]
    public void Of_interrupted_tutorials_only_the_one_on_hiring_comes_again_and_none_keeps_listening(
        int mission, string name, bool isPassed)
    {
        Enter(mission, Barrel);
        Listen();
        Battle.Object.Destroy();
        Frames(2);
        Events.Instance.RaiseUnitHired(Swimmer);
        Events.Instance.RaiseZombieKilledByBarrel();
        Assert.Equal(isPassed, IsPassed(name));
    }
}
