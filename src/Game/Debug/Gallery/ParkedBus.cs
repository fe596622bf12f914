namespace Skelmoor.Debugging;

/// <summary>The number 14 at its stop, door open: pictures only.</summary>
static class ParkedBus
{
    /// <summary>Where the picture's own origin stands on the road.</summary>
    static readonly Vector2 origin = new(-347, 98);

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
        ("Window2", -13, -13),
        ("Window1", 8, -13),
        ("Window4", 30, -13),
        ("Window3", 52, -13),
        ("Window2", 74, -13),
    ];

    /// <summary>People who pass in front of the bus stand nearer than this.</summary>
    const float Depth = 64;

    /// <summary>Returns the bus; each piece below it has the name of its picture.</summary>
    public static SceneObject Build(SceneObject parent)
    {
        var bus = new SceneObject("bus", parent) { Position = new Vector3(origin, Depth) };
        for (int i = 0; i < pieces.Length; i++)
        {
            var (picture, x, y) = pieces[i];
            // Each piece a little nearer than the one before.
            var piece = new SceneObject(picture, bus) { Position = new Vector3(x, y, -0.01f * i) };
            piece.Add(new SpriteRenderer { Sprite = Assets.GetSprite("bus/" + picture) });
        }
        return bus;
    }
}
