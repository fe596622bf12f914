namespace Skelmoor;

/// <summary>Takes the place of the top list until play begins: shows the next event and the time until then.</summary>
public sealed class WeeklyEventPoster : Component
{
    const float Width = 262, Height = 166, ContentWidth = Width - 20;

    Image image = null!;
    Caption title = null!, countdown = null!;
    TextV2 note = null!;

    static WETimerState Timer => WeeklyEventManager.Instance.Timer;

    public static WeeklyEventPoster Add(SceneObject board)
    {
        var paper = board.AddPaper(TextAnchor.MiddleCenter, 0, 0, Width, Height);
        paper.Angle = -2;

        var poster = new WeeklyEventPoster
        {
            image = paper.AddImage(
                WeeklyEventHead.GetBannerPath(EventTypes.None), TextAnchor.UpperCenter, 0, -9, ContentWidth, ContentWidth / 5),
            title = paper.AddPaperHeading("", TextAnchor.UpperCenter, 0, -72, ContentWidth),
            countdown = paper.AddCaption("", TextAnchor.MiddleCenter, 0, -14, ContentWidth, size: 22, TextColorPalette.OnPaper),
            note = paper.AddSentence("", TextAnchor.LowerCenter, 0, 24, ContentWidth, TextColorPalette.OnPaper),
        };
        poster.title.Object.Scale *= 1.6f;
        return paper.Add(poster);
    }

    protected override void OnEnable() => Timer.TimerChanged += ShowCountdown;

    protected override void OnDisable() => Timer.TimerChanged -= ShowCountdown;

    public void Show(EventTypes type)
    {
        image.Sprite = Assets.GetSprite(WeeklyEventHead.GetBannerPath(type));
        title.Text = Texts.GetUpper("weeklyevent.menu.title." + type);
        note.Text = Texts.Get("weeklyevent.menu.noTop");
        ShowCountdown();
    }

    void ShowCountdown() => countdown.Text = string.Format(Timer.Format, TimeUtils.GetDurationText(Timer.Span));
}
