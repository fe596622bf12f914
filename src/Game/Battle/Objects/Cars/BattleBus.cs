using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The player's bus at the left end of the road, as a car: it arrives and brakes, people get off through its door, and the driver looks
/// out of its roof. <see cref="BusBehaviour"/> stores its health and blows it up.
/// </summary>
public sealed partial class BattleBus : CommonCar
{
    public const float ShadowZ = 7;

    /// <summary>Depth of the near side of the bus: just behind a unit that gets off, even with all armour plates.</summary>
    public const float NearSideZ = 64.6f;

    /// <summary>Height of the middle of the picture over the road.</summary>
    const float PictureY = 66;

    /// <summary>Where the gun's range starts, from the middle of the bus. The hatch is drawn elsewhere.</summary>
    const float AimOffsetX = 104;

    const float DoorOffsetX = 107;

    /// <summary>Distance and duration of the arrival.</summary>
    const float ArrivalDistance = 60, ArrivalSeconds = 1;

    /// <summary>X to which the beaten bus backs out, and how long that takes. It goes farther left by its own length.</summary>
    const float ExitX = -482, ExitSeconds = 2;

    static readonly Vector2 footprintSize = new(BusBehaviour.BusWidth, 26);

    /// <summary>How the body leans forward as the bus brakes.</summary>
    static readonly CorpseOffsetOptions braking =
        new(TimeStartSlow: 0.5f, TimeEndSlow: 1, OffsetCarcassX: 2, OffsetCarcassY: -2, DurationCarcassUp: 0.1f);

    SceneObject holder = null!;
    Footprint wheels = null!;
    Sequence? slowSequence;
    bool isInstantStop;

    public HumanSpawner Spawner { get; private set; } = null!;
    public BusBehaviour BusBehaviour { get; private set; } = null!;
    public BusPresenter Presenter { get; private set; } = null!;

    /// <summary>The gunner in the roof; null until the bus is shown.</summary>
    public BillBehaviour? Bill { get; private set; }

    /// <summary>The driver outside the bus. Inactive until a tutorial or cutscene needs her on the road.</summary>
    public DriverMoveFromBus DriverMoveFromBus { get; private set; } = null!;

    public override CommonBaseBehaviour CarBehaviour => BusBehaviour;
    public override FrameAnimation Door => Presenter.Skin.DoorAnimation;
    public override float DoorX => Object.WorldPosition.X + DoorOffsetX;
    public override CarLayersEffects? LayerEffects => Presenter.Skin.LayerEffects;

    protected override void OnCreate()
    {
        Spawner = new SceneObject("spawner", Object).Add<HumanSpawner>();

        float depth = NearSideZ - Object.WorldDepth;
        holder = new SceneObject("picture", Object)
        {
            Position = new Vector3(0, PictureY + ApplySpriteOffsetY.Get(NearSideZ), depth),
        };
        Presenter = BusPresenter.Create(holder, ShadowZ);
        InitBody(footprintSize, center: new Vector2(0, GameController.RoadMaxZ - Object.WorldDepth));

        // The bus runs over enemies only. The player's people step aside, and those who are too slow aren't hurt.
        Object.Layer = BattleLayers.LeftTeamAttacker;
        Object.Add<CarBumper>();

        // The wheels crush items, also the player's own, which can't step aside.
        wheels = new SceneObject("wheels", Object) { Layer = BattleLayers.AllAttacker }
            .Add(new Footprint { Size = Footprint.Size, Center = Footprint.Center, Enabled = false });
        wheels.Object.Add<ColliderSupportTypeDestroyer>();

        BusBehaviour = Object.Add<BusBehaviour>();
        // The bus gets its health only when its behaviour is initialized.
        BusBehaviour.BusInited += () => BusBehaviour.HealthPoints.Changed += ShowDamage;
        InitDamageEffects();
        DriverMoveFromBus = new SceneObject("driver", Object.Parent, active: false).Add(new DriverMoveFromBus { Bus = this });
    }

