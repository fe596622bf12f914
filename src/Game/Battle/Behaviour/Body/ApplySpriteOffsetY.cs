namespace Skelmoor;

/// <summary>Draws a picture higher the farther back it is, because the road is seen at an angle.</summary>
public sealed class ApplySpriteOffsetY : Component, ILateFrameHandler
{
    /// <summary>How much higher a picture is drawn for each unit of depth.</summary>
    const float Coef = 0.5f;

    /// <summary>Returns how much higher something at this depth is drawn.</summary>
    public static float Get(float z) => Coef * z;

    /// <summary>Returns where a flat picture for this place on the road is drawn.</summary>
    public static Vector3 Get(Vector3 point) => new(point.X, Get(point.Z), 0);

    protected override void OnStart() => OnLateFrame();

    public void OnLateFrame()
    {
        float lift = Get(Object.WorldDepth);
        if (Object.Position.Y != lift)
            Object.Position = Object.Position with { Y = lift };
    }
}
