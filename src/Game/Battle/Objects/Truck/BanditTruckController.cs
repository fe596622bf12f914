using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// The bandits' truck, as a car: it arrives, and then repeatedly rams, backs off, lets some of its bandits out and returns to its place.
/// <see cref="BanditTruckBehaviour"/> stores its health and blows it up.
/// </summary>
public sealed partial class BanditTruckController : CommonCar
{
    public const float SafeOffsetZ = 28;
    public const float RamDistance = 100, UnloadDistance = 70;

    const float ArrivalStartX = 400, ArrivalSeconds = 1.2f;
    const float RamSeconds = 1.4f, StunSeconds = 1, ReverseSeconds = 1, DoorDelaySeconds = 0.2f, ReverseWheelSpeed = -0.6f;
    const float ExitX = 484 + BanditTruckBehaviour.TruckWidth, ExitSeconds = 2;

    /// <summary>The ground that the truck rams, from its near side to the back of the road. Units that pass in front aren't hit.</summary>
    static readonly Vector2 footprintSize = new(BanditTruckBehaviour.TruckWidth, 40), footprintCenter = new(0, 12);

    /// <summary>How the body leans forward as the truck brakes, and as it hits something.</summary>
    static readonly CorpseOffsetOptions braking =
        new(TimeStartSlow: 0.7f, TimeEndSlow: ArrivalSeconds, OffsetCarcassX: -2, OffsetCarcassY: -3, DurationCarcassUp: 0.2f);

    static readonly CorpseOffsetOptions crash =
        new(TimeStartSlow: 0, TimeEndSlow: 0.2f, OffsetCarcassX: -2, OffsetCarcassY: -3, DurationCarcassUp: 0.2f);

    RoutineHandle? attackRun;
    Tween? attackSequence;

    /// <summary>The truck's position between two attack runs. Its bumper is about where a barricade would be.</summary>
    public static Vector3 Position { get; } = new(300, 0, 64);

    public BanditTruckBehaviour Behaviour { get; private set; } = null!;
    public BanditSpawner Spawner { get; private set; } = null!;
    public BanditTruckSpawner DoorSpawner { get; private set; } = null!;

    /// <summary>The gunner on the roof; null if he has no picture.</summary>
    public BanditBillBehaviour? BanditBill { get; private set; }

    public override CommonBaseBehaviour CarBehaviour => Behaviour;

    protected override void OnCreate()
    {
        Spawner = new SceneObject("spawner", Object).Add<BanditSpawner>();
        DoorSpawner = new SceneObject("door spawner", Object).Add<BanditTruckSpawner>();
        AddPicture();
        InitBody(footprintSize, footprintCenter);
        Object.Layer = BattleLayers.RightTeamAttacker;
        Object.Add<BanditTruckBumper>();
        Behaviour = Object.Add<BanditTruckBehaviour>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        CarState = State.Slows;
    }

    public void CreateBanditBill()
    {
        var container = new SceneObject(nameof(CreatureType.b_bill), holder);
        var body = container.Add<BattleUnit>();
        var options = new BanditSpawner.Options(CreatureType.b_bill, x: 0, z: 0, level: 0);
        if (!body.Init(options, Spawner))
        {
            container.Destroy();
            return;
        }

        // The gunner's body is raised by its depth, which is already included in the roof's height.
        container.Position = hatchPosition - new Vector3(0, ApplySpriteOffsetY.Get(Object.WorldDepth), 0);
        BanditBill = container.Add<BanditBillBehaviour>();
        BanditBill.InitBandit(new BanditSpawner.SpawnInfo { Options = options, Spawner = Spawner, BattleUnit = body });
        body.BehaviourAdded();
    }

    /// <summary>Returns the depth up to which units can pass in front of the truck.</summary>
    public float GetSafePositionZ() => Object.WorldDepth - SafeOffsetZ;

    /// <summary>Picks a random place in front of the door.</summary>
    public Vector2 GetDoorXZ()
    {
        var dice = GameController.Instance.Dice;
        return new Vector2(DoorX + dice.Range(-3, 3), GetSafePositionZ() - dice.Range(0, 7));
    }

    protected override IEnumerator<float> CoSlow()
    {
        float x = Object.Position.X;
        Object.Position = Object.Position with { X = ArrivalStartX };
        LayerEffects.StartRolling(loops: 1);
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBusSound(CarAudioSource, State.Slows));

