namespace Skelmoor;

/// <summary>
/// Moves and zooms the map's camera by drags, arrow keys, pinches and the mouse wheel. Scrolls an invisible rectangle with the known map's
/// size in pixels, which the camera follows. A press without movement is a tap.
/// </summary>
public sealed class ScrollMap : InverseScrollRect, IFrameHandler, IPointerDownHandler, IPointerClickHandler,
    IBeginPinchHandler, IPinchHandler, IEndPinchHandler, IMovingContent
{
    /// <summary>How far the map can be dragged beyond its edge, in pixels at zoom 1.</summary>
    const float PreferredElasticZoneSize = 300;

    /// <summary>Pixels of pinching per zoom step.</summary>
    const float ZoomSensitivity = 80;

    const int ZoomSteps = 2, MaxScale = 9;

    /// <summary>Speed in units per second, above which a press stops the map and doesn't count as a tap.</summary>
    const float MaxTapSpeed = 150;

    const float KeyScrollSpeed = 260, ScrollSmoothSpeed = 4;

    /// <summary>The central share of the screen in which a tile's objects aren't covered by the HUD.</summary>
    static readonly Vector2 clearShare = new(0.45f, 0.3f);

    /// <summary>Speed at which the zoom follows the wheel.</summary>
    const float ZoomSmoothSpeed = 22;

    GesturesBlocker[] gesturesBlockers = [];

    /// <summary>The centre of the known map. The camera is there when the content is at 0.</summary>
    Vector2 cameraStartPosition;

    /// <summary>Whether the current press still counts as a tap.</summary>
    bool willFireTappedOnPointerUp;

    /// <summary>The distance between the fingers when the pinch began.</summary>
    float pinchStartDelta;

    float targetZoom;

    /// <summary>The screen position that shows the same place while the map zooms.</summary>
    Vector2 zoomPoint;

    /// <summary>Where the map is scrolling to, as in <see cref="BringIntoView"/>; both are null when it has arrived.</summary>
    Vector2? pointToShow, targetCenter;

    /// <summary>What the map shows, and where it is scrolling to, if anywhere.</summary>
    public readonly record struct View(Vector2 Center, Vector2? PointToShow = null, Vector2? TargetCenter = null);

    /// <summary>Raised when the player taps the map, with the screen position, and the player time at which he pressed.</summary>
    public event Action<Vector2, double> Tapped = delegate { };

    public static float Zoom => Controller.MapScaleFactor;

    static MapController Controller => MapController.Instance;
    static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>The map position at the centre of the screen.</summary>
    public Vector2 Center => cameraStartPosition + Content.AnchoredPosition / Zoom;

    public View CurrentView => new(Center, pointToShow, targetCenter);

    /// <summary>Adds the map under the HUD, inactive until a set is drawn.</summary>
    public static ScrollMap Add(SceneObject parent, Camera guiCamera)
    {
        var canvas = new SceneObject("map scroller", parent, active: false) { Layer = SceneLayers.UI };
        canvas.Add(new Canvas { Camera = guiCamera, Order = -1 });
        canvas.Add<RaycastableGraphic>();

        var content = canvas.AddRect("map", TextAnchor.MiddleCenter, 0, 0, 0, 0);
        var scroll = canvas.Add(new ScrollMap { Content = content, Movement = MovementType.ElasticClamped });
        canvas.Add<InverseScrollRectWatchDog>();
        canvas.Add<TileCursor>();
        scroll.gesturesBlockers = [canvas.Add<UpperGesturesBlocker>(), canvas.Add<LowerGesturesBlocker>()];
        scroll.ValueChanged = _ => scroll.PlaceCamera();
        Controller.MenuManager.OpenMenusChanged += scroll.UpdateGestureBlockers;

        return scroll;
    }

    void UpdateGestureBlockers()
    {
        foreach (var blocker in gesturesBlockers)
            blocker.Enabled = Controller.MenuManager.CurrentMenu == null;
    }

    /// <summary>Makes the newly drawn set scrollable, and shows the last played mission.</summary>
    public void Init()
    {
        Object.Active = true;
        targetZoom = Zoom;
        Stop();
        RequireScrollZoneUpdate();
        ReplaceCameraToLastPlayedMission();
    }

    public void Stop() => StopMovement();

    /// <summary>Extends the scroll area to everything known by now. The view doesn't move.</summary>
    public void RequireScrollZoneUpdate() => IncreaseScrollZone(Center);

    /// <summary>Fits the scroll area to the known part of the map, and centres the view on this position.</summary>
    void IncreaseScrollZone(Vector2 center)
    {
        var horizontal = TilesStorage.Instance.GetMapHorizontalBorders();
        var vertical = TilesStorage.Instance.GetMapVerticalBorders();
        var knownArea = new Bounds(horizontal.X, vertical.X, horizontal.Y, vertical.Y);
        // large enough to drag the outermost tile to the centre, clear of the HUD
        Content.SizeDelta = knownArea.Size * Zoom + ScreenSize;
        cameraStartPosition = knownArea.Center;
        ElasticClampedZoneSize = new Vector2(PreferredElasticZoneSize * Zoom);
        ReplaceCameraToWorldPosition(center);
    }

    /// <summary>Centres the map on this position immediately.</summary>
    public void ReplaceCameraToWorldPosition(Vector2 worldPosition)
    {
        var offset = (worldPosition - cameraStartPosition) * Zoom - Content.AnchoredPosition;
        Content.AnchoredPosition += offset;
        // a drag continues from the new position
        ContentStartPosition += offset;
        PlaceCamera();
    }

    /// <summary>Restores an earlier view, including an unfinished scroll.</summary>
    public void RestoreView(View view)
    {
        pointToShow = view.PointToShow;
        targetCenter = view.TargetCenter;
        ReplaceCameraToWorldPosition(view.Center);
    }

    /// <summary>Fits the map to a new window size. The centre stays the same.</summary>
    public void FitToScreen()
    {
        var center = Center;
        targetZoom = GetScale(Settings.Instance.LocalSave.MapZoom);
        Controller.MapScaleFactor = targetZoom;
        IncreaseScrollZone(center);
    }

    public void ReplaceCameraToLastPlayedMission()
    {
        var grid = TilesStorage.Instance.CellCollection;
        var cell = grid.GetCellByMission(MissionsStorage.Instance.LastPlayedMissionId);
        ReplaceCameraToWorldPosition(TileUtils.GetCenter(cell?.Coord ?? grid.StartingTile));
    }

    /// <summary>Scrolls smoothly until this position is clear of the HUD, unless the player drags the map elsewhere.</summary>
    /// <param name="center">the preferred centre, as long as the position stays clear; null to scroll as little as possible</param>
    public void BringIntoView(Vector2 worldPosition, Vector2? center = null)
    {
        pointToShow = worldPosition;
        targetCenter = center;
    }

    /// <summary>Scrolls smoothly until this position is at the centre.</summary>
    public void BringToCenter(Vector2 worldPosition)
    {
        pointToShow = null;
        targetCenter = worldPosition;
    }

    void StopAutoScroll()
    {
        pointToShow = null;
        targetCenter = null;
    }

    void UpdateAutoScroll()
    {
        var newCenter = targetCenter ?? Center;
        if (pointToShow is { } target)
        {
            var clearArea = ScreenSize / Zoom * clearShare;
            var maxOffset = clearArea / 2;
            newCenter = Vector2.Clamp(newCenter, target - maxOffset, target + maxOffset);
        }

        var remaining = newCenter - Center;
        if (remaining.Length() < 1)
            StopAutoScroll();
        else
            ReplaceCameraToWorldPosition(Center + remaining * GetFrameShare());

        // the scroll slows down towards its end
        static float GetFrameShare() => 1 - MathF.Exp(-ScrollSmoothSpeed * Clock.DeltaTime);
    }

    /// <summary>Whether key presses are for the map, and not for a screen or a button.</summary>
    public bool ReceivesKeys =>
        !KeyboardNavigation.IsOn && Controller.MenuManager.AllMenusAreClosedAndNotBusy && Controller.MapLoader.IsShowUnlockablesFinished;

    public void TapCenter() => EventSystem.Dispatch(() => Tapped(ScreenSize / 2, Clock.PlayerTime));

    /// <summary>Ends keyboard navigation among the map's buttons, so that it doesn't continue in a battle.</summary>
    protected override void OnDestroy() => KeyboardNavigation.End();

    void PlaceCamera() => Controller.MainCamera.Object.Position = new Vector3(Center, 0);

    public void OnFrame()
    {
        if (Zoom != targetZoom)
            UpdateZoom();

        // Stay until a tap has taken effect where the player pressed. It may wait for the end of the rewards.
        bool isTapPending = Input.IsPointerDown || Controller.MenuManager.FastForwarder.HasQueuedPress;
        // Scroll to newly revealed tiles at once, without waiting for the rewards to land.
        bool canScroll = Controller.MapLoader.IsShowUnlockablesFinished || Controller.MapViewer.IsAnimatingTileReward;
        if (canScroll && !isTapPending)
            UpdateAutoScroll();

        if (!ReceivesKeys)
            return;

        if (Input.IsPressed(Key.Tab))
            KeyboardNavigation.BeginInHud();

        MoveByArrows();
    }

    void MoveByArrows()
    {
        var direction = new Vector2(Input.GetAxis(Key.Left, Key.Right), Input.GetAxis(Key.Down, Key.Up));
        if (direction == default)
            return;

        var step = Vector2.Normalize(direction) * KeyScrollSpeed * Zoom * Clock.DeltaTime;
        Stop();
        StopAutoScroll();
        Object.Require<TileCursor>().Begin();

        var correctionAtEdge = CalculateOffset(step);
        SetContentAnchoredPosition(Content.AnchoredPosition + step + correctionAtEdge);
    }

    public void OnPointerDown(PointerData pointer) => willFireTappedOnPointerUp = Velocity.Length() < MaxTapSpeed * Zoom;

    public void OnPointerClick(PointerData pointer)
    {
        if (!willFireTappedOnPointerUp || Controller.TryClickThroughBalloon(pointer))
            return;

        // what the player meant was found when he pressed, and other things may be there now
        if (pointer.IsDelayed)
            Tapped(pointer.Position, pointer.PressTime);
        else
            Tapped(Track(pointer.Position)(), pointer.PressTime);
    }

    public Func<Vector2> Track(Vector2 position)
    {
        var point = Controller.MapViewer.FindTapTarget(Controller.MainCamera.ToWorld(position));
        return () => Controller.MainCamera.ToScreen(point);
    }

    public override void OnDrag(PointerData pointer)
    {
        willFireTappedOnPointerUp = false;
        StopAutoScroll();
        base.OnDrag(pointer);
    }

    /// <summary>Does nothing, because the wheel arrives as a pinch and zooms.</summary>
    public override void OnScroll(PointerData pointer) { }

    public void OnBeginPinch(PinchEventData eventData) => pinchStartDelta = eventData.PinchDistance;

    public void OnPinch(PinchEventData eventData)
    {
        willFireTappedOnPointerUp = false;
        zoomPoint = eventData.PointBetweenFingers;
        float steps = (eventData.PinchDistance - pinchStartDelta) / ZoomSensitivity;
        targetZoom = GetScale(Settings.Instance.LocalSave.MapZoom + steps);
    }

    public void OnEndPinch(PinchEventData eventData)
    {
        targetZoom = GetScale(MathF.Round(targetZoom - MapViewer.InitialScaleFactor));
        Settings.Instance.LocalSave.MapZoom = (int)targetZoom - MapViewer.InitialScaleFactor;
        Stop();
    }

    /// <summary>Returns the initial zoom plus this many steps of 1, within the limits.</summary>
    public static float GetScale(float step)
    {
        float scale = MapViewer.InitialScaleFactor + Math.Clamp(step, -ZoomSteps, ZoomSteps);
        return Math.Clamp(scale, 1, MaxScale);
    }

    void UpdateZoom()
    {
        float next = float.Lerp(targetZoom, Zoom, MathF.Exp(-ZoomSmoothSpeed * Clock.UnscaledDeltaTime));
        // the point under the pointer stays there
        var fromCenter = zoomPoint - ScreenSize / 2;
        var underPointer = Center + fromCenter / Zoom;
        Controller.MapScaleFactor = MathF.Abs(next - targetZoom) < 0.005f ? targetZoom : next;
        // Zoom has its new value now, so this isn't the old centre
        IncreaseScrollZone(underPointer - fromCenter / Zoom);
    }
}
