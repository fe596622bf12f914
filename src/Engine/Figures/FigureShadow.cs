namespace Skelmoor.Engine;

/// <summary>The dark patch under a figure with legs, as wide as its joints reach.</summary>
static class FigureShadow
{
    const float Height = 4;
    const float Margin = 4;
    const float Darkness = 0.32f;

    static readonly Sprite ellipse = new()
    {
        Name = "shadow",
        Texture = new Texture("shadow", 64, 16),
        Texels = (0, 0, 64, 16),
        Size = Vector2.One,
        Pivot = new Vector2(0.5f, 0.5f),
    };

    public static void Draw(SpriteBatch batch, Pose pose, in Matrix3x2 world, float opacity)
    {
        var (left, right) = pose.Spread;
        var place = new Matrix3x2(right - left + 2 * Margin, 0, 0, Height, (left + right) / 2, 0) * world;
        batch.Draw(ellipse, place, Color.Black.WithAlpha(Darkness * pose.Opacity * opacity).Premultiplied);
    }
}
