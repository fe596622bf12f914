namespace Skelmoor.Engine;

/// <summary>
/// The ground that an object covers on the road, whatever its height. A circle has a radius, a box a size, and with both the box has
/// round corners. With a listener it is a trigger: it reports what touches it. X runs along the road, Y into its depth.
/// </summary>
public sealed class Footprint : Component
{
    /// <summary>What this trigger has reported and still touches.</summary>
    internal readonly List<Footprint> Touching = [];

    /// <summary>Where the object was in the last step; null for a new one.</summary>
    Vector2? lastObjectPlace;

    public Vector2 Size { get; set; }

    public float Radius { get; set; }

    /// <summary>The middle, counted from the object's own place. A mirrored object has it on its other side.</summary>
    public Vector2 Centre { get; set; }

    /// <summary>
    /// Raised once for each footprint that comes to touch this one, or already does when the trigger appears or is switched on.
    /// A trigger that a listener switches off reports no more.
    /// </summary>
    public event Action<Footprint>? Entered;

    internal bool IsTrigger => Entered != null;

    /// <summary>Where the centre was before this step. A new object has stood still.</summary>
    internal Vector2 Last { get; private set; }
    internal Vector2 Now { get; private set; }

    internal override void OnEnlist() => TriggerField.Add(this);

    protected override void OnDisable()
    {
        lastObjectPlace = null;
        Touching.Clear();
    }

    internal void FollowObject()
    {
        var world = Object.World;
        var objectPlace = new Vector2(world.M31, Object.WorldDepth);
        Now = new Vector2(Vector2.Transform(new Vector2(Centre.X, 0), world).X, objectPlace.Y + Centre.Y);
        // Only the object's own way counts: when it turns round its centre changes sides, but nothing flew from there to here.
        var way = objectPlace - (lastObjectPlace ?? objectPlace);
        Last = Now - way;
        lastObjectPlace = objectPlace;
    }

    internal void Report(Footprint other)
    {
        if (Entered != null)
            Log.Guard(Entered, other);
    }
}