    /// <summary>Makes the bus arrive with its gunner, and then open its door.</summary>
    public void ShowWithBill(WaterManager waterManager)
    {
        CreateBill(waterManager);
        CarSlowsFinished += UnlockDoor;
        CarState = State.Slows;
    }

    void UnlockDoor()
    {
        CarSlowsFinished -= UnlockDoor;
        Spawner.Activate();
    }

    /// <summary>Puts the gunner below the hatch, if she has a picture.</summary>
    void CreateBill(WaterManager waterManager)
    {
        var container = new SceneObject(XRayManager.Gunner.ToString(), holder) { Layer = BattleLayers.LeftTeamVictim };
        var body = container.Add<BattleUnit>();
        if (!body.Init(new HumanSpawner.Options(XRayManager.Gunner, x: 0, z: 0, level: 0), Spawner))
        {
            container.Destroy();
            return;
        }

        var hatch = BusSkin.HatchPosition;
        // A unit's picture is raised by its depth, which the height of the hatch already includes.
        float depthOffsetY = ApplySpriteOffsetY.Get(NearSideZ + hatch.Z);
        container.Position = new Vector3(AimOffsetX, hatch.Y - depthOffsetY, hatch.Z);
        // She aims from the position of the container, but her body is drawn in the hatch, which is farther to the left.
        body.Animator.Object.Position = new Vector3(hatch.X - AimOffsetX, 0, 0);

        Bill = container.Add<BillBehaviour>();
        Bill.InitBill(Spawner, XRayManager.Gunner, body, this, waterManager);
        body.BehaviourAdded();
    }

    public override void SkipSlowingAnimation() => isInstantStop = true;

    protected override IEnumerator<float> CoSlow()
    {
        if (!isInstantStop)
        {
            float x = Object.Position.X;
            Object.Position -= new Vector3(ArrivalDistance, 0, 0);
            slowSequence?.Kill();
            slowSequence = new Sequence().On(TweenClock.Fixed).LinkedTo(Object).OnKill(() => slowSequence = null);
            InsertCorpseOffsetToSequence(slowSequence, braking);
            slowSequence.Insert(0, Object.TweenX(x, ArrivalSeconds).WithEase(Ease.OutCubic));
            ShowSkid(slowSequence);

            // Played in the first step of the animation instead of now, because by then an intro may have started that needs quiet.
            slowSequence.InsertCallback(0, PlayBrakeSound);
            yield return Timing.WaitForSeconds(ArrivalSeconds + braking.DurationCarcassUp);
        }

        RaiseCarSlowsFinished();
        CarState = State.Waiting;
    }

    void PlayBrakeSound()
    {
        if (!GameController.Instance.BattleMode.IsArrivalSilent)
            SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBusSound(CarAudioSource, State.Slows));
    }

    protected override void MoveBack()
    {
        base.MoveBack();
        // The body dips as the bus starts.
        CarcassLocalPositionY -= 2;

        int length = (int)(Presenter.Skin.SkinFront.Sprite?.Size.X ?? 0);
        Object.TweenX(ExitX - length, ExitSeconds).WithEase(Ease.InCirc).On(TweenClock.Fixed).OnComplete(MoveBackCompleted);
    }

    protected override void CarStateChanged()
    {
        bool isMoving = CarState == State.Moving;
        // The bus hits others only while it is moving.
        Footprint.Enabled = isMoving;
        wheels.Enabled = isMoving;

        if (isMoving)
        {
            smokeRoutine ??= Timing.CallDelayed(SecondsUntilSmoke, StartSmoke, Object);
            return;
        }

        StopSmoke();
        UpdateCarcass();
    }

    protected override void OnDestroy()
    {
        slowSequence?.Kill();
        BusBehaviour.HealthPoints.Changed -= ShowDamage;
        base.OnDestroy();
    }
}
