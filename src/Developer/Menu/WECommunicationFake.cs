using Skelmoor.Skedra;
using static Skelmoor.CreatureType;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>For developers, in place of the service: one made-up event with a made-up list. It forgets everything.</summary>
public sealed class WECommunicationFake(WeeklyEventManager manager) : IWeeklyEventCommunication
{
    public enum CommandTypes { None, Reward, Start, Post, State, SendXmasDeck, ReceiveXmasDeck }

    const string CurrentPlayerName = "PLAYER";
    const float DebugCommandDuration = 0.2f;
    const int Hour = 3600, FirstId = 22000, Users = 42424242;

    static readonly CreatureType[] listed = [h_naked, item_turret, h_specops, h_saw, item_barrel, h_grenader];
    static readonly CreatureType[] carollers =
        [h_naked, h_heavyGuard, h_medic, h_grenader, h_carol, h_flamethrower, h_soldierCap, h_glenn, h_queen];

    readonly HashSet<CommandTypes> activeCommands = [];
    TopListPlayer[] fakeTop = Sort(Enumerable.Range(0, WeeklyEventManager.TopListPositionsAmount + 1).Select(static i =>
        new TopListPlayer(i == 0 ? 0 : Between(1, 999), i == 0 ? CurrentPlayerName : "FakePlayer_" + i, GenerateDeck())));

    public static CommandTypes CommandToFail { get; set; }

    /// <summary>Made when it is first asked for; developers may put in another.</summary>
    public static EventServerState? State { get; set; }

    public string CurrentAttemptNickname => "ME";

    WECommunicationEvents Events => manager.CommunicationEvents;
    WeeklyEventCommunicationHelper Gates => manager.CommuncationHelper;

    int InTopPosForClient =>
        Array.FindIndex(fakeTop, static it => it.Nick == CurrentPlayerName) is var index
            && index < WeeklyEventManager.TopListPositionsAmount ? index + 1 : 0;

    static int Between(int least, int most) => Random.Shared.Next(least, most + 1);

    static TopListPlayer[] Sort(IEnumerable<TopListPlayer> players) => [.. players.OrderByDescending(static it => it.Score)];

    static int[] GenerateDeck() =>
    [
        Between(1, WebConfigParams.Instance.MaxPlayerRank),
        .. Random.Shared.GetItems(listed, Between(3, 6)).SelectMany(static unit => (int[])[(int)unit, Between(0, BusManager.MaxLevel)]),
    ];

    WEXmasDeck TakeXmasDeck(int wave) => manager.LastReceivedXMasDeck = new WEXmasDeck("FakeNick", Between(0, 20),
        Settings.Instance.LocalSave.WeeklyEventFakeDeckByPVP ? [.. PVPManager.Instance.ActiveDeck] : [.. carollers
            .Shuffle().Take(5).Select(GenerateUnit)], wave);

    static ServerUnit GenerateUnit(CreatureType type, int cell)
    {
        int level = Between(0, BusManager.MaxLevel);
        int Bonus() => Between(level, 3 * level);
        return new ServerUnit(type, cell, 0) { UnitLevel = level, HealthBonus = Bonus(), AttackBonus = Bonus(), LuckBonus = Bonus() };
    }

    public static EventServerState ValidateState() => State ??= MakeState(WeeklyEventManager.Now);

    static EventServerState MakeState(int now)
    {
        var current = new EventInfo(FirstId, now - Hour, now + Hour / 2, now + Hour / 2 + 4 * Hour, 1, 14, EventTypes.Xmas);
        return new() { Current = current,
            Next = new(FirstId + 1, current.End, current.End + 2 * Hour, current.End + 6 * Hour, 0, 0, EventTypes.Xmas) };
    }

    static Action WithAlert(Action raise) => () =>
    {
        WeeklyEventManager.ShowErrorNativeAlert(500, isUserActionRequest: true, "Fake fail");
        raise();
    };

    public void RequestState(bool isLightRequest, bool isUserActionRequest)
    {
        bool isLight = isLightRequest || Gates.IsOnlyLightRequestAvailable;
        var state = ValidateState();
        Execute(CommandTypes.State, () =>
        {
            manager.SetServerState(isLight ? state with { } : state with { Top = fakeTop,
                UsersCount = Users, UserPositionInTop = InTopPosForClient }, isLight);
            Events.RaiseRequestStateSucess();
        }, WithAlert(Events.RaiseRequestStateFail));
    }

    public void RequestRewardByTop() => Execute(
        CommandTypes.Reward, () =>
            Events.RaiseRewardByTopSuccess(true, InTopPosForClient, 42, null, [new(5, 100, "Neighbour_1"), new(7, 50, "Neighbour_2")]),
        WithAlert(Events.RaiseRewardByTopFail));

    public void RequestStart()
    {
        if (!Gates.CanRequestStartBattle)
            return;
        Execute(CommandTypes.Start, () =>
        {
            if (manager.IsActiveEventWithXmasDeck)
                TakeXmasDeck(wave: 0);
            Events.RaiseStartSuccess();
        }, WithAlert(Events.RaiseStartFail));
    }

    public void SendResults(int currentBattleScore)
    {
        if (!manager.TryNoteRewardByTop())
            return;
        Execute(CommandTypes.Post, () =>
        {
            fakeTop = Sort(fakeTop.Select(it => it.Nick == CurrentPlayerName ? it with { Score = it.Score + currentBattleScore } : it));
            Events.RaiseSendResultsSuccess();
        }, () => Events.RaiseSendResultsFail(isNetworkError: true));
    }

    public void RequestChangeTimeOffset(int timeOffset) =>
        WarningMessageManager.ShowMessage("Fake communication doesn't support RequestChangeTimeOffset");

    public void SendXmasDeck(WEXmasDeck deck)
    {
        if (Gates.CanSendXMasDeck(deck))
            Execute(CommandTypes.SendXmasDeck, Events.RaiseSendXmasDeckSuccess, Events.RaiseSendXmasDeckFail);
        else
            Events.RaiseSendXmasDeckFail();
    }

    public void ReceiveXmasDeck(int wave)
    {
        if (Gates.CanReceiveXmasDeck)
            Execute(CommandTypes.ReceiveXmasDeck, () => Events.RaiseReceiveXmasDeckSuccess(TakeXmasDeck(wave)), () =>
                Events.RaiseReceiveXmasDeckFail(true));
        else
            Events.RaiseReceiveXmasDeckFail(isNetworkError: false);
    }

    public void CleanupBeforeOnLoad() { }

    void Execute(CommandTypes command, Action onSuccess, Action onFailure)
    {
        if (activeCommands.Add(command))
            Game.Instance.RunRoutineOnSceneObject(
                CoExecuteCommand(command, command == CommandToFail ? onFailure : onSuccess), Segment.Realtime);
    }

    IEnumerator<float> CoExecuteCommand(CommandTypes command, Action outcome)
    {
        Events.RaiseStartWaitingIndicator();
        yield return Timing.WaitForSeconds(DebugCommandDuration);
        activeCommands.Remove(command);
        if (activeCommands.Count == 0)
            Events.RaiseStopWaitingIndicator();
        outcome();
    }
}
