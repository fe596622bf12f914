namespace Skelmoor;

/// <summary>The road is seen at a slant: what stands farther back is drawn higher. Only pictures move, not the units.</summary>
public sealed class ApplySpriteOffsetY : Component, ILate
{
    const float Coef = 0.5f;

    public static float Get(float z) => Coef * z;

    /// <summary>Where a flat picture for a place on the road is drawn.</summary>
    public static Vector3 Get(Vector3 point) => new(point.X, Get(point.Z), 0);

    protected override void OnStart() => OnLate();

    public void OnLate()
    {
        float lift = Get(Object.WorldDepth);
        if (Object.Position.Y != lift)
            Object.Position = Object.Position with { Y = lift };
    }
}
