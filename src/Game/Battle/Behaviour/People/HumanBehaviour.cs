using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A living person who fights hand to hand.</summary>
public class HumanBehaviour : CommonHumanBehaviour
{
    /// <summary>All targets within the unit's reach, updated once per decision.</summary>
    readonly List<ICommonBehaviour> meleeTargets = [];

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        if (!DenyStartMainRoutineOnInit)
            this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    protected override bool IsLeavingBase => IsBanditLeavingBase();

    protected override float CoNextAction()
    {
        Targeter.FindMeleeTargets(meleeTargets);

        // A high-priority target makes the unit pass others, but not leave a fight or a base.
        bool isFree = !IsAttackingMeleeTarget && !HasBaseInReach();
        var distantTarget = isFree ? Targeter.FindDistantTarget(DidMoveAwayFromBusWay) : null;
        if (distantTarget != null && Targeter.IsHighPriorityTarget(distantTarget))
            return CoAttackOrMoveTo(distantTarget);
        if (Targeter.GetMeleeTarget(meleeTargets, Target, ExtraMoveX) is { } meleeTarget)
            return CoAttackMelee(meleeTarget, ClipIdle);

        // If the unit is free, this search has already been made above.
        if (!isFree)
            distantTarget = Targeter.FindDistantTarget(DidMoveAwayFromBusWay);

        return distantTarget != null ? CoMoveTo(distantTarget) : CoWalkOnOrLeaveBattle();
    }

    bool HasBaseInReach()
    {
        foreach (var target in meleeTargets)
        {
            if (target.Type == UnitType.Base && Targeter.IsTargetInMeleeZone(target, ExtraMoveX))
                return true;
        }

        return false;
    }

    float CoAttackOrMoveTo(ICommonBehaviour target)
    {
        if (TryTurnToNewTarget(target, ClipIdle, out float wait))
            return wait;

        // The first blow needs a shorter distance than the next ones.
        float reduceZoneByX = IsAttackingMeleeTarget ? 0 : ExtraMoveX;
        bool isNear = Targeter.IsTargetInMeleeZone(target, reduceZoneByX);
        return isNear ? CoAttackMelee(target, ClipIdle) : CoMoveTo(target);
    }
}
