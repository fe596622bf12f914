/*
 * Shows one figure in front of a backdrop and lets the developer switch its state, colours and
 * skin. Build creates the animator and renderer, which the buttons from Rows then change through
 * Play and Show. The fields state and colorMode remember the last choice, and the buttons compare
 * themselves with them to know whether they are lit. A skin button opens another page instead of
 * changing this one.
 */
namespace Skelmoor.Debugging;

/// <summary>A single large figure, with all its states, skins and looks to try.</summary>
sealed class FigurePage(string name) : GalleryPage
{
    /// <summary>
    /// Show and the buttons use the index in this array as the mode. The first entry is lit on a
    /// new page, because colorMode starts at 0.
    /// </summary>
    static readonly (string Label, Color Tint, Color Mix)[] colorModes =
    [
        ("Plain", Color.White, Color.Clear),
        ("Hit", Color.White, new Color(1, 1, 1, 0.85f)),
        ("Burnt", Color.White, new Color(37 / 255f, 32 / 255f, 24 / 255f, 0.75f)),
        ("Frozen", Color.White, new Color(0.45f, 0.8f, 1, 0.55f)),
        ("Fading", Color.White.WithAlpha(0.5f), Color.Clear),
    ];

    Animator animator = null!;
    FigureRenderer figureRenderer = null!;
    string state = "";
    int colorMode;

    public static IEnumerable<NamedPage> Pages => CreatePages("figure", Gallery.FigureNames, figure => new FigurePage(figure));

    /// <summary>
    /// Must run before Rows is read, which needs the animator; Gallery.Open keeps this order. The
    /// figure needs at least one state, or First throws.
    /// </summary>
    public override void Build()
    {
        VisibleArea = new Bounds(-70, -12, 70, 92);
        new SceneObject("backdrop", Root).Add(new BackgroundManager { Camera = Camera }).InitCutscene();
        animator = AddFigure(name, 0, 8);
        figureRenderer = animator.Object.Require<FigureRenderer>();
        animator.Object.Add(new Repeater { Animator = animator });
        Play(animator.Figure.StateNames.First());
    }

    void Play(string newState)
    {
        // Kept as text because the animator is only given the hash.
        state = newState;
        animator.Play(Animator.Hash(newState));
    }

    void Show(int mode)
    {
        colorMode = mode;
        (_, figureRenderer.Tint, figureRenderer.Mix) = colorModes[mode];
    }

    /// <summary>Buttons for the unit's skins, if it has several.</summary>
    IEnumerable<Choice> Skins
    {
        get
        {
            // For example, "h_cop" and "h_cop#2" both have the type "h_cop", so each page offers
            // both; a figure alone in its type gets no skin buttons.
            string type = GetTypeName(name);
            string[] skins = [.. Gallery.FigureNames.Where(it => GetTypeName(it) == type)];
            if (skins.Length < 2)
                return [];

            return skins.Select(it => new Choice(it, () => Gallery.Open("figure:" + it), () => name == it));
        }
    }

    /// <summary>Returns the unit's type from the name of one of its figures, such as "h_cop#2" for a skin.</summary>
    static string GetTypeName(string figureName) => figureName.Split('#')[0];

    public override IReadOnlyList<IReadOnlyList<Choice>> Rows =>
    [
        [.. animator.Figure.StateNames.Select(it => new Choice(it, () => Play(it), () => state == it))],
        [.. colorModes.Select((it, i) => new Choice(it.Label, () => Show(i), () => colorMode == i)), .. Skins],
    ];
}
