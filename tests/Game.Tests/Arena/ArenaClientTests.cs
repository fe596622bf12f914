using System.Text.Json.Nodes;
using Skelmoor.Debugging;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.ServerUnitsSerializer;

namespace Skelmoor.Tests;

/// <summary>How the game handles the arena's answers, which each test makes up.</summary>
public sealed class ArenaClientTests : SaveTest
{
    /// <summary>Statuses as the arena sends them.</summary>
    const int NotPromoted = 2, PromotedInstantly = 3;

    readonly List<JsonObject> requests = [];
    RawResponse answer = RawResponse.NoResponse("");

    static PVPManager Arena => PVPManager.Instance;

    public ArenaClientTests()
    {
        FreshStart.Reset();
        Launch.InitManagers();
        FreshStart.LoadConfig();
        FreshStart.LoadPlayer();

        ServiceHosts.Register(PVPServer.Host, request =>
        {
            requests.Add(ServiceJson.ReadObject(request.Body));
            return answer;
        });

        Arena.PVPStudied = true;
    }

    /// <summary>Returns the member "Room" of an answer. The names in each list are separated by spaces.</summary>
    static string CreateRoomJson(string members, string lostTo = "", string beatenIds = "")
    {
        string[] ids = members.Split(' ');
        var room =
            new Room { Ends = 2_000_000_000, League = 2, UserIds = [.. ids], Nicks = [.. ids], Medals = [.. ids.Select(_ => 0)] };
        room.CurUserLostTo = room.GetIndices(lostTo.Split(' '));
        room.CurUserMedals = room.GetIndices(beatenIds.Split(' '));
        return $"\"Room\": {room.ToJson()}";
    }

    /// <summary>Sets the arena's next answers to this room and status.</summary>
    void AnswerWith(string room, int status) => AnswerWith($"{room}, \"Status\": {status}");

    /// <summary>Sets the arena's next answers to an object with these members.</summary>
    void AnswerWith(string members) => answer = RawResponse.Ok("{" + members + "}");

    static PVPBattleSettings Series => new(PVPBattleSettings.BattleMode.Room, [], [], instaPromoteWins: 11, currentLeague: 1);

    static void WaitForAnswer() => Frames(3);

    /// <summary>
    /// Sets the password, as if the arena had sent it. Without one, the game has to ask for the status before it can report a fight.
    /// </summary>
    static void SetPassword(string password) => PVPServerPasswordHandler.Instance.Password = password;

    /// <summary>Asks the arena for its status, as the screen does, and returns the client's result.</summary>
    static (Room? Room, int Status) GetStatus(bool force = true)
    {
        (Room?, int)? result = null;
        Arena.GetStatus(force, (room, _, status, _) => result = (room, status));
        WholeGame.RunUntil(() => result != null);
        return result!.Value;
    }

    [Fact]
    public void The_paint_of_the_highest_league_is_won_once()
    {
        static QuestReward Prize() => PVPRewards.Instance.GetReward(PVPRewards.RewardType.CoolReward, PVPManager.TotalLeaguesCount);

        var first = Prize();
        Assert.Single(first.Paints);
        first.Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        Assert.Equal((0, first.Packs.Values.Sum()), (Prize().TotalPaints, Prize().Packs.Values.Sum()));
    }

    [Fact]
    public void Skins_and_special_powers_of_skipped_units_are_skipped_too()
    {
        // type, level, bonuses of health, attack and luck, and one of 16 cells
        byte[] numbers =
        [
            200, 1, 1, 1, 1, 0, // unknown type
            2, 3, 4, 5, 6, 5,
            3, 0, 0, 0, 0, 5, // taken cell
            4, 0, 0, 0, 0, 16, // missing cell
            5, 0, 0, 0, 0, 7,
            9, // incomplete
        ];
        var deck =
            Deserialize(numbers, ServerUnitsSerializerOptions.WithUpgradeRates, skins: [7, 1], specialPowers: 0b10,
                IsValidCreatureTypeXmas, validatePos: true);
        var first = new ServerUnit((CreatureType)2, Position: 5, SkinId: 1)
        {
            UnitLevel = 3,
            HealthBonus = 4,
            AttackBonus = 5,
            LuckBonus = 6,
            HasSpecialPower = true
        };
        Assert.Equal([first, new ServerUnit((CreatureType)5, Position: 7, SkinId: 0)], deck);
    }

