using System.Diagnostics.CodeAnalysis;

namespace Skelmoor;

/// <summary>
/// Movement towards a point, past the corner of the bus and round burning ground. A position's Y is the depth on the road, which names
/// call Z.
/// </summary>
public sealed partial class UnitMover
{
    // The front corner of the bus, which everybody walks round to leave it.
    public const float BusCornerX = BusBehaviour.BusCenterX + OffsetToBusCornerX;
    public const float BusCornerZ = BusBehaviour.BusMinZ - BusExtraCornerSpaceZ;

    /// <summary>Room between the corner and the body of the bus.</summary>
    public const float BusExtraCornerSpaceX = 6, BusExtraCornerSpaceZ = 8;

    /// <summary>Distance from the middle of the bus to the corner that people walk round.</summary>
    public const float OffsetToBusCornerX = BusBehaviour.BusHalfWidth + BusExtraCornerSpaceX;

    /// <summary>How far before the corner a unit counts as past it.</summary>
    const float CornerMargin = 0.01f;

    /// <summary>Extra room between the unit and a fire.</summary>
    const float FireMargin = 0.1f;

    /// <summary>Used to test a step before it is taken. Shared by all units, because they move one at a time.</summary>
    static readonly BoundsDummy boundsDummy = new();

    static readonly Vector2 busCorner = new(BusCornerX, BusCornerZ);

    bool avoidBus;

    /// <summary>Whether the unit has already paused in front of the fire that is in its way.</summary>
    bool unexpectedObstacleAhead;

    /// <summary>1 to the back of the road, -1 to its front, 0 before the unit has chosen.</summary>
    int obstacleAvoidingDirectionZ;

    /// <summary>How far across the road the unit goes before it chooses again.</summary>
    float obstacleAvoidingDistance;

    /// <summary>Where the unit was when it last paused in front of a fire.</summary>
    Vector2 lastObstaclePosition;

    public IFireZonesTracker? FireZonesTracker { get; private set; }

    /// <summary>Whether the unit avoids fire.</summary>
    public bool EnableFireZoneTracker { get; set; }

    /// <summary>Takes one step towards a point. If a fire is in the way, the unit may pause, walk on ahead or go round it.</summary>
    public MoveResult MoveToXZ(float destPosX, float destPosZ, MoveOptions moveOptions = MoveOptions.Default)
    {
        var oldPosition = owner.XZ;
        var target = new Vector2(destPosX, destPosZ);
        if (target == oldPosition)
            return MoveResult.NotMoved;

        var destination = GetWaypointPastBus(oldPosition, target);
        var step = KeepOutOfBus(oldPosition, GetStepTowards(oldPosition, destination));
        if (TrySetNewPositionAvoidingFire(oldPosition, step, out _))
        {
            ForgetObstacle();
            return MoveResult.Moved;
        }

        if (moveOptions.HasFlag(MoveOptions.NoFireAvoiding))
            return MoveResult.NotMoved;

        var ahead = KeepOutOfBus(oldPosition, oldPosition with { X = GetXAhead() });
        if (ahead == oldPosition)
            return MoveResult.NotMoved;

        if (TrySetNewPositionAvoidingFire(oldPosition, ahead, out var fire))
        {
            ForgetObstacle();
            return MoveResult.AvoidingObstacle;
        }

        return AvoidFire(fire, oldPosition);
    }

    /// <summary>Returns the X to which a step straight ahead leads.</summary>
    float GetXAhead()
    {
        float x = owner.XZ.X;
        // Past its target, a unit that fights on both sides would turn round, and then at every step until the fire is out.
        if (targeter.FindsTargetsEverywhere && Target is { IsDead: false } enemy && MathF.Abs(enemy.XZ.X - x) < StepLength)
            return enemy.XZ.X;

        return x + StepLength * targeter.MoveDirectionX;
    }

    Vector2 GetStepTowards(Vector2 from, Vector2 target)
    {
        var offset = target - from;
        float distance = offset.Length();
        return distance <= StepLength ? target : from + offset * (StepLength / distance);
    }

    /// <summary>Returns the corner of the bus if the bus is in the way, otherwise the target, moved out of the bus.</summary>
    Vector2 GetWaypointPastBus(Vector2 from, Vector2 target)
    {
        if (!IsBesideBus(from.X) || targeter.MoveDirectionX != 1 || target.Y <= BusCornerZ)
            return target;

        target.X = MathF.Max(target.X, BusCornerX);
        // A steeper way than that to the corner would lead through the bus.
        return GetSlope(target - from) > GetSlope(busCorner - from) ? busCorner : target;
    }

    static float GetSlope(Vector2 offset) => offset.Y / offset.X;

    /// <summary>
    /// Corrects a step that would lead people into the bus. Zombies stop in front of it anyway, or pass behind its wreck.
    /// </summary>
    Vector2 KeepOutOfBus(Vector2 from, Vector2 to)
    {
        if (owner.Type != UnitType.Human || !IsInBus(to) || IsInBus(from))
            return to;

        // A unit ahead of the bus walks back round its corner, and a unit beside the bus along its side.
        return from.Y > BusCornerZ ? GetStepTowards(from, busCorner) : to with { Y = BusCornerZ };
    }

    /// <summary>Returns the greatest depth at which a unit can walk there.</summary>
    float GetBackEdgeZ(float x) => IsBesideBus(x) ? BusCornerZ : GameController.RoadMaxZ;

