namespace Skelmoor;

/// <summary>
/// Scrolls along the road: the view follows the finger, and returns when the finger is lifted. Arrow keys and the wheel also scroll, and
/// the space bar collects loot. Code that needs the finger for something else blocks the view.
/// </summary>
public sealed class ScrollBattle : Component, IFrameHandler
{
    const float ContentLeftBorder = -382, ContentRightBorderSmallMission = 384, ContentRightBorderLargeMission = 720;
    const int HalfElasticZoneWidthForLargeMission = 120;

    /// <summary>Distance and duration of the camera's movement at the start of a battle.</summary>
    const float StartCameraMoveDist = 74, StartCameraMoveSeconds = 2;

    const float KeyboardSpeed = 500;

    /// <summary>The left edge of the view while the minigun is out. Otherwise a narrow window would cut off its hatch.</summary>
    const float MinigunViewLeft = -336;

    const float LeanSeconds = 0.7f;

    /// <summary>The camera moves in steps, offset by half a step so that it is never on the edge of a drawing's pixel.</summary>
    const float StepsPerUnit = 8, HalfStep = 0.0625f;

    Canvas canvas = null!;
    Tweener? initialMovement;

    /// <summary>The part of a large road between the elastic zones, where the view stays when the player releases it.</summary>
    float freeRange;

    /// <summary>How far the camera has moved aside to show the minigun, from 0 to 1.</summary>
    float lean;

    public required Camera Camera { get; init; }

    /// <summary>Whether the road is longer than usual. No mission has such a road yet.</summary>
    public bool IsLargeMission { get; init; }

    public InverseScrollRect ScrollRect { get; private set; } = null!;

    /// <summary>Turns scrolling off while at least one object needs the finger or moves the view.</summary>
    public BlockingSemaphore BlockingSemaphore { get; private set; } = null!;

    /// <summary>Width of the zone at each end from which the view springs back.</summary>
    public int HalfElasticZoneSize { get; private set; }

    /// <summary>Whether the view neither scrolls nor returns, for code that moves the camera itself.</summary>
    public bool IsBlocked
    {
        get => !ScrollRect.IsUpdatingPosition;
        set => ScrollRect.IsUpdatingPosition = !value;
    }

    public Vector3 CameraPosition
    {
        get => Camera.Object.Position;
        set => Camera.Object.Position = value;
    }

    float ViewWidth => Camera.PixelWidth / Camera.Zoom;

    /// <summary>Position of the camera until the player scrolls.</summary>
    float LeftmostCameraXAtRest => ViewWidth / 2 + HalfElasticZoneSize + ContentLeftBorder;

    /// <summary>How far the player has scrolled to the right; negative to the left.</summary>
    public float X
    {
        get => ScrollRect.Content.AnchoredPosition.X;
        set
        {
            Stop();
            ScrollRect.Content.AnchoredPosition = new Vector2(value, 0);
            MoveCamera();
        }
    }

