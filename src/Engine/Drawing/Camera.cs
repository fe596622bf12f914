namespace Skelmoor.Engine;

/// <summary>
/// Looks at the world from the place of its object and draws what it sees, on the window or into a target. Places on the screen
/// are pixels of the picture, counted from its lower left corner.
/// </summary>
public sealed class Camera : Component
{
    static readonly SpriteBatch batch = new();

    /// <summary>Screen pixels for one unit.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Moves the view without moving the camera: shaking, mostly.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>One bit for each <see cref="SceneObject.Layer"/> that the camera shows.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    /// <summary>Cameras with a higher number draw later, over the others.</summary>
    public int Order { get; set; }

    /// <summary>Fills the picture first; none draws over what is already there.</summary>
    public Color? Background { get; set; } = Color.Black;

    /// <summary>None is the window.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>Lies over everything that the camera shows: dark parts take the colour on, bright ones stay bright.</summary>
    public Color OverlayColor { get; set; } = new(0.5f, 0.5f, 0.5f);

    /// <summary>0 is no overlay; more than 1 exaggerates.</summary>
    public float OverlayIntensity { get; set; }

    public int PixelWidth => Target?.Width ?? Screen.Width;
    public int PixelHeight => Target?.Height ?? Screen.Height;

    /// <summary>The part of the world that shows.</summary>
    public Area Seen => SeenIn(PixelWidth, PixelHeight);

    Vector2 Middle => Object.World.Translation + Offset;

    Area SeenIn(int width, int height) => Area.Around(Middle, new Vector2(width, height) / Zoom);

    public Vector2 ToWorld(Vector2 screen) => Middle + (screen - new Vector2(PixelWidth, PixelHeight) / 2) / Zoom;

    public Vector2 ToScreen(Vector2 world) => (world - Middle) * Zoom + new Vector2(PixelWidth, PixelHeight) / 2;

    internal override void OnEnlist() => Pictures.Add(this);

    /// <summary>Draws once into a target, now, whether the camera is switched on or not. Without a window nothing happens.</summary>
    public void Render(RenderTarget into)
    {
        if (!Window.IsOpen)
            return;
        into.Begin();
        try
        {
            // Rows of a texture run down, so the picture is drawn upside down to come out upright.
            Draw(ViewOf(0, 0, into.Width, into.Height, -1));
        }
        finally
        {
            RenderTarget.End();
        }
    }

    internal void Render()
    {
        if (Target != null)
            Render(Target);
        else
            Draw(ViewOf(Screen.Left, Screen.Bottom, Screen.Width, Screen.Height, 1));
    }

    View ViewOf(int x, int y, int width, int height, float up)
    {
        var scale = new Vector2(2 * Zoom / width, up * 2 * Zoom / height);
        var middle = Middle;
        var toClip = new Matrix3x2(scale.X, 0, 0, scale.Y, -middle.X * scale.X, -middle.Y * scale.Y);
        var overlay = new Vector4(OverlayColor.R, OverlayColor.G, OverlayColor.B, OverlayIntensity);
        return new View(toClip, x, y, width, height, overlay);
    }

    void Draw(in View view)
    {
        var seen = SeenIn(view.Width, view.Height);
        if (Background is { } color)
        {
            Surface.Clear(color, view.X, view.Y, view.Width, view.Height);
            if (OverlayIntensity > 0)
                batch.Fill(seen, Matrix3x2.Identity, color.Premultiplied);
        }
        RendererList.Draw(batch, Layers);
        batch.Flush(view);
    }
}
