/*
 * Builds the truck's picture out of layers and keeps it moving. AddPicture runs from OnCreate and
 * must come before anything that uses the layers, the door or the damage effects, since those
 * fields are null until then. The attack run and the state changes set a wheel speed through
 * SetWheelsSpeed, and OnFrame turns the wheels by it. Fire and smoke follow the health points once
 * ListenHpChange has subscribed to them.
 */
namespace Skelmoor;

/// <summary>The picture of the bandits' truck: body, door, wheels, and the fire under its bonnet. It faces left.</summary>
public sealed partial class BanditTruckController : IFrameHandler
{
    const float WheelRadius = 19, DegreesPerSecond = 420;
    const float SecondsPerDoorFrame = 0.14f;

    /// <summary>First picture of the door in which it is open.</summary>
    const int OpenDoorFrame = 2;

    static readonly float[] axlePositions = [-75, 77.5f];

    /// <summary>The gunner's position; the truck's body hides his legs.</summary>
    static readonly Vector3 hatchPosition = new(-37, 82, 0.05f);

    /// <summary>Where the driver's speech balloons appear: over his head.</summary>
    static readonly Vector3 cabWindowPosition = new(-60, 74, -0.2f);

    /// <summary>
    /// As for the bus: the positions of each stage's fire, of the smoke in front of the body, and of that behind it. The truck faces left.
    /// </summary>
    static readonly CarDamageEffects.FireAndSmokeInitInfo[] damageStages =
    [
        new(100, CarDamageEffects.Steam, new(-104, 61, -0.05f), default, default, Smokes: false),
        new(60, CarDamageEffects.Flames((0, 8, 0.55f)), new(-96, 55, -0.05f), new(-96, 55, -0.05f), new(-95, 65, 0.05f)),
        new(30, CarDamageEffects.Flames((0, 14, 1.1f), (-60, 22, 0.7f), (-130, 22, 0.8f)),
            new(-81, 60, -0.05f), new(-86, 60, -0.05f), new(-66, 60, 0.05f)),
    ];

    readonly List<SceneObject> wheels = [];
    SceneObject holder = null!, wheelsParent = null!;
    CarLayersEffects layerEffects = null!;
    CarDamageEffects damageEffects = null!;
    FrameAnimation door = null!;

    public SpriteRenderer Body { get; private set; } = null!;

    /// <summary>Speed of the wheels: 1 is full speed ahead.</summary>
    public float LastWheelsSpeed { get; private set; }

    public override CarLayersEffects LayerEffects => layerEffects;
    public override FrameAnimation Door => door;
    public override SceneObject WheelsTransform => wheelsParent;

    protected override IReadOnlyList<Vector3> WheelsDustOffsets { get; } = [.. axlePositions.Select(x => new Vector3(x, 0, -0.5f))];
    protected override int WheelsDustScaleX => -1;

    static Sprite GetSprite(string name) => Assets.RequireSprite("toll/" + name);

    void AddPicture()
    {
        // The layers are placed relative to this holder, which is raised by the offset for the
        // truck's depth. CreateBanditBill subtracts the same offset again for the gunner.
        holder = new SceneObject("picture", Object) { Position = new Vector3(0, ApplySpriteOffsetY.Get(Object.WorldDepth), 0) };

        // A smaller depth is nearer to the viewer: front at -0.1, wheels at -0.05, door at -0.01,
        // body at 0, back at 0.1.
        var back = AddLayer("back", depth: 0.1f);
        var middle = AddLayer("middle", depth: 0);
        var front = AddLayer("front", depth: -0.1f);
        Body = middle.Add(new SpriteRenderer { Sprite = GetSprite("body") });

        var doorLeaf = new SceneObject("door", middle) { Position = new Vector3(0, 0, -0.01f) };
        doorLeaf.Add<SpriteRenderer>();

        // Seven frames of 0.14 seconds make 0.98 seconds, of which picture 3, the open door, stays
        // for 0.42. The frame event is what BanditTruckSpawner reacts to.
        int[] doorPictures = [1, 2, 3, 3, 3, 2, 1];
        door = doorLeaf.Add(new FrameAnimation
        {
            Sprites = [.. doorPictures.Select(it => GetSprite("door-" + it))],
            FrameSeconds = SecondsPerDoorFrame,
            EventFrames = [OpenDoorFrame],
        });

        AddWheels();
        layerEffects = new CarLayersEffects(wheelsParent, back, middle, front, holder);
        damageEffects = Object.Add<CarDamageEffects>();
        damageEffects.InitFireAndSmoke(FxBlackSmoke.Thick, damageStages, front, back, dirX: -1);
    }

    SceneObject AddLayer(string name, float depth) => new(name, holder) { Position = new Vector3(0, 0, depth) };

    void AddWheels()
    {
        wheelsParent = AddLayer("wheels", depth: -0.05f);
        foreach (float x in axlePositions)
        {
            // Raised by its radius, so that the wheel stands on the holder's zero height.
            var wheel = new SceneObject("wheel", wheelsParent) { Position = new Vector3(x, WheelRadius, 0) };
            wheel.Add(new SpriteRenderer { Sprite = GetSprite("wheel") });
            wheels.Add(wheel);
        }
    }

    /// <summary>
    /// Call this after InitTruck has assigned HealthPoints, because the handler is attached to that
    /// one object and wouldn't follow a replacement.
    /// </summary>
    public void ListenHpChange() => Behaviour.HealthPoints.Changed += OnTruckHealthPointsChanged;

    void OnTruckHealthPointsChanged()
    {
        if (BattleEffects.IsShown)
            damageEffects.UpdateEffects(Behaviour.HealthPoints);
    }

    void SetWheelsSpeed(float speed) => LastWheelsSpeed = speed;

    public void OnFrame()
    {
        // At speed 1 a wheel turns 420 degrees per second; at the reversing speed of -0.6 it turns
        // 252 the other way.
        foreach (var wheel in wheels)
            wheel.Angle += LastWheelsSpeed * DegreesPerSecond * Clock.DeltaTime;
    }

    protected override WheelsState GetWheelsAnimationState() => CarState switch
    {
        // An attack run controls the wheels itself.
        State.Moving => WheelsState.Idle,
        State.Slows => WheelsState.RotateForward,
        _ => base.GetWheelsAnimationState(),
    };

    /// <summary>
    /// The number behind the enum value is the speed itself, so renumbering WheelsState would
    /// change how the wheels turn.
    /// </summary>
    protected override void UpdateWheelsAnimation() => SetWheelsSpeed((int)GetWheelsAnimationState());

    protected override void UpdateCarcass()
    {
        // Drive calls this too, to restart the rolling that StopWheels ended earlier in the same
        // attack run.
        if (CarState == State.Waiting)
            LayerEffects.StopRolling();
        else
            LayerEffects.StartRolling(Tween.Endless);
    }

    public override void ShakeCarcassOnHit() => LayerEffects.StartRollingTouch();

    void ShowCrash()
    {
        // The lean takes 0.4 seconds by the crash options; CoAttackRun waits for that and for the
        // stun before it reverses.
        InsertCorpseOffsetToSequence(new Sequence().On(TweenClock.Fixed).LinkedTo(Object), crash);
        SpawnDust(small: true);
        GameController.Instance.BattleEffects.Shaker?.ShakeOnGroundHit(duration: 0.3f, multiplier: 0.6f);
    }
}
