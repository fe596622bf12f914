using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>A picture that is drawn at runtime and then shown like any other. It stays empty without a window.</summary>
public sealed class RenderTarget
{
    /// <summary>The graphics card's ID of the target; 0 until it is first used.</summary>
    uint buffer;

    /// <param name="width">in pixels</param>
    /// <param name="pixelsPerUnit">scale of the picture when shown as a sprite</param>
    public RenderTarget(string name, int width, int height, float pixelsPerUnit = 1)
    {
        Texture = new Texture(name, width, height);
        Sprite = new Sprite
        {
            Name = name,
            Texture = Texture,
            TextureArea = (0, 0, width, height),
            Size = new Vector2(width, height) / pixelsPerUnit,
            Pivot = new Vector2(width, height) / pixelsPerUnit / 2,
        };
    }

    public int Width => Texture.Width;
    public int Height => Texture.Height;
    public Texture Texture { get; }

    /// <summary>The whole picture as a sprite, with its pivot in the middle.</summary>
    public Sprite Sprite { get; }

    /// <summary>Draws the collected quads into part of the picture.</summary>
    /// <param name="background">fills that part first; null draws over what is already there</param>
    internal void Draw(SpriteBatch batch, in View view, Color? background)
    {
        if (buffer == 0)
            Load();

        // What raylib itself has queued belongs to the previous target.
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableFramebuffer(buffer);

        try
        {
            Surface.Draw(batch, view, background);
        }
        finally
        {
            Rlgl.DisableFramebuffer();
        }
    }

    void Load()
    {
        Texture.LoadAsTarget();
        buffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(buffer, Texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);

        if (!Rlgl.FramebufferComplete(buffer))
            throw new InvalidOperationException($"The graphics card can't create a target of {Width} x {Height}.");

        Clear(Color.Clear);
    }

    internal void Clear(Color color)
    {
        if (buffer == 0)
            Load();

        Rlgl.EnableFramebuffer(buffer);
        Surface.Clear(color, 0, 0, Width, Height);
        Rlgl.DisableFramebuffer();
    }

    public void Release()
    {
        if (buffer != 0)
            Rlgl.UnloadFramebuffer(buffer);

        buffer = 0;
        Texture.Release();
    }
}
