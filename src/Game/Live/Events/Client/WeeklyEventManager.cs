using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Skelmoor.Leaderboards;
using static Skelmoor.WeeklyEvent;

namespace Skelmoor;

/// <summary>Keeps the service's last schedule of weekly events, and determines the current event by the trusted date.</summary>
public sealed partial class WeeklyEventManager
{
    public const string FeatureKey = "Feature.WeeklyEvent";
    public const int TopListPositionsAmount = 200;
    public const EventTypes SeasonalEventType = EventTypes.Halloween;

    /// <summary>The event whose banner is the background of screens if there is no event.</summary>
    public const EventTypes DefaultEventTypeForBg = EventTypes.CornFarm;

    /// <summary>The date for which the current and next event were determined, in Unix seconds.</summary>
    int appliedDate;

    public static WeeklyEventManager Instance { get; } = new();

    /// <summary>Raised when the current and next event were set, even if they haven't changed.</summary>
    public event Action EventApplied = delegate { };

    /// <summary>Raised when the mark on the event's button may have changed.</summary>
    public event Action NotificationUpgraded = delegate { };

    /// <summary>Raised when another event has begun, with the old id (or 0) and the new one.</summary>
    public event Action<int, int> CurrentEventIdChanged = delegate { };

    public WeeklyEventCommunicationHelper CommuncationHelper { get; }

    /// <summary>The prizes for the places in the final list.</summary>
    public WeeklyEventRewardsStorage EventRewardsByTop { get; } = new();
    public GeneralReader Config { get; } = new();
    public WETimerState Timer { get; } = new();
    public WECommunicationEvents CommunicationEvents { get; } = new();
    public IWeeklyEventCommunication Communication { get; private set; }
    public EventServerState? ServerState { get; private set; }

    /// <summary>The event that has begun and isn't over. It may be closed for play and only show its results.</summary>
    public EventInfo? CurrentEvent { get; private set; }

    /// <summary>The current event while it can be played; otherwise null.</summary>
    public EventInfo? ActiveEvent { get; private set; }

    public EventInfo? NextEvent { get; private set; }

    public bool IsFeatureAvailable => !FeaturesLocker.Instance.IsLocked(FeatureKey, defaultResult: true);

    /// <summary>Whether the service's last response is about the current event.</summary>
    public bool IsServerStateFresh => CurrentEvent != null && ServerState?.Current?.ID == CurrentEvent.ID;
    public EventInfo? ActiveOrNext => ActiveEvent ?? NextEvent;
    public EventTypes ActiveOrNextType => ActiveOrNext?.EventType ?? EventTypes.None;
    public string ActiveOrNextTitle => Texts.Get("weeklyevent.menu.title." + ActiveOrNextType);
    public EventTypes ActiveEventType => ActiveEvent != null && IsFeatureAvailable ? ActiveEvent.EventType : EventTypes.None;
    public bool IsActiveEventWithXmasDeck => ActiveEvent?.EventType == EventTypes.Xmas;

    internal static int Now => TimeUtils.ConvertToUnixTimestamp(ConfigAndDateLoader.BestKnownDate);

    WeeklyEventManager()
    {
        CommuncationHelper = new WeeklyEventCommunicationHelper(this);
        Communication = new WECommunication(this);
    }

    /// <summary>Subscribes to the date, and to purchases of pumpkins.</summary>
    public void Init()
    {
        ConfigAndDateLoader.Instance.NTPDateChanged += NTPDateChanged;
        ProductsManager.Instance.ProductProvided += product =>
            SeasonalEventCurrencyBought |= product.Category == ProductId.ProductCategory.Pumpkin;
    }

    /// <summary>Creates a fake client for developers; null in a player's game.</summary>
    public static Func<WeeklyEventManager, IWeeklyEventCommunication>? CreateFakeCommunication { get; set; }

    /// <summary>Switches between the real client and the fake one if the setting has changed.</summary>
    public void CreateCommunication()
    {
        var createFake = Settings.Instance.LocalSave.WeeklyEventFakeCommunication ? CreateFakeCommunication : null;
        bool isFake = Communication is not WECommunication;
        bool shouldBeFake = createFake != null;
        if (isFake != shouldBeFake)
            Communication = createFake?.Invoke(this) ?? new WECommunication(this);
    }

    /// <summary>Whether the score belongs to the active event, not to an earlier one.</summary>
    public bool IsScoreActual([NotNullWhen(true)] ScoreData? score) => score != null && score.EventID == ActiveEvent?.ID;

    /// <summary>Whether the event is played with the campaign's deck, which the top list then shows.</summary>
    public static bool IsEventUseUnitsDeckInMenu(EventTypes eventType) => EventKind.Find(eventType) is { UsesOwnDeck: true };

