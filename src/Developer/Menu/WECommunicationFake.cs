/*
 * Answers weekly-event requests inside the game. A request goes through Execute, which picks the
 * success or failure outcome, waits in a routine and then runs it. Results reach the game through
 * the manager's CommunicationEvents, and a new state or deck is written to the manager just before
 * the matching event. The set activeCommands links the running requests: it drops repeats and
 * decides when the waiting indicator may stop. The simulated events are static and shared with the
 * developer tools, while the top list belongs to one instance.
 */
using System.Text.Json.Nodes;
using Skelmoor.Skedra;
using static Skelmoor.CreatureType;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>Simulates the events service with an invented event and top list. Nothing is saved.</summary>
public sealed class WECommunicationFake(WeeklyEventManager manager) : IWeeklyEventCommunication
{
    /// <summary>
    /// None is the default of CommandToFail. No request passes it to Execute, so nothing fails
    /// until another value is set.
    /// </summary>
    public enum CommandTypes { None, Reward, Start, Post, State, SendXmasDeck, ReceiveXmasDeck }

    const string CurrentPlayerName = "PLAYER";
    const float DebugCommandDuration = 0.2f;
    const int SecondsPerHour = 3600, FirstId = 22000, UserCount = 42424242;

    /// <summary>
    /// GetItems draws with repetition, so a deck of 3 to 6 units may hold a type twice. With the
    /// rank in front and two numbers per unit, its array has 7 to 13 entries.
    /// </summary>
    static readonly CreatureType[] topListUnits = [h_naked, item_turret, h_specops, h_saw, item_barrel, h_grenader];
    static readonly CreatureType[] xmasUnits =
        [h_naked, h_heavyGuard, h_medic, h_grenader, h_carol, h_flamethrower, h_soldierCap, h_glenn, h_queen];

    readonly HashSet<CommandTypes> activeCommands = [];
    /// <summary>
    /// Holds one entry more than the visible places: the player and TopListPositionsAmount others.
    /// It must stay sorted by score, because the player's place is his index + 1.
    /// </summary>
    TopListPlayer[] fakeTop = CreateTop();

    /// <summary>The command that should fail.</summary>
    public static CommandTypes CommandToFail { get; set; }

    /// <summary>The simulated events; null until they are requested. Developers can replace them.</summary>
    public static EventServerState? State { get; set; }

    public string CurrentAttemptNickname => "ME";

    WECommunicationEvents Events => manager.CommunicationEvents;
    WeeklyEventCommunicationHelper Helper => manager.CommuncationHelper;

    /// <summary>The player's place in the list, from 1; 0 if he is below the visible places.</summary>
    int InTopPosForClient
    {
        get
        {
            int index = Array.FindIndex(fakeTop, it => it.Nick == CurrentPlayerName);
            return index < WeeklyEventManager.TopListPositionsAmount ? index + 1 : 0;
        }
    }

    static TopListPlayer[] CreateTop()
    {
        // The player starts with 0 points and the others have at least 1, so he begins last, just
        // below the visible places.
        var player = new TopListPlayer(0, CurrentPlayerName, GenerateDeck());
        var others = Enumerable.Range(1, WeeklyEventManager.TopListPositionsAmount)
            .Select(i => new TopListPlayer(GetRandom(1, 999), "FakePlayer_" + i, GenerateDeck()));
        return SortTop(others.Prepend(player));
    }

    /// <summary>
    /// Next excludes its upper bound, so 1 is added to make max a possible result.
    /// </summary>
    static int GetRandom(int min, int max) => Random.Shared.Next(min, max + 1);

    static TopListPlayer[] SortTop(IEnumerable<TopListPlayer> players) => [.. players.OrderByDescending(it => it.Score)];

    /// <summary>Returns a player's rank, followed by the type and level of each of his units.</summary>
    static int[] GenerateDeck() =>
    [
        GetRandom(1, WebConfigParams.Instance.MaxPlayerRank),
        .. Random.Shared.GetItems(topListUnits, GetRandom(3, 6))
            .SelectMany(unit => (int[])[(int)unit, GetRandom(0, BusManager.MaxLevel)]),
    ];

