namespace Skelmoor;

/// <summary>
/// One bus as it is seen from the side: the <see cref="BusSkin"/> of its paint with the parts that are fitted on it, and its shadow. Map,
/// garage and battle show the same one.
/// </summary>
public sealed class BusPresenter : Component
{
    const float RollingSeconds = 2;
    const float ShadowY = -68;

    /// <summary>Nearer than everything of the skin.</summary>
    const float PartsDepth = -0.1f;

    readonly List<CarPartBase> spawnedParts = [];
    Skedra.RoutineHandle? smokeRolling;
    SceneObject? busShadow;

    public static Template Template { get; } = new("bus view", static it => it.Add<BusPresenter>());

    public BusSkin Skin { get; private set; } = null!;

    /// <summary>None while the bus has no wheels.</summary>
    public CarPartWheels? Wheels { get; private set; }

    /// <summary>How far behind the bus its shadow lies.</summary>
    public float ShadowZ { get; set; } = 7;

    /// <summary>It stands, smokes and shakes.</summary>
    public bool IsSmokeRolling => smokeRolling != null;

    public IEnumerable<CarPartSmoke> SmokeByParts => spawnedParts.SelectMany(static it => it.Smokes);

    /// <param name="parts">none are the player's own</param>
    public void SpawnBus(IEnumerable<OwnedPart>? parts = null)
    {
        if (Skin.Exists())
            Skin.Object.Destroy();
        spawnedParts.Clear();
        Wheels = null;
        Skin = new SceneObject("skin", Object).Add<BusSkin>();
        if (parts == null)
            CarPartsManager.Instance.EquipPartsWithoutPosition(CarId.Bus1, CarPartPositionsStorage.Positions);
        foreach (var part in parts ?? CarPartsManager.Instance.GetEquippedParts())
            SpawnPart(part);
        if (Wheels == null)
            SpawnPart(new OwnedPart(CarPartId.BusWheels1, 13));
        busShadow?.Destroy();
        busShadow = new SceneObject("BusShadow", Object) { Position = new Vector3(0, ShadowY, ShadowZ) };
        busShadow.Add(new SpriteRenderer { Sprite = Assets.GetSprite("bus/shadow") });
    }

    public void SpawnPart(OwnedPart part)
    {
        if (part.PositionID is not { } id || !CarPartPositionsStorage.Positions.TryGetValue(id, out var place))
        {
            Log.Error("Detected car part without slot. Unexpected situation. Part will be removed from car. Part: " + part.Id);
            part.SetNoCar();
            return;
        }
        var view = CarPartBase.Make(part.Id);
        var layer = Skin.GetLayerWithType(view.Layer)?.Object ?? Skin.Object;
        // A plate overlaps the one behind it.
        var root = new SceneObject(part.Id.ToString(), layer) { Position = new Vector3(place.Coords, PartsDepth - id.Id / 1000f) };
        root.Add(view);
        view.Init(part);
        view.Died += it => spawnedParts.Remove(it);
        spawnedParts.Add(view);
        if (view is not CarPartWheels wheels)
            return;
        Wheels = wheels;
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

    /// <summary>The plates that take hits, in the order in which they are shot away: from the door to the rear. None if there are none.</summary>
    public Queue<CarPartBase>? GetWindowsForMakeDamage()
    {
        var plates = spawnedParts
            .Where(static it => it is { Category: CarPartCategory.Window, HP: not null })
            .OrderByDescending(static it => it.OwnedPart.PositionID)
            .ToArray();
        return plates.Length == 0 ? null : new Queue<CarPartBase>(plates);
    }

    /// <summary>The engine runs wild for two seconds.</summary>
    public void StartSmokeRolling()
    {
        StopSmokeRolling();
        Skin.LayerEffects?.SetRollToDown(0);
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
