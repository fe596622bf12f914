namespace Skelmoor;

/// <summary>
/// Lets the player look along the road: it goes with his finger and comes back when he lets go. Arrow keys and the wheel pull it too.
/// Whoever needs the finger for something else blocks it.
/// </summary>
public sealed class ScrollBattle : Component, IFrame
{
    const float ContentLeftBorder = -382, ContentRightBorderSmallMission = 384;

    /// <summary>The battle begins with a look at the bus.</summary>
    const float StartCameraMoveDist = 74, StartCameraMoveSeconds = 2;

    const float UnitsPerSecondByKey = 500;

    /// <summary>Pixels of the drawings: the camera stands on none of their edges.</summary>
    const float Steps = 8, HalfStep = 0.0625f;

    Canvas canvas = null!;
    InverseScrollRect scrollRect = null!;
    Motion? opening;

    public required Camera Camera { get; init; }

    public BlockingSemaphore BlockingSemaphore { get; private set; } = null!;

    /// <summary>How far one can look to each side.</summary>
    public int HalfElasticZoneSize { get; private set; }

    /// <summary>Where the camera stands when nobody pulls.</summary>
    float Rest => Camera.PixelWidth / Camera.Zoom / 2 + HalfElasticZoneSize + ContentLeftBorder;

    /// <summary>From the middle of the road, to the left or right.</summary>
    public float X
    {
        get => scrollRect.Content!.AnchoredPosition.X;
        set
        {
            scrollRect.StopMovement();
            scrollRect.Content!.AnchoredPosition = new Vector2(value, 0);
            MoveCamera();
        }
    }

    protected override void OnCreate()
    {
        // Behind all that can be touched on the road, and at rest while the road moves.
        var eye = Object.Add(new Camera { Background = null, Layers = 0, Order = -1 });
        var place = new SceneObject("look along", Object);
        canvas = place.Add(new Canvas { Camera = eye });
        var view = place.AddStretched("view").Object;
        view.Add<RaycastableGraphic>();
        scrollRect = view.Add(new InverseScrollRect
        {
            Content = view.AddStretched("content"),
            Vertical = false,
            Movement = ScrollRect.MovementType.ElasticClamped,
            ScrollSensitivity = 40,
            Elasticity = 0.15f,
        });
        scrollRect.ValueChanged += _ => MoveCamera();
        BlockingSemaphore = new BlockingSemaphore(() => scrollRect.Enabled = false, () => scrollRect.Enabled = true);
        Screen.Resized += Fit;
        Fit();
        Open();
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    void Fit()
    {
        // The stage may hear of the new size later.
        Camera.Zoom = canvas.ScaleFactor = ScreenUtils.GetZoomForBattleCamera();
        float seen = Camera.PixelWidth / Camera.Zoom;
        HalfElasticZoneSize = (int)((ContentRightBorderSmallMission - ContentLeftBorder - seen) / 2);
        scrollRect.ElasticClampedZoneSize = new Vector2(HalfElasticZoneSize, 0);
        MoveCamera();
    }

    void MoveCamera()
    {
        float x = MathF.Round((X + Rest) * Steps, MidpointRounding.ToEven) / Steps + HalfStep;
        Camera.Object.Position = Camera.Object.Position with { X = x };
    }

    void Open()
    {
        BlockingSemaphore.Block(this);
        X = -Math.Min(HalfElasticZoneSize, StartCameraMoveDist);
        opening = Motion.To(() => X, value => X = value, 0, StartCameraMoveSeconds).Eased(Ease.OutQuad).TiedTo(Object)
            .OnComplete(() => BlockingSemaphore.Unblock(this));
    }

    /// <summary>Nothing to see by the bus.</summary>
    public void SkipInitialCameraMovement()
    {
        TweenUtils.KillAndNull(ref opening);
        BlockingSemaphore.Unblock(this);
        X = 0;
    }

    public void OnFrame()
    {
        int direction = (Input.IsDown(Key.Right) ? 1 : 0) - (Input.IsDown(Key.Left) ? 1 : 0);
        if (direction != 0 && scrollRect.Enabled && !GameController.Instance.IsBattlePaused)
            X = Math.Clamp(X + direction * UnitsPerSecondByKey * Clock.UnscaledDelta, -HalfElasticZoneSize, HalfElasticZoneSize);
    }
}