    /// <summary>Creates another player's deck, and stores it as the last one received.</summary>
    WEXmasDeck ReplaceXmasDeck(int wave)
    {
        int rank = GetRandom(0, 20);
        // Select passes each type's index as the second argument of GenerateUnit, so the five
        // invented units get cells 0 to 4.
        List<ServerUnit> units = Settings.Instance.LocalSave.WeeklyEventFakeDeckByPVP
            ? CopyArenaDeck()
            : [.. xmasUnits.Shuffle().Take(5).Select(GenerateUnit)];
        var deck = new WEXmasDeck("FakeNick", rank, units, wave);
        manager.LastReceivedXMasDeck = deck;
        return deck;
    }

    /// <summary>Returns the player's arena deck as other players receive it: with its levels and special powers.</summary>
    static List<ServerUnit> CopyArenaDeck()
    {
        var data = new JsonObject();
        ServerUnitsSerializer.SerializeServerUnitsCurrentPlayer(data, PVPManager.Instance.ActiveDeck);
        return ServerUnitsSerializer.Deserialize(
            ServerUnitsSerializer.ToBytes(data["Deck"])!, ServerUnitsSerializer.ServerUnitsSerializerOptions.WithUpgradeRates,
            ServerUnitsSerializer.ToBytes(data["Skins"]), (uint)data["SpecPowers"]!);
    }

    static ServerUnit GenerateUnit(CreatureType type, int cell)
    {
        int skin = UnitSkinsManager.GetAvailableSkins(type).GetRandomElement();
        int level = GetRandom(0, BusManager.MaxLevel);

        // Drawn separately for each of the three bonuses. Level 10 gives 10 to 30, level 0 gives
        // 0.
        int Bonus() => GetRandom(level, 3 * level);

        return new ServerUnit(type, cell, skin)
        {
            UnitLevel = level,
            HealthBonus = Bonus(),
            AttackBonus = Bonus(),
            LuckBonus = Bonus(),
        };
    }

    /// <summary>Returns the simulated events, and creates them if necessary.</summary>
    public static EventServerState ValidateState() => State ??= CreateState(WeeklyEventManager.Now);

    static EventServerState CreateState(int now)
    {
        // The current event began an hour ago, turns inactive in 30 minutes and ends at now +
        // 16200, when the next one starts. Later calls don't move these times.
        int inactive = now + SecondsPerHour / 2;
        var current = new EventInfo(
            FirstId, Start: now - SecondsPerHour, inactive, End: inactive + 4 * SecondsPerHour, Day: 1, MaxDay: 14, EventTypes.Xmas);
        var next = new EventInfo(
            FirstId + 1, current.End, current.End + 2 * SecondsPerHour, current.End + 6 * SecondsPerHour, EventType: EventTypes.Xmas);
        return new() { Current = current, Next = next };
    }

    /// <summary>Returns an action that shows an error message and then raises the event of a failure.</summary>
    static Action WithAlert(Action raise) => () =>
    {
        WeeklyEventManager.ShowErrorNativeAlert(500, isUserActionRequest: true, "Fake fail");
        raise();
    };

    public void RequestState(bool isLightRequest, bool isUserActionRequest)
    {
        // Decided when the request is made, while the answer is put together after the delay.
        // Changes made to the state object in between are therefore included.
        bool isLight = isLightRequest || Helper.IsOnlyLightRequestAvailable;
        var state = ValidateState();
        Execute(CommandTypes.State, () =>
        {
            // a copy, because the manager adds to it
            var answer = isLight
                ? state with { }
                : state with { Top = fakeTop, UsersCount = UserCount, UserPositionInTop = InTopPosForClient };
            manager.SetServerState(answer, isLight);
            Events.RaiseRequestStateSucess();
        }, WithAlert(Events.RaiseRequestStateFail));
    }

