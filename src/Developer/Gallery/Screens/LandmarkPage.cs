namespace Skelmoor.Debugging;

/// <summary>The end of each set's map, with all main missions won except the last; "landmark:end" includes that one.</summary>
sealed class LandmarkPage(int set, bool isWon = false) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        .. CreatePages("landmark", SetManager.AllVisibleSetsIds, set => new LandmarkPage(set)),
        new("landmark:end", () => new LandmarkPage(SetManager.AllVisibleSetsIds.Max(), isWon: true)),
    ];

    protected override void PreparePlayer()
    {
        var missions = MissionsStorage.Instance;
        // in their order along the map
        var ids = SetLayout.Load(set).Missions.OrderBy(it => it.Value.X + it.Value.Y).Select(it => it.Key);
        MissionInfo[] setMissions = [.. ids.Select(id => missions.Missions[id]).Where(it => !it.IsAdditional)];
        MissionInfo[] wonMissions = isWon ? setMissions : setMissions[..^1];
        foreach (var mission in wonMissions)
            Shortcuts.Win(mission, MissionsStorage.MaxStars);

        TilesStorage.Instance.CellCollection.OpenAllTiles();
        missions.LastPlayedMissionId = wonMissions[^1].Id;

        // one step out, to show more of the map
        Settings.Instance.LocalSave.MapZoom = -1;
        MarkOffersSeen();
    }

    protected override void Open()
    {
        // "endure watched" opens this page over any set's map, which would never reach a place in another set
        var lastMissionCoord = SetLayout.Load(SetManager.Instance.ActiveSet).Missions.Values.MaxBy(it => it.X + it.Y);
        Map.MapScroller.BringToCenter(TileUtils.GetCenter(lastMissionCoord));
    }
}
