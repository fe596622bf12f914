namespace Skelmoor.Engine;

/// <summary>
/// A blurred picture of what cameras show, to lie behind an opened window. It is made once and kept: blurring every frame would
/// cost as much as all other drawing.
/// </summary>
public static class Blur
{
    /// <summary>The picture has a quarter of the screen's width and height, which nobody notices once it is blurred.</summary>
    const int Shrink = 4;

    static readonly SpriteBatch batch = new();
    static readonly Material material = new(ShaderCode.Blur);

    /// <param name="strength">rounds of blurring, each wider than the last: one wide round alone would show its steps</param>
    /// <param name="cameras">drawn one over the other</param>
    /// <returns>a picture as large as the screen, in pixels; release it when the window has closed</returns>
    public static RenderTarget Take(int strength, params ReadOnlySpan<Camera> cameras)
    {
        int width = Screen.Width / Shrink, height = Screen.Height / Shrink;
        var picture = new RenderTarget("blur", width, height, 1f / Shrink);
        if (!Window.IsOpen)
            return picture;

        foreach (var camera in cameras)
            camera.Render(picture, 1f / Shrink);
        var half = new RenderTarget("half a blur", width, height, 1f / Shrink);
        for (float radius = 1; radius <= strength; radius++)
        {
            Pass(picture, half, new Vector2(radius / width, 0));
            Pass(half, picture, new Vector2(0, radius / height));
        }
        half.Release();
        return picture;
    }

    static void Pass(RenderTarget from, RenderTarget to, Vector2 step)
    {
        material.Set("_Step", step);
        batch.Use(material);
        batch.Draw(from.Picture, Matrix3x2.Identity);
        to.Draw(batch, View.OnTarget(batch.Covered, 0, 0, to.Width, to.Height), Color.Clear);
    }
}
