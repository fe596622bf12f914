namespace Skelmoor;

/// <summary>
/// Draws units that share a spot slightly apart. Their real positions don't change. <see cref="CrowdSigns"/> then places the signs over
/// them.
/// </summary>
public sealed class CrowdSpacing : Component, ILate
{
    /// <summary>Maximum distance of a picture from its unit, along the road and across it.</summary>
    static readonly Vector2 farthest = new(54, GameController.RoadMaxZ);

    /// <summary>Room that a unit of average height wants around it.</summary>
    static readonly Vector2 roomAmongFriends = new(36, 52), roomAmongFoes = new(46, 52);

    /// <summary>Distance along the road between two units that fight each other. The crowd makes way for them.</summary>
    const float ArmsLength = 33;

    /// <summary>Maximum distance between these two across the road.</summary>
    const float DepthOfDuel = 30;

    /// <summary>How quickly these two move together.</summary>
    const float DuelRate = 7;

    /// <summary>The striker's share of the distance.</summary>
    const float WayOfStriker = 0.65f;

    /// <summary>
    /// How strongly the player's people are pulled to the front of a crush, and enemies to the back, relative to the push that keeps units
    /// apart.
    /// </summary>
    const float PeopleBefore = 0.4f;

    /// <summary>Speed at which two units on one spot are pushed apart, in units per second. It drops with their distance.</summary>
    const float PushSpeed = 110;

    /// <summary>How quickly a picture returns to its unit.</summary>
    const float ReturnRate = 0.3f;

    /// <summary>A unit that strikes another stays near its spot, or its blows wouldn't seem to hit.</summary>
    const float ReturnRateInDuel = 0.8f;

    /// <summary>Fast, so that dying units are back on their spot before their corpse appears there.</summary>
    const float ReturnRateOfDying = 5;

    /// <summary>Maximum speed of the picture of a unit that isn't walking, in units per second. Faster ones would visibly glide.</summary>
    const float SpeedWithoutSteps = 6;

    /// <summary>The crowd never pushes pictures of the player's people closer than this to the enemy's base.</summary>
    const float BeforeWall = 16;

    /// <summary>
    /// How far an enemy's picture may be ahead of him as he leaves the barricade, so that the player sees early who is coming.
    /// </summary>
    const float FarthestAhead = 22;

    /// <summary>How far behind the barricade's edge the picture starts to move ahead.</summary>
    const float HurriesFrom = 100;

    /// <summary>From the barricade's left side to the edge where the picture waits.</summary>
    const float EdgeOfBarricade = 12;

    readonly List<CommonUnitBehaviour> crowd = [];
    readonly CrowdSigns signs = new();

    /// <summary>The offsets of the pictures in the last frame, in the order of the crowd.</summary>
    readonly List<Vector2> shiftsBefore = [];

    public void OnLate()
    {
        Gather();
        for (int i = 0; i < crowd.Count; i++)
        {
            for (int other = i + 1; other < crowd.Count; other++)
                Separate(crowd[i], crowd[other]);
            KeepAtArmsLength(crowd[i]);
        }
        for (int i = 0; i < crowd.Count; i++)
        {
            Settle(crowd[i]);
            HoldStill(crowd[i], shiftsBefore[i]);
        }
        signs.Place(crowd);
    }

