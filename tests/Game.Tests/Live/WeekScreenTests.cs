using Skelmoor.Debugging;
using Skelmoor.Services;

namespace Skelmoor.Tests;

/// <summary>The weekly events in the interface, from the map's button to the final prize.</summary>
public sealed class WeekScreenTests : OnMapTest
{
    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    /// <summary>The current attempt, while its battle is loaded.</summary>
    static BaseEventController Attempt => (BaseEventController)GameController.Instance.BattleMode;

    static int Tickets => Wallet.CurrencyAmount(InGameCurrencies.Tickets);

    // the scores of rivals are random, and the player's place depends on them
    public WeekScreenTests() => ServiceDice.Seeds = new Random(1);

    WeeklyEventMenu Open()
    {
        Tap(MapController.Instance.Buttons.EventButton);
        var menu = WaitFor<WeeklyEventMenu>();
        Seconds(4);
        return menu;
    }

    static void UnlockEvents()
    {
        FeaturesLocker.Instance.ClaimFeature(WeeklyEventManager.FeatureKey);
        Seconds(2);
    }

    static void SkipToNextEvent()
    {
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(8));
        Seconds(3);
    }

    [Fact]
    public void An_attempt_costs_a_ticket_returns_to_the_list_and_its_prize_is_given_once()
    {
        Assert.False(MapController.Instance.Buttons.EventButton.IsActiveInScene);
        UnlockEvents();

        var menu = Open();
        int tickets = Tickets;
        Assert.True(Menus.TicketsBar!.IsActiveInScene);
        Assert.True(menu.StartButton.IsActiveInScene);

        // presses the start button
        Press(Key.Enter);
        WholeGame.RunUntil(() => GameController.Instance.Exists());
        Seconds(5);

        // ends the attempt
        Attempt.DestroyOwnBase();

        var result = WaitFor<WeeklyBattleMenu>();
        WholeGame.RunUntil(() => result.ButtonOk.IsActiveInScene);
        Seconds(0.5f);
        Tap(result.ButtonOk);
        WholeGame.RunUntil(() => MapController.Instance.Exists());
        WaitFor<WeeklyEventMenu>();
        Seconds(3);
        Assert.Equal(tickets - 1, Tickets);
        Assert.Contains(Menus.CurrentMenu!.Object.GetInChildren<LeaderboardRow>(), row => row.ShownEntry.IsMe);

        Press(Key.Escape);
        SkipToNextEvent();
        Open();

        var prize = WaitFor<WeeklyEventRewardMenu>();
        // the event is over, so there is no hint about the score for its box
        Assert.DoesNotContain(prize.Object.GetInChildren<TextV2>(), it => it.IsActiveInScene && it.Text.Contains("box at"));
        prize.OnBackKeyPressed();
        Seconds(3);
        Assert.False(Events.CanClaimRewardByTop);
        Assert.IsType<WeeklyEventMenu>(Menus.CurrentMenu);
    }

    [Fact]
    public void The_prize_of_an_event_that_closes_while_the_player_is_in_the_shop_waits_for_his_return()
    {
        UnlockEvents();
        BeginAttempt().DestroyOwnBase();
        LeaveResult();

        Tap(Menus.CoinsBar!);
        WaitFor<ShopMenu>();
        ConfigAndDateLoader.Instance.SkipAhead(Events.Timer.Span);
        Seconds(4);
        Assert.IsType<ShopMenu>(Menus.CurrentMenu);
        Press(Key.Escape);
        WaitFor<WeeklyEventRewardMenu>();
    }

    [Fact]
    public void An_attempt_wins_its_prize_even_if_the_game_is_killed_before_the_result()
    {
        UnlockEvents();
        BeginAttempt().DestroyOwnBase();
        KillAndStart();
        Seconds(2);
        Assert.Equal(Events.ActiveEvent!.ID, Events.EventIdForGiveRewardByTop);
        SkipToNextEvent();
        Open();
        WaitFor<WeeklyEventRewardMenu>();
    }

    /// <summary>
    /// Enter presses the start button even while the screen waits for the service. If that began an attempt, its score would replace the
    /// claim to the prize.
    /// </summary>
    [Fact]
    public void The_prize_of_the_last_event_comes_first_even_if_the_player_presses_start_meanwhile()
    {
        UnlockEvents();
        BeginAttempt().DestroyOwnBase();
        LeaveResult();
        Press(Key.Escape);
        SkipToNextEvent();
        using var answerGate = new ManualResetEventSlim();
        ServiceHosts.RegisterOnWorker(WECommunication.Host, request =>
        {
            if ((string?)ServiceJson.ReadObject(request.Body)["cmd"] == "reward")
                answerGate.Wait();

            return RivalServices.WeeklyEvents.Handle(request);
        });

        Open();
        Press(Key.Enter);
        answerGate.Set();
        WaitFor<WeeklyEventRewardMenu>();
    }

    [Fact]
    public void The_ticket_bar_is_on_the_map_and_opens_the_shop_while_an_event_is_on()
    {
        var amountBar = Menus.TicketsBar!;
        Assert.False(amountBar.IsActiveInScene);
        UnlockEvents();
        Assert.True(amountBar.IsActiveInScene);

        var end = TimeUtils.ConvertToDateTime(Events.ActiveEvent!.Inactive);
        ConfigAndDateLoader.Instance.SkipAhead(end - ConfigAndDateLoader.BestKnownDate);
        Seconds(2);
        Assert.Null(Events.ActiveEvent);
        AssertNamed("weeklyevent.soon");
        Tap(amountBar);
        Seconds(1);
        Assert.Null(Menus.CurrentMenu);

        ConfigAndDateLoader.Instance.SkipAhead(TimeUtils.ConvertToDateTime(Events.NextEvent!.Start) - ConfigAndDateLoader.BestKnownDate);
        Seconds(2);
        AssertNamed("weeklyevent.title");
        // the button will count down to the event after this one
        Assert.NotNull(Events.NextEvent);
        Tap(amountBar);
        WaitFor<ShopMenu>();

        static void AssertNamed(string key) => Assert.Equal(Texts.GetUpper(key), MapController.Instance.Buttons.EventButton.Text.Text);
    }

    [Fact]
    public void The_bar_of_the_seasonal_currency_opens_the_shop_only_in_its_season()
    {
        UnlockEvents();
        Open();

        while (Events.ActiveOrNextType != EventTypes.Halloween)
        {
            Press(Key.Escape);
            ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromHours(3));
            Seconds(2);
            Open();
        }

        var amountBar = Menus.SeasonalEventCurrencyBar!;
        Assert.Equal((null, true), (Events.ActiveEvent, amountBar.IsActiveInScene));
        Tap(amountBar);
        Seconds(1);
        Assert.IsType<WeeklyEventMenu>(Menus.CurrentMenu);

        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromHours(4));
        Seconds(2);
        Tap(amountBar);
        WaitFor<ShopMenu>();
    }

    [Fact]
    public void The_bells_of_the_Xmas_event_ring_only_while_its_screen_is_on_top()
    {
        var menu = OpenDuringEvent(EventTypes.Xmas);
        Assert.True(AreBellsRinging());
        ShopMenu.Open(ShopMenu.OpenState.Tickets);
        WaitFor<ShopMenu>();
        menu.RefreshMenu();
        Assert.False(AreBellsRinging());
        Press(Key.Escape);
        WaitFor<WeeklyEventMenu>();
        Assert.True(AreBellsRinging());

        static bool AreBellsRinging()
        {
            bool isRinging = false;
            SoundManager.TryPlayOn<SoundsCommon>(common => isRinging = common.SourceMusicLoop.IsPlaying);
            return isRinging;
        }
    }

    [Fact]
    public void A_tap_on_a_rivals_deck_leaves_it_open_and_one_beside_it_closes_it()
    {
        // the second unit isn't in this version of the game
        int[] deck = [3, (int)CreatureType.h_cop, 2, 13, 1];
        Menus.Present<BattleDeckMenu>(menu => menu.Init(new WeeklyEvent.TopListPlayer(7, "Ann", deck)));

        var menu = WaitFor<BattleDeckMenu>();
        var unit = Assert.Single(menu.Object.GetInChildren<UnitButton>());
        // it doesn't look as if a press had an effect
        Assert.False(unit.Button.IsInteractable);
        Tap(unit);
        Seconds(1);
        Assert.Same(menu, Menus.CurrentMenu);

        // beside the window
        Hand.Tap(30, 300);
        Seconds(1);
        Assert.Null(Menus.CurrentMenu);
    }

    [Fact]
    public void Xmas_gifts_are_opened_on_the_map_and_each_contains_an_item()
    {
        int itemCount = ItemStorage.Instance.AvailableItemsCount;
        Wallet.AddCurrency(InGameCurrencies.XmasGifts, 3);
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        WaitFor<CompensationMenu>();

        // collects the contents of all three gifts
        Press(Key.Enter);
        Seconds(3);
        Assert.Equal((0, itemCount + 3), (Wallet.CurrencyAmount(InGameCurrencies.XmasGifts), ItemStorage.Instance.AvailableItemsCount));
    }

    /// <summary>Skips half days until an event of this type is active, and opens its screen.</summary>
    WeeklyEventMenu OpenDuringEvent(EventTypes type)
    {
        UnlockEvents();

        var menu = Open();
        while (Events.ActiveEventType != type)
        {
            Press(Key.Escape);
            ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromHours(12));
            Seconds(2);
            menu = Open();
        }

        return menu;
    }

    /// <summary>In the Halloween event the player leaves while placing people.</summary>
    [Theory]
    [InlineData(EventTypes.CornFarm)]
    [InlineData(EventTypes.Halloween)]
    public void Leaving_an_attempt_by_the_pause_menu_keeps_its_score_and_the_plates_of_the_bus(EventTypes type)
    {
        var plate = FitPlate();
        Tap(OpenDuringEvent(type).StartButton);
        WaitForBattle();
        Seconds(2);
        KillBandits(12);

        int score = Attempt.ScoreInCurrentBattle;
        Menus.Present<PauseMenu>();
        Seconds(1);
        Tap(Menus.CurrentMenu!, Localize("gui.btn.menu"));
        LeaveResult();
        Assert.Equal((true, score), (score > 0, Events.PersonalScore!.Score));
        Assert.Contains(plate, CarPartsManager.Instance.GetEquippedParts());
    }

    [Fact]
    public void The_result_names_the_plates_that_enemies_have_torn_off()
    {
        var plate = FitPlate();
        UnlockEvents();

        var attempt = BeginAttempt();
        var bus = GameController.Instance.LeftTeam.Base!;
        AttackManager.DoAttack(bus, bus, bus.HealthPoints.ShieldCurrent, DamageType.Melee, dmgDirX: -1);
        attempt.DestroyOwnBase();
        Assert.Contains(WaitFor<WeeklyBattleMenu>().Object.GetInChildren<TextV2>(), it => it.Text == Localize($"carpart.{plate.Id}"));
    }

    /// <summary>Fits a plate to the window next to the door.</summary>
    static OwnedPart FitPlate()
    {
        var plate = CarPartsManager.Instance.AddOwnedPart(CarPartId.Window1);
        CarPartsManager.Instance.EquipPart(BusManager.Instance.CurrentBus, plate, new CarPartPositionId(9));
        return plate;
    }

    [Fact]
    public void Closing_the_game_during_an_attempt_keeps_its_score()
    {
        UnlockEvents();

        var attempt = BeginAttempt();
        KillBandits(12);

        int score = attempt.ScoreInCurrentBattle;
        Game.Quit();
        KillAndStart();
        Assert.Equal((true, score), (score > 0, Events.PersonalScore!.Score));
        Assert.Equal([score], RivalServices.WeeklyEvents.Store.GetState().Results.Values.Select(it => it.Score));
    }

    /// <summary>Begins an attempt and returns its mode.</summary>
    BaseEventController BeginAttempt()
    {
        Tap(Open().StartButton);
        WaitForBattle();
        return Attempt;
    }

    static void WaitForBattle() => WholeGame.RunUntil(() => GameController.Instance is { Tick: > 0 });

    static void KillBandits(int count)
    {
        for (int i = 0; i < count; i++)
        {
            var bandit = new Spawner.Options(CreatureType.b_naked, x: 100, z: 40, level: 0);
            Kill(GameController.Instance.RightTeam.Spawner.SpawnUnit(bandit)!);
        }
    }

    /// <summary>Closes the screen with the result, and returns the place shown.</summary>
    int LeaveResult()
    {
        var result = WaitFor<WeeklyBattleMenu>();
        WholeGame.RunUntil(() => result.ButtonOk.IsActiveInScene);

        int place = result.Object.GetInChildren<LeaderboardRow>().Single().Place;

        // a button that has just appeared ignores presses for half a second
        Seconds(0.5f);
        Tap(result.ButtonOk);
        WholeGame.RunUntil(() => MapController.Instance.Exists());
        WaitFor<WeeklyEventMenu>();

        return place;
    }

    [Fact]
    public void Without_a_ticket_the_start_button_leads_to_the_shop()
    {
        UnlockEvents();
        var menu = Open();
        Wallet.RemoveCurrency(InGameCurrencies.Tickets, Tickets);
        Tap(menu.StartButton);
        Tap(WaitFor<PutItemMenu>(), Localize("gui.menu.putitem.openShop"));
        Assert.True(WaitFor<ShopMenu>().GetSection(ShopMenuSection.SectionType.Tickets).IsActiveInScene);
    }

    [Fact]
    public void A_score_survives_a_restart_and_its_place_slips_overnight()
    {
        UnlockEvents();

        var attempt = BeginAttempt();
        KillBandits(40);
        Assert.Equal(40, attempt.ScoreInCurrentBattle);
        attempt.DestroyOwnBase();

        int shownPlace = LeaveResult();
        int? place = Events.ServerState!.UserPositionInTop;
        Assert.True(place > 0);
        Assert.Equal(place, shownPlace);

        KillAndStart();
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(1));
        Open();
        Assert.Equal(40, Events.PersonalScore!.Score);
        Assert.True(Events.ServerState.UserPositionInTop > place);
    }

    [Fact]
    public void An_attempt_is_warned_and_ended_before_its_event_closes_and_still_counts()
    {
        UnlockEvents();
        Open();
        Press(Key.Escape);
        SkipToLastStart(seconds: 10);
        BeginAttempt();

        HashSet<string> warnings = [];
        // an attempt ends a minute before its event closes; the first warning comes five minutes earlier
        foreach (int seconds in (int[])[50, 240, 45])
        {
            ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromSeconds(seconds));

            // waits for a warning with a new text
            WholeGame.RunUntil(() => Scene.Roots.SelectMany(it => it.GetInChildren<WarningMessage>())
                .Any(it => it.IsActiveInScene && warnings.Add(it.Message.Text)));
        }

        Assert.Equal(["5m", "1m", "10s"], warnings.Select(it => it.Split(" in ")[^1]));
        LeaveResult();
        Assert.Contains(Menus.CurrentMenu!.Object.GetInChildren<LeaderboardRow>(), row => row.ShownEntry.IsMe);
    }

    /// <param name="seconds">seconds left to begin an attempt</param>
    static void SkipToLastStart(int seconds)
    {
        var remaining = TimeUtils.ConvertToDateTime(Events.ActiveEvent!.Inactive) - ConfigAndDateLoader.BestKnownDate;
        ConfigAndDateLoader.Instance.SkipAhead(remaining - Events.Config.DenyStartByMenu - TimeSpan.FromSeconds(seconds));
        Seconds(2);
    }

    [Fact]
    public void The_start_button_turns_grey_when_it_is_too_late_for_an_attempt()
    {
        UnlockEvents();

        var menu = Open();
        SkipToLastStart(seconds: 5);
        Assert.False(menu.StartButton.IsGray);
        Seconds(5);
        Assert.True(menu.StartButton.IsGray);

        int tickets = Tickets;
        Tap(menu.StartButton);
        Seconds(2);
        Assert.Equal((tickets, menu), (Tickets, Menus.CurrentMenu));
    }

    [Fact]
    public void A_failing_service_costs_the_player_nothing_and_each_prize_is_given_once()
    {
        UnlockEvents();

        // the command that the service doesn't answer
        string failingCommand = "";

        void RegisterFailingService() => ServiceHosts.Register(WECommunication.Host, request =>
            failingCommand == (string?)ServiceJson.ReadObject(request.Body)["cmd"]
                ? RawResponse.NoResponse("down") : RivalServices.WeeklyEvents.Handle(request));

        RegisterFailingService();

        var menu = Open();
        int tickets = Tickets, boxes = Boxes;
        failingCommand = "start";
        Tap(menu.StartButton);
        AnswerAlert();
        Assert.Equal((tickets, menu), (Tickets, Menus.CurrentMenu));

        failingCommand = "post";
        Tap(menu.StartButton);
        WaitForBattle();

        int neededScore = Events.Config.GetScoreForSimpleLootBox(Events.ActiveEventType)!.Value;
        KillBandits(neededScore);
        Attempt.DestroyOwnBase();

        // the screen sends the score again and again, and can't be left before an answer
        var result = WaitFor<WeeklyBattleMenu>();
        Seconds(8);
        Assert.False(result.ButtonOk.IsActiveInScene);
        KillAndStart();

        // the start has registered the real service
        RegisterFailingService();
        Assert.Equal((tickets - 1, boxes + 1, neededScore), (Tickets, Boxes, Events.PersonalScore!.Score));

        failingCommand = "";
        BeginAttempt().DestroyOwnBase();
        LeaveResult();
        Press(Key.Escape);
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(30));
        Seconds(3);
        failingCommand = "reward";
        Tap(MapController.Instance.Buttons.EventButton);
        AnswerAlert();
        Assert.True(Events.CanClaimRewardByTop);
        failingCommand = "";
        Open();
        WaitFor<WeeklyEventRewardMenu>();
        KillAndStart();
        Open();
        WaitFor<WeeklyEventRewardMenu>().OnBackKeyPressed();
        Seconds(1);

        int prize = Wallet.Prem + Boxes;
        KillAndStart();
        Assert.Equal((false, prize), (Events.CanClaimRewardByTop, Wallet.Prem + Boxes));
    }

    [Fact]
    public void The_random_items_of_a_prize_fly_to_the_team()
    {
        var prizes = Events.EventRewardsByTop;
        prizes.ClearLoadedItems();
        prizes.LoadItems(ConfigValues.Read(
            """{ "weeklyEventReward_1": { "Range": "1-1", "Reward": "RandomItems 2", "RewardHalloween": "RandomItems 2" } }"""u8,
            new ConfigReport()));
        prizes.PostLoadItems();

        // raised when the items have landed
        bool isItemAdded = false;
        ItemStorage.Instance.ItemAdded += () => isItemAdded = true;
        Menus.Present<WeeklyEventRewardMenu>(menu => menu.Init(position: 1, serverScore: 1, playersCount: 1, neighbours: null));
        WaitFor<WeeklyEventRewardMenu>().OnBackKeyPressed();
        Seconds(3);
        Assert.True(isItemAdded);
    }

    [Fact]
    public void A_refused_score_has_no_place_until_the_player_sends_it_again()
    {
        UnlockEvents();

        bool isRefused = true;
        ServiceHosts.Register(WECommunication.Host, request =>
            isRefused && (string?)ServiceJson.ReadObject(request.Body)["cmd"] == "post"
                ? new RawResponse(400, []) : RivalServices.WeeklyEvents.Handle(request));

        var attempt = BeginAttempt();
        KillBandits(Events.Config.GetScoreForSimpleLootBox(Events.ActiveEventType)!.Value);
        attempt.DestroyOwnBase();
        AnswerAlert();

        var result = WaitFor<WeeklyBattleMenu>();
        WholeGame.RunUntil(() => result.ButtonResend.IsActiveInScene);
        Assert.True(result.ButtonOk.IsActiveInScene);

        var row = result.Object.GetInChildren<LeaderboardRow>().Single();
        Assert.True(row.Place < 0);
        Seconds(0.5f);
        isRefused = false;
        Tap(result.ButtonResend);
        WholeGame.RunUntil(() => result.ButtonOk.IsActiveInScene && !result.ButtonResend.IsActiveInScene);

        // a score too low for the top list has no place
        Assert.Equal(Events.ServerState!.UserPositionInTop > 0, row.Place > 0);
        LeaveResult();
    }

    static int Boxes => Enum.GetValues<Shop.Box>().Sum(Shop.Instance.GetUnopenedAssistantPacksCount);

    /// <summary>Waits for an alert and closes it.</summary>
    void AnswerAlert()
    {
        int lineCount = Lines.Count;
        WholeGame.RunUntil(() => Lines.Skip(lineCount).Any(line => line.StartsWith("NativeAlert.Show")));
        Seconds(0.5f);
        Press(Key.Enter);
        Seconds(1);
    }
}
