namespace Skelmoor.Engine;

/// <summary>
/// Draws the interface below it, parents before children and siblings in order. A canvas on a root object fills its camera's view; a
/// nested one can be hidden as a whole while its objects stay active.
/// </summary>
public sealed class Canvas : Renderer
{
    static readonly List<Canvas> all = [];

    Camera? camera;
    float scaleFactor = 1;

    /// <summary>Screen pixels per unit, for a canvas that fills the view.</summary>
    public float ScaleFactor
    {
        get => scaleFactor;
        set
        {
            scaleFactor = value;
            Fit();
        }
    }

    /// <summary>The camera that shows the canvas and maps pointer positions to it.</summary>
    public Camera? Camera
    {
        get => camera ?? Object.ParentOrNull?.Canvas?.Camera;
        set
        {
            camera = value;
            Fit();
        }
    }

    /// <summary>Whether the canvas has its own size and position in the world instead of filling the view.</summary>
    public bool IsWorldSpace { get; set; }

    /// <summary>Whether the canvas is drawn and receives pointer events. Its objects keep running either way.</summary>
    internal bool IsShown => IsActiveInScene && Visible;

    internal override bool IsInCanvas => Object.ParentOrNull?.Canvas != null;

    /// <summary>Returns all canvases in drawing order. Nested canvases are drawn with their parents.</summary>
    internal static List<Canvas> GetInDrawOrder()
    {
        // An insertion sort allocates nothing, keeps the order of equals, and is fast because the list is nearly sorted already.
        for (int i = 1; i < all.Count; i++)
        {
            for (int j = i; j > 0 && all[j - 1].IsAbove(all[j]); j--)
                (all[j - 1], all[j]) = (all[j], all[j - 1]);
        }

        return all;
    }

    bool IsAbove(Canvas other)
    {
        int cameraOrder = Camera?.Order ?? 0;
        int otherCameraOrder = other.Camera?.Order ?? 0;
        if (cameraOrder != otherCameraOrder)
            return cameraOrder > otherCameraOrder;
        if (Order != other.Order)
            return Order > other.Order;

        return Object.WorldDepth < other.Object.WorldDepth;
    }

    protected override void OnCreate()
    {
        Object.GetOrAdd<Rect>();
        all.Add(this);
        Fit();
    }

    protected override void OnDestroy() => all.Remove(this);

    protected internal override void Draw(SpriteBatch batch) => CanvasWalk.Draw(Object, batch);

    /// <summary>Updates the layout of all canvases, for code that needs positions in the same frame.</summary>
    public static void UpdateLayouts() => LayoutPass.Run();

    internal static void FitAll()
    {
        foreach (var canvas in all)
            canvas.Fit();
    }

    /// <summary>Makes the canvas fill its camera's view. It follows the camera's position, so both shake together.</summary>
    void Fit()
    {
        // Camera and scale may be set before the canvas is added to an object.
        if (!camera.Exists() || Object?.RectOrNull is not { } rect)
            return;
        if (IsWorldSpace || IsInCanvas)
            return;

        var center = camera.Object.World.Translation;
        if (Object.World.Translation != center)
            Object.WorldPosition = new Vector3(center, Object.WorldDepth);

        rect.SizeDelta = new Vector2(camera.PixelWidth, camera.PixelHeight) / scaleFactor;

        float scale = scaleFactor / camera.Zoom;
        if (Object.Scale.X != scale)
            Object.Scale = new Vector2(scale);
    }
}
