using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.Leaderboards;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor.Tests;

/// <summary>How the game handles answers of the events service, which each test makes up.</summary>
public sealed class EventClientTests : OnMapTest
{
    const int Day = 24 * 3600;

    readonly List<JsonObject> requests = [];
    readonly int start;
    RawResponse answer = RawResponse.NoResponse("");

    static WeeklyEventManager Manager => WeeklyEventManager.Instance;
    static WECommunicationEvents Outcomes => Manager.CommunicationEvents;

    public EventClientTests()
    {
        ServiceHosts.Register(WECommunication.Host, request =>
        {
            requests.Add(ServiceJson.ReadObject(request.Body));
            return answer;
        });

        // the current event has just begun
        start = WeeklyEventManager.Now - 10;
        Give(WeeklyEventManager.FeatureKey);
        Manager.SeasonalEventPresentationShowed = true;
        WholeGame.RunUntil(() => LeaderboardService.Instance.IsAuthenticated);
    }

    /// <summary>Returns an event that lasts a day, and can't be played in its last hour.</summary>
    string CreateEventJson(int id, int daysFromStart, string type)
    {
        int begin = start + daysFromStart * Day;
        int end = begin + Day;
        return $$"""{"ID":{{id}},"Start":{{begin}},"Inactive":{{end - 3600}},"End":{{end}},"EventType":"{{type}}"}""";
    }

    /// <summary>Sends a command, and answers with an object that has these members.</summary>
    void Ask(string members, Action command)
    {
        answer = RawResponse.Ok("{" + members + "}");
        bool isAnswered = false;
        Outcomes.StopWaitingIndicator += () => isAnswered = true;
        command();
        WholeGame.RunUntil(() => isAnswered);
    }

    /// <summary>Lets the game request the events: 51 has this type and has just begun; 52 comes next, with an unknown type.</summary>
    /// <param name="more">further members of the answer</param>
    void Announce(string type, string more = "")
    {
        string current = CreateEventJson(51, daysFromStart: 0, type);
        string next = CreateEventJson(52, daysFromStart: 1, "Unheard");
        Ask($"\"Current\":{current},\"Next\":{next}{more}",
            () => Manager.Communication.RequestState(isLightRequest: false, isUserActionRequest: true));
    }

