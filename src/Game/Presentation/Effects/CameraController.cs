namespace Skelmoor;

/// <summary>
/// Shakes the view of the camera on the same object, with a long rumble, a short kick, or both. Wide swings make much of the screen flash,
/// because they move bright scenery over dark scenery, and more than three flashes per second can cause a seizure. So the view only trembles
/// between them, however much explodes.
/// </summary>
public sealed class CameraController : Component
{
    /// <summary>Minimum seconds between the starts of two wide swings.</summary>
    const float WideSwingInterval = 0.38f;

    /// <summary>Seconds for which a rumble can swing widely at its start: once to each side.</summary>
    const float WideRumbleSeconds = 0.1f;

    /// <summary>Maximum offset while the view only trembles, in units.</summary>
    const float TrembleLength = 0.75f;

    /// <summary>
    /// Maximum multiplier of a weak rumble, such as a falling barrel's. It swings as rarely as a kick, so that it never weakens the explosion
    /// that follows.
    /// </summary>
    const float MaxWeakMultiplier = 0.6f;

    /// <summary>Length of a kick, in units.</summary>
    const float BulletShotLength = 3;

    /// <summary>Duration of a kick, in seconds.</summary>
    const float DurationForward = 0.016f, DurationBack = 0.096f;

    /// <summary>Maximum offset of a normal rumble, in units.</summary>
    static readonly Vector2 groundHitStrength = new(2.5f, 5);

    Shake? shakeOnGroundHit;
    Sequence? shakeOnBulletShot;
    Vector2 currentGroundHitOffset;
    Vector2 currentBulletShotOffset;

    /// <summary>The scaled time until which a rumble can swing widely.</summary>
    double wideRumbleEnd;

    /// <summary>The scaled times from which the next strong rumble, and the next kick or weak rumble, can swing widely.</summary>
    double nextStrongSwing, nextWeakSwing;

    /// <summary>Starts a rumble, for example when something heavy lands, and ends the previous one.</summary>
    public void ShakeOnGroundHit(float duration, float multiplier)
    {
        bool isWide = multiplier > MaxWeakMultiplier ? TrySwingStrongly() : TrySwingWeakly();
        if (isWide)
            wideRumbleEnd = Clock.Scaled + WideRumbleSeconds;

        shakeOnGroundHit?.Kill();
        shakeOnGroundHit = new Shake(SetGroundHitOffset, groundHitStrength * multiplier, duration, currentGroundHitOffset);
    }

    /// <summary>Kicks the view in a random direction and back.</summary>
    public void ShakeOnBulletShot()
    {
        shakeOnBulletShot?.Kill();
        var (up, right) = MathF.SinCos(GameRandom.Shared.NextSingle() * MathF.Tau);
        float length = TrySwingWeakly() ? BulletShotLength : TrembleLength;
        var target = currentBulletShotOffset + new Vector2(right, up) * length;
        shakeOnBulletShot = new Sequence()
            .Append(TweenBulletShotOffset(target, DurationForward))
            .Append(TweenBulletShotOffset(default, DurationBack));
    }

    /// <summary>Whether a strong rumble may swing widely now. If so, nothing else may for a while.</summary>
    bool TrySwingStrongly()
    {
        if (Clock.Scaled < nextStrongSwing)
            return false;

        nextStrongSwing = Clock.Scaled + WideSwingInterval;
        // Leaves time for another strong rumble, because the roof gun mustn't weaken explosions.
        nextWeakSwing = nextStrongSwing + WideSwingInterval;
        return true;
    }

    /// <summary>Whether a kick or a weak rumble may swing widely now. If so, the next one may not for a while.</summary>
    bool TrySwingWeakly()
    {
        if (Clock.Scaled < nextWeakSwing)
            return false;

        nextWeakSwing = Clock.Scaled + WideSwingInterval;
        return true;
    }

    Tweener TweenBulletShotOffset(Vector2 target, float seconds) =>
        Tweener.To(() => currentBulletShotOffset, SetBulletShotOffset, target, seconds);

    /// <summary>Ends the rumble immediately, but not a kick, which is short.</summary>
    public void StopShake() => TweenUtils.KillAndNull(ref shakeOnGroundHit, complete: true);

    void SetGroundHitOffset(Vector2 offset)
    {
        float length = offset.Length();
        if (length > TrembleLength && Clock.Scaled >= wideRumbleEnd)
            offset *= TrembleLength / length;

        currentGroundHitOffset = offset;
        UpdatePosition();
    }

    void SetBulletShotOffset(Vector2 offset)
    {
        currentBulletShotOffset = offset;
        UpdatePosition();
    }

    void UpdatePosition()
    {
        if (Object.Get<Camera>() is { } camera)
            camera.Offset = currentGroundHitOffset + currentBulletShotOffset;
    }

    protected override void OnDestroy()
    {
        StopShake();
        TweenUtils.KillAndNull(ref shakeOnBulletShot, complete: true);
    }
}
