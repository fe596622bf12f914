using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Decides what a tap on a tile does, and puts the missions on the map. The other part shows what tiles and missions bring.
/// </summary>
public sealed partial class MapViewer : Component
{
    /// <summary>The tile jumps before its window opens.</summary>
    const float SecondsBeforeWindow = 0.2f;

    WayOnMark? wayOn;

    /// <summary>The map's zoom before the player changes it.</summary>
    public static int InitialScaleFactor => Math.Min(4, Screen.Height / 282 + 1);

    static MapController Controller => MapController.Instance;
    static CellCollection Grid => TilesStorage.Instance.CellCollection;
    static MissionsStorage Missions => MissionsStorage.Instance;
    static bool IsMissionPasserOn => !Game.IsProduction && Settings.Instance.LocalSave.IsMissionPasserOn;

    public void DrawMissionsAndRewards()
    {
        foreach (var (id, coord) in Grid.MissionCoords)
        {
            var cell = Grid.GetCell(coord)!;
            var marker = new SceneObject($"mission {id}", Controller.Map.Tiles).Add<MissionMapObject>();
            cell.DestroyMapObject();
            cell.SetSpecialMapObject(marker);
            marker.InitMission(coord, cell.CellColor, id);
        }
        TilesStorage.Instance.DrawRewards();
    }

    /// <summary>
    /// The map opens at the mission that was played last, and glides on to where the road does. Whoever has reached its end may stay there.
    /// </summary>
    public void ShowWayOn()
    {
        MarkWayOn();
        if (Missions.GetMission(Missions.LastPlayedMissionId) is not { IsCephalopodaMission: true } last
            || !Missions.IsMissionCompleted(last.Id))
            wayOn!.BringIntoView();
    }

    void MarkWayOn()
    {
        if (!wayOn.Lasts())
            wayOn = WayOnMark.Add(Controller.Map.Tiles);
        wayOn.Move(Grid.FindWayOn());
    }

    public void OnTapped(Vector2 screenPosition)
    {
        if (!Controller.MapLoader.IsShowUnlockablesFinished)
        {
            var place = Controller.MainCamera.ToWorld(screenPosition);
            Controller.MenuManager.ShowSkipper.HurryTo(
                () => OnTapped(Controller.MainCamera.ToScreen(place)), static () => Controller.MapLoader.IsShowUnlockablesFinished);
            return;
        }
        if (FindCell(Controller.MainCamera.ToWorld(screenPosition)) is not { } cell)
            return;
        if (cell.CanBeOpenedForFuel)
            OpenForFuel(cell);
        else if (cell.HasRewardWaiting)
            TapAndPresent<TileRewardMenu>(cell, menu => menu.Init(cell));
        else if (cell.IsClickableMission && IsMissionPasserOn)
            ForceMissionPass(cell);
        else if (cell.IsClickableMission)
            TapAndPresent<EnterTheBattleMenu>(cell, menu => menu.Init(Missions.Missions[cell.MissionId!.Value], openInfo: false));
        else
            cell.Tap();
    }

    /// <summary>Who clicks a marker means the tile on which it stands, not the one behind.</summary>
    public static Cell? FindCell(Vector2 place)
    {
        var tile = TileUtils.RealCoordsToMap(place);
        Coord[] nearer = [tile + new Coord(-1, -1), TileUtils.GetDownLeftCoord(tile), TileUtils.GetDownRightCoord(tile)];
        return nearer.Select(Grid.GetCell).FirstOrDefault(it => it?.MapObject is MissionMapObject marker && marker.IsSeenAt(place))
            ?? Grid.GetCell(tile);
    }

    void OpenForFuel(Cell cell)
    {
        if (!TileOpening.TryOpenForFuel(cell))
        {
            WarningMessageManager.ShowMessageNotEnoughResource(WarningMessageManager.Resource.Fuel);
            return;
        }
        (cell.Viewer as CellViewer)?.SpendStamina();
        TileOpening.OfLastTile().GiveExp();
        this.RunRoutineOnSceneObject(Controller.MapLoader.CoKeepBusy(CoAnimateLastOpenedTile()));
        cell.Tap();
    }

    void TapAndPresent<T>(Cell cell, Action<T> init) where T : CommonMenu
    {
        cell.Tap();
        var view = cell.Viewer;
        Controller.SetInvisibleUIBlockerActive(true);
        Timing.CallDelayed(SecondsBeforeWindow, () =>
        {
            Controller.SetInvisibleUIBlockerActive(false);
            // otherwise the map shows another set by now
            if (cell.Viewer == view)
                Controller.MenuManager.Present(init, MenuManager.PresentMenuOptions.AskedFor);
        }, Object);
    }

    /// <summary>Wins a mission with all stars and without a battle, for developers.</summary>
    void ForceMissionPass(Cell cell)
    {
        int id = cell.MissionId!.Value;
        Missions.ItemIndicesToGiveAfterMission = [.. Missions.CalcActualMissionReward(id).Indices];
        Missions.NeedGiveExtraCarReward = false;
        Missions.AddMissionWin(id, MissionsStorage.MaxStars);
        (cell.MapObject as MissionMapObject)?.InitMission(cell.Coord, cell.CellColor, id);
        Controller.MapLoader.ShowUnlockables(skipLoadingEffect: true);
    }

    /// <summary>For developers: every mission of the set is won and paid. The map shows it when it is next built.</summary>
    public static void ForceOpenCurrentSet()
    {
        foreach (int id in TilesStorage.Instance.GetMissions(SetManager.Instance.ActiveSet))
        {
            Missions.ItemIndicesToGiveAfterMission = [.. Missions.CalcActualMissionReward(id).Indices];
            Missions.NeedGiveExtraCarReward = false;
            Missions.AddMissionWin(id, MissionsStorage.MaxStars);
            Missions.GetOwedReward(Missions.TakeMissionToReward()!).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        }
        Missions.ItemIndicesToGiveAfterMission = null;
        StarsManager.Instance.FlushVisualStars();
    }
}
