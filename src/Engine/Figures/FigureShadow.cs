namespace Skelmoor.Engine;

/// <summary>The shadow under a figure with legs, as wide as its joints reach.</summary>
static class FigureShadow
{
    // In units; the margin is added at both ends.
    const float Height = 4;
    const float Margin = 4;
    const float Darkness = 0.32f;
    const int TextureWidth = 128;
    const int TextureHeight = 16;

    /// <summary>Stretched to the required size when drawn.</summary>
    static readonly Sprite ellipse = new()
    {
        Name = "shadow",
        Texture = new Texture("shadow", TextureWidth, TextureHeight) { ReadTexels = Paint },
        TextureArea = (0, 0, TextureWidth, TextureHeight),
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
        byte[] texels = new byte[TextureWidth * TextureHeight * 4];
        for (int i = 0; i < TextureWidth * TextureHeight; i++)
        {
            float x = (i % TextureWidth + 0.5f) / TextureWidth * 2 - 1;
            float y = (i / TextureWidth + 0.5f) / TextureHeight * 2 - 1;
            float distanceToEdge = 1 - MathF.Sqrt(x * x + y * y);
            // The outermost fifth fades out.
            float opacity = Math.Clamp(distanceToEdge * 5, 0, 1);
            texels.AsSpan(i * 4, 4).Fill((byte)(opacity * 255));
        }

        return texels;
    }
}
