// None hides a tile, Black shows a dark shape, PreGreen a discovered tile, Green an opened one.
using Color = Skelmoor.Cell.Color;

namespace Skelmoor;

/// <summary>
/// The rules of the fog. An opened tile reveals its four side neighbours, and dark shapes around each of them. A mission blocks the tiles
/// around it until it is won; then they open for free, and the fog lifts beyond them. The same steps in the same order give the same map.
/// </summary>
public sealed partial class CellCollection
{
    bool isMapGenerating;

    /// <summary>Whether the map is being drawn. Setting it to false shows prices, locks and shadows.</summary>
    public bool IsMapGenerating
    {
        get => isMapGenerating;
        set
        {
            if (isMapGenerating == value)
                return;

            isMapGenerating = value;
            if (!value)
                MapDrawingFinished();
        }
    }

    void MapDrawingFinished()
    {
        foreach (var cell in mainTiles.Values)
            cell.Viewer?.MapDrawingFinished();

        UpdateShadows();
    }

    /// <summary>Clears the map, and reopens everything that the player has opened.</summary>
    public void ReplayTappedTiles()
    {
        ClearCells();
        InitStartingCell();
        foreach (var tile in tappedTiles)
            MakeCellCompleted(tile);
    }

    /// <summary>Hides every tile in the fog.</summary>
    public void ClearCells()
    {
        foreach (var cell in mainTiles.Values)
            cell.Clear();

        foreach (var coord in layout.BlockedGroups.SelectMany(group => group.Coords))
            GetCell(coord)?.PermanentlyBlock();
    }

    /// <summary>Lifts the fog from the tile where the set begins.</summary>
    public void InitStartingCell()
    {
        var start = mainTiles[StartingTile];
        start.ForceUpdateColor(Color.PreGreen, this);
        DoCellAction(start);
    }

    /// <summary>Opens a tile, and lifts the fog around it. Does nothing if the tile is gone, or has become a mission.</summary>
    public void MakeCellCompleted(TappedTileInfo tile)
    {
        // a new version may have put a mission on a tile that the player has paid for
        if (GetCell(GetCoord(tile)) is { } cell && cell.IsMission == tile.IsMission)
            MakeCellCompleted(cell);
    }

    /// <summary>Opens the tile that was last won or bought, and lifts the fog around it.</summary>
    public void CompleteLastTile() => MakeCellCompleted(tappedTiles[^1]);

    void MakeCellCompleted(Cell cell)
    {
        // a mission first blocks the tiles around it, so that winning it opens them
        DoCellAction(cell);
        cell.MarkAsTapped(this);
        DoCellAction(cell);
    }

    /// <summary>Blocks, opens or reveals the tiles around this one, depending on its state.</summary>
    void DoCellAction(Cell cell)
    {
        if (cell.IsMission && cell.IsCompleted)
            UnblockAround(cell);
        else if (cell.IsMission)
            BlockAround(cell);
        else if (cell.IsCompleted)
            RevealAround(cell);
    }

    void UnblockAround(Cell mission)
    {
        var neighbours = GetNeighbours(mission).ToList();
        foreach (var neighbour in neighbours)
            neighbour.Unblock(mission.Coord, this);

        // the fog lifts beyond the tiles, and missions that aren't won yet block again what has just been unblocked beside them
        foreach (var neighbour in neighbours.Where(it => it.CellColor >= Color.PreGreen))
        {
            if (!neighbour.IsMission)
                RevealAround(neighbour);
            else if (neighbour.CellColor != Color.Green)
                BlockAround(neighbour);
        }
    }

    /// <summary>Reveals a mission, and blocks the tiles around it. Does the same for hidden missions beside it.</summary>
    void BlockAround(Cell mission)
    {
        mission.ForceUpdateColor(Color.PreGreen, this);

        foreach (var neighbour in GetNeighbours(mission))
        {
            neighbour.Block(mission.Coord, this);

            if (!neighbour.IsMission)
                ShowShapesAround(neighbour);
            else if (neighbour.CellColor < Color.PreGreen)
                BlockAround(neighbour);
        }
    }

    /// <summary>Lifts the fog from the four side neighbours, and shows shapes around each of them.</summary>
    void RevealAround(Cell center)
    {
        foreach (var neighbour in GetNeighbours(center).Where(cell => TileUtils.AreSideNeighbours(cell.Coord, center.Coord)))
        {
            if (!neighbour.UpdateColor(Color.PreGreen, this))
                continue;

            if (neighbour.IsMission)
                BlockAround(neighbour);

            ShowShapesAround(neighbour);
        }
    }

    void ShowShapesAround(Cell center)
    {
        foreach (var neighbour in GetNeighbours(center))
            neighbour.UpdateColor(Color.Black, this);
    }

    /// <summary>The neighbours in a fixed order: x first, then y.</summary>
    IEnumerable<Cell> GetNeighbours(Cell center)
    {
        for (int x = -1; x <= 1; x++)
        {
            for (int y = -1; y <= 1; y++)
            {
                if ((x, y) != (0, 0) && GetCell(center.Coord + new Coord(x, y)) is { } neighbour)
                    yield return neighbour;
            }
        }
    }

    /// <summary>Opens each closed group whose surroundings are now completely open.</summary>
    internal void CheckBlockedGroups(Coord openedCoord)
    {
        foreach (var group in layout.BlockedGroups)
        {
            if (!group.Neighbours.Contains(openedCoord) || !group.Neighbours.All(IsOpenOrMissing))
                continue;

            foreach (var coord in group.Coords)
                GetCell(coord)?.PermanentlyUnBlock(this);
        }
    }

    bool IsOpenOrMissing(Coord coord) => GetCell(coord) is null or { CellColor: Color.Green };
}
