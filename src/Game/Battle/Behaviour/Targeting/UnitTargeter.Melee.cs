using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>Which targets are within the unit's melee reach, and which come first.</summary>
public sealed partial class UnitTargeter
{
    /// <summary>Minimum reach, however much closer the unit wants to get.</summary>
    const float MinReach = 0.1f;

    readonly List<ICommonBehaviour> meleeTargets = [];

    /// <summary>Whether the unit attacks bases last, like people and bandits. Others start with whatever blocks their way.</summary>
    bool fightsAsHuman;

    /// <param name="reduceZoneByX">how much nearer than the unit's reach the target has to be</param>
    public bool IsTargetInMeleeZone([NotNullWhen(true)] ICommonBehaviour? target, float reduceZoneByX = 0)
    {
        if (target == null)
            return false;

        float x = owner.XZ.X;
        float reach = MathF.Max(MeleeZoneX + GetExtraReachTo(target) - reduceZoneByX, MinReach);
        // Only the half of the target that faces the unit counts.
        float overlap = MoveDirectionX == -1
            ? UnitMath.GetIntersectionSizeOf2Segments(x - reach, x, target.XZ.X, target.Right)
            : UnitMath.GetIntersectionSizeOf2Segments(x, x + reach, target.Left, target.XZ.X);
        return overlap >= 0 && IsTargetInVerticalMeleeZone(target);
    }

    public bool IsTargetInVerticalMeleeZone(ICommonBehaviour target)
    {
        float z = owner.XZ.Y;
        float reach = MeleeZoneZ + GetExtraReachTo(target);
        return UnitMath.GetIntersectionSizeOf2Segments(target.Front, target.Back, z - reach, z + reach) >= 0;
    }

    /// <summary>
    /// Returns how much farther than usual people reach to a slimmer enemy, who is harder to reach than they are. Otherwise he could bite
    /// whoever strikes a base and stays where he is.
    /// </summary>
    float GetExtraReachTo(ICommonBehaviour target)
    {
        bool isSlimEnemy = fightsAsHuman && target is ICommonUnitBehaviour && target.Width < owner.Width;
        return isSlimEnemy ? (owner.Width - target.Width) / 2 : 0;
    }

    /// <summary>Returns how far the unit's reach goes past the near edge of the target.</summary>
    public float GetExcessHorizontalMeleeDistance(ICommonBehaviour target)
    {
        float x = owner.XZ.X;
        return MoveDirectionX == -1 ? target.Right - (x - MeleeZoneX) : x + MeleeZoneX - target.Left;
    }

    /// <summary>Returns the target with the highest priority within reach.</summary>
    /// <param name="extraMoveX">how much nearer than the unit's reach a new target has to be</param>
    public ICommonBehaviour? GetMeleeTarget(ICommonBehaviour? activeTarget, float extraMoveX)
    {
        FindMeleeTargets(meleeTargets);
        return GetMeleeTarget(meleeTargets, activeTarget, extraMoveX);
    }

    /// <summary>Returns the target with the highest priority among those in the list that are within reach.</summary>
    /// <param name="extraMoveX">how much nearer than the unit's reach a new target has to be</param>
    public ICommonBehaviour? GetMeleeTarget(List<ICommonBehaviour> targetsList, ICommonBehaviour? activeTarget, float extraMoveX)
    {
        ICommonBehaviour? best = null;
        int bestPriority = int.MinValue;
        foreach (var target in targetsList)
        {
            float reduceZoneByX = HasFullReachTo(target, activeTarget) ? 0 : extraMoveX;
            if (!IsTargetInMeleeZone(target, reduceZoneByX))
                continue;
            if (owner is CommonUnitBehaviour unit && !unit.CanStrike(target))
                continue;

            int priority = GetMeleePriority(target, target == activeTarget);
            if (priority <= bestPriority)
                continue;

            best = target;
            bestPriority = priority;
        }

        return best;
    }

    /// <summary>
    /// Whether the unit's full reach applies: to the target that it is fighting, and to all others while people attack a base.
    /// </summary>
    bool HasFullReachTo(ICommonBehaviour target, ICommonBehaviour? activeTarget)
    {
        if (!IsAttackingMeleeTarget || activeTarget == null)
            return false;
        if (target == activeTarget)
            return true;

        return owner is CommonHumanBehaviour && UnitsManager.IsBase(activeTarget.CreatureType);
    }

    int GetMeleePriority(ICommonBehaviour target, bool isActive)
    {
        int activeBonus = isActive ? 1 : 0;
        bool isPreferred = targetingInfo.PriorityTargets.Contains(target.CreatureType);
        if (fightsAsHuman && target.Type == UnitType.Base)
            return 1;
        if (fightsAsHuman)
            return (isPreferred ? 4 : 2) + activeBonus;

        return target.Type switch
        {
            UnitType.Support => 6,
            UnitType.Base => 5,
            _ => (isPreferred ? 3 : 1) + activeBonus,
        };
    }

    /// <summary>Finds all targets within the unit's full reach.</summary>
    public void FindMeleeTargets(List<ICommonBehaviour> listToFill)
    {
        listToFill.Clear();

        foreach (var target in targets)
        {
            if (IsTargetInMeleeZone(target))
                listToFill.Add(target);
        }
    }

    /// <summary>Finds all targets that an area attack hits.</summary>
    public void GetMeleeAoeTargets(List<ICommonBehaviour> listToFill)
    {
        FindMeleeTargets(listToFill);
        listToFill.RemoveAll(target => !CanMeleeAoeAttackTarget(target));
    }

    /// <summary>Whether an area attack hits this target: units, but no bases or items. Also true without a target.</summary>
    public static bool CanMeleeAoeAttackTarget(ICommonBehaviour? target) => target == null || !IsStationaryUnit(target);

    /// <summary>Whether a target is in the path of a charge.</summary>
    public bool ChargerHasTargetsOnWay(float chargeDist, bool ignoreBase) => FindChargerTarget(chargeDist, ignoreBase) != null;

    /// <summary>Returns the first target that the charging unit would run into.</summary>
    public ICommonBehaviour? FindChargerTarget(float chargeDist, bool ignoreBase)
    {
        ICommonBehaviour? nearest = null;
        float nearestDistance = chargeDist;
        foreach (var target in targets)
        {
            if (target.Type == UnitType.Support || ignoreBase && target.Type == UnitType.Base)
                continue;

            float distanceAhead = (target.XZ.X - owner.XZ.X) * MoveDirectionX;
            if (distanceAhead < 0 || distanceAhead > nearestDistance || !IsTargetInVerticalMeleeZone(target))
                continue;

            nearest = target;
            nearestDistance = distanceAhead;
        }

        return nearest;
    }
}
