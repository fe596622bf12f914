namespace Skelmoor;

/// <summary>
/// Shows the map's event button once events are available, with the time left and a mark if a reward is waiting. The ticket bar appears
/// with it.
/// </summary>
public sealed class EventButton : Component
{
    TextV2 timer = null!;
    SceneObject mark = null!;

    /// <summary>The button. It is on another object, so that this component still receives events while the button is hidden.</summary>
    public required GreenButton Button { get; init; }

    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    static Dictionary<FeaturesLocker.FeatureTypes, Action<string>?> LockingChanged => FeaturesLocker.Instance.FeatureLockingChanged;

    protected override void OnCreate()
    {
        timer = Button.Object.AddCaption("", TextAnchor.UpperCenter, 0, 6, maxWidth: 48, size: 10, TextColorPalette.Title);
        mark = Button.Face.AddNewMark(TextAnchor.UpperRight, -5, -8).Object;
    }

    protected override void OnEnable()
    {
        Events.Timer.TimerChanged += ShowTime;
        Events.NotificationUpgraded += UpdateMark;
        Events.CurrentEventIdChanged += OnCurrentEventChanged;
        LockingChanged[FeaturesLocker.FeatureTypes.WeeklyEvent] += Refresh;
        Refresh(WeeklyEventManager.FeatureKey);
    }

    protected override void OnDisable()
    {
        Events.Timer.TimerChanged -= ShowTime;
        Events.NotificationUpgraded -= UpdateMark;
        Events.CurrentEventIdChanged -= OnCurrentEventChanged;
        LockingChanged[FeaturesLocker.FeatureTypes.WeeklyEvent] -= Refresh;
    }

    void Refresh(string feature)
    {
        MenuManager.Instance.CheckSeasonalEventMenuActions();
        Button.Object.Active = Events.IsFeatureAvailable;
        if (!Button.Object.Active)
            return;

        RequestSchedule();
        ShowTime();
        UpdateMark();
    }

    static void RequestSchedule() => Events.Communication.RequestState(isLightRequest: true, isUserActionRequest: false);

    void OnCurrentEventChanged(int oldId, int newId)
    {
        // The service's last answer doesn't contain the event after this one.
        if (!Events.IsServerStateFresh)
            RequestSchedule();
    }

    void ShowTime()
    {
        timer.Text = Events.ActiveOrNext == null ? "" : TimeUtils.GetDurationText(Events.Timer.Span);
        // While no event can be played, the button counts down to the next one.
        bool isWaiting = Events.Timer.State == WETimerState.TimerStates.NextEvent;
        Button.Text.Text = Texts.GetUpper(isWaiting ? "weeklyevent.soon" : "weeklyevent.title");
    }

    void UpdateMark() => mark.Active = Events.IsRequireNotification;
}
