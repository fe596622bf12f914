namespace Skelmoor.Engine;

/// <summary>
/// The ground that an object takes on the road: x along it, z into its depth; height plays no part. A circle has a
/// radius, a box a size, and with both the box has round corners. With a listener it is a trigger: it reports what enters.
/// </summary>
public sealed class Footprint : Component
{
    internal readonly List<Footprint> Touching = [];

    /// <summary>Along the road and into its depth.</summary>
    public Vector2 Size { get; set; }

    public float Radius { get; set; }

    /// <summary>The middle, from the object's own place; turned round with a mirrored object.</summary>
    public Vector2 Centre { get; set; }

    /// <summary>
    /// Once for each that comes to touch it, and for each that already does when the trigger appears or is switched on.
    /// A trigger that is switched off by a call gets no further one.
    /// </summary>
    public event Action<Footprint>? Entered;

    internal bool IsTrigger => Entered != null;

    /// <summary>The way that its centre went in this step, on the road. A newcomer has gone none.</summary>
    internal Vector2 Last { get; private set; }
    internal Vector2 Now { get; private set; }

    Vector2? objectWas;

    internal override void OnEnlist() => TriggerField.Add(this);

    protected override void OnDisable()
    {
        objectWas = null;
        Touching.Clear();
    }

    internal void Place()
    {
        var world = Object.World;
        Vector2 objectIs = new(world.M31, Object.WorldDepth);
        Now = new(Vector2.Transform(new Vector2(Centre.X, 0), world).X, objectIs.Y + Centre.Y);
        // An object that turns round has its centre on the other side, but nothing flew from there to here.
        Last = Now - (objectIs - (objectWas ?? objectIs));
        objectWas = objectIs;
    }

    internal void Tell(Footprint other)
    {
        if (Entered != null)
            Log.Guard(Entered, other);
    }
}
