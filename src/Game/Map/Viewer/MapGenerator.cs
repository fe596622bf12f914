namespace Skelmoor;

/// <summary>
/// Creates the views of a set's tiles and reopens what the player has opened, in steps that can be spread over several frames.
/// </summary>
public sealed class MapGenerator : Component
{
    /// <param name="Progress">from 0 to 1</param>
    public readonly record struct DrawMapProgress(float Progress, string Message);

    CellCollection? drawnGrid;

    /// <summary>Draws a set, one tile per step.</summary>
    public IEnumerable<DrawMapProgress> DrawMap(CellCollection grid, int newSet)
    {
        yield return new(0, "Loading map...");
        drawnGrid = grid;
        grid.ClearCells();
        grid.IsMapGenerating = true;
        MapController.Instance.Map.AddFarLand(grid, newSet);

        int count = grid.MainTiles.Count;
        foreach (var (i, cell) in grid.MainTiles.Index())
        {
            var tileObject = new SceneObject($"Cell[{cell.Coord.X}][{cell.Coord.Y}]", MapController.Instance.Map.Cells);
            cell.SetViewer(tileObject.Add(new CellViewer(cell, TileSprites.Get(newSet, cell.TileId))));
            cell.ForceUpdateColor(Cell.Color.None, grid);
            yield return new((i + 1) * 0.5f / count, $"Loading cells {i + 1}/{count}");
        }

        yield return new(0.5f, "Restoring tapped cells...");
        grid.InitStartingCell();

        // the tile of a mission that was just won for the first time stays closed, so that the player sees it open
        var tappedTiles = grid.RawTappedTiles.SkipLast(HasPendingFirstWin ? 1 : 0).ToList();
        foreach (var (i, tile) in tappedTiles.Index())
        {
            grid.MakeCellCompleted(tile);
            yield return new(0.5f + (i + 1) * 0.5f / tappedTiles.Count, $"Restoring tapped cell {i + 1} out of {tappedTiles.Count}");
        }

        grid.IsMapGenerating = false;
    }

    /// <summary>Whether a mission was just won for the first time, and the player hasn't seen its tile open yet.</summary>
    public static bool HasPendingFirstWin =>
        MissionsStorage.Instance.GetMissionData(MissionsStorage.Instance.MissionIdToGiveReward) is { Wins: 1 };

    /// <summary>Removes the views from the grid, which outlives the scene.</summary>
    protected override void OnDestroy() => drawnGrid?.ClearCells();
}
