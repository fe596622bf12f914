namespace Skelmoor.Debugging;

/// <summary>Gives a player the progress that tools and tests need.</summary>
static class Shortcuts
{
    /// <summary>Opens tiles for free until the mission can be entered.</summary>
    public static void OpenPathTo(this CellCollection grid, int missionId)
    {
        grid.ReplayTappedTiles();
        var missionCell = grid.RequireMissionCell(missionId);
        while (!missionCell.IsClickableMission && FindNearestTile(grid, missionCell) is { } tile)
            Open(grid, tile);
    }

    /// <summary>Opens all tiles that cost fuel, for free.</summary>
    public static void OpenAllTiles(this CellCollection grid)
    {
        grid.ReplayTappedTiles();
        while (grid.MainTiles.FirstOrDefault(cell => cell.CanBeOpenedForFuel) is { } tile)
            Open(grid, tile);
    }

    static Cell? FindNearestTile(CellCollection grid, Cell missionCell) =>
        grid.MainTiles.Where(cell => cell.CanBeOpenedForFuel).MinBy(cell => GetDistance(cell.Coord - missionCell.Coord));

    static void Open(CellCollection grid, Cell tile)
    {
        grid.AddTappedTileByCoord(tile.Coord);
        grid.CompleteLastTile();
    }

    /// <summary>Opens the way to a mission and marks it as won, without its reward. Its set becomes the current one.</summary>
    public static void Win(MissionInfo mission, int stars)
    {
        string set = SetManager.GetFeatureIDbySetID(mission.SetId);
        if (FeaturesLocker.Instance.IsLocked(set))
            FeaturesLocker.Instance.ClaimFeature(set);

        SetManager.Instance.ActiveSet = mission.SetId;

        var grid = TilesStorage.Instance.CellCollection;
        grid.OpenPathTo(mission.Id);
        grid.AddTappedTileByMissionId(mission.Id);
        MissionsStorage.Instance[mission.Id].AddWin(stars);
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialStartMissionKey, mission.Id);
        StarsManager.Instance.FlushVisualStars();
    }

    /// <summary>The missions on the maps that the player hasn't won yet, in campaign order.</summary>
    public static IEnumerable<MissionInfo> MissionsNotWon => SetManager.AllVisibleSetsIds
        .SelectMany(set => TilesStorage.Instance.GetMissions(set).Order())
        .Where(id => !MissionsStorage.Instance.IsMissionCompleted(id))
        .Select(id => MissionsStorage.Instance.Missions[id]);

    static int GetDistance(Coord offset) => Math.Abs(offset.X) + Math.Abs(offset.Y);
}
