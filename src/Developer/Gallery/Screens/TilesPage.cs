namespace Skelmoor.Debugging;

/// <summary>The map itself: for a new player, after a win, partly and fully open, and with a tile's loot.</summary>
/// <param name="zoom">steps of the map's zoom; a negative number shows more of the map</param>
sealed class TilesPage(int wins, int zoom = 0) : MapPage(wins)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("tiles:new", () => new TilesPage(wins: 0)),
        new("tiles:far", () => new TilesPage(wins: 6, zoom: -1)),
        new("tiles:won", () => new TilesPage(wins: 2) { WonMissionId = 103 }),
        new("tiles:next", () => new TilesPage(wins: 9, zoom: -1) { ArePathsOpen = true }),
        new("tiles:open", () => new TilesPage(wins: int.MaxValue) { AreAllTilesOpen = true }),
        new("tiles:whole", () => new TilesPage(wins: int.MaxValue, zoom: -2) { AreAllTilesOpen = true }),
        new("tiles:edge", () => new TilesPage(wins: 9) { IsPriceUnderGift = true }),
        new("tiles:loot", () => new TilesPage(wins: int.MaxValue) { AreAllTilesOpen = true, ShowsLoot = true }),
    ];

    /// <summary>The mission that the player has just won, if any.</summary>
    int? WonMissionId { get; init; }
    bool AreAllTilesOpen { get; init; }

    /// <summary>Whether the tiles up to all remaining missions are open.</summary>
    bool ArePathsOpen { get; init; }
    bool ShowsLoot { get; init; }

    /// <summary>Whether a tile's price is behind the next gift's button.</summary>
    bool IsPriceUnderGift { get; init; }

    public override double ScreenshotDelaySeconds => WonMissionId == null ? base.ScreenshotDelaySeconds : 7;

    static CellCollection Grid => TilesStorage.Instance.CellCollection;

    protected override void PreparePlayer()
    {
        // the endurance tests also open pages for a player who is in a later set
        SetManager.Instance.ActiveSet = 1;

        var missions = MissionsStorage.Instance;
        Settings.Instance.LocalSave.MapZoom = zoom;
        missions.LastPlayedMissionId = GetLastPlayedMissionId();

        if (AreAllTilesOpen)
            Grid.OpenAllTiles();
        if (ArePathsOpen)
        {
            var missionsNotWon = TilesStorage.Instance.GetMissions(1).Where(id => missions[id].Wins == 0).ToList();
            missionsNotWon.ForEach(Grid.OpenPathTo);
        }

        if (WonMissionId is not { } id)
            return;

        Grid.OpenPathTo(id);
        missions.ItemIndicesToGiveAfterMission = [0];
        missions[id].AddWin(2);
        Grid.AddTappedTileByMissionId(id);
        TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialStartMissionKey, id);

        // the map pays the reward for this mission when it opens
        missions.MissionIdToGiveReward = id;
        StarsManager.Instance.CalcStars(cheatStarsAdded: false, raiseEvent: true);
    }

    /// <summary>Returns the mission at which the map is centred; 0 for a new player.</summary>
    int GetLastPlayedMissionId()
    {
        const int middleMissionId = 106;
        if (WonMissionId != null)
            return WonMissionId.Value;
        if (AreAllTilesOpen)
            return middleMissionId;

        return Grid.RawTappedTiles.LastOrDefault(it => it.IsMission).MissionId ?? 0;
    }

    protected override void Open()
    {
        if (IsPriceUnderGift)
            ScrollPriceUnderGift();
        if (ShowsLoot)
            Menus.Present<TileRewardMenu>(menu => menu.Init(Grid.MainTiles.First(cell => cell.HasRewardWaiting)));
    }

    /// <summary>Scrolls the map until a tile's price is behind the next gift's button, at the right edge.</summary>
    void ScrollPriceUnderGift()
    {
        // the position of the gift's button, from the upper right corner
        var fromCorner = new Vector2(31, 133) * ScreenUtils.GetZoomForHUD();
        var fromMiddle = (new Vector2(Screen.Width, Screen.Height) / 2 - fromCorner) / ScrollMap.Zoom;
        var tile = TileUtils.GetCenter(Grid.MainTiles.First(cell => cell.CanBeOpenedForFuel).Coord);
        Map.MapScroller.BringToCenter(tile - fromMiddle);
    }
}
