namespace Skelmoor.Debugging;

/// <summary>The map of each set, where its road ends, with all main missions won but the last.</summary>
sealed class LandmarkPage(int set) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages => Family("landmark", SetManager.AllVisibleSetsIds, static set => new LandmarkPage(set));

    protected override void PreparePlayer()
    {
        var missions = MissionsStorage.Instance;
        // in the order in which they lie along the map
        var ids = SetLayout.Load(set).Missions.OrderBy(static it => it.Value.X + it.Value.Y).Select(static it => it.Key);
        foreach (var mission in ids.Select(id => missions.GetMission(id)!).Where(static it => !it.IsAdditional).SkipLast(1))
            Shortcuts.Win(mission, MissionsStorage.MaxStars);
        TilesStorage.Instance.CellCollection.OpenAllTiles();
        missions.LastPlayedMissionId = set * 100 + 9;
        Settings.Instance.LocalSave.MapZoom = -1;
        SettleOffers();
    }
}
