using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Somebody living who fights with his hands.</summary>
public class HumanBehaviour : CommonHumanBehaviour
{
    protected override void InitHuman(Spawner.SpawnInfo info)
    {
        base.InitHuman(info);
        if (!DenyStartMainRoutineOnInit)
            this.RunRoutineOnSceneObject(CoMain(), Segment.FixedStep);
    }

    /// <summary>Two come back with a tenth less.</summary>
    protected override void ResurrectActions()
    {
        base.ResurrectActions();
        if (VisualType is CreatureType.h_glenn1 or CreatureType.h_glenn2)
            Creature!.HealthPoints.Subtract(Creature.HealthPoints.Max / 10);
    }

    protected override bool OnlyWalks => IsBanditLeavingBase();

    protected override float CoDecide()
    {
        // Somebody whom he would rather have draws him past others, but not out of a fight nor away from a base.
        bool isFree = !IsAttackingMeleeTarget && !Targeter.HasBaseInMeleeZone(ExtraMoveX);
        if (isFree && Targeter.FindDistantTarget(DidMoveAwayFromBusWay) is { } preferred && Targeter.IsHighPriorityTarget(preferred))
            return CoAttackOrMoveTo(preferred);
        if (Targeter.GetMeleeTarget(Target, ExtraMoveX) is { } near)
            return CoAttackMelee(near);
        return Targeter.FindDistantTarget(DidMoveAwayFromBusWay) is { } distant ? CoMoveTo(distant) : CoGoOn();
    }

    float CoAttackOrMoveTo(ICommonBehaviour target)
    {
        if (IsNewTarget(target, out float wait))
            return wait;
        bool isNear = Targeter.IsTargetInMeleeZone(target, IsAttackingMeleeTarget ? 0 : ExtraMoveX);
        return isNear ? CoAttackMelee(target) : CoMoveTo(target);
    }
}
