namespace Skelmoor;

/// <summary>How a unit chooses distant targets to approach or to shoot.</summary>
public sealed partial class UnitTargeter
{
    /// <summary>Whether the next target is nearer to the owner than the candidate.</summary>
    public delegate bool FindingNearestStrategy(ICommonBehaviour owner, ICommonBehaviour candidate, ICommonBehaviour next);

    /// <summary>How much nearer another target of the same priority must be for a shooter to switch to it.</summary>
    const float SwitchTargetDistance = 12;

    /// <summary>How far behind itself the unit hears an enemy.</summary>
    const float HearingDistance = 40;

    static readonly Func<ICommonBehaviour, bool> anyTarget = _ => true;
    static readonly Func<ICommonBehaviour, bool> outsideBusWay = target => target.XZ.Y < UnitMover.BusCornerZ;
    static readonly Func<ICommonBehaviour, bool> notBase = target => !UnitsManager.IsBase(target.CreatureType);
    static readonly Func<ICommonBehaviour, bool> notBaseOutsideBusWay = target => notBase(target) && outsideBusWay(target);

    /// <summary>Returns the middle of the target's near edge.</summary>
    public Vector2 GetTargetFrontPoint(ICommonBehaviour target) => target.XZ - new Vector2(target.Width * 0.5f * MoveDirectionX, 0);

    public bool IsTargetInFront(ICommonBehaviour target) => (target.XZ.X - owner.XZ.X) * MoveDirectionX > 0;

    /// <summary>Whether a point is at most this far ahead. Points behind the unit always are.</summary>
    public bool IsPointInVisRadius(float x, float visRadius) => (x - owner.XZ.X) * MoveDirectionX <= visRadius;

    public bool IsValidDistantTarget(ICommonBehaviour target, Func<ICommonBehaviour, bool> filter) =>
        IsValidDistantTarget(target, GetTargetFrontPoint(target), filter);

    bool IsValidDistantTarget(ICommonBehaviour target, Vector2 targetXZFront, Func<ICommonBehaviour, bool> filter)
    {
        bool isSeenAhead = IsTargetInFront(target) && IsPointInVisRadius(targetXZFront.X, targetingInfo.VisRadius);
        return (FindsTargetsEverywhere || isSeenAhead) && filter(target);
    }

    public bool IsHighPriorityTarget(ICommonBehaviour target) =>
        !FindsTargetsEverywhere && targetingInfo.PriorityTargets.Contains(target.CreatureType);

    public int GetDistTargetPriorityForHumanAttacker(ICommonBehaviour target)
    {
        if (UnitsManager.IsBase(target.CreatureType))
            return 1;

        return IsHighPriorityTarget(target) ? 3 : 2;
    }

    /// <summary>Returns the nearest of the targets with the highest priority.</summary>
    public ICommonBehaviour? FindBestDistTargetForHumanAttacker(Func<ICommonBehaviour, bool> filter) =>
        FindBest(filter, currentTarget: null, out _);

    /// <param name="isCurrentCandidate">false if the current target isn't valid, or comes after one of higher priority</param>
    ICommonBehaviour? FindBest(Func<ICommonBehaviour, bool> filter, ICommonBehaviour? currentTarget, out bool isCurrentCandidate)
    {
        ICommonBehaviour? best = null;
        int bestPriority = int.MinValue;
        float bestDistance = float.MaxValue;
        isCurrentCandidate = false;
        foreach (var target in targets)
        {
            var front = GetTargetFrontPoint(target);
            if (!IsValidDistantTarget(target, front, filter))
                continue;

            int priority = GetDistTargetPriorityForHumanAttacker(target);
            if (priority < bestPriority)
                continue;

            if (target == currentTarget)
                isCurrentCandidate = true;

            float distance = Vector2.DistanceSquared(owner.XZ, front);
            if (priority == bestPriority && distance >= bestDistance)
                continue;

            best = target;
            bestPriority = priority;
            bestDistance = distance;
        }

        return best;
    }

    /// <summary>Returns the best target for a shooter, who switches only to a much nearer one or one of higher priority.</summary>
    public ICommonBehaviour? FindBestDistTargetForRangedHumanAttacker(ICommonBehaviour? currentTarget, Func<ICommonBehaviour, bool> filter)
    {
        var best = FindBest(filter, currentTarget, out bool isCurrentCandidate);
        bool hasChoice = isCurrentCandidate && best != currentTarget;
        if (best == null || currentTarget == null || !hasChoice)
            return best;
        if (GetDistTargetPriorityForHumanAttacker(currentTarget) != GetDistTargetPriorityForHumanAttacker(best))
            return best;

        return DistanceTo(currentTarget) - DistanceTo(best) < SwitchTargetDistance ? currentTarget : best;
    }

