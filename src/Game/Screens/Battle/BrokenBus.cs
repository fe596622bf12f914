using static Skelmoor.MissionsStorage;

namespace Skelmoor;

/// <summary>
/// The picture on the defeat screen: the bus at night with a flat tyre, its people at the windows, and zombies looking in.
/// </summary>
sealed class BrokenBus : Component
{
    /// <summary>The picture is drawn for this height, and continues on both sides.</summary>
    const float Width = 640, Height = 360;

    /// <summary>The scale of the bus, which is nearer than in a battle.</summary>
    const float NearScale = 1.24f;

    /// <summary>The intact wheel around which the bus leans, relative to the centre of the bus.</summary>
    static readonly Vector3 intactWheelPosition = new(-95, -68, 0);

    const float LeanAngle = -1.2f;

    static readonly Color night = new(0.38f, 0.42f, 0.68f);
    static readonly Color shadeColor = Color.FromHex("1d1720");

    /// <summary>The pictures in front of the people, from back to front.</summary>
    static readonly (string Picture, float X, float Y)[] busPieces =
    [
        ("roof-rack", -55, 44.5f),
        ("hatch-closed", 30, 46),
        ("bus-body", 0, 0),
        ("door-1", 94, 18),
        ("Pipe1", 68, -55),
        ("BusWheels1", -95, -51),
        ("wheel-flat", 132, -51),
        ("Step1", 99, -58),
        ("bus-front", 0, 0),
    ];

    /// <summary>The people's positions at the windows, and the direction they face.</summary>
    static readonly (float X, int Side)[] seats = [(-26, -1), (17, 1), (61, -1), (-70, 1), (84, 1)];

    SceneObject picture = null!;

    protected override void OnCreate()
    {
        Object.Add(new Image { Color = Color.FromHex("15131f") });

        var frame = Object.AddRect("picture", TextAnchor.LowerCenter, 0, 0, Width, Height).Object;
        picture = new SceneObject("night", frame) { Position = new(-Width / 2, 0, 0) };
        AddLandscape();
        AddBus(new SceneObject("bus", picture) { Position = new(318, Height - 124, 0), Scale = new(NearScale) });
        AddShade(frame);
        Fit();
        Screen.Resized += Fit;
    }

    protected override void OnDestroy() => Screen.Resized -= Fit;

    void Fit() => picture.Parent.Scale = new Vector2(Object.Rect.Size.Y / Height);

    static SpriteRenderer Add(SceneObject to, string sprite, float x, float y, Color? tint = null) =>
        Add(to, Assets.RequireSprite(sprite), x, y, tint ?? Color.White);

    static SpriteRenderer Add(SceneObject to, Sprite sprite, float x, float y, Color tint)
    {
        var container = new SceneObject(sprite.Name, to) { Position = new(x, y, 0) };
        return container.Add(new SpriteRenderer { Sprite = sprite, Tint = tint });
    }

    void AddLandscape()
    {
        // The first set's sky, because it is the only one without a sun.
        AddStrip(Assets.RequireSprite("stage/part0"));

        var mission = GameController.Settings.Mission;
        var resources = new SetBattleResourcesAsset(mission.SetId);
        foreach (var layer in (ParallaxLayer[])[ParallaxLayer.FarForest, ParallaxLayer.Forest])
            AddStrip(Find(layer));

        var road = Find(ParallaxLayer.Road);
        float scaleToLowerEdge = 1 + GetLowerEdge(road) / road.Size.Y;
        AddStrip(road, scaleToLowerEdge);
        Add(picture, "stage/moon", 592, 294).Object.Scale = new(0.8f);

        Sprite Find(ParallaxLayer layer) => resources.Find(MissionsStorage.Instance.GetMissionParallax(mission.Id, layer))!;
    }

    /// <summary>Returns the y of a strip's lower edge. The artist's note "base" says how far it is above the front of the road.</summary>
    static float GetLowerEdge(Sprite strip)
    {
        const float roadFrontY = 148;
        return roadFrontY + strip.Metadata["base"][0];
    }

    /// <param name="scale">scales the strip downwards, so that the road, which is as near as the bus, reaches the lower edge</param>
    void AddStrip(Sprite strip, float scale = 1)
    {
        const float margin = 80;
        float y = GetLowerEdge(strip) - strip.Size.Y * (scale - 1);
        var land = new SceneObject("land", picture) { Position = new(0, y, 0), Scale = new(scale) };

        // where the strip begins in a battle, and one piece more for wide windows
        float start = (BackgroundManager.GetStartX(strip) + Width / 2) / scale - strip.Size.X;
        var pieces = new List<float>();
        for (float x = start; x * scale < Width + margin; x += strip.Size.X)
        {
            Add(land, strip.Name, x, 0, night);
            pieces.Add(x);
        }

        // clouds, smoke and the like
        MovingScenery.Create(land, strip, pieces, origin: default, tint: night);
    }

    static void AddBus(SceneObject container)
    {
        var pivot = new SceneObject("leaning", container) { Position = intactWheelPosition, Angle = LeanAngle };
        var bus = new SceneObject("bus", pivot) { Position = -intactWheelPosition };
        Add(bus, "bus/shadow", 0, -68);
        Add(bus, "bus/bus-back", 0, 0);
        AddPeople(bus);

        foreach (var (piece, x, y) in busPieces)
            Add(bus, BusSkin.GetSprite(piece, PaintManager.Instance.Current), x, y, night);

        Add(bus, "bus/blind-sorry", 58.5f, 38.5f);

        var steam = Add(container, "stage/steam", 142, -10).Object;
        steam.TweenScale(1.08f, 1.6f).WithEase(Ease.InOutSine).WithYoyo();

        for (int i = 0; i < 3; i++)
        {
            var onlooker = Add(container, $"stage/onlooker-{i + 1}", -48 + 44 * i, -73).Object;
            onlooker.Angle = -1.5f;
            onlooker.TweenAngle(1.5f, 1.3f + 0.4f * i).WithEase(Ease.InOutSine).WithYoyo();
        }
    }

    /// <summary>Adds the units from the player's team, in their current skins.</summary>
    static void AddPeople(SceneObject bus)
    {
        var settings = GameController.Settings;
        var people = settings.PlayerUpgrades.GetSkinnedCreatures(settings.PlayerDeck.Where(UnitsManager.IsAnyHumanPerson));
        foreach (var (unit, (x, side)) in people.Zip(seats))
        {
            var seat = bus.AddRect("seat", TextAnchor.MiddleCenter, x, -12, 0, 0).Object;
            seat.Scale = new Vector2(side, 1);
            Portrait.AddPerson(seat, unit, TextAnchor.MiddleCenter, 0, 0, scale: 0.86f);
        }
    }

    /// <summary>Darkens the lower half, behind texts and buttons.</summary>
    static void AddShade(SceneObject frame)
    {
        const float height = 164;
        frame.AddEdgeShade(TextAnchor.LowerCenter, height, 2 * Width, shadeColor.WithAlpha(0.82f));
    }
}
