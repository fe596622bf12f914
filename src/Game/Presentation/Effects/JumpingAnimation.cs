/*
 * Builds hops from two tweens, a quick rise and a slower bouncing fall, and plays them in a loop
 * while enabled. The static methods take the element and its resting height, so other code can use
 * them without this component.
 */
namespace Skelmoor;

/// <summary>Makes an interface element hop every few seconds to attract attention. Other code can reuse the jump.</summary>
public sealed class JumpingAnimation : Component
{
    public const float BigJump = 12;
    public const float SmallJump = 6;

    const float TimeUp = 0.1f;
    const float TimeDown = 0.6f;
    const float InitialPause = 2;
    const Ease EaseUp = Ease.OutQuad;
    const Ease EaseDown = Ease.OutBounce;

    Rect rect = null!;
    float originalY;
    Sequence? sequence;

    /// <summary>Adds a jump with a bouncing landing.</summary>
    public static void AppendTweens(Sequence sequence, Rect rect, float originalY, float distance)
    {
        sequence.Append(rect.TweenAnchoredY(originalY + distance, TimeUp).WithEase(EaseUp));
        sequence.Append(rect.TweenAnchoredY(originalY, TimeDown).WithEase(EaseDown));
    }

    public static Sequence GetOnceSequence(Rect rect, float originalY, float distance)
    {
        // The caller must keep and kill this sequence itself; OnDisable ends only the component's
        // own.
        var sequence = new Sequence();
        AppendTweens(sequence, rect, originalY, distance);
        return sequence;
    }

    public static Sequence GetLoopedSequence(Rect rect, float originalY)
    {
        // The pause comes first, so a hop starts 2 seconds after enabling and then every 2 + 0.1 +
        // 0.6 = 2.7 seconds.
        var sequence = new Sequence().AppendInterval(InitialPause);
        AppendTweens(sequence, rect, originalY, SmallJump);
        return sequence.WithLoops();
    }

    protected override void OnCreate()
    {
        rect = Object.GetOrAdd<Rect>();
        // Read once, before any hop, because a height read in mid-jump would shift the resting
        // place.
        originalY = rect.AnchoredPosition.Y;
    }

    protected override void OnEnable() => sequence = GetLoopedSequence(rect, originalY);

    protected override void OnDisable()
    {
        TweenUtils.KillAndNull(ref sequence);
        rect.AnchoredPosition = rect.AnchoredPosition with { Y = originalY };
    }
}
