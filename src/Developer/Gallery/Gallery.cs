namespace Skelmoor.Debugging;

/// <summary>
/// Shows developers everything in the game, from single pictures to whole fights. The workbench takes screenshots of its pages.
/// </summary>
sealed partial class Gallery : Component
{
    public const string FirstPage = "fight";

    static readonly Color backdrop = Color.FromHex("4b484b");

    GalleryBar bar = null!;
    GalleryPage? page;

    public Camera Camera { get; private set; } = null!;

    public string PageName { get; private set; } = "";
    public GalleryPage Page => page!;

    /// <summary>The figure whose pages are in the bar.</summary>
    public string FigureName { get; private set; } = "h_naked";

    /// <summary>Opens the gallery instead of the game.</summary>
    public static void OpenScene(string? page)
    {
        Scene.Register(nameof(Gallery), () => Start(page ?? FirstPage));
        Scene.Load(nameof(Gallery));
    }

    /// <summary>Opens the gallery within the current scene.</summary>
    public static Gallery Start(string page = FirstPage, bool isBarHidden = false)
    {
        var gallery = new SceneObject("gallery").Add(new Gallery { IsBarHidden = isBarHidden });
        gallery.Open(page);
        return gallery;
    }

    /// <summary>Whether the gallery hides its buttons for a screenshot.</summary>
    public bool IsBarHidden { get; private init; }

    protected override void OnCreate()
    {
        Camera = new SceneObject("gallery camera", Object).Add(new Camera { Background = backdrop, Layers = 1 << SceneLayers.World });
        new SceneObject("events", Object).Add<TwoFingerInputModule>();
        bar = new SceneObject("bar", Object, active: !IsBarHidden).Add(new GalleryBar { Gallery = this });
        Screen.Resized += UpdateLayout;
    }

    protected override void OnDestroy() => Screen.Resized -= UpdateLayout;

    public void Open(string name)
    {
        var next = CreatePage(name);
        page?.Root.Destroy();
        page = next;
        page.Enter(this, new SceneObject(name, Object));
        PageName = name;

        if (name.Split(':') is ["figure" or "sheet", var figure])
            FigureName = figure;

        // the last page may have changed these
        Clock.Scale = 1;
        Camera.Enabled = true;
        page.Build();
        UpdateLayout();
    }

    void UpdateLayout()
    {
        if (page == null)
            return;

        page.UpdateLayout();

        if (!IsBarHidden)
        {
            bar.Refresh();
            page.ReserveSpace(bar.TopHeight, bar.BottomHeight);
        }

        if (page.VisibleArea is { } area)
            Show(area);
    }

    /// <summary>Zooms to this part of a page, as far as the space between the buttons allows.</summary>
    void Show(Bounds area)
    {
        float topHeight = IsBarHidden ? 0 : bar.TopHeight;
        float bottomHeight = IsBarHidden ? 0 : bar.BottomHeight;
        Camera.Zoom = MathF.Min(Screen.Width / area.Width, (Screen.Height - topHeight - bottomHeight) / area.Height);
        Camera.Object.Position = new Vector3(area.Center + new Vector2(0, (topHeight - bottomHeight) / 2 / Camera.Zoom), 0);
    }

    /// <summary>Moves forward by this many pages, or back if negative. Skips pages of single figures.</summary>
    public void OpenNextPage(int step)
    {
        string[] pages = [.. PageNames.Where(it => !IsFigurePage(it))];
        Open(GetNeighbour(pages, PageName, step));
    }

    public void OpenNextFigure(int step)
    {
        string prefix = PageName.StartsWith("sheet:") ? "sheet:" : "figure:";
        Open(prefix + GetNeighbour(FigureNames, FigureName, step));
    }

    /// <summary>Returns the name this many steps further. The first name follows the last.</summary>
    static string GetNeighbour(string[] names, string name, int step)
    {
        int index = Array.IndexOf(names, name) + step;
        return names[(index + names.Length) % names.Length];
    }
}
