using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shoots from the hip at enemies within reach, instead of striking like other shooters.</summary>
[BehaviourOf(CreatureType.h_charlotte)]
public sealed class Charlotte : HumanRangeBehaviour
{
    const float EdgeInset = 0.1f;

    bool hasMeleeTarget;

    protected override int ClipFire => hasMeleeTarget ? ClipData.HashFireNear : base.ClipFire;

    /// <summary>Where a bullet starts. For a near enemy that is the edge of her own body, or it would start behind him.</summary>
    protected override Vector2 BulletSpawnPos
    {
        get
        {
            if (!hasMeleeTarget)
                return base.BulletSpawnPos;

            float edgeX = MoveDirectionX > 0 ? Right - EdgeInset : Left + EdgeInset;
            // From there, she would miss an enemy who stands almost on the same position.
            if (Target is { } target && (edgeX - target.XZ.X) * MoveDirectionX >= target.Width / 2)
                return XZ with { X = target.XZ.X };

            return XZ with { X = edgeX };
        }
    }

    protected override float CoMeleeAttackTarget(ICommonBehaviour target)
    {
        // Bullets pass through a base, so she would shoot at it forever.
        hasMeleeTarget = target.Type != UnitType.Base;
        if (!hasMeleeTarget)
            return base.CoMeleeAttackTarget(target);
        if (!CanShootWithoutReload())
            return Timing.WaitFor(CoReload());
        if (TryTurnToNewTarget(target, ClipIdle, out float wait))
            return wait;

        return ShootingUtils.IsGoodShootAngle(target) ? Timing.WaitFor(CoShootAtCloseRange()) : CoMoveToTargetVertically(target);
    }

    protected override float CoHasNoMeleeTarget()
    {
        hasMeleeTarget = false;
        return base.CoHasNoMeleeTarget();
    }

    IEnumerator<float> CoShootAtCloseRange()
    {
        yield return Timing.WaitFor(CoBeforeMeleeAttack(ClipIdle));
        if (!IsDead && Target is { IsDead: false })
            yield return Timing.WaitFor(CoShoot());
    }
}
