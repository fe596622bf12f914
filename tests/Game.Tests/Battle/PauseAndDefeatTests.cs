using Skelmoor.Workbench;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

/// <summary>The pause and defeat screens in a new player's first battle, played by mouse and keys.</summary>
public sealed class PauseAndDefeatTests : BattleTest
{
    /// <summary>The fuel that a battle costs, and that an advert gives.</summary>
    const int Price = 10, AdvertFuel = 15;

    readonly Hand hand = new();
    GameController firstBattle = null!;

    static StaminaManager Tank => StaminaManager.Instance;
    static CommonMenu? Menu => MenuManager.Instance.CurrentMenu;
    static int Attempts => MissionsStorage.Instance[MissionsStorage.FirstMissionId].Attempts;
    static PauseController Pause => Battle.Hud.Canvas.GetInChildren<PauseController>()[0];

    bool HasBegunAgain => Battle.Exists() && Battle != firstBattle && !Battle.IsBattlePaused;

    /// <summary>Begins the first mission with this much fuel left.</summary>
    /// <param name="advertFuel">the fuel that an advert gives</param>
    void BeginFirstMission(int fuel, int advertFuel = AdvertFuel)
    {
        GivenTables.Load(
            ("param_VideoStaminaReward", $"stamina {advertFuel}"), ("param_MaxStamina", 120), ("param_staminaSpendBattle", Price));
        FreshStart.LoadPlayer();
        Tank.Remove(Tank.Stamina - fuel);

        GameController.Settings.SetCampaign(MissionsStorage.Instance.FirstMission);
        GameController.Settings.SkipsTutorials = true;

        GameScenes.Register();
        Scene.Register(nameof(SceneSwitcher.Scene.Map), () => { });
        Scene.Load(nameof(SceneSwitcher.Scene.Battle));
        Seconds(1);
        firstBattle = Battle;
    }

    void OpenScreen(bool isDefeat)
    {
        if (isDefeat)
            DestroyBase(Battle.HumanBase);
        else
            Press(Key.Escape);

        Seconds(isDefeat ? 10 : 1);
        Assert.IsType(isDefeat ? typeof(DefeatMenu) : typeof(PauseMenu), Menu);
    }

    static SceneObject? FindButton<T>() where T : Component =>
        Menu!.Object.GetInChildren<T>().FirstOrDefault(it => it.IsActiveInScene)?.Object;

    static SceneObject FindLeaveButton()
    {
        string caption = Texts.GetUpper("gui.btn.menu");
        return Menu!.Object.GetInChildren<GreenButton>().Single(it => it.TextOrNull?.Text == caption).Object;
    }

