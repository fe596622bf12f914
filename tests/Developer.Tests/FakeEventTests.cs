using Skelmoor.Debugging;

namespace Skelmoor.Tests;

public sealed class FakeEventTests : DeveloperTest
{
    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    static void Begin(EventTypes type)
    {
        if (!Settings.Instance.LocalSave.WeeklyEventFakeCommunication)
            Press("Events", "Fake service");

        WeeklyEventDebugMenu.ExecuteCommand("EventInfo Type " + type);
        WholeGame.RunUntil(() => Events.ActiveEvent?.EventType == type);
        Events.LoadGameByEventType(type);
        WaitForBattle();
    }

    static void WaitForResult() =>
        WholeGame.RunUntil(() => MenuManager.Instance.CurrentMenu is WeeklyBattleMenu { ButtonOk.Object.Active: true });

    public static TheoryData<EventTypes> All => [.. EventKind.All.Select(it => it.Type)];

    [Theory]
    [MemberData(nameof(All))]
    public void Any_event_can_be_played(EventTypes type)
    {
        Begin(type);
        Assert.Equal($"{type}", $"{GameController.Settings.Mode}");
        PressAll();
        Press(BattlePanel.Rows, "Lose");
        WaitForResult();
    }

    [Fact]
    public void A_score_that_could_not_be_sent_is_sent_again()
    {
        Begin(EventTypes.WallMart);
        WeeklyEventDebugMenu.ExecuteCommand("Fail Post");

        int failCount = 0;
        Events.CommunicationEvents.SendResultsFail += _ => failCount++;
        Press(BattlePanel.Rows, "Lose");
        WholeGame.RunUntil(() => failCount == 2);
        WeeklyEventDebugMenu.ExecuteCommand("Fail None");

        // the result waits for the score to be accepted
        WaitForResult();
    }

    /// <summary>A valid error consists of the request that should fail, a status code and a message.</summary>
    [Theory]
    [InlineData("changeTimeOffset 500", "tokens.Length < 3")]
    [InlineData("changeTimeOffset five hundred words", "failed to parse errorCode")]
    public void A_malformed_fake_error_is_reported_to_the_developer(string fakeError, string reason)
    {
        Settings.Instance.LocalSave.WeeklyEventFakeError = fakeError;
        Events.Communication.RequestChangeTimeOffset(0);
        Assert.Contains(Lines, line => line.Contains(reason));
    }

    [Fact]
    public void Typed_commands_change_the_score_and_the_dates_of_the_event()
    {
        Press("Events", "Fake service");
        WholeGame.RunUntil(() => Events.ActiveEvent != null);
        WeeklyEventDebugMenu.ExecuteCommand("score 500");
        Assert.Equal((500, 500), (Events.PersonalScore!.Score, Events.PersonalScore.BestScore));
        WeeklyEventDebugMenu.ExecuteCommand("Score -5");
        Assert.Equal((-5, 0), (Events.PersonalScore.Score, Events.PersonalScore.BestScore));

        // the season ends two days after the last play
        WeeklyEventDebugMenu.ExecuteCommand("End 0");
        Assert.Equal(WeeklyEventManager.Now - 2 * 24 * 3600, Events.SeasonalEventPlayTimeEnd, 2.0);

        int start = WECommunicationFake.State!.Current!.Start;

        // hours from now
        WeeklyEventDebugMenu.ExecuteCommand("EventInfo Start -1.5");
        Assert.Equal(WeeklyEventManager.Now - 1.5 * 3600, WECommunicationFake.State.Current.Start, 2.0);

        // an unknown command clears the event's data; commands are case-sensitive
        WeeklyEventDebugMenu.ExecuteCommand("eventinfo Start 1");
        Assert.Null(Events.PersonalScore);
        WeeklyEventDebugMenu.ExecuteCommand("EventInfo start 1");
        Assert.Equal(WeeklyEventManager.Now - 1.5 * 3600, WECommunicationFake.State.Current.Start, 2.0);
        Assert.NotEqual(start, WECommunicationFake.State.Current.Start);
    }

    [Fact]
    public void The_players_own_deck_is_as_strong_a_rival_as_he_is()
    {
        Settings.Instance.LocalSave.WeeklyEventFakeDeckByPVP = true;
        var unit = PVPManager.Instance.ActiveDeck[0].CreatureType;
        UnitUpgradeManager.Instance.DebugUpgrade(unit, targetLevel: 1, itemsBonus: 2);

        Begin(EventTypes.Xmas);
        Events.Communication.ReceiveXmasDeck(wave: 0);
        WholeGame.RunUntil(() => Events.LastReceivedXMasDeck != null);
        var rival = Events.LastReceivedXMasDeck!.Deck[0];
        Assert.Equal((unit, 1, 2), (rival.CreatureType, rival.UnitLevel, rival.HealthBonus));
    }
}
