using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Skelmoor.Leaderboards;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>
/// All that the game knows of weekly events. This part keeps the service's last word on the schedule, and makes out from it and the
/// trusted date which event is on.
/// </summary>
public sealed partial class WeeklyEventManager
{
    public const string FeatureKey = "Feature.WeeklyEvent";
    public const int TopListPositionsAmount = 200;
    public const EventTypes DefaultEventTypeForBg = EventTypes.CornFarm, SeasonalEventType = EventTypes.Halloween;

    public static WeeklyEventManager Instance { get; } = new();

    public event Action EventApplied = delegate { };

    /// <summary>The mark on the event's button may have to come or go.</summary>
    public event Action NotificationUpgraded = delegate { };

    /// <summary>Another event runs; with the number of the old one, 0 if there was none, and that of the new one.</summary>
    public event Action<int, int> CurrentEventIdChanged = delegate { };

    public WeeklyEventCommunicationHelper CommuncationHelper { get; }
    public WeeklyEventRewardsStorage EventRewardsByTop { get; } = new();
    public GeneralReader Config { get; } = new();
    public WETimerState Timer { get; } = new();
    public WECommunicationEvents CommunicationEvents { get; } = new();
    public IWeeklyEventCommunication Communication { get; private set; }
    public EventServerState? ServerState { get; private set; }

    /// <summary>It has begun and isn't over, though it may only show its results.</summary>
    public EventInfo? CurrentEvent { get; private set; }

    /// <summary>The current one, while it can be played.</summary>
    public EventInfo? ActiveEvent { get; private set; }

    public EventInfo? NextEvent { get; private set; }

    public bool IsFeatureAvailable => !FeaturesLocker.Instance.IsLocked(FeatureKey, defaultResult: true);
    public bool IsServerStateFresh => CurrentEvent != null && ServerState?.Current?.ID == CurrentEvent.ID;
    public EventInfo? ActiveOrNext => ActiveEvent ?? NextEvent;
    public EventTypes ActiveOrNextType => ActiveOrNext?.EventType ?? EventTypes.None;
    public string ActiveOrNextTitle => Texts.Get("weeklyevent.menu.title." + ActiveOrNextType);
    public EventTypes ActiveEventType => ActiveEvent != null && IsFeatureAvailable ? ActiveEvent.EventType : EventTypes.None;
    public bool IsActiveEventWithXmasDeck => ActiveEvent?.EventType == EventTypes.Xmas;

