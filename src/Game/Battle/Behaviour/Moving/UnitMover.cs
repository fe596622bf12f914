namespace Skelmoor;

/// <summary>
/// Moves a unit on the road, one fixed step at a time. Units don't block each other. A position's Y is the depth on the road, which names
/// call Z.
/// </summary>
public sealed partial class UnitMover
{
    public enum MoveResult
    {
        Moved,
        AvoidingObstacle,
        NotMoved,

        /// <summary>The unit pauses at a fire.</summary>
        Stunned,
    }

    [Flags]
    public enum MoveOptions
    {
        Default = 0,

        /// <summary>Stops at a fire instead of walking round it.</summary>
        NoFireAvoiding = 1,
    }

    /// <summary>A unit that appears left of this is under the bus.</summary>
    public const float BusWheelCenter = -217;

    const float PositionTolerance = 0.0001f;

    /// <summary>Distance from the middle of the bus to where people can strike it.</summary>
    const float BusFrontOffsetX = 100;

    ICommonBehaviour owner = null!;
    UnitTargeter targeter = null!;

    /// <summary>Random offset from the target's middle, so that its attackers spread out across the road.</summary>
    float randomOffsetZ;

    public ICommonBehaviour? Target
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            if (value != null)
                randomOffsetZ = GetRandomOffsetZ(value);
        }
    }

    /// <param name="fireZonesTracker">null for units that walk through fire</param>
    public void Init(ICommonBehaviour owner, UnitTargeter targeter, IFireZonesTracker? fireZonesTracker)
    {
        this.owner = owner;
        this.targeter = targeter;
        FireZonesTracker = fireZonesTracker;
        EnableFireZoneTracker = true;
        avoidBus = GameController.Instance.BattleMode.IsBusOnRoad;
    }

    float GetRandomOffsetZ(ICommonBehaviour target)
    {
        // One unit less than the greatest distance at which a blow still reaches the target.
        float offset = GameController.Instance.Dice.Range(0, target.Depth * 0.5f + targeter.MeleeZoneZ - 1);
        return target.XZ.Y >= owner.XZ.Y ? -offset : offset;
    }

    /// <summary>Returns where the unit walks to reach a target: to the near side of it, unless that would turn the unit back.</summary>
    public Vector2 GetTargetXZ(ICommonBehaviour target)
    {
        var position = target.XZ;
        float nearSideZ = position.Y + randomOffsetZ;
        float z = owner.XZ.Y;
        bool turnsBack = MathF.Sign(position.Y - z) != MathF.Sign(nearSideZ - z);
        return new Vector2(position.X, turnsBack ? position.Y : nearSideZ);
    }

    float StepLength => GetSpeed(owner) * Clock.Step;

    static float GetSpeed(ICommonBehaviour unit) => unit.Creature?.Speed.MoverSpeed ?? 0;

    public MoveResult MoveForward()
    {
        var position = owner.XZ;
        return MoveToXZ(position.X + StepLength * targeter.MoveDirectionX, position.Y);
    }

    /// <summary>Takes a step straight across the road, towards the depth at which the unit would meet the target.</summary>
    public MoveResult MoveByZ(ICommonBehaviour target)
    {
        float z = GetTargetXZ(target).Y;
        if (MathF.Abs(owner.XZ.Y - z) <= PositionTolerance)
            return MoveResult.NotMoved;

        return MoveToXZ(owner.XZ.X, z, MoveOptions.NoFireAvoiding);
    }

    /// <summary>Takes a step to intercept an approaching target.</summary>
    public MoveResult MoveInterceptStep(ICommonBehaviour target)
    {
        // The truck blocks only the back of the road. Units that it has driven past walk across to it.
        if (target is BanditTruckBehaviour)
            return MoveToXZ(Math.Clamp(owner.XZ.X, target.Left, target.Right), GetTargetXZ(target).Y);
        if (target is BusBehaviour && owner is CommonHumanBehaviour)
            return MoveToXZ(target.XZ.X + BusFrontOffsetX, target.XZ.Y);
        if (target.Type == UnitType.Base)
            return MoveForward();

        var meeting = FindMeetingPoint(owner.XZ, GetTargetXZ(target), GetSpeed(owner), GetSpeed(target), targeter.MoveDirectionX);
        return MoveToXZ(meeting.X, meeting.Y);
    }

    /// <summary>Returns where a unit meets a target that approaches along the road.</summary>
    internal static Vector2 FindMeetingPoint(Vector2 position, Vector2 target, float speed, float targetSpeed, int direction)
    {
        if (targetSpeed == 0)
            return target;

        float x = MathF.Abs(target.X - position.X);
        float z = target.Y - position.Y;
        // The target arrives while the unit is still crossing the road, or is already there.
        if (x == 0 || MathF.Abs(z) / speed > x / targetSpeed)
            return new Vector2(position.X, target.Y);

        // Both walk for the same time, the unit at an angle: sqrt(distance * distance + z * z) / speed = (x - distance) / targetSpeed.
        float ratio = speed / targetSpeed;
        float ratioSquared = ratio * ratio;
        float distance = MathF.Abs(ratio - 1) < 0.01f
            ? (x * x - z * z) / (2 * x)
            : (ratioSquared * x - MathF.Sqrt(ratioSquared * (x * x + z * z) - z * z)) / (ratioSquared - 1);
        return new Vector2(position.X + distance * direction, target.Y);
    }

    /// <summary>Takes a step past an enemy, out of its reach.</summary>
    public MoveResult MoveOutflankStep(ICommonBehaviour enemy)
    {
        if (enemy is not CommonUnitBehaviour unit)
            return MoveForward();

        var position = owner.XZ;
        var enemyPosition = enemy.XZ;
        float reach = unit.Targeter.MeleeZoneZ + 1;
        float overlap = UnitMath.GetIntersectionSizeOf2Segments(
            owner.Front, owner.Back, enemyPosition.Y - reach, enemyPosition.Y + reach);
        bool isOutOfReach = overlap < 0;
        if (isOutOfReach || FindZOutOfReach(enemyPosition.Y, reach) is not { } z)
            return MoveForward();

        float pastEnemyX = enemyPosition.X - (owner.Width * 0.5f - unit.Targeter.MeleeZoneX - 1) * targeter.MoveDirectionX;
        float distanceX = MathF.Abs(pastEnemyX - position.X);
        float distanceZ = MathF.Abs(z - position.Y);
        // Never steeper than 45 degrees, so that the unit keeps moving ahead. At least 2, so that the step isn't cut short.
        float length = MathF.Max(MathF.Max(distanceZ, distanceX), 2);
        return MoveToXZ(position.X + length * targeter.MoveDirectionX, z);
    }

    /// <returns>a depth on the nearer side of the enemy; null if the road has no room on either side</returns>
    float? FindZOutOfReach(float enemyZ, float reach)
    {
        float behindZ = enemyZ + reach + owner.Depth * 0.5f;
        float inFrontZ = enemyZ - reach - owner.Depth * 0.5f;
        bool hasRoomBehind = behindZ <= GameController.RoadMaxZ;
        bool hasRoomInFront = inFrontZ >= GameController.RoadMinZ;
        if (!hasRoomBehind && !hasRoomInFront)
            return null;
        if (hasRoomBehind != hasRoomInFront)
            return hasRoomBehind ? behindZ : inFrontZ;

        float z = owner.XZ.Y;
        return MathF.Abs(behindZ - z) < MathF.Abs(inFrontZ - z) ? behindZ : inFrontZ;
    }
}
