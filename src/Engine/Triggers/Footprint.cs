namespace Skelmoor.Engine;

/// <summary>
/// The ground area that an object covers on the road, regardless of its height: a circle with a radius, a box with a size, or a rounded
/// box with both. With a listener it is a trigger, which reports what touches it. X runs along the road, Y is its depth.
/// </summary>
public sealed class Footprint : Component
{
    /// <summary>Footprints that this trigger has reported and that still touch it.</summary>
    internal readonly List<Footprint> Touching = [];

    /// <summary>The object's position in the last step; null for a new one.</summary>
    Vector2? lastObjectPosition;

    public Vector2 Size { get; set; }

    public float Radius { get; set; }

    /// <summary>The middle, relative to the object's position. Mirrored with the object.</summary>
    public Vector2 Center { get; set; }

    /// <summary>
    /// Raised once for each footprint that starts to touch this one, or already does when the trigger is enabled. A trigger disabled by a
    /// listener reports no more.
    /// </summary>
    public event Action<Footprint>? Entered;

    internal bool IsTrigger => Entered != null;

    /// <summary>The centre before this step's movement; the same as <see cref="Now"/> for a new object.</summary>
    internal Vector2 Last { get; private set; }

    /// <summary>The centre after this step's movement.</summary>
    internal Vector2 Now { get; private set; }

    internal override void OnRegister() => TriggerSystem.Add(this);

    protected override void OnDisable()
    {
        lastObjectPosition = null;
        Touching.Clear();
    }

    /// <summary>Moves the centre to where the object is now. Called once per step.</summary>
    internal void FollowObject()
    {
        var world = Object.World;
        var objectPosition = new Vector2(world.Translation.X, Object.WorldDepth);
        float x = Vector2.Transform(new Vector2(Center.X, 0), world).X;
        Now = new Vector2(x, objectPosition.Y + Center.Y);

        // Only the object's own movement counts. When it turns round, its centre changes sides without having passed through the space
        // between.
        var movement = objectPosition - (lastObjectPosition ?? objectPosition);
        Last = Now - movement;
        lastObjectPosition = objectPosition;
    }

    internal void Report(Footprint other)
    {
        if (Entered != null)
            Log.SafeInvoke(Entered, other);
    }
}
