using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The map under the HUD: draws a set, and stores the zoom.</summary>
public sealed partial class MapController
{
    /// <summary>The time budget per frame for drawing a set, in seconds.</summary>
    const double DrawBudgetSeconds = 0.1;

    /// <summary>Whether a set is being drawn. Further sets wait until it is done.</summary>
    bool isDrawing;

    /// <summary>Shows a note for developers on the load screen while a set is drawn; null if there is no load screen.</summary>
    Action<string>? showDrawingStep;

    public Map Map { get; private set; } = null!;
    public MapGenerator MapGenerator { get; private set; } = null!;
    public MapViewer MapViewer { get; private set; } = null!;
    public ScrollMap MapScroller { get; private set; } = null!;

    /// <summary>Screen pixels per map unit. Balloons keep their size.</summary>
    public float MapScaleFactor
    {
        get;
        set
        {
            MainCamera.Zoom = value;
            field = value;
            foreach (var balloon in MapGUI.Children)
                balloon.Scale = new Vector2(ScreenUtils.GetZoomForHUD() / value);
        }
    }

    /// <summary>Whether the map's entry effect is over.</summary>
    public bool MapScaleAnimationCompleted { get; private set; } = true;

    void AddMapViewer()
    {
        // the background covers every pixel
        MainCamera.Background = null;
        MapScaleFactor = ScrollMap.GetScale(Settings.Instance.LocalSave.MapZoom);

        var map = new SceneObject("map", Object);
        map.Add(new MapBackground { Camera = MainCamera, Order = Map.BackgroundOrder });
        new SceneObject("mist", map) { Position = new Vector3(0, 0, MapBackground.MistDepth) }
            .Add(new DriftingMist { Camera = MainCamera, Order = Map.BackgroundOrder });
        Map = map.Add<Map>();
        MapGenerator = map.Add<MapGenerator>();
        MapViewer = map.Add<MapViewer>();
        MapScroller = ScrollMap.Add(Object, GuiCamera);
        MapScroller.Tapped += MapViewer.OnTapped;
    }

    /// <summary>
    /// Whether the player comes from an optional mission without having won it. He may want to try again, so the map stays there, although
    /// the way on may be far away.
    /// </summary>
    static bool HasLostOptionalMission => GameController.Settings.MissionOrNull is { IsAdditional: true } mission
        && mission.Id == MissionsStorage.Instance.LastPlayedMissionId && !MissionsStorage.Instance.IsMissionCompleted(mission.Id);

    IEnumerator<float> CoDrawActiveSet() => CoChangeSet(SetManager.Instance.ActiveSet, onComplete: null, force: true);

    /// <summary>Shows another set. The open screen is locked, and <paramref name="onComplete"/> must close or unlock it.</summary>
    public void ChangeSet(int newSet, Action? onComplete = null) =>
        this.RunRoutineOnSceneObject(CoChangeSet(newSet, onComplete, force: false));

    /// <summary>The routine behind <see cref="ChangeSet"/>.</summary>
    /// <param name="force">draws the set even if it is the active one</param>
    public IEnumerator<float> CoChangeSet(int newSet, Action? onComplete, bool force)
    {
        var sets = SetManager.Instance;
        sets.MarkSetAsShowed(newSet);

        if (force || isDrawing || newSet != sets.ActiveSet)
            MenuManager.CurrentMenu?.Lock();

        while (isDrawing)
            yield return Timing.WaitForFrame;

        // compared only now, because the set that has just been drawn may be this one
        if (force || newSet != sets.ActiveSet)
        {
            isDrawing = true;

            // a click during an arrival was meant for the old map
            MenuManager.FastForwarder.ForgetPress();

            // the player can't scroll until Init activates this again
            MapScroller.Object.Active = false;
            TilesStorage.Instance.CellCollection.ClearCells();
            sets.ActiveSet = newSet;
            Map.Clear();
            TexturesBySet.KeepOnly(sets.ActiveSet);
            FogMaterials.SetMist(MapMist.ForActiveSet);
            TileLight.SetRoadColor(sets.RoadColor);

            double startTime = Clock.Real;
            foreach (var step in MapGenerator.DrawMap(TilesStorage.Instance.CellCollection, sets.ActiveSet))
            {
                if (Clock.Real - startTime <= DrawBudgetSeconds)
                    continue;

                showDrawingStep?.Invoke(step.Message);
                yield return Timing.WaitForFrame;
                startTime = Clock.Real;
            }

            MapViewer.DrawMissionsAndRewards();
            MapScroller.Init();

            if (HasLostOptionalMission)
                MapViewer.MarkNextTile();
            // The way on only opens with the tile of a mission that was just won. Until then, the next tile would be a distant one.
            else if (!MapGenerator.HasPendingFirstWin)
                MapViewer.ShowNextTile();

            if (lastSnapshot is { } snapshot)
                MapScroller.RestoreView(snapshot.View);

            isDrawing = false;
            sets.RaiseSetChanged();
        }

        onComplete?.Invoke();
    }

    public void StartMapLoadingEffect()
    {
        if (!MapScaleAnimationCompleted)
            return;

        MapScaleAnimationCompleted = false;
        // the player may still be clicking or pressing Enter to get through a fight's result
        PressSeries.OnAppeared();
        CanvasHUD.AddStretched(nameof(LoadingMapEffect)).Object.Add<LoadingMapEffect>()
            .StartEffect(MainCamera, () => MapScaleAnimationCompleted = true);
    }
}
