namespace Skelmoor;

/// <summary>Lifts a picture as <see cref="ApplySpriteOffsetY"/> does, but counts its depth from <see cref="FixedZ"/>.</summary>
public sealed class ApplyFixedSpriteOffsetY : Component, ILate
{
    /// <summary>The depth for which the picture was drawn: there it isn't lifted.</summary>
    public float FixedZ { get; init; }

    public static float Get(float z) => ApplySpriteOffsetY.Get(z);

    protected override void OnStart() => OnLate();

    public void OnLate() => Object.Position = new Vector3(0, Get(Object.WorldDepth - FixedZ), 0);
}
