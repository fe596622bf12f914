namespace Skelmoor;

/// <summary>Shakes the view of the camera on the same object, with a long rumble, a short kick, or both.</summary>
public sealed class CameraController : Component
{
    /// <summary>Length of a kick, in units.</summary>
    const int BulletShotLength = 4;

    /// <summary>Duration of a kick, in seconds.</summary>
    const float DurationForward = 0.016f, DurationBack = 0.096f;

    /// <summary>Maximum offset of a normal rumble, in units.</summary>
    static readonly Vector2 groundHitStrength = new(2.5f, 5);

    Shake? shakeOnGroundHit;
    Sequence? shakeOnBulletShot;
    Vector2 currentGroundHitOffset;
    Vector2 currentBulletShotOffset;

    /// <summary>Starts a rumble, for example when something heavy lands, and ends the previous one.</summary>
    public void ShakeOnGroundHit(float duration, float multiplier)
    {
        shakeOnGroundHit?.Kill();
        shakeOnGroundHit = new Shake(SetGroundHitOffset, groundHitStrength * multiplier, duration, currentGroundHitOffset);
    }

    /// <summary>Kicks the view in a random direction and back.</summary>
    public void ShakeOnBulletShot()
    {
        shakeOnBulletShot?.Kill();
        var (up, right) = MathF.SinCos(GameRandom.Shared.NextSingle() * MathF.Tau);
        var target = currentBulletShotOffset + new Vector2(right, up) * BulletShotLength;
        shakeOnBulletShot = new Sequence()
            .Append(TweenBulletShotOffset(target, DurationForward))
            .Append(TweenBulletShotOffset(default, DurationBack));
    }

    Tweener TweenBulletShotOffset(Vector2 target, float seconds) =>
        Tweener.To(() => currentBulletShotOffset, SetBulletShotOffset, target, seconds);

    /// <summary>Ends the rumble immediately, but not a kick, which is short.</summary>
    public void StopShake() => TweenUtils.KillAndNull(ref shakeOnGroundHit, complete: true);

    void SetGroundHitOffset(Vector2 offset)
    {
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
