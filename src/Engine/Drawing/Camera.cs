namespace Skelmoor.Engine;

/// <summary>
/// Looks at the world from the place of its object and draws what it sees, on the window or into a target. Places on the screen
/// are pixels of the picture, counted from its lower left corner.
/// </summary>
public sealed class Camera : Component
{
    readonly SpriteBatch batch = new();

    /// <summary>Screen pixels for one unit.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Moves the view without moving the camera: shaking, mostly.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>One bit for each <see cref="SceneObject.Layer"/> that the camera shows.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    /// <summary>Cameras with a higher number draw later, over the others.</summary>
    public int Order { get; set; }

    /// <summary>Fills the picture first; null draws over what is already there.</summary>
    public Color? Background { get; set; } = Color.Black;

    /// <summary>Where the picture goes; without a target to the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>Lies over everything that the camera shows: dark parts take the colour on, bright ones stay bright.</summary>
    public Color OverlayColor { get; set; } = new(0.5f, 0.5f, 0.5f);

    /// <summary>How strong the overlay is: 0 is none, more than 1 exaggerates.</summary>
    public float OverlayIntensity { get; set; }

    public int PixelWidth => Target?.Width ?? Screen.Width;
    public int PixelHeight => Target?.Height ?? Screen.Height;

    /// <summary>The part of the world that the camera shows.</summary>
    public Area Seen => Area.Around(Middle, new Vector2(PixelWidth, PixelHeight) / Zoom);

    Vector2 Middle => Object.World.Translation + Offset;

    public Vector2 ToWorld(Vector2 screen) => Middle + (screen - new Vector2(PixelWidth, PixelHeight) / 2) / Zoom;

    public Vector2 ToScreen(Vector2 world) => (world - Middle) * Zoom + new Vector2(PixelWidth, PixelHeight) / 2;

    internal override void OnEnlist() => Pictures.Add(this);

    /// <summary>Draws once into a target, now, whether the camera is switched on or not. Without a window nothing happens.</summary>
    /// <param name="scale">makes everything smaller or larger than on the screen</param>
    public void Render(RenderTarget into, float scale = 1)
    {
        if (!Window.IsOpen)
            return;
        var seen = Area.Around(Middle, new Vector2(into.Width, into.Height) / (Zoom * scale));
        Render(into, seen, into.Width, into.Height);
    }

    View OnWindow => View.OnWindow(Seen, Screen.Left, Screen.Bottom, Screen.Width, Screen.Height, Overlay);

    /// <summary>Collects what the camera will draw on the window. Does nothing if it draws into a target.</summary>
    internal void Prepare()
    {
        if (Target == null)
            Collect(Seen);
    }

    /// <summary>Whether nothing will be seen of what earlier cameras draw on the window.</summary>
    internal bool HidesEarlierOnes => Target == null && (Background != null || batch.Covers(OnWindow));

    /// <summary>Draws what was prepared for the window, or else into the target.</summary>
    internal void Show()
    {
        if (Target != null)
        {
            Render(Target);
            return;
        }
        Surface.Draw(batch, OnWindow, Background);
        if (Object.Get<DisplacementShader>() is { Running: true } lens)
            lens.Bend(this);
    }

    /// <summary>Called in place of <see cref="Show"/> when a later camera hides this one. A target is drawn all the same.</summary>
    internal void StayHidden()
    {
        if (Target != null)
            Render(Target);
        else
            batch.FlushUnseen();
    }

    /// <summary>Draws a part of the world into the upper left corner of a target. The size is in pixels.</summary>
    internal void Render(RenderTarget into, Area part, int width, int height)
    {
        Collect(part);
        into.Draw(batch, View.OnTarget(part, 0, 0, width, height, Overlay), Background);
    }

    Vector4 Overlay => new(OverlayColor.R, OverlayColor.G, OverlayColor.B, OverlayIntensity);

    void Collect(Area seen)
    {
        // The overlay colours pictures only, so the background is drawn as one.
        if (OverlayIntensity > 0 && Background is { } color)
            batch.Fill(seen, Matrix3x2.Identity, color.Premultiplied);
        RendererList.Draw(batch, Layers);
    }
}
