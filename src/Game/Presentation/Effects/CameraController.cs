namespace Skelmoor;

/// <summary>Shakes the picture of the camera beside it, with a long rumble, a short kick, or both at once.</summary>
public sealed class CameraController : Component
{
    const int BulletShotLength = 4;
    const float DurationForward = 0.016f;
    const float DurationBack = 0.096f;

    /// <summary>The road jumps more than it sways.</summary>
    static readonly Vector2 groundHitStrength = new(2.5f, 5);

    Shake? shakeOnGroundHit;
    Sequence? shakeOnBulletShot;
    Vector2 currentGroundHitOffset;
    Vector2 currentBulletShotOffset;

    /// <summary>Starts a rumble, as when something heavy has come down, and ends the one before.</summary>
    public void ShakeOnGroundHit(float duration, float multiplier)
    {
        shakeOnGroundHit?.Kill();
        shakeOnGroundHit = new Shake(SetGroundHitOffset, groundHitStrength * multiplier, duration, currentGroundHitOffset);
    }

    /// <summary>Kicks the picture in a random direction and back.</summary>
    public void ShakeOnBulletShot()
    {
        shakeOnBulletShot?.Kill();
        var (up, aside) = MathF.SinCos(Luck.Shared.NextSingle() * MathF.Tau);
        var goal = currentBulletShotOffset + new Vector2(aside, up) * BulletShotLength;
        shakeOnBulletShot = new Sequence().Append(MoveKick(goal, DurationForward)).Append(MoveKick(default, DurationBack));
    }

    Motion MoveKick(Vector2 goal, float seconds) =>
        Motion.To(() => currentBulletShotOffset, SetBulletShotOffset, goal, seconds);

    /// <summary>Ends the rumble at once, but not a kick, which is short.</summary>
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
