namespace Skelmoor;

/// <summary>
/// Which way the unit faces. When hit from behind, it turns to the nearest of those attackers, its forced target, until that one is dead.
/// </summary>
public sealed partial class UnitMover
{
    /// <param name="Dist">how far away the attacker was when it was noticed</param>
    readonly record struct MoveByForcedTargetData(float Dist, CommonUnitBehaviour ForcedTarget);

    MoveByForcedTargetData? moveByForcedTarget;

    /// <returns>false if the unit looks that way already</returns>
    public bool LookAtDir(int dir)
    {
        if (dir == targeter.MoveDirectionX)
            return false;

        targeter.MoveDirectionX = dir;
        owner.Scale = new Vector2(dir, 1);
        return true;
    }

    public bool LookAtDirection(bool right) => LookAtDir(right ? 1 : -1);

    public bool LookAt(ICommonBehaviour other) => other.XZ.X != owner.XZ.X && LookAtDirection(right: other.XZ.X > owner.XZ.X);

    /// <summary>Remembers who hit the unit from behind, so that it turns to the nearest of them at its next decision.</summary>
    /// <param name="dirToForcedTarget">where the blow came from</param>
    public void CheckChangeMoveDirByForcedTarget(int dirToForcedTarget, ICommonBehaviour? forcedTarget)
    {
        if (targeter.FindsTargetsEverywhere || dirToForcedTarget == targeter.MoveDirectionX)
            return;
        if (forcedTarget is not CommonUnitBehaviour unit || owner is not CommonUnitBehaviour || unit.Team == owner.Team)
            return;
        // Nobody can reach the bandits' gunners, and they never die.
        if (unit is BanditBillBehaviour or EventBillBehaviour)
            return;

        ValidateMoveByForcedTarget();

        float distance = Vector2.Distance(unit.XZ, owner.XZ);
        if (moveByForcedTarget is not { } known || distance < known.Dist)
            moveByForcedTarget = new MoveByForcedTargetData(distance, unit);
    }

    /// <summary>Forgets the forced target if it is dead.</summary>
    void ValidateMoveByForcedTarget()
    {
        if (moveByForcedTarget is { ForcedTarget.IsDead: true })
            moveByForcedTarget = null;
    }

    public void ForgetForcedTarget() => moveByForcedTarget = null;

    /// <summary>Turns the unit to the attacker behind it, or if there is none, to where it walks when no enemy makes it turn.</summary>
    /// <returns>true if the unit turned: its old target is behind it now</returns>
    public bool ApplyChangeMoveDirByForcedTarget()
    {
        if (targeter.FindsTargetsEverywhere)
            return false;

        ValidateMoveByForcedTarget();
        return moveByForcedTarget is { } known ? LookAt(known.ForcedTarget) : LookAtDir(targeter.FreeMoveDirectionX);
    }

    /// <summary>Turns the unit to this enemy at once, or to a nearer one that has hit it from behind.</summary>
    /// <returns>true if the unit turned</returns>
    public bool SetAndLookAtForcedTarget(ICommonBehaviour forcedTarget)
    {
        if (forcedTarget.IsDead)
            return false;

        CheckChangeMoveDirByForcedTarget(owner.XZ.X > forcedTarget.XZ.X ? -1 : 1, forcedTarget);
        return ApplyChangeMoveDirByForcedTarget();
    }
}
