namespace Skelmoor.Engine;

/// <summary>
/// Draws the interface below it, parents before children and elder siblings before younger ones. A canvas on a root object fills the
/// picture of its camera; one below another can be switched off as a whole, without its objects noticing.
/// </summary>
public sealed class Canvas : Renderer
{
    static readonly List<Canvas> all = [];

    Camera? camera;
    float scaleFactor = 1;

    /// <summary>Screen pixels a unit, for a canvas that fills the picture.</summary>
    public float ScaleFactor
    {
        get => scaleFactor;
        set
        {
            scaleFactor = value;
            Fit();
        }
    }

    /// <summary>The camera that shows the canvas, through which pointers reach it.</summary>
    public Camera? Camera
    {
        get => camera ?? Object.ParentOrNull?.Canvas?.Camera;
        set
        {
            camera = value;
            Fit();
        }
    }

    /// <summary>Whether the canvas lies in the world, with a size and place of its own, and doesn't fill the picture.</summary>
    public bool IsInWorld { get; set; }

    /// <summary>Whether the canvas is drawn and can be hit. Its objects keep running either way.</summary>
    internal bool Shows => Running && Visible;

    internal override bool IsInCanvas => Object.ParentOrNull?.Canvas != null;

    /// <summary>Returns all canvases in the order of drawing. One inside another is drawn with that one.</summary>
    internal static List<Canvas> FromBackToFront()
    {
        for (int i = 1; i < all.Count; i++)
        {
            for (int at = i; at > 0 && all[at - 1].IsAbove(all[at]); at--)
                (all[at - 1], all[at]) = (all[at], all[at - 1]);
        }
        return all;
    }

    bool IsAbove(Canvas other)
    {
        int cameras = (Camera?.Order ?? 0).CompareTo(other.Camera?.Order ?? 0);
        if (cameras != 0)
            return cameras > 0;
        return Order == other.Order ? Object.WorldDepth < other.Object.WorldDepth : Order > other.Order;
    }

    protected override void OnCreate()
    {
        Object.GetOrAdd<Rect>();
        all.Add(this);
        Fit();
    }

    protected override void OnDestroy() => all.Remove(this);

    protected internal override void Draw(SpriteBatch batch) => CanvasWalk.Draw(Object, batch);

    /// <summary>Brings the layout of all canvases up to date, for code that reads places in the same frame.</summary>
    public static void LayOutAll() => LayoutPass.Run();

    internal static void FitAll()
    {
        foreach (var canvas in all)
            canvas.Fit();
    }

    /// <summary>Makes the canvas fill the picture of its camera. It follows the camera's place, so both shake together.</summary>
    void Fit()
    {
        // Camera and scale may be set before the canvas is added to an object.
        if (IsInWorld || !camera.Exists() || Object?.RectOrNull is not { } rect || IsInCanvas)
            return;
        var eye = camera.Object.World.Translation;
        if (Object.World.Translation != eye)
            Object.WorldPosition = new Vector3(eye, Object.WorldDepth);
        rect.SizeDelta = new Vector2(camera.PixelWidth, camera.PixelHeight) / scaleFactor;
        float scale = scaleFactor / camera.Zoom;
        if (Object.Scale.X != scale)
            Object.Scale = new Vector2(scale);
    }
}
