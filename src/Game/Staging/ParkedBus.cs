namespace Skelmoor;

/// <summary>The number 14 at its stop, door open: pictures only.</summary>
static class ParkedBus
{
    /// <summary>Where the picture's own origin stands on the road of a battle; people who pass in front of the bus stand nearer.</summary>
    static readonly Vector3 place = new(-347, 98, 64);

    /// <summary>Left ends of the windows that plates can cover, from the rear to the door.</summary>
    static readonly float[] windows = [-101, -79, -57, -35, -13, 8, 30, 52, 74];

    /// <summary>The pieces from back to front, with their places from the origin in units.</summary>
    static readonly (string Picture, float X, float Y)[] pieces =
    [
        ("shadow", 0, -68),
        ("bus-back", 0, 0),
        ("roof-rack", -55, 44.5f),
        ("roof-items", -85, 50),
        ("roof-fuel", -35, 50.5f),
        ("hatch-closed", 30, 46),
        ("bus-body", 0, 0),
        ("door-3", 94, 18),
        ("Pipe1", 68, -55),
        ("BusWheels1", -95, -51),
        ("BusWheels1", 132, -51),
        ("Step1", 99, -58),
        ("bus-front", 0, 0),
    ];

    /// <summary>At the left end of a road, its windows from the fifth on covered. Each piece has the name of its picture.</summary>
    public static SceneObject Build(SceneObject parent) => Build(parent, place, 0, 0, 0, 0, 2, 1, 4, 3, 2);

    /// <param name="plates">the kind on each window; 0 is glass</param>
    public static SceneObject Build(SceneObject parent, Vector3 at, params ReadOnlySpan<int> plates)
    {
        var bus = new SceneObject("bus", parent) { Position = at };
        foreach (var (picture, x, y) in pieces)
            Add(bus, picture, x, y);
        for (int i = 0; i < plates.Length; i++)
        {
            if (plates[i] > 0)
                Add(bus, $"Window{plates[i]}", windows[i], -13);
        }
        return bus;
    }

    static void Add(SceneObject bus, string picture, float x, float y)
    {
        // Each piece a little nearer than the one before.
        var piece = new SceneObject(picture, bus) { Position = new Vector3(x, y, -0.01f * bus.Children.Count) };
        piece.Add(new SpriteRenderer { Sprite = Assets.GetSprite("bus/" + picture) });
    }
}
