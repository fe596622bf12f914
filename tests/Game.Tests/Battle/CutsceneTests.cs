using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>The game's own missions that begin or end with a cutscene.</summary>
public sealed class CutsceneTests : WatchedBattleTest
{
    const int FirstMission = 1, FirstBossMission = 210, LastBossMission = 808, DriverMission = 103;

    readonly Hand hand = new();

    static CanvasHudBattle Hud => Battle.Hud;
    static CutsceneManager Cutscenes => Battle.CutsceneManager!;
    static WaterManager Water => Battle.LeftTeam.WaterManager;

    static void BeginMission(int id)
    {
        FreshStart.LoadPlayer();
        GameController.Settings.SetCampaign(MissionsStorage.Instance.Missions[id]);
        GameController.Settings.Deck = [h_naked];
        GameController.Seed = 7;
        new SceneObject("battle").Add<GameController>();
        new SceneObject("events").Add<TwoFingerInputModule>();

        var camera = new SceneObject("camera") { Position = new Vector3(0, BackgroundManager.CameraHeight, 0) }.Add<Camera>();
        BattleScreens.Add(new SceneObject("interface").Add(new CanvasHudBattle { BattleCamera = camera }), camera);
        Steps(1);
    }

    static CutsceneManager.CutsceneId Id(string name) => new(name);

    /// <summary>Skips the cutscene with two presses. The first only shows how, so the cutscene must go on.</summary>
    static void Skip(Func<bool> isPlaying)
    {
        Press(Key.Escape);
        Assert.True(isPlaying());
        Press(Key.Escape);
    }

    /// <summary>Whether the cutscene after the last boss is over: from then on, nothing can attack the bus.</summary>
    static bool IsEndingOver() => !Battle.UnitRegister.LeftUnits.Contains(Battle.HumanBase);

    static void KillAllEnemies() => Array.ForEach([.. Battle.UnitRegister.RightUnits.OfType<CommonUnitBehaviour>()], Kill);

    [Fact]
    public void Every_cutscene_that_a_mission_or_a_set_names_has_a_script()
    {
        var missionCutscenes = MissionsStorage.Instance.Missions.Values
            .Where(it => !it.Cutscene.Empty).Select(it => it.Cutscene.ToString());
        var setCutscenes = SetManager.AllVisibleSetsIds.Where(SetManager.Instance.SetHasCutscene)
            .Select(it => CutsceneMenu.CutsceneNamePrefix + it);
        string[] allCutscenes = [.. missionCutscenes, .. setCutscenes];

        Assert.Empty(allCutscenes.Except(CutsceneScript.AllNames));
        Assert.Contains("PresentSet8", allCutscenes);
    }

