using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Somebody living who fights with his hands.</summary>
public class HumanBehaviour : CommonHumanBehaviour
{
    /// <summary>All within his reach, looked up once a decision.</summary>
    readonly List<ICommonBehaviour> meleeTargets = [];

    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        if (!DenyStartMainRoutineOnInit)
            this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    protected override bool OnlyWalks => IsBanditLeavingBase();

    protected override float CoDecide()
    {
        Targeter.FindMeleeTargets(meleeTargets);
        // Somebody whom he would rather have draws him past others, but not out of a fight nor away from a base.
        bool isFree = !IsAttackingMeleeTarget && !HasBaseInReach();
        var distant = isFree ? Targeter.FindDistantTarget(DidMoveAwayFromBusWay) : null;
        if (distant != null && Targeter.IsHighPriorityTarget(distant))
            return CoAttackOrMoveTo(distant);
        if (Targeter.GetMeleeTarget(meleeTargets, Target, ExtraMoveX) is { } near)
            return CoAttackMelee(near, ClipIdle);
        if (!isFree)
            distant = Targeter.FindDistantTarget(DidMoveAwayFromBusWay);
        return distant != null ? CoMoveTo(distant) : CoGoOn();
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
        if (IsNewTarget(target, ClipIdle, out float wait))
            return wait;
        bool isNear = Targeter.IsTargetInMeleeZone(target, IsAttackingMeleeTarget ? 0 : ExtraMoveX);
        return isNear ? CoAttackMelee(target, ClipIdle) : CoMoveTo(target);
    }
}
