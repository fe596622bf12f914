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
                batch.DrawPart(sprite, new(outerX, sprite.Size.Y), new(outerX, 0),
                    new(sprite.Pivot.X, 0), new(sprite.Pivot.X, sprite.Size.Y), transform);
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
        float innerX = sprite.Pivot.X;
        float innerY = sprite.Pivot.Y - wallMargin;
        float outerY = innerY + TileUtils.TileHeight / 2;
        float top = sprite.Size.Y;
        batch.DrawPart(sprite, new(outerX, top), new(outerX, outerY), new(innerX, innerY), new(innerX, top), transform, tint);
    }
}
