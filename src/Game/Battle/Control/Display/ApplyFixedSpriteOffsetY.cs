namespace Skelmoor;

/// <summary>Raises a picture like <see cref="ApplySpriteOffsetY"/>, but relative to <see cref="FixedZ"/>.</summary>
public sealed class ApplyFixedSpriteOffsetY : Component, ILateFrameHandler
{
    /// <summary>The depth at which the picture isn't raised.</summary>
    public float FixedZ { get; init; }

    /// <summary>Returns how much higher something at this depth is drawn.</summary>
    public static float Get(float z) => ApplySpriteOffsetY.Get(z);

    protected override void OnStart() => OnLateFrame();

    public void OnLateFrame() => Object.Position = new Vector3(0, Get(Object.WorldDepth - FixedZ), 0);
}
