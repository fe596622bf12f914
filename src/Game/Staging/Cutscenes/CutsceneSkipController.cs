namespace Skelmoor;

/// <summary>Lies over a cutscene. A first click or Escape shows that it can be skipped; a second one skips it.</summary>
public sealed class CutsceneSkipController : Component, IFrame
{
    double promptedAt;

    public event Action SkipButtonClicked = delegate { };

    public SceneObject SkipTextGO { get; private set; } = null!;

    /// <summary>Seconds after which a prompt goes again; it stays unless this is set.</summary>
    public float PromptSeconds { get; set; } = float.PositiveInfinity;

    public static CutsceneSkipController AddTo(SceneObject canvas) => canvas.AddStretched("skip").Object.Add<CutsceneSkipController>();

    protected override void OnCreate()
    {
        Object.Add<RaycastableGraphic>();
        Object.Add(new Button { Clicked = Press });
        string words = Texts.Get("gui.cutscene.skip.title");
        SkipTextGO = Object.AddBold(words, 12, TextAnchor.LowerRight, -16, 18).Object;
        SkipTextGO.Active = false;
    }

    public void OnFrame()
    {
        if (Input.IsPressed(Key.Escape))
            Press();
        if (Clock.Scaled >= promptedAt + PromptSeconds)
            SkipTextGO.Active = false;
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
