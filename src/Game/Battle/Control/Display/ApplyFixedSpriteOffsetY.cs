namespace Skelmoor;

/// <summary>Lifts a picture as <see cref="ApplySpriteOffsetY"/> does, for things that are drawn as they look at a certain depth.</summary>
public sealed class ApplyFixedSpriteOffsetY : Component, ILate
{
    /// <summary>There it isn't lifted at all.</summary>
    public float FixedZ { get; init; }

    public static float Get(float z) => ApplySpriteOffsetY.Get(z);

    protected override void OnStart() => OnLate();

    public void OnLate() => Object.Position = new Vector3(0, Get(Object.WorldDepth - FixedZ), 0);
}
