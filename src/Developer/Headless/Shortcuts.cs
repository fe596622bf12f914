namespace Skelmoor.Debugging;

/// <summary>Progress that tools and tests need a player to have made.</summary>
static class Shortcuts
{
    /// <summary>Opens tiles, for nothing, until the mission can be entered: the set is as if the player had opened them.</summary>
    public static void OpenWayTo(this CellCollection grid, int missionId)
    {
        grid.ReplayTappedTiles();
        var goal = grid.CellOfMission(missionId);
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

    /// <summary>Wins a mission without a battle and without its reward. Its set becomes the one that is shown.</summary>
    public static void Win(MissionInfo mission, int stars)
    {
        string set = SetManager.GetFeatureIDbySetID(mission.SetId);
        if (FeaturesLocker.Instance.IsLocked(set))
            FeaturesLocker.Instance.ClaimFeature(set);
        SetManager.Instance.ActiveSet = mission.SetId;
        var grid = TilesStorage.Instance.CellCollection;
        grid.OpenWayTo(mission.Id);
        grid.AddTappedTileByMissionId(mission.Id);
        MissionsStorage.Instance[mission.Id].AddWin(stars);
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialStartMissionKey, mission.Id);
        StarsManager.Instance.FlushVisualStars();
    }

    /// <summary>Those on the maps, in the order of the campaign.</summary>
    public static IEnumerable<MissionInfo> MissionsNotWon => SetManager.AllVisibleSetsIds
        .SelectMany(static set => TilesStorage.Instance.GetMissions(set).Order())
        .Where(static id => !MissionsStorage.Instance.IsMissionCompleted(id))
        .Select(static id => MissionsStorage.Instance.Missions[id]);

    static int Distance(Coord way) => Math.Abs(way.X) + Math.Abs(way.Y);
}