    void Tap(SceneObject? button)
    {
        var position = button!.CanvasCamera.ToScreen(button.Rect.GetWorldCenter());
        hand.Tap(position.X, position.Y);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_retry_is_paid_once_and_counts_as_an_attempt_only_after_a_defeat(bool isDefeat, int attempts)
    {
        BeginFirstMission(fuel: 2 * Price);
        OpenScreen(isDefeat);
        Tap(FindButton<RetryStaminaButton>());
        Assert.True(Menu!.Locked);

        // a locked screen ignores keys
        Press(Key.Enter);
        Seconds(2);
        Assert.True(HasBegunAgain);
        Assert.Equal((Price, attempts), (Tank.Stamina, Attempts));
    }

    /// <param name="shield">shield of the bus, which is hit before its health</param>
    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void An_alarm_shows_that_the_bus_is_hit_and_a_click_on_it_scrolls_there(int shield)
    {
        BeginFirstMission(fuel: Price);
        Seconds(3);

        var hud = Battle.Hud;
        var bus = Battle.HumanBase;

        // scrolled to the right, away from the bus
        hud.Scroll.X = hud.Scroll.HalfElasticZoneSize;
        bus.HealthPoints.SetShield(shield);
        Steps(2);
        Assert.False(hud.BusAlarm!.IsOn);

        bus.HealthPoints.Subtract(bus.HealthPoints.Max / 2);
        Steps(2);
        Assert.True(hud.BusAlarm.IsOn);

        Tap(hud.BusAlarm.Object);
        Assert.InRange(hud.Scroll.X, -hud.Scroll.HalfElasticZoneSize, 0);

        Seconds(6);
        Assert.False(hud.BusAlarm.IsOn);
    }

    [Fact]
    public void In_a_low_window_what_the_driver_says_hides_no_badge_or_button()
    {
        Screen.Fit(1180, 590);
        BeginFirstMission(fuel: Price);
        CreatureType[] threeSets = [h_farmer, h_hero, h_cop, h_guard, h_builder, h_saw];
        Battle.LeftTeam.SetDeck([.. threeSets.Select(it => new SkinnedCreature(it, Skin: 0))]);
        Seconds(3);

        Battle.HumanBase.HealthPoints.Subtract(Battle.HumanBase.HealthPoints.Max / 2);
        Steps(2);
        Assert.Equal((true, 3), (Battle.Hud.BusAlarm!.IsTalking, Battle.Hud.SynergyBar.Icons.Count));
        Assert.Empty(HidingCheck.Run(PageLayout.Read()));
    }

    [Fact]
    public void The_alarm_ends_before_the_cards_although_the_window_became_smaller()
    {
        Screen.Fit(1600, 900);
        BeginFirstMission(fuel: Price);
        Screen.Fit(1000, 625);
        Seconds(3);

        var card = Battle.Hud.Canvas.GetInChildren<CommonHireButton>()[0].Object;
        Assert.True(GetArea(Battle.Hud.BusAlarm!.Object).Right < GetArea(card).Left);

        static Bounds GetArea(SceneObject element) => element.Rect.Bounds.Transform(element.World);
    }

    [Fact]
    public void The_driver_also_announces_neutral_enemies_such_as_the_last_wave_of_a_bandit_mission()
    {
        BeginFirstMission(fuel: Price);
        Seconds(3);
        var options = new Spawner.Options(z_naked, BusBehaviour.BusRight, GameController.RoadMiddleZ, level: 0);
        Battle.GetTeam(UnitTeam.Neutral).Spawner.SpawnUnit(options);
        Battle.HumanBase.HealthPoints.Subtract(1);
        Steps(2);
        Assert.True(Battle.Hud.BusAlarm!.IsTalking);
    }

    [Fact]
    public void A_bus_that_is_destroyed_at_one_blow_gets_no_more_warnings()
    {
        BeginFirstMission(fuel: Price);
        Seconds(3);
        DestroyBase(Battle.HumanBase);
        Steps(2);
        Assert.False(Battle.Hud.BusAlarm!.IsTalking);
    }

    [Fact]
    public void The_defeat_screen_shows_the_bus_in_its_paint_and_people_in_their_skins()
    {
        BeginFirstMission(fuel: Price);
        PaintManager.Instance.UnlockPaint(PaintManager.Paint.red, raiseEvent: false);
        PaintManager.Instance.Current = PaintManager.Paint.red;

        var person = new SkinnedCreature(h_naked, Skin: 1);
        UnitSkinsManager.Instance.SetOwnedSkin(person);
        UnitSkinsManager.Instance.SetCurrentSkin(person);

        OpenScreen(isDefeat: true);
        Assert.Contains(Menu!.Object.GetInChildren<SpriteRenderer>(), it => it.Sprite?.Name == "bus-red/bus-body");
        Assert.Contains(Menu!.Object.GetInChildren<Portrait>(), it => it.Unit == person);
    }

    /// <summary>The player was collecting loot with the space bar when the bus was destroyed.</summary>
    [Fact]
    public void Keys_pressed_as_the_defeat_screen_opens_start_no_retry_and_space_never_pays()
    {
        BeginFirstMission(fuel: Price);
        DestroyBase(Battle.HumanBase);

        while (Menu is not DefeatMenu { CanContinue: true })
            Press(Key.Space);

        // too early: the screen has only just opened
        Press(Key.Enter);
        Tap(FindButton<RetryStaminaButton>());
        Assert.Equal(2, Lines.Count(line => line.StartsWith("WarningMessageManager.ShowMessage")));

        // the advice has only just appeared
        Seconds(0.8f);
        Tap(FindButton<RetryStaminaButton>());
        Seconds(1);
        Press(Key.Space);
        Assert.False(Battle.ExitProcessStarted);
        Assert.Equal(Price, Tank.Stamina);

        Press(Key.Enter);
        Assert.True(Battle.ExitProcessStarted);
        Assert.Equal(0, Tank.Stamina);
    }

    [Fact]
    public void At_ten_frames_per_second_too_a_click_just_after_the_advice_has_appeared_pays_for_nothing()
    {
        BeginFirstMission(fuel: Price);
        DestroyBase(Battle.HumanBase);
        while (Menu is not DefeatMenu { CanContinue: true })
            Frames(1, steps: 6);

        var advice = Menu.Object.GetInChildren<CanvasGroup>().Single(it => it.Object.Name == "trip");
        while (!advice.Interactable)
            Frames(1, steps: 6);

        Frames(3, steps: 6);
        Tap(FindButton<RetryStaminaButton>());
        Assert.Equal(Price, Tank.Stamina);
    }

    [Fact]
    public void Clicks_that_skip_the_end_of_a_lost_battle_are_not_told_to_wait_for_a_price_that_is_still_hidden()
    {
        BeginFirstMission(fuel: Price);
        DestroyBase(Battle.HumanBase);
        var position = new Vector2(0.6f * Screen.Width, 0.1f * Screen.Height);
        while (Menu is not DefeatMenu { CanContinue: true })
        {
            hand.Tap(position.X, position.Y);
            Frames(20);
        }

        Assert.Equal(FindButton<RetryStaminaButton>(), EventSystemUtils.FindTarget(position).Target);
        Assert.DoesNotContain(Lines, line => line.StartsWith("WarningMessageManager.ShowMessage"));
    }

    [Theory]
    [InlineData(18, false)]
    [InlineData(30, false)]
    [InlineData(48, false)]
    [InlineData(30, true)]
    public void A_player_who_goes_on_clicking_his_cards_when_the_bus_falls_does_not_pay_for_a_retry(int framesBetween, bool scrolls)
    {
        BeginFirstMission(fuel: Price);
        Seconds(3);
        DestroyBase(Battle.HumanBase);
        // the cards 4 to 6; a retry appears where the last two were
        float[] cards = [0.47f, 0.59f, 0.71f];
        if (scrolls)
            Input.Press(Key.Left);

        for (int i = 0; i < 900 / framesBetween; i++)
        {
            hand.Tap(cards[i % 3] * Screen.Width, 0.1f * Screen.Height);
            Frames(framesBetween);
        }

        Input.Release(Key.Left);
        Assert.Equal(Price, Tank.Stamina);
        Seconds(1);
        Tap(FindButton<RetryStaminaButton>());
        Assert.Equal(0, Tank.Stamina);
    }

    [Fact]
    public void A_player_who_goes_on_aiming_by_arrow_keys_and_Enter_when_the_bus_falls_does_not_pay_for_a_retry()
    {
        BeginFirstMission(fuel: Price);
        DestroyBase(Battle.HumanBase);
        for (int i = 0; i < 20; i++)
        {
            Press(Key.Up);
            Press(Key.Enter);
            Frames(30);
        }

        Assert.Equal(Price, Tank.Stamina);
    }

    [Fact]
    public void A_retry_is_offered_for_an_advert_only_while_fuel_is_missing()
    {
        BeginFirstMission(fuel: Price - 1);
        OpenScreen(isDefeat: true);
        Assert.True(FindButton<RetryVideoButton>() != null && FindButton<RetryStaminaButton>() == null);
        Tank.Add(1);
        Assert.True(FindButton<RetryVideoButton>() == null && FindButton<RetryStaminaButton>() != null);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_advert_that_is_watched_to_its_end_pays_for_a_retry(bool isDefeat)
    {
        BeginFirstMission(fuel: 3);
        OpenScreen(isDefeat);
        Tap(FindButton<RetryVideoButton>());
        Assert.True(Menu!.Locked);
        Press(Key.Enter);
        Seconds(5);
        Assert.True(HasBegunAgain);
        Assert.Equal(3 + AdvertFuel - Price, Tank.Stamina);
    }

    [Fact]
    public void The_back_key_cancels_an_advert_and_leaves_the_pause_screen_open()
    {
        BeginFirstMission(fuel: 3);
        OpenScreen(isDefeat: false);
        Tap(FindButton<RetryVideoButton>());
        Seconds(1);
        Press(Key.Escape);
        Seconds(3);
        Assert.True(Menu is PauseMenu { Locked: false });
        Assert.Equal(3, Tank.Stamina);

        // the advert had taken the keyboard focus
        Press(Key.Enter);
        Assert.Null(Menu);
    }

    [Fact]
    public void A_player_still_short_of_fuel_after_an_advert_may_watch_another()
    {
        BeginFirstMission(fuel: 0, advertFuel: 6);
        OpenScreen(isDefeat: true);
        Tap(FindButton<RetryVideoButton>());
        Seconds(5);
        Assert.Equal(6, Tank.Stamina);

        Tap(FindButton<RetryVideoButton>());
        Seconds(5);
        Assert.True(HasBegunAgain);
        Assert.Equal(2 * 6 - Price, Tank.Stamina);
    }

    [Fact]
    public void Without_fuel_and_adverts_a_defeat_leads_only_back_to_the_map()
    {
        BeginFirstMission(fuel: 0, advertFuel: 0);
        OpenScreen(isDefeat: true);
        Press(Key.Escape);
        Assert.IsType<DefeatMenu>(Menu);
        Press(Key.Enter);
        Seconds(2);
        Assert.Equal("Map", Scene.Name);
    }

    [Fact]
    public void Leaving_a_battle_counts_as_one_attempt_however_often_it_is_pressed()
    {
        BeginFirstMission(fuel: Price);
        OpenScreen(isDefeat: false);
        Tap(FindLeaveButton());
        Assert.True(Battle.IsBattlePaused);
        Press(Key.Enter);
        Press(Key.Escape);
        Seconds(2);
        Assert.Equal(("Map", 1, Price), (Scene.Name, Attempts, Tank.Stamina));
    }

    [Fact]
    public void Continuing_ends_only_the_pause_of_the_pause_screen()
    {
        BeginFirstMission(fuel: Price);
        OpenScreen(isDefeat: false);
        Battle.PauseBattle("lesson");
        Press(Key.Enter);
        Assert.Null(Menu);
        Assert.True(Battle.IsBattlePaused);
        Battle.ResumeBattle("lesson");
        Assert.False(Battle.IsBattlePaused);
    }

    [Theory]
    [InlineData("running", true, true)]
    [InlineData("fast", false, true)]
    [InlineData("paused by a tutorial", false, true)]
    [InlineData("in a cutscene", false, false)]
    [InlineData("fading", false, false)]
    [InlineData("won", false, false)]
    public void The_state_of_a_battle_decides_whether_it_can_be_paused(string state, bool pausesOnFocusLoss, bool pausesByButton)
    {
        BeginFirstMission(fuel: Price);

        switch (state)
        {
            case "fast":
                Battle.BattleSpeed = 2;
                break;
            case "paused by a tutorial":
                Battle.PauseBattle("lesson");
                break;
            case "in a cutscene":
                Battle.Hud.Stripes.Show(animate: false);
                break;
            case "fading":
                Battle.FadeController.HideFade(onFadeComplete: null, affectSounds: false, affectAmbient: false, duration: 1);
                break;
            case "won":
                DestroyBase(Battle.ZombieBase);
                break;
        }

        // called when the window loses the focus
        Pause.ActivatePauseMenuIfNeeded();
        Assert.Equal(pausesOnFocusLoss, Menu is PauseMenu);

        // called by the pause button
        Pause.ActivatePauseMenu();
        Assert.Equal(pausesByButton, Menu is PauseMenu);
    }

    /// <summary>The buttons of the pause screen are where loot lies on the road.</summary>
    [Fact]
    public void A_player_who_goes_on_clicking_when_the_window_has_lost_the_focus_does_not_leave_the_fight()
    {
        BeginFirstMission(fuel: Price);
        hand.Tap(300, 200);
        Pause.ActivatePauseMenuIfNeeded();
        for (int i = 0; i < 10; i++)
        {
            Tap(FindLeaveButton());
            Frames(24);
        }

        Assert.False(Menu!.Locked);
        Seconds(1);
        Tap(FindLeaveButton());
        Assert.True(Menu.Locked);
    }

    /// <summary>The window may lose the focus while a battle loads or a cutscene plays.</summary>
    [Fact]
    public void A_battle_that_loses_the_focus_pauses_after_the_cutscene()
    {
        BeginFirstMission(fuel: Price);
        Battle.Hud.Stripes.Show(animate: false);
        new SceneObject("game").Add<Game>().SetPaused(true);
        Seconds(1);
        Assert.Null(Menu);
        Battle.Hud.Stripes.Hide(animate: false);
        Seconds(1);
        Assert.IsType<PauseMenu>(Menu);
    }
}
