namespace Skelmoor;

/// <summary>
/// The body of the bus in its paint: layers from the far side to the near one, the side door, the hatch in the roof, and the load on the
/// rack. Parts are hung into its layers by the <see cref="BusPresenter"/>.
/// </summary>
public sealed class BusSkin : Component
{
    public enum DoorTopAnimation { idle, open, close }

    /// <summary>How much nearer each piece lies than the one before: so little that a unit at the same depth covers them all.</summary>
    const float Step = 0.01f;

    const float SecondsEachDoorPicture = 0.14f;
    const float SecondsEachHatchPicture = 0.1f;

    /// <summary>The number of the picture from which on the door stands open.</summary>
    const int DoorIsOpen = 2;

    /// <summary>The place of a unit that looks out of the hatch, from the middle of the bus. The bus hides its legs.</summary>
    public static readonly Vector3 HatchPlace = new(56, 46.5f, -7 * Step);

    static readonly Vector2 blindPlace = new(58.5f, 38.5f);

    /// <summary>Nearer than all parts.</summary>
    const float BlindDepth = -0.12f;

    readonly List<CarLayer> layers = [];

    public required PaintManager.Paint Paint { get; init; }
    public IReadOnlyList<CarLayer> Layers => layers;
    public CarLayer LayerBack { get; private set; } = null!;
    public CarLayer LayerMiddle { get; private set; } = null!;
    public CarLayer LayerFront { get; private set; } = null!;
    public RepaintableAnimation DoorAnimation { get; private set; } = null!;

    /// <summary>Hidden until it is opened: a shut hatch belongs to the roof.</summary>
    public RepaintableAnimation DoorTop { get; private set; } = null!;
    public DoorTopAnimation CurrentDoorTopAnimation { get; private set; }
    public SpriteRenderer SkinFront { get; private set; } = null!;
    public BusRoof_ItemsHolder RoofItems { get; private set; } = null!;

    /// <summary>Moves the layers; null until the bus has wheels.</summary>
    public CarLayersEffects? LayerEffects { get; private set; }

    protected override void OnCreate()
    {
        LayerBack = AddLayer(CarLayer.LayerType.Back);
        LayerMiddle = AddLayer(CarLayer.LayerType.Middle);
        AddLayer(CarLayer.LayerType.NonJump);
        LayerFront = AddLayer(CarLayer.LayerType.Front);
        Add(LayerBack, "bus-back", 0, 0);
        Add(LayerBack, "roof-rack", -55, 44.5f);
        RoofItems = new SceneObject("roof load", LayerBack.Object) { Position = new Vector3(0, 0, -2 * Step) }.Add<BusRoof_ItemsHolder>();
        Add(LayerBack, "hatch-closed", HatchPlace.X, HatchPlace.Y);
        DoorTop = AddAnimation(Add(LayerBack, "hatch-open", HatchPlace.X, HatchPlace.Y), SecondsEachHatchPicture);
        Add(LayerMiddle, "bus-body", 0, 0);
        AddBlind("blind-home", blindPlace);
        DoorAnimation = AddAnimation(Add(LayerMiddle, "door-1", 94, 18), SecondsEachDoorPicture);
        DoorAnimation.Init(Pictures("door-1", "door-2", "door-3", "door-3", "door-3", "door-2", "door-1"));
        DoorAnimation.EventPictures = [DoorIsOpen];
        SkinFront = Add(LayerFront, "bus-front", 0, 0);
        SetDoorTopAnimation(DoorTopAnimation.open);
        DoorTop.Object.Active = false;
    }

    protected override void OnDestroy() => CleanLayerEffects();

    CarLayer AddLayer(CarLayer.LayerType type)
    {
        var place = new SceneObject(type.ToString(), Object) { Position = new Vector3(0, 0, -10 * Step * layers.Count) };
        var layer = place.Add(new CarLayer { Type = type });
        layers.Add(layer);
        return layer;
    }

    SpriteRenderer Add(CarLayer layer, string picture, float x, float y)
    {
        var piece = new SceneObject(picture, layer.Object) { Position = new Vector3(x, y, -Step * layer.Object.Children.Count) };
        return piece.Add(new SpriteRenderer { Sprite = Picture(picture) });
    }

    /// <summary>Returns the picture in the bus's paint. One without paint is the same on every bus.</summary>
    Sprite Picture(string name) =>
        Assets.TryGetSprite($"bus-{Paint}/{name}", out var painted) ? painted : Assets.RequireSprite("bus/" + name);

    static RepaintableAnimation AddAnimation(SpriteRenderer picture, float secondsEach) =>
        picture.Object.Add(new RepaintableAnimation { SecondsEach = secondsEach });

    SpriteHolder Pictures(params IEnumerable<string> names) => new([.. names.Select(Picture)]);

    public CarLayer? GetLayerWithType(CarLayer.LayerType type) => layers.Find(it => it.Type == type);

    /// <summary>Prepares the hatch to open or close. It waits at the first picture until it is played.</summary>
    public void SetDoorTopAnimation(DoorTopAnimation state)
    {
        if (state == DoorTopAnimation.idle)
        {
            Log.Error("Not found animation for bus door top. State: " + state);
            return;
        }
        CurrentDoorTopAnimation = state;
        DoorTop.Init(state == DoorTopAnimation.open ? Pictures("hatch-closed", "hatch-open") : Pictures("hatch-open", "hatch-closed"));
    }

    /// <summary>Leaves the door standing open, for a bus that waits.</summary>
    public void HoldDoorOpen() => DoorAnimation.Init(Pictures("door-3"));

    /// <summary>Clears the rack and puts an apology on the destination blind, for a bus that drives no further.</summary>
    public void TakeOutOfService()
    {
        RoofItems.Object.Active = false;
        AddBlind("blind-sorry", blindPlace);
    }

    /// <summary>Turns the destination blind round, so that it can be read on a bus that is drawn mirrored.</summary>
    public void ShowMirroredBlind() => AddBlind("blind-away", blindPlace with { X = 97 }).Scale = new Vector2(-1, 1);

    /// <summary>Adds a destination blind in front of the parts and of older blinds.</summary>
    SceneObject AddBlind(string picture, Vector2 place)
    {
        var blind = Add(LayerMiddle, picture, place.X, place.Y).Object;
        blind.Position = blind.Position with { Z = blind.Position.Z + BlindDepth };
        return blind;
    }

    /// <param name="wheels">stay on the road when the body moves</param>
    public void CreateLayerEffects(SceneObject wheels)
    {
        // the next ones take the layers as they stand now
        LayerEffects?.PutBack();
        CleanLayerEffects();
        LayerEffects = new CarLayersEffects(wheels, LayerBack.Object, LayerMiddle.Object, LayerFront.Object, Object);
    }

    public void CleanLayerEffects()
    {
        LayerEffects?.Kill();
        LayerEffects = null;
    }
}
