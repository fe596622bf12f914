namespace Skelmoor;

/// <summary>
/// Turns drags, arrow keys, pinches and the wheel into the place and zoom of the map's camera. It scrolls an unseen rectangle as large as
/// the known map, counted in pixels, and the camera follows that. A press that moves nothing is a tap.
/// </summary>
public sealed class ScrollMap : InverseScrollRect, IFrame, IPointerDownHandler,
    IPointerUpHandler, IPointerClickHandler, IBeginPinchHandler, IPinchHandler, IEndPinchHandler
{
    /// <summary>Pixels by which the map can be pulled beyond its edge, at zoom 1.</summary>
    const float PreferredElasticZoneSize = 300;

    /// <summary>Pixels of a pinch for one step of zoom.</summary>
    const float ZoomSensitivity = 80;

    const int ZoomSteps = 2, LargestScale = 9;

    /// <summary>Units a second. A press that stops a faster map is no tap.</summary>
    const float FastestTap = 150;

    const float KeyUnitsPerSecond = 260, GlidePull = 4;

    /// <summary>
    /// The share of the screen's width and height, round its middle, for the middle of a tile: all that stands on it is then clear of the
    /// HUD.
    /// </summary>
    static readonly Vector2 clearShare = new(0.45f, 0.3f);

    /// <summary>How soon the zoom is where the wheel has sent it: the higher, the sooner.</summary>
    const float ZoomPull = 22;

    GesturesBlocker[] gesturesBlockers = [];
    Vector2 cameraStartPosition;
    bool willFireTappedOnPointerUp;
    float pinchStartDelta;
    float wantedZoom;
    Vector2 zoomPoint;
    Vector2? wantedInView, wantedMiddle;
    bool isHeld;

    public readonly record struct View(Vector2 LookedAt, Vector2? WantedInView = null, Vector2? WantedMiddle = null);

    public event Action<Vector2> Tapped = delegate { };

    public static float Zoom => Controller.MapScaleFactor;

    static MapController Controller => MapController.Instance;
    static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>The place in the middle of the picture.</summary>
    public Vector2 LookedAt => cameraStartPosition + Content.AnchoredPosition / Zoom;

    /// <summary>What the map shows, and where it is gliding, if it is.</summary>
    public View Seen => new(LookedAt, wantedInView, wantedMiddle);

    /// <summary>Adds the map under the HUD, asleep until a set is drawn.</summary>
    public static ScrollMap Add(SceneObject parent, Camera guiCamera)
    {
        var canvas = new SceneObject("map scroller", parent, active: false) { Layer = SceneLayers.Interface };
        canvas.Add(new Canvas { Camera = guiCamera, Order = -1 });
        canvas.Add<RaycastableGraphic>();
        var content = canvas.AddRect("map", TextAnchor.MiddleCenter, 0, 0, 0, 0);
        var scroll = canvas.Add(new ScrollMap { Content = content, Movement = MovementType.ElasticClamped });
        canvas.Add<InverseScrollRectWatchDog>();
        canvas.Add<TileAim>();
        scroll.gesturesBlockers = [canvas.Add<UpperGesturesBlocker>(), canvas.Add<LowerGesturesBlocker>()];
        scroll.ValueChanged = _ => scroll.PlaceCamera();
        Controller.MenuManager.OpenMenusChanged += scroll.HoldScreenEdges;
        return scroll;
    }

    void HoldScreenEdges()
    {
        foreach (var blocker in gesturesBlockers)
            blocker.Enabled = Controller.MenuManager.CurrentMenu == null;
    }

    /// <summary>Makes it ready for the set that was just drawn.</summary>
    public void Init()
    {
        Object.Active = true;
        wantedZoom = Zoom;
        Stop();
        RequireScrollZoneUpdate();
        ReplaceCameraToLastPlayedMission();
    }

    public void Stop() => StopMovement();

    /// <summary>More of the map is known. The view stays where it is.</summary>
    public void RequireScrollZoneUpdate() => FitScrollZone(LookedAt);

    void FitScrollZone(Vector2 lookAt)
    {
        var horizontal = TilesStorage.Instance.GetMapHorizontalBorders();
        var vertical = TilesStorage.Instance.GetMapVerticalBorders();
        var known = new Area(horizontal.X, vertical.X, horizontal.Y, vertical.Y);
        // so much that the outermost tile can be pulled into the middle, clear of the HUD
        Content.SizeDelta = known.Size * Zoom + ScreenSize;
        cameraStartPosition = known.Middle;
        ElasticClampedZoneSize = new Vector2(PreferredElasticZoneSize * Zoom);
        ReplaceCameraToWorldPosition(lookAt);
    }

    public void ReplaceCameraToWorldPosition(Vector2 worldPosition)
    {
        var offset = (worldPosition - cameraStartPosition) * Zoom - Content.AnchoredPosition;
        Content.AnchoredPosition += offset;
        ContentStartPosition += offset;
        PlaceCamera();
    }

    /// <summary>The map lies as the player left it, and glides on if it did.</summary>
    public void Return(View seen)
    {
        (wantedInView, wantedMiddle) = (seen.WantedInView, seen.WantedMiddle);
        ReplaceCameraToWorldPosition(seen.LookedAt);
    }

    /// <summary>The window has another size. The same place stays in the middle.</summary>
    public void FitScreen()
    {
        var middle = LookedAt;
        Controller.MapScaleFactor = wantedZoom = ScaleAt(Settings.Instance.LocalSave.MapZoom);
        FitScrollZone(middle);
    }

    public void ReplaceCameraToLastPlayedMission()
    {
        var grid = TilesStorage.Instance.CellCollection;
        var cell = grid.GetCellByMission(MissionsStorage.Instance.LastPlayedMissionId);
        ReplaceCameraToWorldPosition(TileUtils.MiddleOf(cell?.Coord ?? grid.StartingTile));
    }

    /// <summary>The map glides until that place is clear of the HUD, unless the player drags it elsewhere.</summary>
    /// <param name="middle">what should lie in the middle of the picture, as far as that leaves the place clear; none moves the map
    /// least</param>
    public void BringIntoView(Vector2 worldPosition, Vector2? middle = null) => (wantedInView, wantedMiddle) = (worldPosition, middle);

    /// <summary>The map glides until that place lies in the middle.</summary>
    public void BringToMiddle(Vector2 worldPosition)
    {
        LeaveAlone();
        wantedMiddle = worldPosition;
    }

    void LeaveAlone() => wantedInView = wantedMiddle = null;

    void Glide()
    {
        var goal = wantedMiddle ?? LookedAt;
        if (wantedInView is { } place)
        {
            var room = ScreenSize / Zoom * clearShare / 2;
            goal = Vector2.Clamp(goal, place - room, place + room);
        }
        var way = goal - LookedAt;
        if (way.Length() < 1)
            LeaveAlone();
        else
            ReplaceCameraToWorldPosition(LookedAt + way * (1 - MathF.Exp(-GlidePull * Clock.Delta)));
    }

    /// <summary>No screen and no button has them.</summary>
    public bool HearsKeys =>
        !KeyWalk.IsOn && Controller.MenuManager.AllMenusAreClosedAndNotBusy && Controller.MapLoader.IsShowUnlockablesFinished;

    public void TapMiddle() => EventSystem.Deliver(() => Tapped(ScreenSize / 2));

    /// <summary>A walk among the map's buttons doesn't go on among those of a fight.</summary>
    protected override void OnDestroy() => KeyWalk.End();

    void PlaceCamera() => Controller.MainCamera.Object.Position = new Vector3(LookedAt, 0);

    public void OnFrame()
    {
        if (Zoom != wantedZoom)
            ApproachZoom();
        // what a tile that opens has uncovered is seen at once, and not only when its rewards have landed
        if (!isHeld && (Controller.MapLoader.IsShowUnlockablesFinished || Controller.MapViewer.IsAnimatingTileReward))
            Glide();
        if (!HearsKeys)
            return;
        if (Input.IsPressed(Key.Tab))
            KeyWalk.BeginAmongHud();
        var way = new Vector2(Axis(Key.Left, Key.Right), Axis(Key.Down, Key.Up));
        if (way == default)
            return;
        var step = Vector2.Normalize(way) * KeyUnitsPerSecond * Zoom * Clock.Delta;
        Stop();
        LeaveAlone();
        Object.Require<TileAim>().Begin();
        SetContentAnchoredPosition(Content.AnchoredPosition + step + CalculateOffset(step));

        static int Axis(Key less, Key more) => (IsHeld(more) ? 1 : 0) - (IsHeld(less) ? 1 : 0);
        static bool IsHeld(Key key) => Input.IsDown(key) || Input.IsPressed(key);
    }

    public void OnPointerDown(PointerData pointer)
    {
        isHeld = true;
        willFireTappedOnPointerUp = MathF.Abs(Velocity.Y) < FastestTap * Zoom;
    }

    public void OnPointerUp(PointerData pointer) => isHeld = false;

    public void OnPointerClick(PointerData pointer)
    {
        if (willFireTappedOnPointerUp)
            Tapped(pointer.Position);
    }

    public override void OnDrag(PointerData pointer)
    {
        willFireTappedOnPointerUp = false;
        LeaveAlone();
        base.OnDrag(pointer);
    }

    /// <summary>The wheel zooms, as a pinch.</summary>
    public override void OnScroll(PointerData pointer) { }

    public void OnBeginPinch(PinchEventData eventData) => pinchStartDelta = eventData.PinchDistance;

    public void OnPinch(PinchEventData eventData)
    {
        willFireTappedOnPointerUp = false;
        zoomPoint = eventData.PointBetweenFingers;
        wantedZoom = ScaleAt(Settings.Instance.LocalSave.MapZoom + (eventData.PinchDistance - pinchStartDelta) / ZoomSensitivity);
    }

    public void OnEndPinch(PinchEventData eventData)
    {
        wantedZoom = ScaleAt(MathF.Round(wantedZoom - MapViewer.InitialScaleFactor));
        Settings.Instance.LocalSave.MapZoom = (int)wantedZoom - MapViewer.InitialScaleFactor;
        Stop();
    }

    /// <param name="step">away from the initial zoom</param>
    public static float ScaleAt(float step) =>
        Math.Clamp(MapViewer.InitialScaleFactor + Math.Clamp(step, -ZoomSteps, ZoomSteps), 1, LargestScale);

    /// <summary>What lies under the pointer stays there.</summary>
    void ApproachZoom()
    {
        float next = float.Lerp(wantedZoom, Zoom, MathF.Exp(-ZoomPull * Clock.UnscaledDelta));
        var fromMiddle = zoomPoint - ScreenSize / 2;
        var held = LookedAt + fromMiddle / Zoom;
        Controller.MapScaleFactor = MathF.Abs(next - wantedZoom) < 0.005f ? wantedZoom : next;
        FitScrollZone(held - fromMiddle / Zoom);
    }
}
