namespace Skelmoor;

/// <summary>Lines its rectangle with four strips of one tile, which move clockwise. The corners stay empty.</summary>
public sealed class AnimatedTiledImage : Graphic
{
    /// <summary>Number of strips.</summary>
    public const int ChildCount = 4;

    /// <summary>The tile, oriented for the top strip.</summary>
    public required Sprite Sprite { get; init; }

    /// <summary>Thickness of the strips.</summary>
    public required float Size { get; init; }

    /// <summary>Tiles per minute of game time.</summary>
    public float TilesPerMinute { get; set; } = 1;

    /// <summary>Returns the number of tiles in the strips before this one, clockwise from the top.</summary>
    public float GetOffset(int strip)
    {
        int horizontalCount = (strip + 1) / 2;
        int verticalCount = strip / 2;
        return (horizontalCount * GetLength(strip: 0) + verticalCount * GetLength(strip: 1)) / Sprite.Size.X;
    }

    float GetLength(int strip)
    {
        bool isHorizontal = strip % 2 == 0;
        float side = isHorizontal ? Rect.Size.X : Rect.Size.Y;
        return side - 2 * Size;
    }

    protected override void Draw(SpriteBatch batch)
    {
        var area = Rect.Bounds;
        ReadOnlySpan<Vector2> corners =
            [new(area.Left, area.Top), new(area.Right, area.Top), new(area.Right, area.Bottom), new(area.Left, area.Bottom)];
        // The top strip relative to its corner. The others are the same, turned by quarters.
        var topStrip = Matrix3x2.CreateScale(1, Size / Sprite.Size.Y) * Matrix3x2.CreateTranslation(Size, -Size);
        for (int strip = 0; strip < ChildCount; strip++)
        {
            var rotated = topStrip * Matrix3x2.CreateRotation(-strip * MathF.PI / 2);
            var transform = rotated * Matrix3x2.CreateTranslation(corners[strip]) * Object.World;
            double tiles = GetOffset(strip) - Clock.Scaled / 60 * TilesPerMinute;
            float hiddenShare = (float)(tiles - Math.Floor(tiles));
            DrawStrip(batch, GetLength(strip), hiddenShare * Sprite.Size.X, transform);
        }
    }

    /// <param name="offset">units of the first tile that are cut off</param>
    void DrawStrip(SpriteBatch batch, float length, float offset, in Matrix3x2 transform)
    {
        for (float start = -offset; start < length && length > 0; start += Sprite.Size.X)
        {
            var part = new Bounds(Math.Max(0, -start), 0, Math.Min(Sprite.Size.X, length - start), Sprite.Size.Y);
            batch.DrawPart(Sprite, part, Matrix3x2.CreateTranslation(start, 0) * transform, Color.Premultiplied);
        }
    }
}
