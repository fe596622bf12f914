namespace Skelmoor;

/// <summary>
/// Makes a button of the map the way to this week's event: there once events are open, as is the currency bar of tickets, with the time
/// left and a mark for a gift.
/// </summary>
public sealed class EventButton : Component
{
    TextV2 timer = null!;
    SceneObject mark = null!;

    /// <summary>The button. It isn't a part of this one's object, which must go on listening while the button is away.</summary>
    public required GreenButton Button { get; init; }

    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    static Dictionary<FeaturesLocker.FeatureTypes, Action<string>?> Locks => FeaturesLocker.Instance.FeatureLockingChanged;

    protected override void OnCreate()
    {
        timer = Button.Object.AddCaption("", 10, 48, TextAnchor.UpperCenter, 0, 6, TextColorPalette.Title);
        mark = Button.Face.AddNewMark(TextAnchor.UpperRight, -5, -8).Object;
    }

    protected override void OnEnable()
    {
        Events.Timer.TimerChanged += ShowTime;
        Events.NotificationUpgraded += ShowMark;
        Locks[FeaturesLocker.FeatureTypes.WeeklyEvent] += Appear;
        Appear(WeeklyEventManager.FeatureKey);
    }

    protected override void OnDisable()
    {
        Events.Timer.TimerChanged -= ShowTime;
        Events.NotificationUpgraded -= ShowMark;
        Locks[FeaturesLocker.FeatureTypes.WeeklyEvent] -= Appear;
    }

    void Appear(string feature)
    {
        MenuManager.Instance.CheckSeasonalEventMenuActions();
        Button.Object.Active = Events.IsFeatureAvailable;
        if (!Button.Object.Active)
            return;
        Events.Communication.RequestState(isLightRequest: true, isUserActionRequest: false);
        ShowTime();
        ShowMark();
    }

    /// <summary>While play is closed the time isn't what is left of this week's event, and the button's name says so.</summary>
    void ShowTime()
    {
        timer.Text = Events.ActiveOrNext == null ? "" : TimeUtils.GetDurationText(Events.Timer.Span, 2);
        bool isWaiting = Events.Timer.State == WETimerState.TimerStates.NextEvent;
        Button.Text.Text = Texts.Capitals(isWaiting ? "weeklyevent.soon" : "weeklyevent.title");
    }

    void ShowMark() => mark.Active = Events.IsRequireNotification;
}
