namespace Skelmoor;

/// <summary>Lets the player skip a cutscene: the first click or Escape shows a prompt, the second one skips.</summary>
public sealed class CutsceneSkipController : Component, IFrameHandler
{
    public const string PromptKey = "gui.cutscene.skip.title";

    const double EarlyClickSeconds = 2;

    double promptedAt;

    /// <summary>The <see cref="Clock.PlayerTime"/> of the first click that counts.</summary>
    double firstClickTime;

    public event Action SkipButtonClicked = delegate { };

    public SceneObject SkipTextGO { get; private set; } = null!;

    /// <summary>Seconds until the prompt disappears. By default it stays.</summary>
    public float PromptSeconds { get; set; } = float.PositiveInfinity;

    public static CutsceneSkipController AddTo(SceneObject canvas) => canvas.AddStretched("skip").Object.Add<CutsceneSkipController>();

    protected override void OnCreate()
    {
        Object.Add<RaycastableGraphic>();
        Object.Add(new Button { Clicked = OnClicked });

        string text = Texts.Get(PromptKey);
        SkipTextGO = Object.AddBold(text, TextAnchor.LowerRight, -16, 18, size: 12).Object;
        SkipTextGO.Active = false;
    }

    /// <summary>
    /// Ignores the clicks of the next two seconds, because they were meant for what the cutscene interrupts. Escape works at once.
    /// </summary>
    public void IgnoreEarlyClicks() => firstClickTime = Clock.PlayerTime + EarlyClickSeconds;

    public void OnFrame()
    {
        if (Input.IsPressed(Key.Escape))
            Press();
        if (Clock.Scaled >= promptedAt + PromptSeconds)
            SkipTextGO.Active = false;
    }

    void OnClicked()
    {
        if (Clock.PlayerTime >= firstClickTime)
            Press();
    }

    public void Press()
    {
        if (SkipTextGO.Active)
        {
            SkipButtonClicked();
            return;
        }

        SkipTextGO.Active = true;
        promptedAt = Clock.Scaled;
    }
}