    public static bool IsTimeForEvent(EventInfo? eventInfo, int now) => eventInfo != null && eventInfo.Start <= now && now < eventInfo.End;

    /// <summary>Returns when the event closes for play on its last day, in Unix seconds.</summary>
    public static int GetEventInactiveDate(EventInfo info)
    {
        bool hasDays = info.Day != 0 && info.MaxDay != 0;
        int daysLeft = hasDays ? info.MaxDay - info.Day : 0;
        return info.Inactive + (info.End - info.Start) * daysLeft;
    }

    /// <param name="isLightRequest">the response has no top list; the old list is kept if the event is the same</param>
    public void SetServerState(EventServerState? state, bool isLightRequest)
    {
        bool isSameEvent = state?.Current != null && state.Current.ID == ServerState?.Current?.ID;
        if (isLightRequest && isSameEvent)
        {
            state!.Top = ServerState!.Top;
            state.UserPositionInTop = ServerState.UserPositionInTop;
            state.UsersCount = ServerState.UsersCount;
        }

        ServerState = state;
        SetEvent(Now);
    }

    void SetEvent(int now)
    {
        appliedDate = now;
        int oldId = CurrentEvent?.ID ?? 0;

        var current = ServerState?.Current;
        var next = ServerState?.Next;
        if (IsTimeForEvent(current, now))
            CurrentEvent = current;
        else
            CurrentEvent = IsTimeForEvent(next, now) ? next : null;

        ActiveEvent = now < CurrentEvent?.Inactive ? CurrentEvent : null;
        NextEvent = now < next?.Start ? next : null;
        Log.Info($"WeeklyEventManager.ApplyEvent cur:'{CurrentEvent}' next:'{NextEvent}' now:'{now}'");

        if (CurrentEvent?.EventType == SeasonalEventType)
            UpdateSeasonEnd(GetEventInactiveDate(CurrentEvent));

        SetTimer(now);
        Log.SafeInvoke(EventApplied);
        Log.SafeInvoke(NotificationUpgraded);

        int newId = CurrentEvent?.ID ?? 0;
        if (newId != 0 && newId != oldId)
            Log.SafeInvoke(() => CurrentEventIdChanged(oldId, newId));
    }

    /// <summary>Determines the events again when the next date of the schedule has come or the clock was set back.</summary>
    internal void NTPDateChanged(DateTime dateTime)
    {
        int now = TimeUtils.ConvertToUnixTimestamp(dateTime);
        int? nextChange = ActiveEvent?.Inactive ?? CurrentEvent?.End ?? NextEvent?.Start;
        bool wasSetBack = now < appliedDate;
        if (now >= nextChange || wasSetBack)
        {
            SetEvent(now);

            // The machine may have been asleep until after the last event that the service has announced.
            bool areAllOver = CurrentEvent == null && NextEvent == null;
            // If its clock was ahead, the announced dates are wrong by as much.
            if (areAllOver || wasSetBack)
                Communication.RequestState(isLightRequest: false, isUserActionRequest: false);
        }

        SetTimer(now);
    }

    void SetTimer(int now)
    {
        if (ActiveEvent != null)
            Set(WETimerState.TimerStates.Timeleft, ActiveEvent.Inactive);
        else if (NextEvent != null)
            Set(WETimerState.TimerStates.NextEvent, NextEvent.Start);
        else
            Set(WETimerState.TimerStates.None, now);

        void Set(WETimerState.TimerStates state, int end) => Timer.Set(state, TimeSpan.FromSeconds(Math.Max(0, end - now)));
    }

    /// <param name="responseCode">0 if there was no answer</param>
    /// <param name="message">the service's message, only logged because it may contain anything</param>
    public static void ShowErrorNativeAlert(long responseCode, bool isUserActionRequest, string? message)
    {
        static string Text(string name) => Texts.Get("weeklyevent.menu." + name);

        // "Upgrade required": this version of the game is too old for the service.
        if (responseCode == 426)
        {
            Alerts.ShowUpdateRequiredAlert(quitGame: false, canRepeat: isUserActionRequest);
            return;
        }

        // A missing response isn't the game's fault, so it isn't a warning.
        Action<string> log = responseCode == 0 ? Log.Info : Log.Warning;
        log($"Event service error: {responseCode} {message}");

        NativeAlert.Instance.Show(responseCode switch
        {
            400 => Text("badRequest"),
            401 or 403 => Text("accessDenied"),
            404 => Text("dataNotFound"),
            // details that the player can pass on to support
            500 or 503 => $"""
                {Text("serverError")}
                Time: {ConfigAndDateLoader.BestKnownDate.ToString(CultureInfo.InvariantCulture)}
                Player ID: {LeaderboardService.Instance.PlayerId}
                """,
            _ => Text("unknownError"),
        });
    }
}