    [Fact]
    public void Arrivals_departures_and_wins_are_shown_once_and_a_fresh_room_is_not_requested_again()
    {
        AnswerWith(CreateRoomJson("me a b", lostTo: "a") + ", \"Pass\": \"one\"");
        GetStatus();
        AnswerWith(CreateRoomJson("c me a", lostTo: "a c"));

        var room = GetStatus().Room!;
        // member c, with the index 0, is new and has beaten the player; b was promoted
        Assert.Equal(("0", "0", "b"), (string.Concat(room.NewUsers), string.Concat(room.DogTagsFromMe), room.PromotedUsers.Single().Nick));

        Assert.Empty(GetStatus(force: false).Room!.NewUsers);
        Assert.Equal([null, "one"], requests.Select(body => (string?)body["Auth"]!["Pass"]));
    }

    [Fact]
    public void The_password_of_another_player_is_not_used()
    {
        JsonObject save = new() { ["PVPServerPasswordHandler.password"] = "one", ["PVPServerPasswordHandler.userId"] = "other" };
        PVPServerPasswordHandler.Instance.OnLoad(SaveGameJsonLoader.FromServerJsonObject(save), SaveGameLoaders.Default);

        GetStatus();
        Assert.Null(requests.Single()["Auth"]!["Pass"]);
    }

    [Fact]
    public void A_room_is_requested_again_once_its_period_has_ended()
    {
        AnswerWith(CreateRoomJson("me a"));

        // long ago
        GetStatus().Room!.Ends = 1;
        GetStatus(force: false);
        Assert.Equal(2, requests.Count);
    }

    [Fact]
    public void A_room_may_last_longer_than_those_of_the_simulated_arena()
    {
        AnswerWith(CreateRoomJson("me a"));

        var end = TimeUtils.ConvertToDateTime(GetStatus().Room!.Ends);
        PVPScheduler.Instance.OnNTPDateChanged(ConfigAndDateLoader.BestKnownDate);
        Assert.Equal(end, PVPScheduler.Instance.LeagueEndsAt);
    }

    [Fact]
    public void A_series_ends_with_the_password_it_began_with_and_its_promotion_is_reported_once()
    {
        PVPBattleSettings? series = null;
        Arena.BattleRequested += it => series = it;
        SetPassword("one");

        // the first rival has a level, a paint and a part that don't exist; the second's deck is in the compact form
        AnswerWith("""
            "UserIds": ["a", "b"], "Nicks": ["A", "B"], "Decks": [[1, 99, 0, 0, 0, 3], "AQAAAAAA"], "Buses": [[250, 21, 9, 255, 9], []],
            "Skins": [[0], []], "SpecPowers": [0, 0], "Defeated": [0]
            """);

        Arena.BeginFightRoom(() => Assert.Fail("no battle"));
        WholeGame.RunUntil(() => series != null);

        var rival = series!.CurrentEnemy;
        Assert.Equal((BusManager.MaxLevel, CarPartId.Window1, true),
            (rival.Deck[0].UnitLevel, rival.EquippedParts.Single().Id, rival.AlreadyDefeated));

        SetPassword("two");
        AnswerWith(CreateRoomJson("me a b", beatenIds: "a b"), PromotedInstantly);
        Arena.SaveFightResult(series, ["b"], isCompleted: true);
        Arena.ReportFight();
        WaitForAnswer();
        Assert.Equal("one", (string?)requests[^1]["Auth"]!["Pass"]);

        var (room, status) = GetStatus(force: false);
        const int newlyBeatenIndex = 2, promotedStatus = StatusData.PromotedInstantly;
        Assert.Equal(newlyBeatenIndex, room!.DogTagsToMe.Single());
        Assert.Equal(promotedStatus, status);

        // the promotion is reported until it is paid
        Assert.Equal(promotedStatus, GetStatus(force: false).Status);
        Arena.MarkAsPaid(status, new StatusData());
        Assert.Equal(StatusData.None, GetStatus(force: false).Status);
    }

    [Fact]
    public void A_promotion_by_a_series_is_kept_through_a_restart_an_error_and_another_result()
    {
        SetPassword("one");
        AnswerWith(CreateRoomJson("me a"), PromotedInstantly);
        Arena.SaveFightResult(Series, ["a"], isCompleted: true);
        Arena.ReportFight();
        WholeGame.RunUntil(() => Arena.RoomCache != null);
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());

        answer = new RawResponse(500, []);
        Assert.Equal((null, StatusData.None), GetStatus());
        AnswerWith(CreateRoomJson("me a"), NotPromoted);
        Assert.Equal(StatusData.NotPromoted, GetStatus().Status);

