namespace Skelmoor;

/// <summary>
/// A door or hatch that wears the paint of its vehicle: each paint brings pictures of its own. It tells listeners to
/// several of them which one has reached a marked picture.
/// </summary>
public sealed class RepaintableAnimation : FrameAnimation
{
    public RepaintableAnimation() => Event += () => OnAnimationEvent?.Invoke(this);

    public event Action<RepaintableAnimation>? OnAnimationEvent;

    /// <summary>Stops, at the first of the new pictures.</summary>
    public void Init(SpriteHolder sprites) => Pictures = [.. Enumerable.Range(0, sprites.Count).Select(i => sprites[i]!)];
}
