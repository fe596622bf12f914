namespace Skelmoor;

/// <summary>
/// A bus seen from the side: the <see cref="BusSkin"/> of its paint, the fitted parts, and its shadow. Used on the map, in the garage and
/// in battle.
/// </summary>
public sealed class BusPresenter : Component
{
    const float RollingSeconds = 2;
    const float ShadowY = -68;

    /// <summary>The number of the wheels' position on the bus: see <see cref="CarPartPositionsStorage"/>.</summary>
    const int WheelsPositionId = 13;

    /// <summary>The depth of the parts, in front of the whole skin.</summary>
    const float PartsDepth = -0.1f;

    readonly List<CarPartBase> spawnedParts = [];
    Skedra.RoutineHandle? smokeRolling;
    SceneObject? busShadow;

    public static Template Template { get; } = new("bus view", it => it.Add<BusPresenter>());

    public BusSkin Skin { get; private set; } = null!;

    /// <summary>The wheels; null until they are fitted.</summary>
    public CarPartWheels? Wheels { get; private set; }

    /// <summary>The distance of the shadow behind the bus.</summary>
    public float ShadowZ { get; set; } = 7;

    /// <summary>The routine that will stop the smoking and shaking; null if the bus does neither.</summary>
    public Skedra.RoutineHandle? SmokeRolling => smokeRolling;

    /// <summary>The smoke of all parts that are on the bus.</summary>
    public IEnumerable<CarPartSmoke> SmokeByParts => spawnedParts.SelectMany(it => it.Smokes);

    /// <summary>Raised when the side door is open. Keeps working after a change of skin.</summary>
    public event Action<RepaintableAnimation> DoorAnimationEvent = delegate { };

    /// <summary>Raised when the hatch has opened or closed.</summary>
    public event Action DoorTopLastFrameReached = delegate { };

    /// <inheritdoc cref="SpawnBus"/>
    public static BusPresenter Create(
        SceneObject? parent, float shadowZ, PaintManager.Paint paint = PaintManager.Paint.none, IEnumerable<OwnedPart>? parts = null)
    {
        var view = Template.Create(parent).Require<BusPresenter>();
        view.ShadowZ = shadowZ;
        view.SpawnBus(paint, parts);
        return view;
    }

    /// <summary>Builds or rebuilds the bus.</summary>
    /// <param name="paint">None for the player's paint</param>
    /// <param name="parts">null for the player's parts</param>
    /// <param name="roof">the load of another player's bus; null shows the player's load on his own bus, and nothing on others</param>
    public void SpawnBus(
        PaintManager.Paint paint = PaintManager.Paint.none, IEnumerable<OwnedPart>? parts = null,
        (int Money, int Stamina, int Items)? roof = null)
    {
        SpawnSkin(paint == PaintManager.Paint.none ? PaintManager.Instance.Current : paint);
        if (parts != null || roof != null)
            Skin.RoofItems.SetupForceItems(roof?.Money ?? 0, roof?.Stamina ?? 0, roof?.Items ?? 0);

        foreach (var part in parts ?? EquipAndGetParts())
            SpawnPart(part);

        // An opponent's bus may arrive without wheels, which must not stop the battle.
        if (Wheels == null)
            SpawnPart(new OwnedPart(CarPartId.BusWheels1, WheelsPositionId));

        busShadow?.Destroy();
        busShadow = new SceneObject("BusShadow", Object) { Position = new Vector3(0, ShadowY, ShadowZ) };
        // On a canvas, the first child is at the back.
        busShadow.SiblingIndex = 0;
        busShadow.Add(new SpriteRenderer { Sprite = Assets.GetSprite("bus/shadow") });
    }

    void SpawnSkin(PaintManager.Paint paint)
    {
        if (Skin.Exists())
            Skin.Object.Destroy();

        spawnedParts.Clear();
        Wheels = null;
        Skin = new SceneObject("skin", Object).Add(new BusSkin { Paint = paint });
        Skin.DoorAnimation.OnAnimationEvent += door => DoorAnimationEvent(door);
        Skin.DoorTop.LastFrameReached += () => DoorTopLastFrameReached();
    }

    static OwnedPart[] EquipAndGetParts()
    {
        var bus = BusManager.Instance.CurrentBus;
        // The first wheels are fitted without a position, and a part can only be shown in one.
        CarPartsManager.Instance.EquipPartsWithoutPosition(bus, CarPartPositionsStorage.Positions);
        return [.. CarPartsManager.Instance.GetEquippedParts(bus)];
    }

    public void SpawnPart(OwnedPart part)
    {
        if (part.PositionID is not { } id)
        {
            Log.Error("Detected car part without slot. Unexpected situation. Part will be removed from car. Part: " + part.Id);
            part.SetNoCar();
            return;
        }

        // The parts of an opponent's bus come from the server, and may be invalid.
        if (!CarPartPositionsStorage.Positions.TryGetValue(id, out var position) || !Assets.TryGetSprite("bus/" + part.Id, out _))
        {
            Log.Warning($"Unknown part or position on the bus: {part.Id} at {id}");
            return;
        }

        var view = CarPartBase.Create(part.Id);
        var layer = Skin.GetLayerWithType(view.Layer)?.Object ?? Skin.Object;

        // Each plate overlaps the one behind it.
        var root = new SceneObject(part.Id.ToString(), layer) { Position = new Vector3(position.Coords, PartsDepth - id.Id / 1000f) };
        // On a canvas, siblings are drawn in their order, whatever their depth.
        if (layer == Skin.LayerMiddle.Object)
            root.SiblingIndex = Skin.DestinationSign.SiblingIndex;

        root.Add(view);
        view.Init(part);
        view.Died += it => spawnedParts.Remove(it);
        spawnedParts.Add(view);

        if (view is not CarPartWheels wheels)
            return;

        Wheels = wheels;
        // The effects move the body, and have to keep the wheels on the road.
        Skin.CreateLayerEffects(wheels.Object);
    }

    public void RemovePart(OwnedPart ownedPart)
    {
        foreach (var view in spawnedParts.FindAll(it => it.OwnedPart == ownedPart))
        {
            spawnedParts.Remove(view);
            if (view == Wheels)
                Wheels = null;

            view.Object.Destroy();
        }
    }

    /// <summary>
    /// Returns the plates that take damage, in the order in which they are lost: from the door to the rear. Null if there are none.
    /// </summary>
    public Queue<CarPartBase>? GetWindowsForMakeDamage()
    {
        var windows = spawnedParts
            .Where(it => it is { Category: CarPartCategory.Window, HP: not null })
            .OrderByDescending(it => it.OwnedPart.PositionID)
            .ToArray();
        return windows.Length == 0 ? null : new Queue<CarPartBase>(windows);
    }

    /// <summary>Makes the bus smoke and shake for two seconds.</summary>
    public void StartSmokeRolling()
    {
        StopSmokeRolling();
        Skin.LayerEffects?.SetRollToDown(offsetY: 0);
        Skin.LayerEffects?.StartRolling(Tween.Endless);

        foreach (var smoke in SmokeByParts)
            smoke.StartSmoke(FxBlackSmoke.SmokeSettings.None);

        smokeRolling = Skedra.Timing.CallDelayed(RollingSeconds, StopSmokeRolling, Object);
    }

    public void StopSmokeRolling()
    {
        Skedra.Timing.KillAndNull(ref smokeRolling);
        foreach (var smoke in SmokeByParts)
            smoke.StopSmoke();

        Skin.LayerEffects?.StopRolling();
    }

    protected override void OnDestroy()
    {
        if (Skin != null)
            StopSmokeRolling();
    }
}
