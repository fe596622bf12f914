namespace Skelmoor.Engine;

/// <summary>
/// A picture of what cameras show, which is blurred pass by pass, to lie behind an opened window. It is taken once and kept: blurring every
/// frame would cost as much as all other drawing.
/// </summary>
public sealed class Blur
{
    /// <summary>The picture has a quarter of the screen's width and height, which can't be noticed once it is blurred.</summary>
    const int Shrink = 4;

    static readonly SpriteBatch batch = new();
    static readonly Material material = new(ShaderCode.Blur);

    RenderTarget shown = NewTarget();
    RenderTarget spare = NewTarget();

    /// <param name="cameras">drawn one over the other</param>
    public Blur(params ReadOnlySpan<Camera> cameras)
    {
        if (!Window.IsOpen)
            return;
        // Black as the window is, so that nothing shows through the picture.
        shown.Fill(Color.Black);
        foreach (var camera in cameras)
            camera.Render(shown, 1f / Shrink);
    }

    /// <summary>The blurred picture, as large as the screen in pixels. It is another sprite after each pass.</summary>
    public Sprite Picture => shown.Picture;

    static RenderTarget NewTarget()
    {
        var target = new RenderTarget("blur", Screen.Width / Shrink, Screen.Height / Shrink, 1f / Shrink);
        target.Texture.IsOpaque = true;
        return target;
    }

    /// <summary>Blurs the picture once more, in one direction. A wide pass shows its steps unless narrow ones came before it.</summary>
    /// <param name="radius">in texels of the picture</param>
    public void Smear(Vector2 radius)
    {
        if (!Window.IsOpen)
            return;
        material.Set("_Step", radius / new Vector2(shown.Width, shown.Height));
        batch.Use(material);
        batch.Draw(shown.Picture, Matrix3x2.Identity);
        spare.Draw(batch, View.OnTarget(batch.Covered, 0, 0, spare.Width, spare.Height), Color.Clear);
        (shown, spare) = (spare, shown);
    }

    public void Release()
    {
        shown.Release();
        spare.Release();
    }
}
