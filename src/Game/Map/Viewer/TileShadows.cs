namespace Skelmoor;

/// <summary>Draws two fading shadows along the edges at a tile's corner.</summary>
public class TileShadows : Renderer
{
    static readonly uint shade = Color.FromHex("120d1880").Premultiplied;

    public bool IsLeftShown { get; set; }
    public bool IsRightShown { get; set; }

    // Whether the shadow fades out at that end, because no neighbour continues it.
    public bool FadesOutLeft { get; set; }
    public bool FadesOutRight { get; set; }

    /// <summary>How far the edges rise from the corner to the sides; negative for the highest corner.</summary>
    protected virtual float EdgeRise => TileUtils.TileHeight / 2;

    protected override void Draw(SpriteBatch batch)
    {
        if (IsLeftShown)
            DrawSide(batch, side: -1, FadesOutLeft ? 0 : shade);
        if (IsRightShown)
            DrawSide(batch, side: 1, FadesOutRight ? 0 : shade);
    }

    void DrawSide(SpriteBatch batch, int side, uint shadeAtEnd)
    {
        var corner = Object.World.Translation;
        var end = corner + new Vector2(side * TileUtils.TileWidth / 2, EdgeRise);
        var down = new Vector2(0, -26);
        batch.Fill((corner, shade), (end, shadeAtEnd), (end + down, 0), (corner + down, 0));
    }
}

/// <summary>Draws shadows on the walls behind a jumping tile. There is only one per map, for the last tile that jumped.</summary>
public sealed class ShadowBehindTile : TileShadows
{
    Cell? tappedCell;

    protected override float EdgeRise => -base.EdgeRise;

    public void Show(Cell cell)
    {
        tappedCell = cell;
        var grid = TilesStorage.Instance.CellCollection;
        IsLeftShown = grid.IsCellVisible(TileUtils.GetUpLeftCoord(cell.Coord));
        IsRightShown = grid.IsCellVisible(TileUtils.GetUpRightCoord(cell.Coord));
        Object.Position = Map.GetPosition(cell.Coord) + new Vector3(0, TileUtils.TileHeight - 1, 0.5f);
        Object.Active = true;
    }

    /// <summary>Hides the shadows, unless another tile has jumped meanwhile.</summary>
    public void Hide(Cell cell)
    {
        if (cell == tappedCell)
            Object.Active = false;
    }
}