    bool IsInBus(Vector2 position) => IsBesideBus(position.X) && position.Y > BusCornerZ;

    /// <summary>Whether the bus blocks the back of the road at this X. Always false in battles without a bus.</summary>
    bool IsBesideBus(float x) => avoidBus && x < BusCornerX - CornerMargin;

    /// <summary>
    /// Pauses in front of a fire, then walks across the road to pass it. After some distance the unit chooses a side again.
    /// </summary>
    MoveResult AvoidFire(IBounds fire, Vector2 oldPosition)
    {
        if (!unexpectedObstacleAhead)
        {
            unexpectedObstacleAhead = true;
            lastObstaclePosition = oldPosition;
            obstacleAvoidingDistance = BattleParams.Instance.AvoidingObstacleDistanceBase;
            return MoveResult.Stunned;
        }

        if (obstacleAvoidingDirectionZ == 0)
            obstacleAvoidingDirectionZ = ChooseSide(fire);
        if (obstacleAvoidingDirectionZ == 0)
            return MoveResult.NotMoved;

        if (MathF.Abs(lastObstaclePosition.Y - oldPosition.Y) >= obstacleAvoidingDistance)
        {
            obstacleAvoidingDirectionZ = 0;
            lastObstaclePosition = oldPosition;
            obstacleAvoidingDistance *= GameController.Instance.Dice.Range(
                BattleParams.Instance.AvoidingObstacleDistanceRandomMultiplierMin,
                BattleParams.Instance.AvoidingObstacleDistanceRandomMultiplierMax);
            return MoveResult.Stunned;
        }

        float nextZ = oldPosition.Y + StepLength * obstacleAvoidingDirectionZ;
        // A unit that was pulled into the corner beside the bus walks out of it step by step.
        float backEdgeZ = MathF.Max(GetBackEdgeZ(oldPosition.X), oldPosition.Y);
        float z = Math.Clamp(nextZ, GameController.RoadMinZ, backEdgeZ);
        // A second fire may close the gap at the edge: the unit turns round there instead of walking on the spot. A frozen
        // unit, whose steps have no length, just stays.
        if (z == oldPosition.Y && StepLength > 0)
            obstacleAvoidingDirectionZ = -obstacleAvoidingDirectionZ;

        bool hasMoved = TrySetNewPositionAvoidingFire(oldPosition, new Vector2(oldPosition.X, z), out _);
        return hasMoved ? MoveResult.AvoidingObstacle : MoveResult.NotMoved;
    }

    /// <returns>1 to pass behind the fire, -1 to pass in front of it, 0 if there is no room on either side</returns>
    int ChooseSide(IBounds fire)
    {
        float room = owner.Depth * 0.5f + FireMargin;
        bool hasRoomBehind = GetBackEdgeZ(owner.XZ.X) - fire.Back >= room && FitsInFrontOfTruck(fire);
        bool hasRoomInFront = fire.Front - GameController.RoadMinZ >= room;
        if (!hasRoomBehind && !hasRoomInFront)
            return 0;
        if (hasRoomBehind != hasRoomInFront)
            return hasRoomBehind ? 1 : -1;

        float center = (fire.Front + fire.Back) * 0.5f;
        int sideOfTarget = Target == null ? 0 : MathF.Sign(Target.XZ.Y - center);
        return sideOfTarget != 0 ? sideOfTarget : GetRandomSide(fire);
    }

    /// <summary>Whether the bandits' truck leaves the unit room behind the fire.</summary>
    bool FitsInFrontOfTruck(IBounds fire)
    {
        if (GameController.Instance.RightTeam.Base is not BanditTruckBehaviour truck || owner.Right < truck.Left)
            return true;

        return truck.Front - fire.Back >= owner.Depth + FireMargin;
    }

    /// <summary>Picks a side of the fire at random, more often the one with more room.</summary>
    /// <returns>1 to pass behind the fire, -1 to pass in front of it</returns>
    static int GetRandomSide(IBounds fire)
    {
        // The farther an edge of the fire is from the middle of the road, the less room there is beyond it.
        int frontDistance = (int)MathF.Ceiling(MathF.Abs(fire.Front - GameController.RoadMiddleZ));
        int backDistance = (int)MathF.Ceiling(MathF.Abs(fire.Back - GameController.RoadMiddleZ));
        int roll = GameController.Instance.Dice.Next(0, Math.Max(frontDistance + backDistance, 1));
        return roll < frontDistance ? 1 : -1;
    }

    /// <summary>Moves the unit there, unless that leads into a fire. A unit that is already in a fire may walk anywhere.</summary>
    /// <param name="fireZone">the fire that is in the way</param>
    public bool TrySetNewPositionAvoidingFire(Vector2 oldPosition, Vector2 newPosition, [NotNullWhen(false)] out IBounds? fireZone)
    {
        fireZone = null;
        if (FireZonesTracker != null && EnableFireZoneTracker && !FireZonesTracker.IsInAnyFireZone(owner, out _))
        {
            boundsDummy.Set(owner, newPosition - oldPosition);
            if (FireZonesTracker.IsInAnyFireZone(boundsDummy, out fireZone))
                return false;
        }

        owner.XZ = newPosition;
        return true;
    }

    public void ForgetObstacle()
    {
        unexpectedObstacleAhead = false;
        obstacleAvoidingDirectionZ = 0;
        lastObstaclePosition = Vector2.Zero;
    }
}
