namespace Skelmoor;

/// <summary>Moves somebody over the road, one fixed step at a time, and turns him round.</summary>
public sealed class UnitMover
{
    public enum MoveResult { Moved, AvoidingObstacle, NotMoved, Stunned }

    [Flags]
    public enum MoveOptions { Default = 0, NoFireAvoiding = 1 }

    public const float BusCornerX = -191, BusCornerZ = 64, BusWheelCenter = -217;

    ICommonBehaviour owner = null!;
    UnitTargeter targeter = null!;

    public ICommonBehaviour? Target { get; set; }
    public IFireZonesTracker? FireZonesTracker { get; private set; }

    /// <summary>Off lets him walk into fire.</summary>
    public bool EnableFireZoneTracker { get; set; }

    public void Init(ICommonBehaviour owner, UnitTargeter targeter, IFireZonesTracker? fireZonesTracker)
    {
        this.owner = owner;
        this.targeter = targeter;
        FireZonesTracker = fireZonesTracker;
        EnableFireZoneTracker = true;
    }

    public void LookAtDirection(bool right) => LookAtDir(right ? 1 : -1);

    /// <returns>false if he looked there already</returns>
    public bool LookAtDir(int dir)
    {
        if (dir == targeter.MoveDirectionX)
            return false;
        targeter.MoveDirectionX = dir;
        owner.Scale = new Vector2(dir, 1);
        return true;
    }
}
