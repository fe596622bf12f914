namespace Skelmoor.Debugging;

/// <summary>Something that can be chosen on a page, with a button and, for the first ones, a key.</summary>
/// <param name="IsChosen">lights the button while it is true</param>
sealed record Choice(string Label, Action Pick, Func<bool>? IsChosen = null, Key? Key = null);

/// <summary>A page under the name by which the gallery opens it.</summary>
sealed record NamedPage(string Name, Func<GalleryPage> Make);

/// <summary>
/// A page of the gallery: it builds its objects below a root of its own and says what can be chosen. Each class is found by its
/// <c>public static IEnumerable&lt;NamedPage&gt; Pages</c>, and a test opens all of them.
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

    /// <summary>The rows of buttons at the lower edge, from top to bottom.</summary>
    public virtual IReadOnlyList<IReadOnlyList<Choice>> Rows => [];

    /// <summary>Seconds to play before a picture is taken.</summary>
    public virtual double SecondsBeforeShot => 0.5;

    /// <summary>Adds the page's objects below <see cref="Root"/>.</summary>
    public virtual void Build() { }

    /// <summary>Arranges the page for the window's size: once it is built, and whenever that size changes.</summary>
    public virtual void LayOut() { }

    /// <summary>Leaves these pixels free for the gallery's buttons. Pages with a <see cref="Subject"/> needn't care.</summary>
    public virtual void MakeRoom(float above, float below) { }

    /// <summary>Called when the page is pressed where no button is.</summary>
    public virtual void Press(Vector2 at) { }

    /// <summary>The part of the world that must be seen; null if the page places the camera itself.</summary>
    public Area? Subject { get; protected set; }

    /// <summary>Loads the configuration, unless the start of the game has done so.</summary>
    protected static void ReadConfig()
    {
        if (UnitsManager.Instance.GetCreature(CreatureType.h_naked) == null)
            FreshStart.LoadConfig();
    }

    /// <summary>Returns a page for each member, called "name:member".</summary>
    protected static IEnumerable<NamedPage> Family<T>(string name, IEnumerable<T> members, Func<T, GalleryPage> make) =>
        members.Select(member => new NamedPage($"{name}:{member}", () => make(member)));

    /// <summary>Adds a canvas over the whole page, with the zoom of the game's interface.</summary>
    protected SceneObject AddCanvas()
    {
        var canvas = new SceneObject("canvas", Root);
        canvas.Add(new Canvas { Camera = Camera });
        canvas.Add<CanvasHUDScaler>();
        return canvas;
    }

    /// <summary>Looks at the road as in a battle.</summary>
    protected void LookAtRoad()
    {
        Camera.Zoom = ScreenUtils.GetZoomForBattleCamera();
        Camera.Object.Position = new Vector3(-30, BackgroundManager.EyeHeight, 0);
    }

    protected void AddLabel(string text, float x, float y, float room, bool isCentred = false)
    {
        var place = new SceneObject(text, Root) { Position = new Vector3(x, y, 0) };
        place.Add(new Label { Text = text, Camera = Camera, Room = room, IsCentred = isCentred, Order = 1 });
    }

    protected Animator AddFigure(string name, float x, float y, float depth = 0)
    {
        var body = new SceneObject(name, Root) { Position = new Vector3(x, y, depth) };
        var animator = body.Add(new Animator { Figure = Figures.Get(name) });
        body.Add<FigureRenderer>();
        return animator;
    }
}
