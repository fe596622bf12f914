using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Shoots from the hip at whoever comes within reach, where other shooters strike.</summary>
[BehaviourOf(CreatureType.h_charlotte)]
public sealed class Charlotte : HumanRangeBehaviour
{
    const float InsideEdge = 0.1f;

    bool hasMeleeTarget;

    protected override int ClipFire => hasMeleeTarget ? ClipData.HashFireNear : base.ClipFire;

    /// <summary>From the usual place a bullet would begin behind somebody who stands that near.</summary>
    protected override Vector2 BulletSpawnPos => hasMeleeTarget
        ? XZ with { X = MoveDirectionX > 0 ? Right - InsideEdge : Left + InsideEdge }
        : base.BulletSpawnPos;

    protected override float CoMeleeAttackTarget(ICommonBehaviour target)
    {
        // Bullets pass through a base: she would stand and shoot at it for ever.
        hasMeleeTarget = target.Type != UnitType.Base;
        if (!hasMeleeTarget)
            return base.CoMeleeAttackTarget(target);
        if (!CanShootWithoutReload())
            return Timing.WaitFor(CoReload());
        if (IsNewTarget(target, ClipIdle, out float wait))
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
