namespace Skelmoor.Engine;

/// <summary>The shadow under a figure with legs, as wide as its joints reach.</summary>
static class FigureShadow
{
    // In units; the margin is added at both ends.
    const float Height = 4;
    const float Margin = 4;
    const float Darkness = 0.32f;
    const int TexelWidth = 128;
    const int TexelHeight = 16;

    /// <summary>Stretched to the required size when drawn.</summary>
    static readonly Sprite ellipse = new()
    {
        Name = "shadow",
        Texture = new Texture("shadow", TexelWidth, TexelHeight) { ReadTexels = Paint },
        Texels = (0, 0, TexelWidth, TexelHeight),
        Size = Vector2.One,
        Pivot = new Vector2(0.5f, 0.5f),
    };

    public static void Draw(SpriteBatch batch, Pose pose, in Matrix3x2 world)
    {
        var (left, right) = pose.Extent;
        var transform = new Matrix3x2(right - left + 2 * Margin, 0, 0, Height, (left + right) / 2, 0) * world;
        batch.Draw(ellipse, transform, Color.Black.WithAlpha(Darkness * pose.Opacity).Premultiplied);
    }

    /// <summary>Returns the texels of a white ellipse that fades out near its edge.</summary>
    static byte[] Paint()
    {
        byte[] texels = new byte[TexelWidth * TexelHeight * 4];
        for (int i = 0; i < TexelWidth * TexelHeight; i++)
        {
            float x = (i % TexelWidth + 0.5f) / TexelWidth * 2 - 1;
            float y = (i / TexelWidth + 0.5f) / TexelHeight * 2 - 1;
            float distanceToEdge = 1 - MathF.Sqrt(x * x + y * y);
            // The outermost fifth fades out.
            float opacity = Math.Clamp(distanceToEdge * 5, 0, 1);
            texels.AsSpan(i * 4, 4).Fill((byte)(opacity * 255));
        }

        return texels;
    }
}