    static void Skip(int seconds) => ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromSeconds(seconds));

    [Fact]
    public void A_prize_whose_unit_is_owned_already_pays_coins_instead()
    {
        Assert.Equal([CreatureType.h_turbogirl], Prize().Units);
        int coins = Prize().Currencies[InGameCurrencies.Coins];
        Give("unit h_turbogirl");
        Assert.Empty(Prize().Units);
        Assert.Equal(coins + UnitsManager.GetTraits(CreatureType.h_turbogirl).DuplicateCoins, Prize().Currencies[InGameCurrencies.Coins]);

        static QuestReward Prize() => Manager.EventRewardsByTop.GetReward(place: 5, EventTypes.Halloween)!;
    }

    [Fact]
    public void The_next_event_begins_by_itself_and_a_light_answer_keeps_the_top_list()
    {
        Announce("WallMart", ""","Top":[{"score":7,"nick":"Ann","deck":[3]}],"UserPositionInTop":2""");
        Assert.Equal((EventTypes.WallMart, EventTypes.None), (Manager.ActiveEventType, Manager.NextEvent!.EventType));
        Manager.SetServerState(Manager.ServerState! with { Top = null, UserPositionInTop = null }, isLightRequest: true);
        Assert.Equal(("Ann", 2), (Assert.Single(Manager.ServerState.Top!)!.Nick, Manager.ServerState.UserPositionInTop));

        // half an hour before its end, the event is still the current one, but closed for play
        Skip(Day - 1800);
        Assert.Equal((51, null, WETimerState.TimerStates.NextEvent), (Manager.CurrentEvent!.ID, Manager.ActiveEvent, Manager.Timer.State));

        // the clock turns out to have been an hour ahead
        Skip(-3600);
        Assert.Equal(51, Manager.ActiveEvent?.ID);
        Skip(7200);
        Assert.Equal((52, null), (Manager.ActiveEvent!.ID, Manager.NextEvent));
    }

    /// <param name="days">the days that the machine was asleep; negative if its clock was ahead and has been corrected</param>
    [Theory]
    [InlineData(5)]
    [InlineData(-5)]
    public void If_the_date_jumps_out_of_all_announced_events_the_game_asks_for_new_ones(int days)
    {
        Announce("WallMart");
        answer = RawResponse.Ok($$"""{"Current":{{CreateEventJson(53, days, "WallMart")}}}""");
        Skip(days * Day);
        WholeGame.RunUntil(() => Manager.ActiveEvent?.ID == 53);
    }

    [Fact]
    public void A_new_event_marks_the_tickets_in_the_shop_and_a_restart_does_not()
    {
        var getTicketsIndicator = () => NewIndicatorsManager.Instance.Get(NewIndicatorsManager.KeyTickets);
        Announce("WallMart");
        Assert.True(getTicketsIndicator().IsActive);
        getTicketsIndicator().ChangeState(newState: false, raiseEvent: true);
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();
        Assert.Equal((51, false), (Manager.ActiveEvent!.ID, getTicketsIndicator().IsActive));
        Skip(Day);
        Assert.Equal((52, true), (Manager.ActiveEvent.ID, getTicketsIndicator().IsActive));
    }

    [Fact]
    public void An_incomplete_top_list_is_refused_and_changes_nothing()
    {
        bool hasFailed = false;
        Outcomes.RequestStateFail += () => hasFailed = true;

        var before = Manager.ServerState;
        Announce("WallMart", ""","Top":[{"score":7}]""");
        Assert.Equal((true, before), (hasFailed, Manager.ServerState));
    }

    [Fact]
    public void A_missing_player_leaves_his_place_in_the_top_list_empty()
    {
        const string player = """{"score":7,"nick":"Ann","deck":[3]}""";
        Announce("WallMart", $",\"Top\":[{player},null,{player},null,{player}]");
        var menu = Menus.Present<WeeklyEventMenu>(it => it.RefreshMenu())!;
        Assert.Equal([1, 3, 5], menu.Object.GetInChildren<LeaderboardRow>().Select(row => row.Place));
    }

    [Fact]
    public void The_log_hides_the_secrets_of_a_failure()
    {
        Announce("Xmas");
        answer = RawResponse.Ok("""{"token":"abc"}""") with { Code = 500 };
        Manager.Communication.ReceiveXmasDeck(wave: 1);
        WholeGame.RunUntil(() => Lines.Exists(line => line.StartsWith("ReceiveXmasDeck fail")));
        Assert.DoesNotContain(Lines, line => line.Contains("abc"));
    }

    [Fact]
    public void An_attempt_is_posted_with_its_token_brings_the_box_once_and_leaves_a_claim_that_survives_a_restart()
    {
        Announce("WallMart");
        Ask("\"token\":\"abc\",\"attempt\":4", Manager.Communication.RequestStart);
        Assert.NotNull(requests[^1]["auth"]!["sig"]);

        // keeps the map from loading the battle
        MapLoader.Instance.Enabled = false;
        Manager.LoadGameByEventType(EventTypes.WallMart);

        int threshold = Manager.Config.GetScoreForSimpleLootBox(EventTypes.WallMart)!.Value;
        // the box comes when the total score reaches its threshold
        Assert.Equal([0, 1, 1], [BoxesAfter(threshold - 1), BoxesAfter(1), BoxesAfter(100)]);
        Ask("", () => Manager.Communication.SendResults(100));

        var post = requests[^1];
        Assert.Equal(("abc", 4, 100, 51),
            ((string?)post["auth"]!["token"], (int)post["data"]!["seq"]!, (int)post["data"]!["score"]!, (int)post["data"]!["eventId"]!));
        Assert.NotNull(Manager.TryClaimWelcomeReward(animate: false));
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();
        Assert.Equal((threshold + 100, threshold - 1), (Manager.PersonalScore!.Score, Manager.RunScore!.BestScore));
        Assert.Equal((51, false), (Manager.ActiveEvent!.ID, Manager.IsRequireNotification));

        // once the event is closed for play, its prize can be claimed
        Skip(Day - 1800);
        WholeGame.RunUntil(() => Manager.CanClaimRewardByTop);

        static int BoxesAfter(int score)
        {
            Manager.GivePersonalReward(score);
            return Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.Shop_Box1);
        }
    }

    [Fact]
    public void The_best_run_of_an_older_save_is_kept()
    {
        Announce("WallMart");
        // keeps the map from loading the battle
        MapLoader.Instance.Enabled = false;
        // event, type, total score, best run
        Manager.PersonalScore = ScoreData.Parse("51,WallMart,300,200");
        Manager.LoadGameByEventType(EventTypes.WallMart);
        Assert.Equal(200, Manager.BestRunBeforeBattle);
    }

    [Fact]
    public void Pumpkins_are_paid_up_to_the_daily_limit_in_all_attempts_together()
    {
        Announce("Halloween");
        // keeps the map from loading the battle
        MapLoader.Instance.Enabled = false;
        int limit = Manager.PumpkinsLeft;

        for (int attempt = 0; attempt < 2; attempt++)
        {
            Manager.LoadGameByEventType(EventTypes.Halloween);
            using var counter = new HalloweenEventCounter();
            for (int i = 1; i < limit; i++)
                counter.AddPumpkin();
        }

        Assert.Equal(limit, Wallet.CurrencyAmount(InGameCurrencies.Pumpkin));
    }

    [Fact]
    public void Gifts_are_paid_and_count_for_the_daily_limit()
    {
        Announce("Xmas");
        // keeps the map from loading the battle
        MapLoader.Instance.Enabled = false;
        int limit = Manager.XmasGiftsLeft;
        Manager.LoadGameByEventType(EventTypes.Xmas);
        new XmasEventCounter().AddGifts(3);
        Assert.Equal((3, limit - 3), (Wallet.CurrencyAmount(InGameCurrencies.XmasGifts), Manager.XmasGiftsLeft));
    }

    [Fact]
    public void The_seasonal_currency_is_kept_until_two_days_after_the_season()
    {
        Announce("Halloween");
        Give("Pumpkin 37");

        // the clock is a month behind for a while, and so are the dates that the service sends
        var season = Manager.ActiveEvent!;
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart();
        Skip(-30 * Day);
        season = season with { Start = 0, Inactive = season.Inactive - 30 * Day, End = season.End - 30 * Day };
        Manager.SetServerState(new EventServerState { Current = season }, isLightRequest: false);
        Skip(30 * Day);

        // the event closes after 23 hours, and its goods are sold for two more days
        Assert.Equal(37, PumpkinsAfter(2 * Day));
        FreshStart.Load([Manager], FreshStart.CaptureProfile());
        Assert.Equal(37, PumpkinsAfter(0));

        // the clock is a month behind for a while
        SaveGameService.Instance.SaveUserData("test");
        KillAndStart(hoursAhead: 48);
        Skip(-30 * Day);
        Assert.Equal(37, PumpkinsAfter(30 * Day));
        Assert.Equal(0, PumpkinsAfter(Day));
        Assert.False(Manager.IsSeasonalEventTime);

        static int PumpkinsAfter(int seconds)
        {
            Skip(seconds);
            Manager.RemoveObsoleteSeasonEventCurrency();
            return Wallet.CurrencyAmount(InGameCurrencies.Pumpkin);
        }
    }

    [Fact]
    public void A_clock_that_is_ahead_at_the_start_doesnt_cost_the_seasonal_currency()
    {
        Announce("Halloween");
        Give("Pumpkin 37");
        SaveGameService.Instance.SaveUserData("test");

        WholeGame.Start(prepare: () =>
        {
            SettingsFile.Set("time.ask", "yes");
            // no time server answers here
            SettingsFile.Set("time.server", "127.0.0.1");
            SettingsFile.Set("time.port", "9");
            Clock.SetUtcNow(Clock.UtcNow.AddDays(30));
        });
        WholeGame.RunUntil(() => WholeGame.IsMapIdle);
        Assert.Equal(37, Wallet.CurrencyAmount(InGameCurrencies.Pumpkin));
    }

    [Fact]
    public void A_saved_score_can_give_its_event_type_as_a_number_and_is_refused_without_one()
    {
        Assert.Equal("52,Xmas,340,410", $"{ScoreData.Parse("52,4,340,410,extra")}");
        Assert.Null(ScoreData.Parse("52,None,340,410"));
        TakeErrorLines("WE.ScoreData Failed to parse EventIdentification tokens[1]");
    }
}