    internal static int Now => TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.TrustedDate);

    WeeklyEventManager()
    {
        CommuncationHelper = new WeeklyEventCommunicationHelper(this);
        Communication = new WECommunication(this);
    }

    /// <summary>Once at the start.</summary>
    public void Init()
    {
        ConfigAndDateLoader.Instance.NTPDateChanged += NTPDateChanged;
        ProductsManager.Instance.ProductProvided += product =>
            SeasonalEventCurrencyBought |= product.Category == ProductId.ProductCategory.Pumpkin;
    }

    /// <summary>Stands in for the service where a developer wants it. A player's game has none.</summary>
    public static Func<WeeklyEventManager, IWeeklyEventCommunication>? MakeFakeCommunication { get; set; }

    public void CreateCommunication()
    {
        var makeFake = Settings.Instance.LocalSave.WeeklyEventFakeCommunication ? MakeFakeCommunication : null;
        if (makeFake == null != Communication is WECommunication)
            Communication = makeFake?.Invoke(this) ?? new WECommunication(this);
    }

    public bool IsScoreActual([NotNullWhen(true)] ScoreData? score) => score != null && score.EventID == ActiveEvent?.ID;

    public static bool IsEventUseUnitsDeckInMenu(EventTypes eventType) => EventKind.Of(eventType) is { UsesOwnDeck: true };

    public static bool IsTimeForEvent(EventInfo? eventInfo, int now) => eventInfo != null && eventInfo.Start <= now && now < eventInfo.End;

    /// <summary>When play closes on its last day.</summary>
    public static int GetEventInactiveDate(EventInfo info) =>
        info.Inactive + (info.Day == 0 || info.MaxDay == 0 ? 0 : (info.End - info.Start) * (info.MaxDay - info.Day));

    /// <param name="isLightRequest">it has no top list; that of the same event is kept</param>
    public void SetServerState(EventServerState? state, bool isLightRequest)
    {
        if (isLightRequest && state?.Current != null && ServerState is { } before && before.Current?.ID == state.Current.ID)
            (state.Top, state.UserPositionInTop, state.UsersCount) = (before.Top, before.UserPositionInTop, before.UsersCount);
        ServerState = state;
        SetEvent(Now);
    }

    void SetEvent(int now)
    {
        int oldId = CurrentEvent?.ID ?? 0;
        var (current, next) = (ServerState?.Current, ServerState?.Next);
        SeasonalEventPlayTimeEnd = Math.Min(SeasonalEventPlayTimeEnd, now + LongestSeasonSeconds);
        CurrentEvent = IsTimeForEvent(current, now) ? current : IsTimeForEvent(next, now) ? next : null;
        ActiveEvent = now < CurrentEvent?.Inactive ? CurrentEvent : null;
        NextEvent = now < next?.Start ? next : null;
        Log.Line($"WeeklyEventManager.ApplyEvent cur:'{CurrentEvent}' next:'{NextEvent}' now:'{now}'");
        if (CurrentEvent?.EventType == SeasonalEventType)
            SeasonalEventPlayTimeEnd = GetEventInactiveDate(CurrentEvent);
        SetTimer(now);
        Log.Guard(EventApplied);
        Log.Guard(NotificationUpgraded);
        if (CurrentEvent is { ID: not 0 and var id } && id != oldId)
            Log.Guard(() => CurrentEventIdChanged(oldId, id));
    }

    /// <summary>The schedule moves on by itself, without a word from the service.</summary>
    internal void NTPDateChanged(DateTime dateTime)
    {
        int now = TimeUtils.ConvertToUnixTimestamp(dateTime);
        if (now >= (ActiveEvent?.Inactive ?? CurrentEvent?.End ?? NextEvent?.Start))
            SetEvent(now);
        SetTimer(now);
    }

    void SetTimer(int now) => Timer.Set(
        ActiveEvent != null ? WETimerState.TimerStates.Timeleft
            : NextEvent != null ? WETimerState.TimerStates.NextEvent : WETimerState.TimerStates.None,
        TimeSpan.FromSeconds(Math.Max(0, (ActiveEvent?.Inactive ?? NextEvent?.Start ?? now) - now)));

    /// <param name="responseCode">0 if there was no answer</param>
    /// <param name="message">of the service: for the log, since it may be anything</param>
    public static void ShowErrorNativeAlert(long responseCode, bool isUserActionRequest, string? message)
    {
        static string Text(string name) => Texts.Get("weeklyevent.menu." + name);

        if (responseCode == 426)
        {
            Alerts.ShowUpdateRequiredAlert(quitGame: false, isUserActionRequest);
            return;
        }
        // A service that doesn't answer is no fault of the game's.
        Action<string> note = responseCode == 0 ? Log.Line : Log.Warning;
        note($"The events' service: {responseCode} {message}");
        NativeAlert.Instance.Show(responseCode switch
        {
            400 => Text("badRequest"),
            401 or 403 => Text("accessDenied"),
            404 => Text("dataNotFound"),
            // what a player who asks for help can pass on
            500 or 503 => $"""
                {Text("serverError")}
                Time: {ConfigAndDateLoader.TrustedDate.ToString(CultureInfo.InvariantCulture)}
                Player ID: {LeaderboardService.Instance.PlayerId}
                """,
            _ => Text("unknownError"),
        });
    }
}