    protected override void OnCreate()
    {
        // This camera is behind everything that can be touched on the road, and doesn't move with the view.
        var camera = Object.Add(new Camera { Background = null, Layers = 0, Order = -1 });
        var container = new SceneObject("look along", Object);
        canvas = container.Add(new Canvas { Camera = camera });

        var view = container.AddStretched("view").Object;
        view.Add<RaycastableGraphic>();

        ScrollRect = view.Add(new InverseScrollRect
        {
            Content = view.AddStretched("content"),
            Vertical = false,
            Movement = Engine.ScrollRect.MovementType.ElasticClamped,
            ScrollSensitivity = 40,
            Elasticity = 0.15f,
        });
        ScrollRect.Content.Pivot = new Vector2(1, 0.5f);
        ScrollRect.ValueChanged += _ => OnScrolled();
        BlockingSemaphore = new BlockingSemaphore(() => ScrollRect.Enabled = false, () => ScrollRect.Enabled = true);
        Screen.Resized += Fit;
        Fit();

        if (!GameController.Instance.BattleMode.HasCustomOpening)
            PlayInitialCameraMovement();
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    void Fit()
    {
        // The stage sets the same zoom, but may be notified of the window's new size only after this.
        float zoom = ScreenUtils.GetZoomForRoad();
        canvas.ScaleFactor = zoom;
        Camera.Zoom = zoom;

        float right = IsLargeMission ? ContentRightBorderLargeMission : ContentRightBorderSmallMission;
        // The widest window shows a little more than the road.
        float hiddenWidth = Math.Max(0, right - ContentLeftBorder - ViewWidth);
        freeRange = IsLargeMission ? Math.Max(0, hiddenWidth - 2 * HalfElasticZoneWidthForLargeMission) : 0;
        HalfElasticZoneSize = (int)((hiddenWidth - freeRange) / 2);

        ScrollRect.Content.SizeDelta = new Vector2(freeRange, 0);
        ScrollRect.ElasticClampedZoneSize = new Vector2(HalfElasticZoneSize, 0);
        MoveCamera();
    }

    public void Stop() => ScrollRect.StopMovement();

    float ClampToRoad(float x) => Math.Clamp(x, -HalfElasticZoneSize, freeRange + HalfElasticZoneSize);

    void OnScrolled()
    {
        // The wheel and a fling can overshoot the end of the road. Code that moves the camera itself may follow a van beyond it.
        if (IsBlocked || X == ClampToRoad(X))
            MoveCamera();
        else
            X = ClampToRoad(X);
    }

    void MoveCamera()
    {
        float x = X + LeanOffset + LeftmostCameraXAtRest;
        float roundedX = MathF.Round(x * StepsPerUnit, MidpointRounding.ToEven) / StepsPerUnit;
        CameraPosition = CameraPosition with { X = roundedX + HalfStep };
    }

    /// <summary>
    /// How far the camera has moved aside for the minigun. Scrolling undoes that, so that both ends of the road stay in reach.
    /// </summary>
    float LeanOffset
    {
        get
        {
            float offset = Math.Min(0, MinigunViewLeft + ViewWidth / 2 - LeftmostCameraXAtRest);
            float scrolledShare = Math.Min(1, MathF.Abs(X) / Math.Max(1, HalfElasticZoneSize));
            return offset * Ease.InOutSine.Evaluate(lean) * (1 - scrolledShare);
        }
    }

    void PlayInitialCameraMovement()
    {
        BlockingSemaphore.Block(this);
        X = -Math.Min(HalfElasticZoneSize, StartCameraMoveDist);
        initialMovement = Tweener.To(() => X, value => X = value, 0, StartCameraMoveSeconds).WithEase(Ease.OutQuad).LinkedTo(Object)
            .OnComplete(() => BlockingSemaphore.Unblock(this));
    }

    /// <summary>Shows the normal view at once, and allows scrolling.</summary>
    public void SkipInitialCameraMovement()
    {
        TweenUtils.KillAndNull(ref initialMovement);
        BlockingSemaphore.Unblock(this);
        X = 0;
    }

    public void OnFrame()
    {
        var battle = GameController.Instance;
        if (IsBlocked || battle.IsBattlePaused)
            return;

        bool isMinigunInUse = battle.LeftTeam.BattleBus is BattleBus { Bill.IsMinigunInUse: true };
        LeanTo(isMinigunInUse ? 1 : 0);

        if (!ScrollRect.Enabled || KeyboardNavigation.IsOn)
            return;

        int direction = Input.GetAxis(Key.Left, Key.Right);
        if (direction != 0)
            X = ClampToRoad(X + direction * KeyboardSpeed * Clock.UnscaledDeltaTime);
        if (Input.IsPressed(Key.Space))
            battle.LootRegister.CollectNext();
    }

    void LeanTo(float target)
    {
        if (lean == target)
            return;

        float maxStep = Clock.DeltaTime / LeanSeconds;
        lean = Math.Clamp(target, lean - maxStep, lean + maxStep);
        MoveCamera();
    }
}
