namespace Skelmoor.Debugging;

/// <summary>Progress that tools and tests need a player to have made.</summary>
static class Shortcuts
{
    /// <summary>Opens tiles, for nothing, until the mission can be entered: the county is as if he had found it himself.</summary>
    public static void OpenWayTo(this CellCollection grid, int missionId)
    {
        grid.ReplayTappedTiles();
        var goal = grid.GetCellByMission(missionId)!;
        while (!goal.IsClickableMission
            && grid.MainTiles.Where(static cell => cell.CanBeOpenedForFuel).MinBy(cell => Distance(cell.Coord - goal.Coord)) is { } tile)
        {
            grid.AddTappedTileByCoord(tile.Coord);
            grid.MakeCellCompleted(grid.RawTappedTiles[^1]);
        }
    }

    /// <summary>Pays for no fuel either.</summary>
    public static void OpenAllTiles(this CellCollection grid)
    {
        grid.ReplayTappedTiles();
        while (grid.MainTiles.FirstOrDefault(static cell => cell.CanBeOpenedForFuel) is { } tile)
        {
            grid.AddTappedTileByCoord(tile.Coord);
            grid.MakeCellCompleted(grid.RawTappedTiles[^1]);
        }
    }

    static int Distance(Coord way) => Math.Abs(way.X) + Math.Abs(way.Y);
}
