namespace Skelmoor;

/// <summary>Shows the driver large on the screen, with a balloon that types out her speech. The battle is paused meanwhile.</summary>
public sealed class DriverMenu : Component
{
    const float RevealSeconds = 0.5f, FigureScale = 1.45f;

    static readonly int hashTalk = ClipData.Hash("Talk");

    readonly GameController battle = GameController.Instance;
    Animator animator = null!;

    /// <summary>Contains the driver and her balloon.</summary>
    Rect speaker = null!;

    public Character Driver { get; private set; } = null!;
    public BalloonAppear Balloon { get; private set; } = null!;

    /// <summary>The text that explains how to drop a barrel. Its tutorial shows and hides it.</summary>
    public TextV2 TextBarrelTip { get; private set; } = null!;

    public static DriverMenu AddTo(SceneObject canvas) => canvas.AddStretched(nameof(DriverMenu)).Object.Add<DriverMenu>();

    protected override void OnCreate()
    {
        var fade = Object.AddStretched("fade").Object.Add(new Image { Color = Color.FromHex("1d172000") });
        fade.Object.Active = false;
        speaker = Object.AddStretched("speaker");
        Driver = AddDriver(fade);
        Balloon = BalloonAppear.AddTo(speaker.Object);
        TextBarrelTip = Object.AddBold(Texts.Get("balloon.tutorial_4.5"), TextAnchor.UpperCenter, 0, -70, size: 15);
        TextBarrelTip.Object.Active = false;

        Driver.CharacterStartedDisappearing += Balloon.Hide;
        Driver.CharacterDisappeared += () => battle.ResumeBattle(nameof(DriverMenu));
        Driver.SkipPrint += Balloon.SkipPrintText;
        Balloon.BalloonTextAppeared += StopTalking;
    }

    void Speak(BalloonAppear.Selection selection)
    {
        animator.Play(hashTalk);
        Balloon.Show(selection);
    }

    void StopTalking()
    {
        // From now on a click dismisses the driver, instead of completing the text.
        Driver.IsSkipNeed = false;
        animator.Play(ClipData.HashIdle);
    }

    // Only the driver's head and shoulders are above the bottom of the screen.
    CharacterAppear AddDriver(Graphic fade)
    {
        var container = speaker.Object.AddStretched("driver").Object;
        container.Active = false;

        var figure = container.AddRect("figure", TextAnchor.LowerLeft, 64, -62, 0, 0).Object;
        figure.Scale = new Vector2(FigureScale);
        animator = figure.Add(new Animator { Figure = Figures.Get("driver_large"), UpdateMode = UpdateMode.Unscaled });
        figure.Add<FigureRenderer>();
        return container.Add(new CharacterAppear { FigureObject = figure, Fade = fade });
    }

    /// <summary>Pauses the battle and shows the driver with a speech. Set <see cref="BalloonAppear.BalloonDescId"/> first.</summary>
    public void BeginDriverAppearing(BalloonAppear.Selection selection)
    {
        Driver.IsSkipNeed = true;

        // In a low window she is further down, so that the balloon above her fits.
        speaker.AnchoredPosition = new Vector2(0, Math.Min(0, Object.Rect.Size.Y - ScreenUtils.MinHUDHeight));

        // A screen that is being darkened, as for a skipped cutscene, would hide the driver.
        if (battle.FadeControllerOrNull is { FadeInProgress: true } fadeController && !battle.ExitProcessStarted)
            fadeController.HideFade(onFadeComplete: null, affectSounds: true, affectAmbient: true, RevealSeconds);

        Driver.BeginAppearing(() => Speak(selection));
        battle.PauseBattle(nameof(DriverMenu));
    }
}
