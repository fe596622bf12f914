namespace Skelmoor;

/// <summary>Draws a blocking mission's red glow over a tile, from the mission's side.</summary>
sealed class LockedCover : Renderer
{
    static readonly uint glow = Color.FromHex("d1330470").Premultiplied;

    public TileShaderData Data { get; set; }

    protected override void Draw(SpriteBatch batch)
    {
        if (Data == default)
            return;

        const float halfWidth = TileUtils.TileWidth / 2, halfHeight = TileUtils.TileHeight / 2;
        var center = Object.World.Translation + new Vector2(0, halfHeight);
        ReadOnlySpan<(Vector2 At, uint Tint)> corners =
            [Corner(0, halfHeight, Data.Top), Corner(halfWidth, 0, Data.Right),
                Corner(0, -halfHeight, Data.Bottom), Corner(-halfWidth, 0, Data.Left)];
        // a triangle from the centre to each edge
        for (int i = 0; i < corners.Length; i++)
            batch.Fill((center, 0), corners[i], corners[(i + 1) % corners.Length], (center, 0));

        (Vector2, uint) Corner(float x, float y, bool isLit) => (center + new Vector2(x, y), isLit ? glow : 0);
    }
}

/// <summary>Which corners of a tile face a mission that blocks it. An edge counts as both of its corners.</summary>
public readonly record struct TileShaderData(bool Top, bool Right, bool Bottom, bool Left)
{
    /// <summary>Returns the corners that face the neighbour at this offset.</summary>
    public static TileShaderData GetData(Coord offset) =>
        new(Top: offset.X + offset.Y > 0, Right: offset.X > offset.Y, Bottom: offset.X + offset.Y < 0, Left: offset.X < offset.Y);

    public TileShaderData Merge(TileShaderData other) =>
        new(Top || other.Top, Right || other.Right, Bottom || other.Bottom, Left || other.Left);
}
