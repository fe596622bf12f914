namespace Skelmoor;

/// <summary>
/// The balloon of the <see cref="DriverMenu"/>: two paragraphs that are typed out, with a picture between them. It also works while the
/// battle is paused.
/// </summary>
public sealed partial class BalloonAppear : Component
{
    /// <summary>The picture between the paragraphs; Empty for none.</summary>
    public enum Selection { Empty, Barrel, AimZombie, WaterBar, RageBar, FinalWave, RageButton, Medkit, MoraleIcon, EliteUnit, Rising }

    const float ShowTime = 0.1f, SmallScale = 0.75f;
    const string TopSuffix = "_top", BottomSuffix = "_bottom";

    Tween? tween;
    bool wasShowed;

    /// <summary>Raised when the whole text is visible; possibly twice after a skip.</summary>
    public event Action BalloonTextAppeared = delegate { };
    public event Action BalloonTextDisappeared = delegate { };

    /// <summary>The prefix of the paragraphs' keys, which end in "_top" and "_bottom". Either paragraph may be missing.</summary>
    public string BalloonDescId { get; set; } = "";

    /// <summary>Whether the balloon has ever been shown, even if it is hidden now.</summary>
    public bool IsShowed() => wasShowed;

    public void Show(Selection selection)
    {
        Object.Active = true;
        wasShowed = true;
        Object.Scale = new Vector2(SmallScale);
        canvasGroup.Opacity = 0;
        TweenTo(scale: 1, opacity: 1);

        selector.ActiveSectionIndex = (int)selection;
        ReserveSpaceForPicture(selection != Selection.Empty);

        Write(descTop, TopSuffix);
        Write(descBottom, BottomSuffix);
        Type(descTop, () => Type(descBottom, () => BalloonTextAppeared()));
    }

    void Write(TextV2 paragraph, string suffix)
    {
        paragraph.Object.Require<TextV2Typer>().SkipPrint();
        paragraph.Text = Texts.GetLocalizationOrNull(BalloonDescId + suffix) ?? "";
        paragraph.DrawNLetters(0);
    }

    static void Type(TextV2 paragraph, Action onComplete)
    {
        if (paragraph.Text == "")
            onComplete();
        else
            paragraph.Object.Require<TextV2Typer>().BeginTyping(onComplete);
    }

    /// <summary>Shows the whole text at once.</summary>
    public void SkipPrintText()
    {
        descTop.Object.Require<TextV2Typer>().SkipPrint();
        descBottom.Object.Require<TextV2Typer>().SkipPrint();
        BalloonTextAppeared();
    }

    public void Hide()
    {
        if (!Object.Active)
            return;

        TweenTo(SmallScale, opacity: 0).OnComplete(() =>
        {
            Object.Active = false;
            BalloonTextDisappeared();
        });
    }

    Tween TweenTo(float scale, float opacity)
    {
        tween?.Kill();

        tween = new Sequence()
            .Append(Object.TweenScale(scale, ShowTime))
            .Join(canvasGroup.TweenOpacity(opacity, ShowTime))
            .On(TweenClock.Unscaled).LinkedTo(Object);
        return tween;
    }

    public void SetBarrelHireCost(int cost) => textBarrelHireCost.Text = $"{cost}";

    public void SetRageBarText(int rage) => rageBarText.Text = $"{rage}";

    public void SetMinigunRageCost(int cost) => textMinigunRageCost.Text = $"{cost}";
}
