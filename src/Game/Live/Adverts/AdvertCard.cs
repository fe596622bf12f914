namespace Skelmoor;

/// <summary>
/// Shows an invented sponsor's advert, over any scene and even while the game is paused. It pays if it isn't closed in its first two
/// seconds. After them a click anywhere closes it, and so does quitting the game; otherwise it stays until its slogan can be read.
/// </summary>
sealed class AdvertCard : Component, ILateFrameHandler
{
    /// <summary>How long the player must listen to be paid, while the bar fills.</summary>
    public const float Seconds = 2;

    const float Width = 380, Height = 178;

    static AdvertCard? open;

    double start;
    float maxSeconds;
    FillBar progress = null!;

    public required CreatureType Sponsor { get; init; }

    /// <summary>Called when the advert closes, with true if it played to the end.</summary>
    public required Action<bool> Closed { get; init; }

    /// <summary>Whether an advert is shown. Until it closes, other screens must ignore the back key.</summary>
    public static bool IsOpen => open.Exists();

    bool IsCompleted => progress.Value >= 1;

    public static void Open(CreatureType sponsor, Action<bool> onClosed) =>
        open = Overlay.Open("advert", SceneLayers.Advert).Add(new AdvertCard { Sponsor = sponsor, Closed = onClosed });

    protected override void OnCreate()
    {
        start = Clock.Unscaled;
        SoundManager.TryPlayOn<SoundsCommon>(it => it.PlayJingle());

        var window = Object.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, 0, Width, Height);
        window.AddTitle(GetText("title").ToLocalUpper(), width: 250);
        window.AddCloseButton().Clicked = Close;
        AddPoster(window.AddPaper(TextAnchor.UpperCenter, 0, -22, Width - 28, 112));
        progress = window.AddBar("star", "", TextAnchor.LowerRight, -16, 20, Width - 46, 14).WithIcon("items/item_radio", scale: 0.9f);

        // The radio on the bar rocks from side to side.
        progress.Icon!.Object.Angle = -6;
        progress.Icon.Object.TweenAngle(6, 0.2f).WithYoyo().On(TweenClock.Unscaled);

        // A click beside the close button reaches the canvas.
        Object.Add(new Button { Clicked = CloseIfCompleted, IsSkippedByKeys = true });

        // Otherwise a player who closes the game now would lose the reward that he has earned.
        Game.Instance?.BeforeLastSave += CloseIfCompleted;

        window.Scale = new Vector2(0.85f);
        window.TweenScale(1, 0.2f).WithEase(Ease.OutBack).On(TweenClock.Unscaled);
    }

    void AddPoster(SceneObject paper)
    {
        const float left = 116, textWidth = 224, sloganScale = 1.5f;
        var frame = paper.AddImage("ui/unit-tile-light", TextAnchor.MiddleLeft, 10, 1, 96, 92).Object;
        var view = frame.AddStretched("view", new Padding(8, 7, 8, 11)).Object;
        view.Add<ClipRect>();
        view.AddLight(Color.White, TextAnchor.MiddleCenter, 0, 0);
        Portrait.AddPerson(view, new SkinnedCreature(Sponsor, Skin: 0), TextAnchor.LowerCenter, 0, 0, scale: 2.15f);
        paper.AddCaption(
            GetText($"{Sponsor}.name").ToLocalUpper(), TextAnchor.UpperLeft, left, -26, textWidth, size: 22, TextColorPalette.Title);

        string sloganText = GetText($"{Sponsor}.slogan");
        maxSeconds = Math.Max(Seconds, ReadingTime.GetSeconds(sloganText));
        var slogan = paper.AddSentence(
            sloganText, TextAnchor.UpperLeft, left, -42, textWidth / sloganScale, TextColorPalette.OnPaper);
        slogan.Object.Scale *= sloganScale;

        var smallPrint = paper.AddSentence(
            GetText($"{Sponsor}.small"), TextAnchor.LowerLeft, left, 16, paletteIndex: TextColorPalette.OnPaper);
        smallPrint.Object.Scale *= 0.9f;
    }

    static string GetText(string key) => Texts.Get("advert." + key);

    protected override void OnDestroy() => Game.Instance?.BeforeLastSave -= CloseIfCompleted;

    void CloseIfCompleted()
    {
        if (IsCompleted)
            Close();
    }

    // In the late update, so that the screen below doesn't handle the same press of the back key.
    public void OnLateFrame()
    {
        double seconds = Clock.Unscaled - start;
        progress.Value = (float)seconds / Seconds;
        if (seconds >= maxSeconds || Input.IsBackPressed)
            Close();
    }

    void Close()
    {
        if (open != this)
            return;

        open = null;
        Overlay.Close(Object);
        Closed(IsCompleted);
    }
}
