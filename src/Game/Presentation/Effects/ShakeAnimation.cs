namespace Skelmoor;

/// <summary>
/// Shakes the content of a screen, for example when a star lands on it. Each screen has one instance, and a new shake replaces the
/// previous one.
/// </summary>
public sealed class ShakeAnimation
{
    const float ShakeDistance = 3;

    /// <summary>Seconds for the movement away, and for the one back.</summary>
    const float ShakeDuration1 = 0.05f, ShakeDuration2 = 0.05f;

    Sequence? shakeSequence;

    /// <param name="initialPosition">the resting position in the parent</param>
    public void Shake(SceneObject content, Vector3 initialPosition, int loops, Action? onComplete = null)
    {
        shakeSequence?.Kill();
        shakeSequence = new Sequence().LinkedTo(content);
        for (int i = 0; i < loops; i++)
        {
            var (up, right) = MathF.SinCos(GameRandom.Shared.NextSingle() * MathF.Tau);
            var target = initialPosition + new Vector3(right, up, 0) * ShakeDistance;
            shakeSequence.Append(content.TweenPosition(target, ShakeDuration1));
            shakeSequence.Append(content.TweenPosition(initialPosition, ShakeDuration2).WithEase(Ease.InQuad));
        }

        if (onComplete != null)
            shakeSequence.OnComplete(onComplete);
    }
}
