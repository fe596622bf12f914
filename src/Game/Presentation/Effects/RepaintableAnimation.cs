namespace Skelmoor;

/// <summary>
/// The animation of a door or hatch, with separate pictures for each paint of the vehicle. Its event identifies the door, for code that
/// listens to several.
/// </summary>
public sealed class RepaintableAnimation : FrameAnimation
{
    public RepaintableAnimation() => Event += () => OnAnimationEvent?.Invoke(this);

    public event Action<RepaintableAnimation>? OnAnimationEvent;

    /// <summary>Sets the pictures of a new paint, and stops at the first.</summary>
    public void Init(SpriteHolder sprites) => Sprites = [.. Enumerable.Range(0, sprites.Count).Select(i => sprites[i]!)];
}
