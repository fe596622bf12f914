namespace Skelmoor.Engine;

/// <summary>
/// A blurred picture of what cameras show, as the background of an open window. It is captured once and kept, because blurring every frame
/// would cost as much as all other drawing.
/// </summary>
public sealed class Blur
{
    /// <summary>The picture has a quarter of the screen's width and height, which isn't noticeable once blurred.</summary>
    const int Downscale = 4;

    static readonly SpriteBatch batch = new();
    static readonly Material material = new(ShaderCode.Blur);

    RenderTarget picture = CreateTarget();

    /// <summary>Receives the next pass, because a picture can't be drawn into itself.</summary>
    RenderTarget spare = CreateTarget();

    /// <param name="cameras">drawn on top of one another</param>
    public Blur(params ReadOnlySpan<Camera> cameras)
    {
        if (!Window.IsOpen)
            return;

        // Opaque like the window, so that nothing shows through the picture.
        picture.Clear(Color.Black);
        foreach (var camera in cameras)
            camera.Render(picture, 1f / Downscale);
    }

    /// <summary>The blurred picture, as large as the screen in pixels. Each pass replaces the sprite.</summary>
    public Sprite Sprite => picture.Sprite;

    static RenderTarget CreateTarget()
    {
        var target = new RenderTarget("blur", Screen.Width / Downscale, Screen.Height / Downscale, 1f / Downscale);
        target.Texture.IsOpaque = true;
        return target;
    }

    /// <summary>Blurs the picture once more, in one direction. A wide pass shows banding unless narrower ones came first.</summary>
    /// <param name="radius">in texels of the picture</param>
    public void ApplyPass(Vector2 radius)
    {
        if (!Window.IsOpen)
            return;

        material.Set("_Step", radius / new Vector2(picture.Width, picture.Height));
        batch.Use(material);
        batch.Draw(picture.Sprite, Matrix3x2.Identity);
        spare.Draw(batch, View.ForTarget(batch.ContentBounds, 0, 0, spare.Width, spare.Height), Color.Clear);

        (picture, spare) = (spare, picture);
    }

    public void Release()
    {
        picture.Release();
        spare.Release();
    }
}
