namespace Skelmoor;

/// <summary>Draws a tile without the walls that its neighbours hide, because with software rendering every pixel counts.</summary>
sealed class TileRenderer(Sprite? sprite) : Renderer
{
    /// <summary>How much of a hidden wall is drawn, because it is visible while the neighbour jumps.</summary>
    const float WallMargin = 12;

    public bool IsLeftWallShown { get; set; } = true;
    public bool IsRightWallShown { get; set; } = true;

    protected override void Draw(SpriteBatch batch)
    {
        if (sprite == null)
            return;

        var transform = Matrix3x2.CreateTranslation(-sprite.Pivot) * Object.World;
        DrawHalf(outerX: 0, IsLeftWallShown);
        DrawHalf(outerX: sprite.Size.X, IsRightWallShown);

        void DrawHalf(float outerX, bool isWallShown)
        {
            if (isWallShown)
                DrawHalfAboveLine(batch, sprite, outerX, outerY: 0, innerY: 0, transform);
            else
                DrawHalfOfTop(batch, sprite, outerX, WallMargin, transform);
        }
    }

    /// <summary>Draws a tile's ground and the objects on it, without its walls.</summary>
    public static void DrawTop(SpriteBatch batch, Sprite sprite, Matrix3x2 transform, uint tint = 0xFFFFFFFF)
    {
        transform = Matrix3x2.CreateTranslation(-sprite.Pivot) * transform;
        DrawHalfOfTop(batch, sprite, outerX: 0, wallMargin: 0, transform, tint);
        DrawHalfOfTop(batch, sprite, outerX: sprite.Size.X, wallMargin: 0, transform, tint);
    }

    static void DrawHalfOfTop(
        SpriteBatch batch, Sprite sprite, float outerX, float wallMargin, in Matrix3x2 transform, uint tint = 0xFFFFFFFF)
    {
        float innerY = sprite.Pivot.Y - wallMargin;
        DrawHalfAboveLine(batch, sprite, outerX, innerY + TileUtils.TileHeight / 2, innerY, transform, tint);
    }

    /// <summary>Draws half of a picture, as far as it is above a straight line from its outer edge to its middle.</summary>
    static void DrawHalfAboveLine(
        SpriteBatch batch, Sprite sprite, float outerX, float outerY, float innerY, in Matrix3x2 transform, uint tint = 0xFFFFFFFF)
    {
        float innerX = sprite.Pivot.X;
        foreach (var column in sprite.Columns)
        {
            float left = Math.Max(column.Left, Math.Min(outerX, innerX));
            float right = Math.Min(column.Right, Math.Max(outerX, innerX));
            if (left >= right)
                continue;

            batch.DrawPart(sprite, new(left, column.Top), GetPointOnLine(left), GetPointOnLine(right), new(right, column.Top),
                transform, tint);
        }

        Vector2 GetPointOnLine(float x) => new(x, float.Lerp(outerY, innerY, (x - outerX) / (innerX - outerX)));
    }
}
