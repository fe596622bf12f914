namespace Skelmoor;

/// <summary>
/// The start picture: the number 14 bus at its stop at dusk, and three waiting people. It has its own canvas, 360 units high, and
/// continues on both sides for wide windows.
/// </summary>
sealed class StartBackdrop : Component
{
    public const float Width = 640, Height = 360;

    /// <summary>The scale of people and bus, which are nearer than in a battle.</summary>
    const float NearScale = 1.28f;

    public const float LampAlpha = 0.8f;

    static readonly Color shadeColor = Color.FromHex("1d1720");

    /// <summary>Positions are relative to the lower left corner.</summary>
    SceneObject picture = null!;

    public required Camera Camera { get; init; }

    /// <summary>Parent for a screen's own content, in front of the picture.</summary>
    public SceneObject Front { get; private set; } = null!;

    /// <summary>The light of the bus on the road.</summary>
    public SpriteRenderer Lamp { get; private set; } = null!;

    protected override void OnCreate()
    {
        Object.Add(new Canvas { Camera = Camera });
        Object.Add<PictureScaler>();

        var frame = Object.AddRect("dusk", TextAnchor.LowerCenter, 0, 0, Width, Height).Object;
        picture = new SceneObject("picture", frame) { Position = new(-Width / 2, 0, 0) };
        AddLandscape();
        AddBus();
        AddPeople();
        AddShade(frame);
        Front = frame.AddStretched("front").Object;
    }

    static SpriteRenderer Add(SceneObject to, string sprite, float x, float y, float scale = 1)
    {
        var container = new SceneObject(sprite, to) { Position = new(x, y, 0), Scale = new(scale) };
        return container.Add(new SpriteRenderer { Sprite = Assets.GetSprite(sprite) });
    }

    void AddLandscape()
    {
        AddStrip("stage/part0", start: -316, count: 5, y: 156);
        Add(picture, "stage/sun", 552, 210, scale: 1.25f);
        // positioned so that the steeple is in front of the sun
        AddStrip("stage/part1", start: -606, count: 2, y: 124);
        Add(picture, "stage/sun-glitter", 552, 183);
        AddStrip("stage/road", start: -356, count: 5, y: -26);
    }

    void AddStrip(string name, float start, int count, float y)
    {
        var strip = Assets.RequireSprite(name);
        float[] pieces = [.. Enumerable.Range(0, count).Select(i => start + i * strip.Size.X)];
        foreach (float x in pieces)
            Add(picture, name, x, y);

        // clouds, smoke and boats
        MovingScenery.Create(picture, strip, pieces, origin: new(0, y, 0));
    }

    void AddBus()
    {
        var bus = new SceneObject("parked", picture) { Position = new(228, 126, 0), Scale = new(NearScale) };
        Lamp = Add(bus, "bus/lamp-light", 152, -21);
        Lamp.Tint = Color.White.WithAlpha(LampAlpha);
        // the kinds of plates on the windows, from the rear; 0 for none
        ParkedBus.Build(bus, position: default, plates: [0, 0, 2, 1]);
    }

    void AddPeople()
    {
        Add(picture, "stage/bus-stop", 492, 66);
        AddPerson("driver", 456, 57, side: 1);
        AddPerson("h_medic", 528, 59, side: -1);
        AddPerson("h_farmer", 574, 63, side: -1);
    }

    /// <param name="side">1 to face right, -1 to face left</param>
    void AddPerson(string name, float x, float y, int side)
    {
        var body = new SceneObject(name, picture) { Position = new(x, y, 0), Scale = new(NearScale * side, NearScale) };
        body.Add(new Animator { Figure = Figures.Get(name) });
        body.Add<FigureRenderer>();
    }

    /// <summary>Darkens the road towards the lower edge, so that text is readable there.</summary>
    static void AddShade(SceneObject frame)
    {
        const float height = 68;
        frame.AddEdgeShade(TextAnchor.LowerCenter, height, 2 * Width, shadeColor.WithAlpha(0.82f));
    }

    /// <param name="scale">1 for the size on the start screen</param>
    public static void AddLogo(SceneObject to, float scale) => to.AddIcon("ui/logo", TextAnchor.UpperCenter, 0, -70, 0.86f * scale);
}
