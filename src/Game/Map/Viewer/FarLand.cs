namespace Skelmoor;

/// <summary>
/// Draws dim land around the known tiles, out to the edges of the screen. It is level with the bottom of their walls, and includes
/// undiscovered tiles, without their missions.
/// </summary>
public sealed class FarLand : Renderer
{
    const float HalfWidth = TileUtils.TileWidth / 2, HalfHeight = TileUtils.TileHeight / 2;

    /// <summary>The height of the highest tile, from its lowest corner.</summary>
    const float MaxTileHeight = 120;

    /// <summary>The tiles beyond the map: fields, woods and houses.</summary>
    static readonly int[] plainTiles = [1, 1, 2, 2, 5, 5, 5];

    static readonly uint haze = Color.White.WithAlpha(0.55f).Premultiplied;

    readonly CellCollection grid;
    readonly Sprite?[] sprites;

    public FarLand(CellCollection grid, int set)
    {
        this.grid = grid;
        sprites = [.. Enumerable.Range(1, TileSprites.Count).Select(tile => TileSprites.Get(set, tile))];
        Material = FogMaterials.ForFarLand;
        Order = Map.BackgroundOrder;
    }

    protected override void Draw(SpriteBatch batch)
    {
        var view = MapController.Instance.MainCamera.ViewBounds;
        int left = (int)MathF.Floor(view.Left / HalfWidth);
        int right = (int)MathF.Ceiling(view.Right / HalfWidth);
        int farthest = (int)MathF.Ceiling((view.Top + CellViewer.WallHeight) / HalfHeight);
        int nearest = (int)MathF.Floor((view.Bottom - MaxTileHeight) / HalfHeight);
        for (int row = farthest; row >= nearest; row--)
        {
            // Every other column in a row is the edge between two tiles, so row and column are either both even or both odd.
            int first = (left + row) % 2 == 0 ? left : left + 1;
            for (int column = first; column <= right; column += 2)
                DrawTile(batch, new Coord((row + column) / 2, (row - column) / 2));
        }
    }

    void DrawTile(SpriteBatch batch, Coord coord)
    {
        if (grid.IsCellVisible(coord) || sprites[GetTileId(coord) - 1] is not { } picture)
            return;

        var transform = Matrix3x2.CreateTranslation(TileUtils.Map2RealCoords(coord) - new Vector2(0, CellViewer.WallHeight));
        TileRenderer.DrawTop(batch, picture, transform, haze);
    }

    int GetTileId(Coord coord)
    {
        if (grid.GetCell(coord) is { } cell)
            return cell.TileId;

        int index = (int)(MapBackground.GetNoise(coord, seed: 5) * plainTiles.Length);
        return plainTiles[index];
    }
}
