namespace Skelmoor;

/// <summary>
/// The animation of a door or hatch in the paint of its vehicle: each paint has pictures of its own. Its event says which door it was, for
/// code that listens to several.
/// </summary>
public sealed class RepaintableAnimation : FrameAnimation
{
    public RepaintableAnimation() => Event += () => OnAnimationEvent?.Invoke(this);

    public event Action<RepaintableAnimation>? OnAnimationEvent;

    /// <summary>Takes the pictures of a new paint, and stops at the first.</summary>
    public void Init(SpriteHolder sprites) => Pictures = [.. Enumerable.Range(0, sprites.Count).Select(i => sprites[i]!)];
}