        var arrival = new Sequence().On(TweenClock.Fixed).LinkedTo(Object);
        arrival.Insert(0, Object.TweenX(x, ArrivalSeconds).WithEase(Ease.OutQuad));
        arrival.Insert(0, Tweener.To(() => LastWheelsSpeed, SetWheelsSpeed, 0, ArrivalSeconds).WithEase(Ease.Linear));
        InsertCorpseOffsetToSequence(arrival, braking);
        yield return Timing.WaitForSeconds(ArrivalSeconds + braking.DurationCarcassUp);

        BanditBill?.SetShouldEngage(true);
        RaiseCarSlowsFinished();
        CarState = State.Waiting;
    }

    /// <summary>Makes an attack run, and waits until it is over.</summary>
    protected override IEnumerator<float> CoMove()
    {
        // A separate routine, so that a change of state can end it at any point.
        attackRun = this.RunRoutineOnSceneObject(CoAttackRun(), Segment.FixedStep);
        while (attackRun != null)
            yield return Timing.WaitForFrame;

        if (CarState == State.Moving)
            CarState = State.Waiting;
    }

    IEnumerator<float> CoAttackRun()
    {
        BanditBill?.SetShouldEngage(false);
        while (BanditBill is { State: not BanditBillBehaviour.LocationState.Hidden })
            yield return Timing.WaitForFrame;

        float start = Object.Position.X;
        SoundManager.TryPlayOn<SoundsBattle>(it => it.PlayBusSound(CarAudioSource, CarState));
        SpawnDust(small: false);
        Footprint.Enabled = true;
        yield return Drive(start - RamDistance, RamSeconds, Ease.InQuad, wheelsSpeed: 1);
        Footprint.Enabled = false;

        StopWheels();
        ShowCrash();
        yield return Timing.WaitForSeconds(crash.TimeEndSlow + crash.DurationCarcassUp + StunSeconds);

        yield return Drive(start - UnloadDistance, ReverseSeconds, Ease.InQuad, ReverseWheelSpeed);
        StopWheels();
        yield return Timing.WaitForSeconds(DoorDelaySeconds);
        Announce(UnitReplics.ReplicType.BanditTruckSpawner);
        Spawner.ActivateSpawner();

        // The spawner freezes again when it has played one round of the wave. After the last wave, everybody gets off.
        while (!Spawner.FreezeOnFirstCard && !Spawner.HaveWavesEnded && GameController.Instance.IsInProgress)
            yield return Timing.WaitForFrame;

        yield return Drive(start, ReverseSeconds, Ease.InOutQuad, ReverseWheelSpeed);
        StopWheels();
        BanditBill?.SetShouldEngage(true);
        attackRun = null;
    }

    /// <summary>Makes the driver speak, because the gunner has ducked.</summary>
    void Announce(UnitReplics.ReplicType type)
    {
        if (FxBalloon.CanSpawnBalloon(ignoreCooldown: true) && UnitReplics.Instance.GetReplic(type) is { Length: > 0 } line)
            FxBalloon.Spawn(holder, cabWindowPosition, line, type);
    }

    /// <returns>the wait until the truck has arrived</returns>
    float Drive(float x, float seconds, Ease ease, float wheelsSpeed)
    {
        UpdateCarcass();
        SetWheelsSpeed(wheelsSpeed);
        attackSequence = Object.TweenX(x, seconds).WithEase(ease).On(TweenClock.Fixed);
        return Timing.WaitForSeconds(seconds);
    }

    void StopWheels()
    {
        SetWheelsSpeed(0);
        LayerEffects.StopRolling();
    }

    protected override void CarStateChanged()
    {
        Timing.KillAndNull(ref attackRun);
        TweenUtils.KillAndNull(ref attackSequence);
        Footprint.Enabled = false;
        Spawner.DeactivateSpawner();
    }

    protected override void MoveBack()
    {
        base.MoveBack();
        Object.TweenX(ExitX, ExitSeconds).WithEase(Ease.InCirc).On(TweenClock.Fixed).OnComplete(MoveBackCompleted);
    }

    protected override void OnDestroy()
    {
        LayerEffects.Kill();
        base.OnDestroy();
    }
}
