using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>How people turn to a new target, which may confuse them, and take single steps.</summary>
public abstract partial class CommonHumanBehaviour
{
    /// <summary>Turns to a target and starts to fight it. Takes no time if the unit fights it already.</summary>
    protected IEnumerator<float> CoSetTarget(ICommonBehaviour target, int clipWait)
    {
        Mover.LookAt(target);
        if (!SetTarget(target))
            yield break;

        yield return Timing.WaitFor(CoWaitAfterTargetChanged(target, clipWait));
        yield return Timing.WaitFor(CoOnSetNewTarget(target));
    }

    protected IEnumerator<float> CoWaitAfterTargetChanged(ICommonBehaviour newTarget, int clipIdle)
    {
        yield return Timing.WaitFor(CoWaitAfterTargetChangedPart1(newTarget, clipIdle));
        yield return Timing.WaitFor(CoWaitAfterTargetChangedPart2(newTarget, clipIdle));
    }

    /// <summary>Sometimes lets a new target confuse the unit. Less agile units are confused more often.</summary>
    protected virtual IEnumerator<float> CoWaitAfterTargetChangedPart1(ICommonBehaviour newTarget, int clipIdle)
    {
        bool isConfused = GameController.Instance.Dice.Percent() >= Agility;
        SetConfuse(isConfused);
        if (isConfused)
            yield return Timing.WaitFor(CoIdle(clipIdle, () => newTarget.IsDead));
    }

    /// <summary>Idles as long as the unit's agility is 0.</summary>
    protected IEnumerator<float> CoWaitAfterTargetChangedPart2(ICommonBehaviour newTarget, int clipIdle)
    {
        while (!IsDead && !newTarget.IsDead && Agility == 0)
            yield return Timing.WaitFor(CoPlayClipOnce(clipIdle));
    }

    /// <summary>Called when the unit has turned to a new target. Starts the fight if the target is within reach.</summary>
    protected virtual IEnumerator<float> CoOnSetNewTarget(ICommonBehaviour target)
    {
        if (!IsDead && !target.IsDead && Targeter.IsTargetInMeleeZone(target))
            IsAttackingMeleeTarget = true;

        yield break;
    }

    /// <summary>Turns to a target. If it is new, the unit does nothing else in this decision.</summary>
    /// <param name="wait">to be yielded if the target is new</param>
    protected bool TryTurnToNewTarget(ICommonBehaviour target, int clipWait, out float wait)
    {
        bool isNew = !IsActiveTarget(target);
        wait = isNew ? Timing.WaitFor(CoSetTarget(target, clipWait)) : 0;

        if (!isNew)
            Mover.LookAt(target);

        return isNew;
    }

    /// <summary>Turns to a new target, or takes a step towards the current one.</summary>
    protected virtual float CoMoveTo(ICommonBehaviour target) =>
        TryTurnToNewTarget(target, ClipIdle, out float wait) ? wait : CoMoveToTarget(target);

    /// <summary>Takes one step towards a target.</summary>
    protected float CoMoveToTarget(ICommonBehaviour target) => HandleUnitMoverResult(Mover.MoveInterceptStep(target));

    /// <summary>Takes one step towards a position on the road.</summary>
    protected float CoMoveToXZ(Vector2 destPos) => HandleUnitMoverResult(Mover.MoveToXZ(destPos.X, destPos.Y));

    /// <summary>Takes one step forwards. Overrides may use the time for something longer, such as reloading.</summary>
    protected virtual float CoMoveWithoutTarget() => HandleUnitMoverResult(Mover.MoveForward());

    /// <summary>Idles for one step. Overrides may use the time for something longer, such as reloading.</summary>
    protected virtual float CoIdleForOneFixedStep()
    {
        BattleUnit.PlayClipIfNotPlaying(ClipIdle);
        return Timing.WaitForFrame;
    }

    /// <summary>Plays the clip that belongs to a step.</summary>
    /// <returns>what to yield after the step</returns>
    protected float HandleUnitMoverResult(UnitMover.MoveResult moveResult)
    {
        if (IsDead)
            return Timing.WaitForFrame;

        switch (moveResult)
        {
            case UnitMover.MoveResult.Moved or UnitMover.MoveResult.AvoidingObstacle:
                BattleUnit.PlayClipIfNotPlaying(ClipMove);
                SetConfuse(false);
                return Timing.WaitForFrame;
            case UnitMover.MoveResult.NotMoved:
                return CoIdleForOneFixedStep();
            case UnitMover.MoveResult.Stunned:
                return CoPlayStupidIdle(ClipIdle);
            default:
                throw new InvalidOperationException("unexpected moveResult");
        }
    }
}
