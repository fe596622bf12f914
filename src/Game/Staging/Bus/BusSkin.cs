namespace Skelmoor;

/// <summary>
/// The painted body of the bus: layers from back to front, the side door, the roof hatch, and the load on the rack. The <see
/// cref="BusPresenter"/> adds parts to its layers.
/// </summary>
public sealed class BusSkin : Component
{
    /// <summary>The states of the hatch in the roof.</summary>
    public enum DoorTopAnimation { idle, open, close }

    /// <summary>The depth between two pieces, small enough that a unit at the same depth covers them all.</summary>
    const float Step = 0.01f;

    const float DoorFrameSeconds = 0.14f;
    const float HatchFrameSeconds = 0.1f;

    /// <summary>The index of the first picture with an open door.</summary>
    const int OpenDoorFrame = 2;

    /// <summary>The position of a unit in the hatch, relative to the centre of the bus, which hides the legs.</summary>
    public static readonly Vector3 HatchPosition = new(56, 46.5f, -7 * Step);

    static readonly Vector2 destinationSignPosition = new(58.5f, 38.5f);

    /// <summary>In front of all parts.</summary>
    const float DestinationSignDepth = -0.12f;

    readonly List<CarLayer> layers = [];

    public required PaintManager.Paint Paint { get; init; }
    public IReadOnlyList<CarLayer> Layers => layers;
    public CarLayer LayerBack { get; private set; } = null!;
    public CarLayer LayerMiddle { get; private set; } = null!;
    public CarLayer LayerFront { get; private set; } = null!;
    public RepaintableAnimation DoorAnimation { get; private set; } = null!;

    /// <summary>The first destination blind, in front of all parts of the middle layer.</summary>
    public SceneObject DestinationSign { get; private set; } = null!;

    /// <summary>The roof hatch. Hidden until it opens, because the closed hatch is part of the roof.</summary>
    public RepaintableAnimation DoorTop { get; private set; } = null!;
    public DoorTopAnimation CurrentDoorTopAnimation { get; private set; }

    /// <summary>The picture of the front layer. Its width counts as the length of the bus.</summary>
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
        Add(LayerBack, "hatch-closed", HatchPosition.X, HatchPosition.Y);
        DoorTop = AddAnimation(Add(LayerBack, "hatch-open", HatchPosition.X, HatchPosition.Y), HatchFrameSeconds);
        SetDoorTopAnimation(DoorTopAnimation.open);
        DoorTop.Object.Active = false;

        Add(LayerMiddle, "bus-body", 0, 0);
        DoorAnimation = AddAnimation(Add(LayerMiddle, "door-1", 94, 18), DoorFrameSeconds);
        DoorAnimation.Init(GetSprites("door-1", "door-2", "door-3", "door-3", "door-3", "door-2", "door-1"));
        DoorAnimation.EventFrames = [OpenDoorFrame];
        DestinationSign = AddDestinationSign("blind-home", destinationSignPosition);

        SkinFront = Add(LayerFront, "bus-front", 0, 0);
    }

    protected override void OnDestroy() => CleanLayerEffects();

    CarLayer AddLayer(CarLayer.LayerType type)
    {
        var container = new SceneObject(type.ToString(), Object) { Position = new Vector3(0, 0, -10 * Step * layers.Count) };
        var layer = container.Add(new CarLayer { Type = type });
        layers.Add(layer);
        return layer;
    }

    SpriteRenderer Add(CarLayer layer, string picture, float x, float y)
    {
        var piece = new SceneObject(picture, layer.Object) { Position = new Vector3(x, y, -Step * layer.Object.Children.Count) };
        return piece.Add(new SpriteRenderer { Sprite = GetSprite(picture) });
    }

    Sprite GetSprite(string name) => GetSprite(name, Paint);

    /// <summary>Returns a picture of the bus in this paint. Unpainted pictures are the same for every bus.</summary>
    public static Sprite GetSprite(string name, PaintManager.Paint paint) =>
        Assets.TryGetSprite($"bus-{paint}/{name}", out var paintedSprite) ? paintedSprite : Assets.RequireSprite("bus/" + name);

    static RepaintableAnimation AddAnimation(SpriteRenderer picture, float frameSeconds) =>
        picture.Object.Add(new RepaintableAnimation { FrameSeconds = frameSeconds });

    SpriteHolder GetSprites(params IEnumerable<string> names) => new([.. names.Select(GetSprite)]);

    public CarLayer? GetLayerWithType(CarLayer.LayerType type) => layers.Find(it => it.Type == type);

    /// <summary>Prepares the hatch's opening or closing animation, paused at the first picture.</summary>
    public void SetDoorTopAnimation(DoorTopAnimation state)
    {
        if (state == DoorTopAnimation.idle)
        {
            Log.Error("Not found animation for bus door top. State: " + state);
            return;
        }

        CurrentDoorTopAnimation = state;
        DoorTop.Init(state == DoorTopAnimation.open ? GetSprites("hatch-closed", "hatch-open") : GetSprites("hatch-open", "hatch-closed"));
    }

    /// <summary>Leaves the door open, for a waiting bus.</summary>
    public void HoldDoorOpen() => DoorAnimation.Init(GetSprites("door-3"));

    /// <summary>Clears the rack and puts an apology on the destination blind, for a bus that doesn't continue.</summary>
    public void TakeOutOfService()
    {
        RoofItems.Object.Active = false;
        AddDestinationSign("blind-sorry", destinationSignPosition);
    }

    /// <summary>Mirrors the text of the destination blind, so that it is readable on a mirrored bus.</summary>
    public void ShowMirroredDestinationSign()
    {
        var sign = AddDestinationSign("blind-away", destinationSignPosition with { X = 97 });
        sign.Scale = new Vector2(-1, 1);
    }

    /// <summary>Adds a destination blind in front of the parts and of older blinds.</summary>
    SceneObject AddDestinationSign(string picture, Vector2 position)
    {
        var sign = Add(LayerMiddle, picture, position.X, position.Y).Object;
        sign.Position = sign.Position with { Z = sign.Position.Z + DestinationSignDepth };
        return sign;
    }

    /// <param name="wheels">these stay on the road when the body moves</param>
    public void CreateLayerEffects(SceneObject wheels)
    {
        // the new effects use the layers' current positions
        LayerEffects?.Reset();
        CleanLayerEffects();
        LayerEffects = new CarLayersEffects(wheels, LayerBack.Object, LayerMiddle.Object, LayerFront.Object, Object);
    }

    public void CleanLayerEffects()
    {
        LayerEffects?.Kill();
        LayerEffects = null;
    }
}