    /// <summary>The cutscene takes nearly 14 seconds.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData(0f)]
    [InlineData(8f)]
    [InlineData(13.3f)]
    public void The_first_boss_fight_starts_the_same_whether_its_cutscene_is_watched_or_skipped(float? skipsAt)
    {
        BeginMission(FirstBossMission);
        Assert.False(Hud.BottomPanels.Interactable);
        Assert.True(Cutscenes.BlocksGamePausing);

        if (skipsAt is { } second)
        {
            Seconds(second);
            Skip(() => Cutscenes.IsCutscenePlaying(Id("Set2Boss")));
        }

        Until(() => Cutscenes.MainCutscene == null, skipsAt == null ? 14 : 1.5f);

        Assert.Equal(BattleParams.Instance.StartingManaResource, Water.Water.Resource, 0.5);
        Assert.Equal(BattleParams.Instance.StartingRageResource, Water.Rage.Resource, 0.5);
        Seconds(0.5f);
        Assert.Equal(1, Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Right, z_boss));
        // the boss crushes two zombies in the cutscene
        Assert.Equal(2, Battle.CorpseManager.Corpses.Count());
        Assert.True(Hud.BottomPanels.Interactable);
        Assert.False(Battle.IsBattlePaused);
    }

    [Fact]
    public void After_a_cutscene_too_rage_is_sold_from_the_final_wave_on()
    {
        BeginMission(FirstBossMission);
        Until(() => Cutscenes.MainCutscene == null);
        Seconds(1);
        double waveStart = Battle.ZombieSpawner.StartTime + Battle.ZombieSpawner.SecondsFromStartToFinalWave;
        Assert.Equal(waveStart - Clock.Fixed, Water.SecondsUntilRageOffer, 0.001);
    }

    [Fact]
    public void Skipping_a_cutscene_takes_no_longer_in_slow_frames()
    {
        BeginMission(FirstBossMission);
        Skip(() => Cutscenes.IsCutscenePlaying(Id("Set2Boss")));
        Frames(36, steps: 3);
        Assert.Null(Cutscenes.MainCutscene);
    }

    [Fact]
    public void The_key_of_a_card_hires_nobody_while_the_cards_are_hidden()
    {
        BeginMission(FirstBossMission);
        Seconds(6);
        Water.Water.Resource = 99;

        Press(Key.D1);
        Seconds(3);

        Assert.Equal(0, Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Left, h_naked));

        // the same key hires once the cutscene is over
        Until(() => Cutscenes.MainCutscene == null);
        Water.Water.Resource = 99;
        Press(Key.D1);
        Seconds(3);
        Assert.Equal(1, Battle.UnitRegister.CountUnitsForTeam(UnitTeam.Left, h_naked));
    }

    [Fact]
    public void A_new_main_cutscene_replaces_the_old_one_and_an_unknown_one_leaves_none()
    {
        Begin();

        List<bool> states = [];
        Cutscenes.MainCutscenePlayStateChanged += states.Add;

        var old = Cutscenes.Play(Id("Set2Boss"), isMain: true);

        Assert.Null(Cutscenes.Play(Id("Nothing"), isMain: true));
        Steps(1);

        Assert.Equal([true, false], states);
        Assert.False(old.Exists());
        Assert.Null(Cutscenes.MainCutscene);
    }

    [Theory]
    [InlineData(Key.Space)]
    [InlineData(null)]
    public void A_speech_pauses_the_battle_until_one_press_completes_its_text_and_another_closes_it(Key? key)
    {
        BeginMission(FirstMission);
        Cutscenes.Play(Id("HireNaked"), isMain: true);
        Until(() => Hud.DriverMenu.Driver.CurrentState == Character.State.Active, seconds: 3);

        // the cutscene's second part follows the speech
        static bool HasGoneOn() => Cutscenes.IsCutscenePlaying(Id("HireNakedA"));

        // a double click is one press
        PressOrTap();
        PressOrTap();
        hand.Wait(30);
        Assert.True(Battle.IsBattlePaused);
        Assert.False(HasGoneOn());

        PressOrTap();
        Until(HasGoneOn, seconds: 2);
        Assert.False(Battle.IsBattlePaused);
        Assert.Null(Cutscenes.MainCutscene);

        void PressOrTap()
        {
            if (key is { } pressed)
                Press(pressed);
            else
                hand.Tap(300, 200);
        }
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(9f)]
    public void The_cutscene_after_the_last_boss_can_be_skipped(float second)
    {
        BeginMission(LastBossMission);
        Seconds(8);
        KillAllEnemies();

        // black stripes frame the picture during a cutscene
        Until(() => Hud.Stripes.Active, seconds: 20);
        Seconds(second);
        Skip(() => Hud.Stripes.Active);
        Until(IsEndingOver, seconds: 1);
    }

    /// <summary>
    /// Players click on while the fight loads, and in its heat they still click on cards and loot when the boss is already dead.
    /// </summary>
    [Theory]
    [InlineData(FirstBossMission)]
    [InlineData(LastBossMission)]
    public void Clicks_that_go_on_do_not_skip_the_cutscene_before_or_after_a_boss_fight(int mission)
    {
        BeginMission(mission);
        if (mission == LastBossMission)
        {
            Seconds(8);
            KillAllEnemies();
            Until(() => Hud.Stripes.Active, seconds: 20);
        }

        for (int i = 0; i < 3; i++)
        {
            hand.Tap(300, 200);
            hand.Wait(20);
        }

        Seconds(3);
        Assert.True(Hud.Stripes.Active);

        // later, two clicks skip it
        hand.Tap(300, 200);
        hand.Tap(300, 200);
        Until(() => !Hud.Stripes.Active, seconds: 2);
    }

    [Fact]
    public void At_ten_frames_per_second_too_clicks_skip_a_cutscene_after_two_seconds()
    {
        BeginMission(FirstBossMission);
        Frames(21, steps: 6);
        hand.Tap(300, 200);
        hand.Tap(300, 200);
        Until(() => !Hud.Stripes.Active, seconds: 2);
    }

    [Fact]
    public void People_stop_talking_while_the_driver_speaks()
    {
        BeginMission(DriverMission);

        FxBalloon? balloon = null;
        bool hasBegun = false;
        ((BattleBus)Battle.BattleBus).DriverMoveFromBus.LineStarted += _ => hasBegun = true;
        Until(() =>
        {
            if (!hasBegun && balloon is not { BalloonHidden: false })
                balloon = FxBalloon.Spawn(Battle.BattleEffects.EffectsParent, default, "Good evening.", default);

            return hasBegun;
        });

        Assert.True(balloon!.BalloonHidden);
        Assert.False(FxBalloon.CanSpawnBalloon(ignoreCooldown: false));
    }

    /// <summary>People who get off have to wait while the driver uses the door.</summary>
    [Fact]
    public void A_fight_is_the_same_in_every_language_although_some_take_longer_to_read()
    {
        string english = Play(Language.English);
        Assert.Equal(english, Play(Language.German));
        Assert.Equal(english, Play(Language.ChineseS));

        static string Play(Language language)
        {
            Frame.Reset();
            LocalizationManager.Instance.LoadLanguage(language, LocalizationManager.AssetLocation.Resources);
            BeginMission(DriverMission);

            var places = new List<Vector2>();
            for (int second = 0; second < 40; second++)
            {
                Battle.HireDesk.Hire(h_naked);
                Seconds(1);
                places.AddRange(Battle.UnitRegister.Units.Select(unit => unit.XZ));
            }

            return string.Join('\n', places);
        }
    }

    [Fact]
    public void After_the_last_boss_the_driver_speaks_and_the_whirlpool_fades()
    {
        BeginMission(LastBossMission);
        Seconds(8);

        var scenery = Battle.Object.Add<BattleStage>().Background.Object;
        bool hasSpoken = false;
        ((BattleBus)Battle.BattleBus).DriverMoveFromBus.DriverActionsCompleted += () => hasSpoken = true;

        KillAllEnemies();

        Until(IsEndingOver, seconds: 40);
        Assert.True(hasSpoken);
        Assert.Contains(scenery.GetInChildren<MovingScenery>(), it => it.Tint.A == 0);
    }
}