    /// <summary>Adds new units to the crowd. Dying units stay in it until their body is gone.</summary>
    void Gather()
    {
        crowd.RemoveAll(static it => !it.Exists());
        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (it is CommonUnitBehaviour unit && !crowd.Contains(unit))
                crowd.Add(unit);
        }
        shiftsBefore.Clear();
        foreach (var unit in crowd)
            shiftsBefore.Add(unit.BattleUnit.PictureShift);
    }

    static Vector2 SeenAt(CommonUnitBehaviour unit) => unit.XZ + unit.BattleUnit.PictureShift;

    static void Separate(CommonUnitBehaviour one, CommonUnitBehaviour other)
    {
        if (one.IsDead || other.IsDead)
            return;
        bool isDuel = OpponentOf(one) == other || OpponentOf(other) == one;
        if (isDuel)
            return;
        var room = one.Team == other.Team ? roomAmongFriends : roomAmongFoes;
        var apart = (SeenAt(other) - SeenAt(one)) / (SizeOf(one, other) * room);
        float distance = apart.Length();
        if (distance >= 1)
            return;
        var way = distance > 0 ? apart / distance : Vector2.UnitY;
        if (one.Team != other.Team)
            way.Y += one.Team == UnitTeam.Left ? PeopleBefore : -PeopleBefore;
        var push = way * (1 - distance) * PushSpeed * Clock.Delta;
        float share = 2 * ShareOfWay(one, other);
        bool areBosses = UnitsManager.IsBoss(one.CreatureType) && UnitsManager.IsBoss(other.CreatureType);
        Nudge(one, -push * share, areBosses);
        Nudge(other, push * (2 - share), areBosses);
    }

    /// <summary>Returns the first unit's share of a push: 0 if only this unit stands still, 1 if only the other does, else half.</summary>
    static float ShareOfWay(CommonUnitBehaviour one, CommonUnitBehaviour other)
    {
        bool standsStill = StandsStill(one);
        if (standsStill == StandsStill(other))
            return 0.5f;
        return standsStill ? 0 : 1;
    }

    /// <summary>Whether the unit strikes, shoots or reloads. A walking or falling unit may drift.</summary>
    static bool StandsStill(CommonUnitBehaviour unit) => !unit.IsDead && !unit.BattleUnit.IsPlayingClip(unit.ClipMove);

    /// <summary>Returns the average height of the two: 1 is normal, and 1.4 the maximum.</summary>
    static float SizeOf(CommonUnitBehaviour one, CommonUnitBehaviour other) =>
        Math.Min(1.4f, (one.SpawnBarOffset + other.SpawnBarOffset) / (2 * CreaturesOffsets.UsualHeight));

    /// <summary>Returns the unit that this one is striking, if any.</summary>
    static CommonUnitBehaviour? OpponentOf(CommonUnitBehaviour unit) =>
        unit is { IsDead: false, IsAttackingMeleeTarget: true, Target: CommonUnitBehaviour { IsDead: false } opponent } ? opponent : null;

    /// <summary>Moves the pictures of the unit and its opponent towards an arm's length from each other.</summary>
    static void KeepAtArmsLength(CommonUnitBehaviour unit)
    {
        if (OpponentOf(unit) is not { } opponent)
            return;
        var gap = SeenAt(opponent) - SeenAt(unit);
        var wanted = new Vector2(unit.MoveDirectionX * ArmsLength * SizeOf(unit, opponent), Math.Clamp(gap.Y, -DepthOfDuel, DepthOfDuel));
        var way = (gap - wanted) * Math.Min(1, DuelRate * Clock.Delta);
        Nudge(unit, way * WayOfStriker);
        Nudge(opponent, way * (WayOfStriker - 1));
    }

    /// <param name="isByBoss">whether a boss pushes; other bosses are moved only then</param>
    static void Nudge(CommonUnitBehaviour unit, Vector2 by, bool isByBoss = false)
    {
        if (isByBoss || !UnitsManager.IsBoss(unit.CreatureType))
            unit.BattleUnit.PictureShift += by;
    }

    /// <summary>Moves the picture back towards its unit, and keeps it on the road.</summary>
    static void Settle(CommonUnitBehaviour unit)
    {
        if (unit.FixedPictureShift is { } always)
        {
            unit.BattleUnit.PictureShift = always;
            return;
        }
        float remaining = MathF.Exp(-ReturnRateOf(unit) * Clock.Delta);
        var shift = Vector2.Clamp(unit.BattleUnit.PictureShift * remaining, -farthest, farthest);
        var at = unit.XZ;
        float farEdge = at.X < UnitMover.BusCornerX ? UnitMover.BusCornerZ : GameController.RoadMaxZ;
        shift.Y = Math.Clamp(shift.Y, Math.Min(0, GameController.RoadMinZ - at.Y), Math.Max(0, farEdge - at.Y));
        if (unit.Team == UnitTeam.Left && GameController.Instance.RightTeam.Base is { IsDead: false } wall)
            shift.X = Math.Min(shift.X, Math.Max(0, wall.Left - BeforeWall - at.X));
        if (unit.Team == UnitTeam.Right && GetLeadAtBarricade(unit) is { } lead)
            shift.X = Math.Min(shift.X, -lead);
        unit.BattleUnit.PictureShift = shift;
    }

    static float ReturnRateOf(CommonUnitBehaviour unit)
    {
        if (unit.IsDead)
            return ReturnRateOfDying;
        return OpponentOf(unit) != null ? ReturnRateInDuel : ReturnRate;
    }

    /// <summary>Returns how far an enemy's picture is ahead of him; null if he isn't behind the barricade.</summary>
    static float? GetLeadAtBarricade(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || UnitsManager.IsBoss(unit.CreatureType))
            return null;
        if (GameController.Instance.RightTeam.Base is not BarricadeBehaviour { IsDead: false } wall)
            return null;
        float wayToGo = unit.XZ.X - (wall.Left + EdgeOfBarricade);
        if (wayToGo <= 0)
            return null;
        if (wayToGo < FarthestAhead)
            return wayToGo;
        return FarthestAhead * Math.Clamp((HurriesFrom - wayToGo) / (HurriesFrom - FarthestAhead), 0, 1);
    }

    static void HoldStill(CommonUnitBehaviour unit, Vector2 before)
    {
        if (!StandsStill(unit) || unit.FixedPictureShift != null)
            return;
        var way = unit.BattleUnit.PictureShift - before;
        float most = SpeedWithoutSteps * Clock.Delta;
        if (way.LengthSquared() > most * most)
            unit.BattleUnit.PictureShift = before + Vector2.Normalize(way) * most;
    }
}
