namespace Skelmoor;

/// <summary>Where the bus goes next while there is no map on which the player could choose.</summary>
static class RoadAhead
{
    /// <summary>
    /// The first open mission that he hasn't won. If there is none, stars are what opens the road again: then the last one that still has
    /// some.
    /// </summary>
    public static MissionInfo FindNextMission()
    {
        var missions = MissionsStorage.Instance;
        var open = SetManager.Instance.AvailableSets
            .SelectMany(static set => TilesStorage.Instance.GetMissions(set).Order()).Select(id => missions.Missions[id])
            .Where(static mission => !MissionsStorage.IsMissionLocked(mission)).ToList();
        return open.Find(mission => !missions.IsMissionCompleted(mission.Id))
            ?? open.FindLast(mission => missions.GetStarCount(mission.Id) < MissionsStorage.MaxStars)
            ?? open[^1];
    }

    /// <summary>Makes it the next battle. False if there isn't enough fuel.</summary>
    public static bool TrySetOut(MissionInfo mission)
    {
        if (!MissionsStorage.TryPayFuel(mission))
            return false;
        SetManager.Instance.ActiveSet = mission.SetId;
        LiftFog(TilesStorage.Instance.CellCollection, mission.Id);
        MapController.PassLessonsBefore(mission);
        GameController.Settings.SetCampaign(mission);
        return true;
    }

    /// <summary>Opens the tiles on the way, so that the county is as if he had found the mission himself.</summary>
    static void LiftFog(CellCollection grid, int missionId)
    {
        grid.ReplayTappedTiles();
        var goal = grid.GetCellByMission(missionId)!;
        while (!goal.IsClickableMission
            && grid.MainTiles.Where(static cell => cell.CanBeOpenedForFuel).MinBy(cell => Distance(cell.Coord - goal.Coord)) is { } tile)
        {
            grid.AddTappedTileByCoord(tile.Coord);
            RankStorage.Instance.AddXP(TileOpening.OfLastTile().Exp);
            grid.MakeCellCompleted(grid.RawTappedTiles[^1]);
        }
    }

    static int Distance(Coord way) => Math.Abs(way.X) + Math.Abs(way.Y);
}
