namespace Skelmoor;

/// <summary>The banner above an event's screens: its name, the time left, and the progress to its loot box.</summary>
public sealed class WeeklyEventHead : Component
{
    public const float Width = 480, Height = 96;

    const string KeyPrefix = "weeklyevent.menu.";

    Image banner = null!;
    Caption timer = null!, day = null!, goal = null!;
    FillBar bar = null!;
    SceneObject barPlace = null!;
    EventTypes type;

    /// <summary>Whether the banner follows the current or next event, as opposed to a fixed one.</summary>
    bool followsCurrentEvent;

    /// <summary>The id of the event shown; null if it is over.</summary>
    int? trackingEvent;

    /// <summary>Whether the displayed score earns the event's box.</summary>
    public bool IsBoxWon { get; private set; }

    public Caption Title { get; private set; } = null!;
    public Image RewardIcon { get; private set; } = null!;
    public Image BarIcon => bar.Icon!;

    static WeeklyEventManager Events => WeeklyEventManager.Instance;

    public static WeeklyEventHead Add(SceneObject window)
    {
        var banner = window.AddImage(GetBannerPath(EventTypes.None), TextAnchor.UpperCenter, 0, -9, Width, Height);
        var head = new WeeklyEventHead { banner = banner };
        var container = banner.Object;
        head.Title = container.AddCaption("", TextAnchor.UpperCenter, 0, -25, maxWidth: 250, size: 26, TextColorPalette.Title);
        head.timer = container.AddCaption("", TextAnchor.UpperCenter, 0, -47, maxWidth: 150, size: 10);
        head.day = container.AddCaption("", TextAnchor.UpperCenter, 0, -7, maxWidth: 90, size: 10);

        head.barPlace = container.AddRect("progress", TextAnchor.LowerCenter, 0, 26, 0, 0).Object;
        head.bar =
            head.barPlace.AddBar("star", "0", TextAnchor.MiddleCenter, 0, 0, 190, 16).WithIcon(GetIconPath(EventTypes.None), scale: 1);
        head.goal = head.barPlace.AddCaption("", TextAnchor.MiddleCenter, 0, -16, maxWidth: 190, size: 10);
        head.RewardIcon = head.barPlace.AddFittedImage(sprite: null, TextAnchor.MiddleCenter, 102, 1, size: 32);

        return container.Add(head);
    }

    public static string GetBannerPath(EventTypes type)
    {
        if (type == EventTypes.None)
            type = WeeklyEventManager.DefaultEventTypeForBg;

        return $"events/{type}";
    }

    /// <summary>Returns the path of the icon for what the event counts.</summary>
    public static string GetIconPath(EventTypes type) => "icons/" + GetIconName(type);

    public static string GetIconName(EventTypes type) => type switch
    {
        EventTypes.Rage => "bar_rageHead",
        // Only bandits count, not zombies.
        EventTypes.CornFarm => "menu_skull",
        _ => "bar_kills",
    };

    protected override void OnEnable() => Events.Timer.TimerChanged += OnTimerChanged;

    protected override void OnDisable() => Events.Timer.TimerChanged -= OnTimerChanged;

    public void SetupActiveOrNextEvent()
    {
        int score = Events.IsScoreActual(Events.PersonalScore) ? Events.PersonalScore.Score : 0;
        SetupManual(Events.ActiveEvent == null ? null : score, Events.ActiveOrNextType, Events.ActiveEvent?.ID);
        followsCurrentEvent = true;
        OnTimerChanged();
    }

    /// <summary>Shows a fixed event and score, which don't change with the schedule.</summary>
    /// <param name="score">null hides the bar</param>
    /// <param name="eventId">null for an event that is over</param>
    public void SetupManual(int? score, EventTypes eventType, int? eventId)
    {
        type = eventType;
        trackingEvent = eventId;
        followsCurrentEvent = false;
        banner.Sprite = Assets.GetSprite(GetBannerPath(type));
        BarIcon.Sprite = Assets.GetSprite(GetIconPath(type));
        Title.Text = Texts.GetUpper(KeyPrefix + "title." + type);

        (Title.PaletteIndex, timer.PaletteIndex) = type switch
        {
            EventTypes.Halloween => (Colors.HalloweenPaletteIndex, Colors.HalloweenTransparentPaletteIndex),
            EventTypes.Xmas => (Colors.XMasPaletteIndex, Colors.XMasTransparentPaletteIndex),
            _ => (Colors.DefaultEventSolidPaletteIndex, Colors.DefaultEventTransparentPaletteIndex),
        };
        day.PaletteIndex = timer.PaletteIndex;
        goal.PaletteIndex = timer.PaletteIndex;

        day.Text = "";
        if (Events.ActiveEvent is { Day: > 0, MaxDay: > 0 } active && active.ID == eventId)
            day.Text = Texts.Format(KeyPrefix + "day", active.Day, active.MaxDay);

        barPlace.Active = score != null && type != EventTypes.None;
        if (barPlace.Active)
            ShowScore(score!.Value);

        OnTimerChanged();
    }

    public void ShowScore(int score)
    {
        int requiredScore = Events.Config.GetScoreForSimpleLootBox(type) ?? 0;
        string goalKey = EventKind.Find(type) is { IsDaily: true } ? "personalGoal.daily" : "personalGoal";
        IsBoxWon = score >= requiredScore;
        bar.Value = IsBoxWon ? 1 : (float)score / requiredScore;
        bar.Label.Text = $"{score}";

        if (IsBoxWon)
            goal.Text = Texts.Get(KeyPrefix + "Complete");
        else
            goal.Text = IsEventOver ? "" : Texts.Format(KeyPrefix + goalKey, requiredScore);

        var box = Events.Config.GetSimpleLootBoxReward(type).OneShopBoxBoxType;
        RewardIcon.Sprite = Game.RewardResources.GetShopBoxIcon(box);
        RewardIcon.Object.Active = !IsBoxWon && !IsEventOver;
    }

    /// <summary>Whether the banner shows a fixed event that can't be played any more.</summary>
    bool IsEventOver => !followsCurrentEvent && (trackingEvent == null || Events.ActiveEvent?.ID != trackingEvent);

    void OnTimerChanged()
    {
        if (!IsEventOver)
            timer.Text = string.Format(Events.Timer.Format, TimeUtils.GetDurationText(Events.Timer.Span));
        else
            // In an event scored by day, the next day may have begun.
            timer.Text = Events.ActiveEvent?.EventType == type ? "" : Texts.Get(KeyPrefix + "state.Inactive");
    }
}