        int oldLeague = 0;
        Arena.GetStatus(force: false, (_, _, statusCode, statusData) =>
            oldLeague = statusCode == StatusData.PromotedInstantly ? statusData!.OldLeague : 0);
        Assert.Equal(1, oldLeague);
    }

    /// <summary>
    /// The player may begin the next series before he has seen the first promotion, because the result of the period is shown first, and
    /// the room behind it already offers a series.
    /// </summary>
    [Fact]
    public void Both_of_two_promotions_are_paid_even_if_the_first_was_never_shown()
    {
        SetPassword("one");

        int Boxes() => Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.LegBox);

        int before = Boxes();
        for (int i = 0; i < 2; i++)
        {
            AnswerWith(CreateRoomJson("me a"), PromotedInstantly);
            Arena.SaveFightResult(Series, ["a"], isCompleted: true);
            Arena.ReportFight();
            WaitForAnswer();
        }

        Assert.Equal((before + 1, StatusData.PromotedInstantly), (Boxes(), GetStatus(force: false).Status));
    }

    [Fact]
    public void The_wins_of_an_abandoned_series_count_but_pay_nothing()
    {
        SetPassword("one");
        AnswerWith(CreateRoomJson("me a b", beatenIds: "a"));
        List<PVPEnemy> rivals = [ArenaFightTests.Rival("a", CreatureType.h_naked), ArenaFightTests.Rival("b", CreatureType.h_naked)];
        var series = new PVPBattleSettings(PVPBattleSettings.BattleMode.Room, [], rivals, instaPromoteWins: 11, currentLeague: 1);
        series.NextBattle(defeatedCurrentEnemy: true);

        GameController.Settings.SetPVP(series);
        BattleMode.Instances[GameController.Mode.PvP].Abandon();
        WaitForAnswer();
        Assert.Equal(["a"], requests.Single()["Data"]!["Defeated"]!.AsArray().Select(id => $"{id}"));
        Assert.Equal(0, MoneyManager.Instance.Coins);
    }

    /// <summary>
    /// The game is killed before the arena was notified, before its answer came, or before that was saved. The next visit pays the coins
    /// once.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(500)]
    [InlineData(200)]
    public void A_won_fight_is_paid_once_even_if_the_game_is_killed_after_it(int code)
    {
        SetPassword("one");
        Arena.SaveFightResult(Series, ["a"], isCompleted: true);
        var lastSave = FreshStart.CaptureProfile();

        answer = new RawResponse(code, []);
        if (code == 200)
            AnswerWith(CreateRoomJson("me a", beatenIds: "a"));

        Arena.ReportFight();
        WaitForAnswer();

        FreshStart.LoadPlayer(lastSave);
        SetPassword("one");
        AnswerWith(CreateRoomJson("me a", beatenIds: "a"));

        int coins = MoneyManager.Instance.Coins;
        GetStatus();

        // the result is reported again before the status
        Assert.Equal("EndFightRoom", (string?)requests[^2]["Cmd"]);

        int payment = PVPRewards.Instance.GetReward(PVPRewards.RewardType.EndBattleReward, league: 1).Currencies[InGameCurrencies.Coins];
        Assert.Equal(coins + payment, MoneyManager.Instance.Coins);
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        GetStatus();
        Assert.Equal(coins + payment, MoneyManager.Instance.Coins);
        Assert.Equal(payment * WebConfigParams.Instance.SafeMultiplier, SafeManager.Instance.Coins);
    }

    [Fact]
    public void The_arena_is_marked_until_a_fight_and_its_promotion_are_paid()
    {
        FeaturesLocker.Instance.ClaimFeature(PVPManager.FeatureKey);
        Assert.False(Arena.IsRequireNotification);
        Arena.SaveFightResult(Series, ["a"], isCompleted: true);
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        Assert.True(Arena.IsRequireNotification);

        SetPassword("one");
        AnswerWith(CreateRoomJson("me a"), PromotedInstantly);
        Arena.ReportFight();
        WaitForAnswer();
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        Assert.True(Arena.IsRequireNotification);
        Arena.MarkAsPaid(PromotedInstantly, new StatusData());
        Assert.False(Arena.IsRequireNotification);
    }

    /// <summary>The last fight is reported before the next one begins, because the arena then forgets it.</summary>
    [Fact]
    public void A_refused_password_is_replaced_before_the_next_fight()
    {
        SetPassword("one");
        Arena.BeginFightUser("a", "A", _ => { });
        WaitForAnswer();
        Arena.SaveFightResult(Series, ["a"], isCompleted: true);
        requests.Clear();

        ServiceHosts.Register(PVPServer.Host, request =>
        {
            var body = ServiceJson.ReadObject(request.Body);
            requests.Add(body);
            return (string?)body["Auth"]!["Pass"] == "one"
                ? new RawResponse(401, [])
                : RawResponse.Ok("{" + CreateRoomJson("me a") + ", \"Pass\": \"two\"}");
        });

        bool isAnswered = false;
        Arena.BeginFightUser("a", "A", _ => isAnswered = true);
        WholeGame.RunUntil(() => isAnswered);
        Assert.Equal(["EndFightRoom", "GetStatus", "EndFightRoom", "BeginFightUser"], requests.Select(it => (string?)it["Cmd"]));
    }

    [Fact]
    public void The_screen_is_told_if_a_fight_cannot_begin()
    {
        SetPassword("one");
        int failureCount = 0;
        Arena.BeginFightUser("a", "A", _ => failureCount++);
        WaitForAnswer();
        Arena.BeginFightRoom(() => failureCount++);
        WaitForAnswer();

        // without a password, the request for one fails first
        SetPassword("");
        Arena.BeginFightUser("a", "A", _ => failureCount++);
        WholeGame.RunUntil(() => failureCount == 3);
    }

    [Fact]
    public void The_room_that_comes_with_a_new_password_counts_for_the_fight()
    {
        SetPassword("");
        AnswerWith(CreateRoomJson("me a"), StatusData.None);
        bool isAnswered = false;
        Arena.BeginFightRoom(() => isAnswered = true);
        WholeGame.RunUntil(() => isAnswered);
        Assert.Equal(2, Arena.RoomCache?.League);
    }

    /// <summary>Each machine may have its own arena. A save from the other one only lists the paid results.</summary>
    [Fact]
    public void A_result_is_paid_once_even_if_another_machine_has_paid_a_later_one()
    {
        Arena.MarkAsPaid(StatusData.NotPromoted, new StatusData { Number = 5 });
        Arena.MarkAsPaid(StatusData.NotPromoted, new StatusData { Number = 7 });
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        AnswerWith(CreateRoomJson("me a") + ", \"StatusData\": {\"Number\": 5}", NotPromoted);
        Assert.Equal(StatusData.None, GetStatus().Status);
        Assert.Equal([7, 5], requests.Select(it => (int)it["Data"]!["Paid"]!));
        AnswerWith(CreateRoomJson("me a") + ", \"StatusData\": {\"Number\": 6}", NotPromoted);
        Assert.Equal(StatusData.NotPromoted, GetStatus().Status);
    }

    /// <summary>
    /// Each machine has its own arena, which returns the defence that was last sent there. That may also be the one of another journey.
    /// </summary>
    [Fact]
    public void A_defence_that_the_player_has_changed_on_another_machine_is_sent_to_this_ones_arena()
    {
        AnswerWith(CreateRoomJson("me"));
        SendDefence(position: 3);
        var thisMachine = new SaveGameJsonSaver();
        Arena.OnSave(thisMachine, SaveGameSavers.Default);

        SendDefence(position: 7);
        var profile = FreshStart.CaptureProfile();

        Arena.CleanupBeforeOnLoad();
        Arena.OnLoad(SaveGameJsonLoader.FromServerJsonObject(thisMachine.JsonObject), profile);
        requests.Clear();
        GetStatus();
        // the last number is the position
        Assert.Equal(7, (int)Assert.Single(requests)["Data"]!["Deck"]!.AsArray()[^1]!);

        void SendDefence(int position)
        {
            Arena.ActiveDeck[0] = Arena.ActiveDeck[0] with { Position = position };
            Arena.NeedSendDeck = true;
            GetStatus();
        }
    }

    [Fact]
    public void The_defence_is_sent_again_when_it_grows_or_never_arrived_and_survives_a_restart()
    {
        Assert.False(Arena.NeedSendDeck);

        // the player moves someone, but the arena refuses his password
        Arena.ActiveDeck[0] = Arena.ActiveDeck[0] with { Position = 7 };
        Arena.NeedSendDeck = true;
        answer = new RawResponse(401, []);
        Assert.Null(GetStatus().Room);
        Assert.True(Arena.NeedSendDeck);

        AnswerWith(CreateRoomJson("me"));
        GetStatus();
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        Assert.Equal((false, 7, 2), (Arena.NeedSendDeck, Arena.ActiveDeck[0].Position, Arena.LastKnownLeague));

        UnitUpgradeManager.Instance.DebugUpgrade(CreatureType.h_naked, targetLevel: 1, itemsBonus: 1);
        Assert.True(Arena.NeedSendDeck);

        GetStatus(force: false);
        Assert.False(Arena.NeedSendDeck);
        PaintManager.Instance.UnlockPaint(PaintManager.Paint.red, raiseEvent: false);
        PaintManager.Instance.Current = PaintManager.Paint.red;
        GetStatus(force: false);
        Assert.Equal((int)PaintManager.Paint.red, (int)requests[^1]["Data"]!["Bus"]![0]!);
    }
}
