using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Handles taps on tiles, and adds the missions to the map. The other part gives and shows rewards.</summary>
public sealed partial class MapViewer : Component
{
    /// <summary>Delay for the tile's jump before its window opens.</summary>
    const float WindowDelaySeconds = 0.2f;

    NextTileMarker? nextTileMarker;

    /// <summary>The map's default zoom: one step more for each 282 pixels of the screen's height.</summary>
    public static int InitialScaleFactor => Math.Min(4, Screen.Height / 282 + 1);

    static MapController Controller => MapController.Instance;
    static CellCollection Grid => TilesStorage.Instance.CellCollection;
    static MissionsStorage Missions => MissionsStorage.Instance;

    /// <summary>Whether a developer's tap on a mission wins it without a battle.</summary>
    static bool IsMissionPasserOn => !Game.IsProduction && Settings.Instance.LocalSave.IsMissionPasserOn;

    public void DrawMissionsAndRewards()
    {
        foreach (var (id, coord) in Grid.MissionCoords)
        {
            var cell = Grid.RequireMissionCell(id);
            var mapObject = new SceneObject($"mission {id}", Controller.Map.Tiles).Add<MissionMapObject>();
            cell.DestroyMapObject();
            cell.SetSpecialMapObject(mapObject);
            mapObject.InitMission(coord, cell.CellColor, id);
        }

        TilesStorage.Instance.DrawRewards();
    }

    /// <summary>
    /// Marks the tile to continue at, and scrolls there from the last played mission, unless that was the campaign's last one and is won.
    /// </summary>
    public void ShowNextTile()
    {
        var marker = MarkNextTile();
        int lastPlayedId = Missions.LastPlayedMissionId;
        bool isEndReached = Missions.IsMissionCompleted(lastPlayedId) && Missions.Missions[lastPlayedId].IsCephalopodaMission;
        if (!isEndReached)
            marker.BringIntoView();
    }

    /// <summary>Marks the tile to continue at, without scrolling there.</summary>
    public NextTileMarker MarkNextTile()
    {
        if (!nextTileMarker.IsValid())
            nextTileMarker = NextTileMarker.Add(Controller.Map.Tiles);

        nextTileMarker.Move(Grid.FindNextTile());
        return nextTileMarker;
    }

    /// <summary>
    /// Returns the point that the player means by tapping this one. The arrow and the balloon over a tile cover the one behind, but whoever
    /// taps them means the tile below.
    /// </summary>
    public Vector2 FindTapTarget(Vector2 point) =>
        FindTileBelowMarker(point) is { } cell ? TileUtils.GetCenter(cell.Coord) : point;

    /// <summary>Finds the tile whose arrow or balloon is visible at this point; null if there is neither.</summary>
    Cell? FindTileBelowMarker(Vector2 point)
    {
        if (nextTileMarker.IsValid() && nextTileMarker.HasArrowAt(point))
            return nextTileMarker.Cell;

        // balloons only point at the next tile
        var balloons = Controller.MapGUI.GetInChildren<BalloonMessage>();
        return balloons.Exists(it => it.IsVisibleAt(point)) ? Grid.FindNextTile() : null;
    }

    /// <summary>Performs the tapped tile's action. A running arrival is fast-forwarded first.</summary>
    /// <param name="pressedAt">when the player pressed; the tap may take effect much later, after an arrival</param>
    public void OnTapped(Vector2 screenPosition, double pressedAt)
    {
        if (!Controller.MapLoader.IsShowUnlockablesFinished)
        {
            // the map may scroll in the meantime
            var findPosition = Controller.MapScroller.Track(screenPosition);
            Controller.MenuManager.FastForwarder.FastForwardTo(
                () => OnTapped(findPosition(), pressedAt), () => Controller.MapLoader.IsShowUnlockablesFinished);
            return;
        }

        if (FindCell(Controller.MainCamera.ToWorld(screenPosition)) is { } cell)
            PerformAction(cell, pressedAt);
    }

