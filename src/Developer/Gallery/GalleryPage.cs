using Skelmoor.SaveGame;

namespace Skelmoor.Debugging;

/// <summary>An option on a page, with a button and sometimes a key.</summary>
/// <param name="IsSelected">the button is lit while this returns true</param>
sealed record Choice(string Label, Action Pick, Func<bool>? IsSelected = null, Key? Key = null);

/// <summary>A page and the name with which the gallery opens it.</summary>
sealed record NamedPage(string Name, Func<GalleryPage> Make);

/// <summary>
/// A page of the gallery, which builds its objects and offers choices. Pages are found through <c>public static
/// IEnumerable&lt;NamedPage&gt; Pages</c> in each class, and a test opens all of them.
/// </summary>
abstract class GalleryPage
{
    public SceneObject Root { get; private set; } = null!;
    public Gallery Gallery { get; private set; } = null!;
    protected Camera Camera => Gallery.Camera;

    public void Enter(Gallery gallery, SceneObject root)
    {
        Gallery = gallery;
        Root = root;
    }

    /// <summary>The rows of buttons at the bottom, from top to bottom.</summary>
    public virtual IReadOnlyList<IReadOnlyList<Choice>> Rows => [];

    /// <summary>Seconds to run before a screenshot is taken.</summary>
    public virtual double ScreenshotDelaySeconds => 0.5;

    /// <summary>Adds the page's objects below <see cref="Root"/>.</summary>
    public virtual void Build() { }

    /// <summary>Arranges the page for the window size. Called after it is built and whenever the size changes.</summary>
    public virtual void UpdateLayout() { }

    /// <summary>Leaves these pixels free for the gallery's buttons. Not needed on pages with a <see cref="VisibleArea"/>.</summary>
    public virtual void ReserveSpace(float topPixels, float bottomPixels) { }

    /// <summary>Called when the page is pressed outside the buttons.</summary>
    public virtual void OnPress(Vector2 position) { }

    /// <summary>The part of the world that must be visible; null if the page controls the camera itself.</summary>
    public Bounds? VisibleArea { get; protected set; }

    /// <summary>Loads the configuration, unless the game has already done so.</summary>
    protected static void LoadConfig()
    {
        // a unit that every configuration has
        bool isLoaded = UnitsManager.Instance.GetCreature(CreatureType.h_naked) != null;
        if (!isLoaded)
            FreshStart.LoadConfig();
    }

    /// <summary>Gives a manager the data of a new player.</summary>
    protected static void LoadDefaults(ISaveable manager) => manager.OnLoad(SaveGameLoaders.Default, SaveGameLoaders.Default);

    /// <summary>Returns a page for each value, called "name:value".</summary>
    protected static IEnumerable<NamedPage> CreatePages<T>(string name, IEnumerable<T> values, Func<T, GalleryPage> make) =>
        values.Select(value => new NamedPage($"{name}:{value}", () => make(value)));

    /// <summary>Adds a canvas that covers the page, with the zoom of the game's interface.</summary>
    protected SceneObject AddCanvas()
    {
        var canvas = new SceneObject("canvas", Root);
        canvas.Add(new Canvas { Camera = Camera });
        canvas.Add<CanvasHUDScaler>();
        return canvas;
    }

    /// <summary>Points the camera at the road, as in a battle.</summary>
    protected void ShowRoad()
    {
        Camera.Zoom = ScreenUtils.GetZoomForBattleCamera();
        Camera.Object.Position = new Vector3(-30, BackgroundManager.CameraHeight, 0);
    }

    protected void AddLabel(string text, float x, float y, float maxWidth, bool isCentered = false)
    {
        var container = new SceneObject(text, Root) { Position = new Vector3(x, y, 0) };
        container.Add(new Label { Text = text, Camera = Camera, MaxWidth = maxWidth, IsCentered = isCentered, Order = 1 });
    }

    protected Animator AddFigure(string name, float x, float y, float depth = 0)
    {
        var body = new SceneObject(name, Root) { Position = new Vector3(x, y, depth) };
        var animator = body.Add(new Animator { Figure = Figures.Get(name) });
        body.Add<FigureRenderer>();
        return animator;
    }
}