    public void RequestRewardByTop() => Execute(
        CommandTypes.Reward,
        () => Events.RaiseRewardByTopSuccess(giveReward: true, InTopPosForClient, score: 42, playersCount: null,
            [new(5, 100, "Neighbour_1"), new(7, 50, "Neighbour_2")]),
        WithAlert(Events.RaiseRewardByTopFail));

    public void RequestStart()
    {
        // A refused start raises no event, neither success nor failure.
        if (!Helper.CanRequestStartBattle)
            return;

        Execute(CommandTypes.Start, () =>
        {
            if (manager.IsActiveEventWithXmasDeck)
                ReplaceXmasDeck(wave: 0);

            Events.RaiseStartSuccess();
        }, WithAlert(Events.RaiseStartFail));
    }

    public void SendResults(int currentBattleScore)
    {
        if (!manager.TrySaveRewardByTop())
            return;

        Execute(CommandTypes.Post, () =>
        {
            // Scores add up over battles: posting 300 and then 200 gives 500. The sort is stable,
            // so a player who only draws level stays behind.
            fakeTop = SortTop(fakeTop.Select(it => it.Nick == CurrentPlayerName ? it with { Score = it.Score + currentBattleScore } : it));
            Events.RaiseSendResultsSuccess();
        }, () => Events.RaiseSendResultsFail(isNetworkError: true));
    }

    public void RequestChangeTimeOffset(int timeOffset) =>
        WarningMessageManager.ShowMessage("Fake communication doesn't support RequestChangeTimeOffset");

    public void SendXmasDeck(WEXmasDeck deck)
    {
        // The deck is only checked, not kept. A refusal raises the failure before this method
        // returns, a simulated one after the delay.
        if (Helper.CanSendXMasDeck(deck))
            Execute(CommandTypes.SendXmasDeck, Events.RaiseSendXmasDeckSuccess, Events.RaiseSendXmasDeckFail);
        else
            Events.RaiseSendXmasDeckFail();
    }

    public void ReceiveXmasDeck(int wave)
    {
        if (!Helper.CanReceiveXmasDeck)
        {
            Events.RaiseReceiveXmasDeckFail(isNetworkError: false);
            return;
        }

        Execute(CommandTypes.ReceiveXmasDeck,
            () => Events.RaiseReceiveXmasDeckSuccess(ReplaceXmasDeck(wave)),
            () => Events.RaiseReceiveXmasDeckFail(isNetworkError: true));
    }

    public void CleanupBeforeOnLoad() { }

    /// <summary>Makes a command succeed or fail after a short delay. Ignored while the same command is running.</summary>
    void Execute(CommandTypes command, Action onSuccess, Action onFailure)
    {
        // Add returns false if the command is already in the set. The repeated call then gets no
        // outcome of its own, only the first call's event.
        if (!activeCommands.Add(command))
            return;

        // Decided at the start of the command. CommandToFail isn't reset here, so the command
        // keeps failing until the value changes.
        bool mustFail = command == CommandToFail;
        if (mustFail)
            Log.Warning($"WECommunicationFake call fail for: {command}");

        var outcome = mustFail ? onFailure : onSuccess;
        Game.Instance.RunRoutineOnSceneObject(CoExecuteCommand(command, outcome), Segment.Realtime);
    }

    IEnumerator<float> CoExecuteCommand(CommandTypes command, Action outcome)
    {
        Events.RaiseStartWaitingIndicator();
        yield return Timing.WaitForSeconds(DebugCommandDuration);
        // Removed before the outcome runs, so that a handler can issue the same command again
        // without being ignored.
        activeCommands.Remove(command);

        // Overlapping commands each raise the start, but only the last to finish raises the stop,
        // so listeners must treat the indicator as a flag, not a counter.
        if (activeCommands.Count == 0)
            Events.RaiseStopWaitingIndicator();

        outcome();
    }
}
