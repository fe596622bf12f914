using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The root of the map scene, where the game starts and to which every battle returns. Owns the cameras and canvases. The other parts
/// build the map and the HUD and launch battles; <see cref="MapLoader"/> runs the steps on arrival.
/// </summary>
public sealed partial class MapController : SceneController, IFrameHandler
{
    public const float FadeSeconds = 0.5f;

    /// <summary>Sorting order of the balloons, above everything else on the map.</summary>
    const int MapGUIOrder = 1000;

    static bool hasStartedBefore;

    /// <summary>Null outside the map scene.</summary>
    public static MapController Instance { get; private set; } = null!;

    /// <summary>Whether this is the first map of a run, which still has to load everything.</summary>
    public static bool IsFirstStart => !hasStartedBefore;

    /// <summary>The camera for the HUD and the screens, over the map.</summary>
    public Camera GuiCamera { get; private set; } = null!;

    /// <summary>A canvas in map coordinates.</summary>
    public SceneObject MapGUI { get; private set; } = null!;

    public MenuManager MenuManager { get; private set; } = null!;
    public MapLoader MapLoader { get; private set; } = null!;

    /// <summary>Whether this is the real scene, and not part of the gallery or a test.</summary>
    public bool IsRealScene { get; private init; }

    public static void Build() => new SceneObject(nameof(MapController)).Add(new MapController { IsRealScene = true }).BeginLoading();

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;

        MainCamera = new SceneObject("map camera", Object).Add(new Camera { Layers = 1 << SceneLayers.World });
        GuiCamera = Object.Add(new Camera { Background = null, Layers = 1 << SceneLayers.UI, Order = SceneLayers.UI });
        Object.Add<TwoFingerInputModule>();

        MapGUI = new SceneObject("map gui", Object);
        MapGUI.Add(new Canvas { IsWorldSpace = true, Camera = MainCamera, Order = MapGUIOrder });
        CanvasHUD = new SceneObject("hud", Object) { Layer = SceneLayers.UI };
        CanvasHUD.Add(new Canvas { Camera = GuiCamera });
        CanvasHUD.Add<CanvasHUDScaler>();

        MenuManager = CanvasHUD.AddStretched("screens").Object.Add(new MenuManager { IsMap = true, Cameras = [MainCamera, GuiCamera] });
        WarningMessageManager.Add(MenuManager.Object);
        FadeController = SceneFadeController.Add(CanvasHUD);

        // inactive until Arrive, because its activation starts the arrival
        MapLoader = new SceneObject(nameof(MapLoader), Object, active: false).Add<MapLoader>();
        AddCutscenes();

        PVPManager.Instance.BattleRequested += LoadPvP;
        SyncManager.Instance.UIBlockRequested += OnUIBlockRequested;

        // the last battle faded out its sounds at the end
        SoundManager.Instance?.ResetBattleSounds();
    }

    protected override void OnDestroy()
    {
        hasStartedBefore = true;
        Game.FlyingRewardAnimator.IntroduceUnits = null;
        StoreService.Instance.SetBlocker(null);
        SoundManager.Instance?.UnLoad(SoundManager.SoundBundle.SoundsMap);
        RemoveCutscenes();
        PVPManager.Instance.BattleRequested -= LoadPvP;
        SyncManager.Instance.UIBlockRequested -= OnUIBlockRequested;
        SyncManager.Instance.Policy = SyncManager.SyncPolicy.SyncDisabled;

        // The next scene's bar counts the coins of an arena fight that haven't flown by now.
        PVPManager.Instance.SetEndBattleCoins(endBattleCoins: 0, coinsForSafe: 0);

        if (Game.Instance.Exists())
            Game.Instance.ScreenResizeCompleted -= OnScreenResized;
        if (Instance == this)
            Instance = null!;
    }

    void BeginLoading()
    {
        // The map stays hidden until it is complete.
        GuiCamera.Enabled = false;
        MainCamera.Enabled = false;

        if (!IsFirstStart)
        {
            this.RunRoutineOnSceneObject(CoBuildAndActivateMap(), Segment.Realtime);
            return;
        }

        // The first map of a run has to wait for the date, configuration and progress.
        var loadScreen = new SceneObject("load screen").Add<LoadScreen>();
        showDrawingStep = loadScreen.SetDebugText;
        new LoadScreenPresenter(loadScreen, ConfigAndDateLoader.Instance).BeginLoading(CoBuildMap, ActivateMap);
    }

    IEnumerator<float> CoBuildAndActivateMap()
    {
        yield return Timing.WaitFor(CoBuildMap());
        ActivateMap();
    }

    /// <summary>Builds the map and the HUD for the loaded player, without the arrival steps.</summary>
    public IEnumerator<float> CoBuildMap()
    {
        if (Game.Instance.Exists())
            Game.Instance.ScreenResizeCompleted += OnScreenResized;

        MenuManager.BackKeyPressed = ConfirmQuit;
        StoreService.Instance.SetBlocker(MenuManager.GetMenu<InAppUIBlocker>());

        // the coins of an arena fight still have to fly to their bar
        PVPManager.Instance.ReturnBattleCoinsToStash();

        AddMapViewer();
        AddHud();
        yield return Timing.WaitFor(CoDrawActiveSet());
    }

    void ActivateMap()
    {
        GuiCamera.Enabled = true;
        MainCamera.Enabled = true;
        MapLoader.Object.Active = true;

        if (IsFirstStart)
            Log.Info($"The map was ready {Game.SecondsSinceStart:0.00} s after the start of the program.");
    }

    void OnUIBlockRequested(bool needBlock) => SetUIBlockerEnabled(needBlock, Texts.Get("sync.working"));

    void ConfirmQuit()
    {
        bool isLeaving = FadeController.FadeInProgress || PreparingForBattleLoad;
        if (GuiCamera.Enabled && !isLeaving && MenuManager.AllMenusAreClosedAndNotBusy)
            MenuManager.Present<QuitConfirmMenu>();
    }

    /// <summary>Converts a map position to the HUD, as the start for flying rewards.</summary>
    public FlyingMoney.AnimPosition ToHud(Vector2 world) => new(new Vector3(GuiCamera.ToWorld(MainCamera.ToScreen(world)), 0));

    /// <summary>Shows a hint that points at a place on the map and moves with it, in the same size as the HUD's hints.</summary>
    public BalloonMessage SpawnBalloonAtMap(string message, Vector3 world, Corners.CornerType cornerType)
    {
        var balloon = BalloonMessageManager.SpawnBalloon(
            message, parent: null, cornerType, closeOnClick: false, overlap: 0, closeOnScroll: false);
        balloon.Object.SetParent(MapGUI, keepWorld: false);
        balloon.Object.WorldPosition = world;
        balloon.Object.Scale = new Vector2(ScreenUtils.GetZoomForHUD() / MapScaleFactor);
        UpdateSiblingByZ(MapGUI);
        return balloon;
    }

    /// <summary>Sorts the children by their depth, so that the nearest is drawn last.</summary>
    public static void UpdateSiblingByZ(SceneObject parent)
    {
        var nearestFirst = parent.Children.OrderBy(child => child.WorldDepth).ToList();
        // each child moves behind the nearer ones
        foreach (var child in nearestFirst)
            child.SiblingIndex = 0;
    }
}
