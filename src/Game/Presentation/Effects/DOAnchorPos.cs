/*
 * Each enabling restarts the movement from StartPos with an endless-style yoyo tween, and
 * disabling ends it and puts the element back.
 */
namespace Skelmoor;

/// <summary>Moves an interface element back and forth between two positions while enabled.</summary>
public sealed class DOAnchorPos : Component
{
    Tweener? tweener;

    public required Vector2 StartPos { get; init; }
    public required Vector2 EndPos { get; init; }
    public float Duration { get; init; } = 1;
    public Ease Ease { get; init; } = Ease.Linear;

    Rect Rect => Object.GetOrAdd<Rect>();

    protected override void OnEnable()
    {
        Rect.AnchoredPosition = StartPos;
        tweener = Rect.TweenAnchoredPosition(EndPos, Duration).WithEase(Ease).WithYoyo();
    }

    protected override void OnDisable()
    {
        // Killed before the position is reset, so that no running tween moves the element away
        // from StartPos again.
        TweenUtils.KillAndNull(ref tweener);
        Rect.AnchoredPosition = StartPos;
    }
}