    void PerformAction(Cell cell, double pressedAt)
    {
        if (cell.CanBeOpenedForFuel)
            OpenForFuel(cell, pressedAt);
        else if (cell.HasRewardWaiting)
            TapAndPresent<TileRewardMenu>(cell, menu => menu.Init(cell));
        else if (cell.IsClickableMission && IsMissionPasserOn)
            ForceMissionPass(cell);
        else if (cell.IsClickableMission)
            TapAndPresent<EnterTheBattleMenu>(cell, menu => menu.Init(Missions.Missions[cell.MissionId!.Value], openInfo: false));
        else
            cell.Tap();
    }

    /// <summary>Finds the tile that is visible at this point of the map; null if there is none.</summary>
    public static Cell? FindCell(Vector2 point)
    {
        var tile = TileUtils.RealCoordsToMap(point);
        // the marker of a tile in front may cover this one
        Coord[] nearerCoords = [tile + new Coord(-1, -1), TileUtils.GetDownLeftCoord(tile), TileUtils.GetDownRightCoord(tile)];
        var coveringCell = nearerCoords.Select(Grid.GetCell)
            .FirstOrDefault(it => it?.MapObject is MissionMapObject mapObject && mapObject.IsVisibleAt(point));
        return coveringCell ?? Grid.GetCell(tile);
    }

    void OpenForFuel(Cell cell, double pressedAt)
    {
        // The player may have clicked only to hurry the show that has put this tile up for sale.
        bool couldSeePrice = MovementGuard.AcceptsClick((cell.Viewer as CellViewer)?.Price, pressedAt);
        if (!couldSeePrice || !PressSeries.TryPay())
            return;

        if (!TileOpening.TryOpenForFuel(cell))
        {
            WarningMessageManager.ShowMessageNotEnoughResource(WarningMessageManager.Resource.Fuel);
            return;
        }

        (cell.Viewer as CellViewer)?.SpendStamina();
        TileOpening.ForLastTile().GiveExpFromOpenedTiles();
        this.RunRoutineOnSceneObject(Controller.MapLoader.CoRunBlocking(CoAnimateLastOpenedTile()));
        cell.Tap();
    }

    void TapAndPresent<T>(Cell cell, Action<T> init) where T : CommonMenu
    {
        cell.Tap();

        var view = cell.Viewer;
        Controller.SetInvisibleUIBlockerActive(true);

        Timing.CallDelayed(WindowDelaySeconds, () =>
        {
            Controller.SetInvisibleUIBlockerActive(false);
            // The map may show another set by now, or a new rank, whose reward comes first.
            if (cell.Viewer == view && Controller.MenuManager.CurrentMenu == null)
                Controller.MenuManager.Present(init, MenuManager.PresentMenuOptions.RequestedByPlayer);
        }, Object);
    }

    /// <summary>Wins a mission with all stars and without a battle, for developers.</summary>
    void ForceMissionPass(Cell cell)
    {
        int id = cell.MissionId!.Value;
        WinWithoutBattle(id);
        (cell.MapObject as MissionMapObject)?.InitMission(cell.Coord, cell.CellColor, id);
        Controller.MapLoader.ShowUnlockables(skipLoadingEffect: true);
    }

    /// <returns>the items that the player finds, which are still to be given</returns>
    static ActualMissionReward WinWithoutBattle(int missionId)
    {
        var foundItems = Missions.CalcActualMissionReward(missionId);
        foundItems.SaveItemIndicesToGiveAfterMission();
        Missions.NeedGiveExtraCarReward = false;
        Missions.AddMissionWin(missionId, MissionsStorage.MaxStars);
        return foundItems;
    }

    /// <summary>Wins every mission of the active set and gives the rewards, for developers. Visible once the map is rebuilt.</summary>
    public static void ForceOpenCurrentSet()
    {
        foreach (int id in TilesStorage.Instance.GetMissions(SetManager.Instance.ActiveSet))
        {
            WinWithoutBattle(id).RegisterRewardItemsGiven(Missions[id]);
            var mission = Missions.TakeMissionToReward()!;
            Missions.GetPendingReward(mission).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        }

        Missions.ItemIndicesToGiveAfterMission = null;
        StarsManager.Instance.FlushVisualStars();
    }
}