    float DistanceTo(ICommonBehaviour target) => Vector2.Distance(owner.XZ, GetTargetFrontPoint(target));

    /// <summary>Returns the nearest enemy close behind the unit, which hears it without seeing it.</summary>
    public ICommonBehaviour? FindEnemyBehind()
    {
        ICommonBehaviour? nearest = null;
        float nearestDistance = HearingDistance;
        foreach (var target in targets)
        {
            float distance = (owner.XZ.X - target.XZ.X) * MoveDirectionX;
            if (distance <= 0 || distance >= nearestDistance || !notBase(target))
                continue;

            nearest = target;
            nearestDistance = distance;
        }

        return nearest;
    }

    /// <param name="didMoveAwayFromBusWay">the unit has made room for the bus, and stays out of its way</param>
    public ICommonBehaviour? FindDistantTarget(bool didMoveAwayFromBusWay) =>
        FindBestDistTargetForHumanAttacker(didMoveAwayFromBusWay ? outsideBusWay : anyTarget);

    public ICommonBehaviour? FindDistantTargetExceptEnemyBase(bool didMoveAwayFromBusWay) =>
        FindBestDistTargetForHumanAttacker(didMoveAwayFromBusWay ? notBaseOutsideBusWay : notBase);

    /// <summary>Returns the target nearest to a touch on the road; null if none is close enough.</summary>
    public ICommonBehaviour? FindTargetForManualBillShoot(Func<ICommonBehaviour, bool> filter, Vector2 touchWorldXZ)
    {
        ICommonBehaviour? nearest = null;
        float radius = BattleParams.Instance.BillManualShootTapRadius;
        float nearestDistance = float.MaxValue;
        foreach (var target in targets)
        {
            float distance = Vector2.DistanceSquared(target.XZ, touchWorldXZ);
            if (distance >= nearestDistance || distance > radius * radius || !IsValidDistantTarget(target, filter))
                continue;

            nearest = target;
            nearestDistance = distance;
        }

        return nearest;
    }

    /// <summary>Picks a random target anywhere on the road, but no base.</summary>
    public ICommonBehaviour? GetEventBillRandomTarget() => GetRandomTarget(float.MaxValue);

    /// <summary>Picks a random target in front of the barricade.</summary>
    public ICommonBehaviour? GetRandomTargetForLeftTeamBillMinigun() => GetRandomTarget(GameController.BarricadePosition.X);

    ICommonBehaviour? GetRandomTarget(float rightEnd)
    {
        var candidates = targets.Where(target => notBase(target) && target.XZ.X < rightEnd).ToList();
        return candidates.Count == 0 ? null : GameController.Instance.Dice.Pick(candidates);
    }

    public static bool NearerByMagnitudeStrategy(ICommonBehaviour owner, ICommonBehaviour candidate, ICommonBehaviour next) =>
        Vector3.DistanceSquared(owner.XYZ, next.XYZ) < Vector3.DistanceSquared(owner.XYZ, candidate.XYZ);

    public static bool NearerByXStrategy(ICommonBehaviour owner, ICommonBehaviour candidate, ICommonBehaviour next) =>
        MathF.Abs(owner.XZ.X - next.XZ.X) < MathF.Abs(owner.XZ.X - candidate.XZ.X);

    public ICommonBehaviour? FindNearestUnitFromTeam(
        UnitTeam team, Func<ICommonBehaviour, bool> filter, FindingNearestStrategy findingNearestStrategy)
    {
        ICommonBehaviour? nearest = null;
        foreach (var unit in GameController.Instance.UnitRegister.GetUnits(team))
        {
            if (filter(unit) && (nearest == null || findingNearestStrategy(owner, nearest, unit)))
                nearest = unit;
        }

        return nearest;
    }

    /// <summary>Returns the target with the nearest edge, which a neutral zombie goes for first.</summary>
    /// <param name="directionToTarget">random if the zombie is inside the target</param>
    public static ICommonBehaviour? FindNearestTargetForNeutralZombieAttacker(
        ICommonBehaviour zombie, Enemies targets, out int directionToTarget)
    {
        ICommonBehaviour? nearest = null;
        float nearestDistance = float.MaxValue;
        float x = zombie.XZ.X;
        directionToTarget = 1;
        foreach (var target in targets)
        {
            if (x >= target.Left && x <= target.Right)
            {
                directionToTarget = GameController.Instance.Dice.Direction();
                return target;
            }

            float edge = x < target.Left ? target.Left : target.Right;
            float distance = MathF.Abs(edge - x);
            if (distance >= nearestDistance)
                continue;

            nearest = target;
            nearestDistance = distance;
            directionToTarget = MathF.Sign(edge - x);
        }

        return nearest;
    }
}
