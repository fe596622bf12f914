namespace Skelmoor.Engine;

/// <summary>
/// Draws the part of the world around its object, on the window or into a target. Screen positions are in pixels from the lower left
/// corner of the picture.
/// </summary>
public sealed class Camera : Component
{
    readonly SpriteBatch batch = new();

    /// <summary>Screen pixels per unit.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Shifts the view without moving the camera, mostly for shaking.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Bit mask of the <see cref="SceneObject.Layer"/>s that the camera shows.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    /// <summary>Cameras with a higher number are drawn later, on top of the others.</summary>
    public int Order { get; set; }

    /// <summary>The colour that fills the view first; null draws over what is already there.</summary>
    public Color? Background { get; set; } = Color.Black;

    /// <summary>The target to draw into; null for the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>Colour blended over the view in overlay mode; medium grey changes nothing.</summary>
    public Color OverlayColor { get; set; } = new(0.5f, 0.5f, 0.5f);

    /// <summary>Strength of the overlay: 0 is none, above 1 exaggerates.</summary>
    public float OverlayIntensity { get; set; }

    public int PixelWidth => Target?.Width ?? Screen.Width;
    public int PixelHeight => Target?.Height ?? Screen.Height;

    /// <summary>The part of the world that the camera shows.</summary>
    public Bounds ViewBounds => Bounds.FromCenter(Middle, new Vector2(PixelWidth, PixelHeight) / Zoom);

    Vector2 Middle => Object.World.Translation + Offset;

    public Vector2 ToWorld(Vector2 screen) => Middle + (screen - new Vector2(PixelWidth, PixelHeight) / 2) / Zoom;

    public Vector2 ToScreen(Vector2 world) => (world - Middle) * Zoom + new Vector2(PixelWidth, PixelHeight) / 2;

    internal override void OnRegister() => SceneRenderer.Add(this);

    /// <summary>Draws into a target now, even if the camera is switched off. Does nothing without a window.</summary>
    /// <param name="scale">size relative to the screen</param>
    public void Render(RenderTarget into, float scale = 1)
    {
        if (!Window.IsOpen)
            return;

        var worldArea = Bounds.FromCenter(Middle, new Vector2(into.Width, into.Height) / (Zoom * scale));
        Render(into, worldArea, into.Width, into.Height);
    }

    View WindowView => View.ForWindow(ViewBounds, Screen.Left, Screen.Bottom, Screen.Width, Screen.Height, Overlay);

    /// <summary>Collects what the camera will draw on the window. Does nothing if it draws into a target.</summary>
    internal void Prepare()
    {
        if (Target == null)
            Collect(ViewBounds);
    }

    /// <summary>Whether this camera completely covers what earlier cameras draw on the window.</summary>
    internal bool HidesPrevious => Target == null && (Background != null || batch.Covers(WindowView));

    /// <summary>Draws what was prepared for the window, or draws into the target.</summary>
    internal void Show()
    {
        if (Target != null)
        {
            Render(Target);
            return;
        }

        Surface.Draw(batch, WindowView, Background);
        if (Object.Get<DisplacementShader>() is { IsActiveInScene: true } lens)
            lens.Distort(this);
    }

    /// <summary>Called instead of <see cref="Show"/> when a later camera covers this one. A target is still drawn.</summary>
    internal void ShowTargetOnly()
    {
        if (Target != null)
            Render(Target);
        else
            batch.LoadTexturesAndClear();
    }

    /// <summary>Draws part of the world into the upper left corner of a target. The size is in pixels.</summary>
    internal void Render(RenderTarget into, Bounds part, int width, int height)
    {
        Collect(part);
        into.Draw(batch, View.ForTarget(part, 0, 0, width, height, Overlay), Background);
    }

    Vector3 Overlay => (2 * new Vector3(OverlayColor.R, OverlayColor.G, OverlayColor.B) - Vector3.One) * OverlayIntensity;

    /// <summary>Adds everything that the camera shows to the batch.</summary>
    void Collect(Bounds worldArea)
    {
        // The overlay only affects pictures, so the background is drawn as one. Black stays black.
        if (OverlayIntensity > 0 && Background is { } color && color != Color.Black)
            batch.Fill(worldArea, Matrix3x2.Identity, color.Premultiplied);

        RendererList.Draw(batch, Layers);
    }
}
