namespace Skelmoor;

/// <summary>
/// Units don't block each other, so a fight piles up on a few spots. This moves pictures a little apart, and <see cref="CrowdSigns"/> what
/// hangs over them. Where a unit stands for the rules stays as it is.
/// </summary>
public sealed class CrowdSpacing : Component, ILate
{
    /// <summary>Farthest that a picture strays, along the road and across it.</summary>
    static readonly Vector2 farthest = new(54, GameController.RoadMaxZ);

    /// <summary>Room that a unit of the usual height wants around it.</summary>
    static readonly Vector2 roomAmongFriends = new(36, 52), roomAmongFoes = new(46, 52);

    /// <summary>Between two units that fight each other, who also stand nearly side by side. The crowd makes way for the pair.</summary>
    const float ArmsLength = 33, DepthOfDuel = 30;

    /// <summary>How quickly the two come together, and how much of the way is the striker's.</summary>
    const float DuelRate = 7, WayOfStriker = 0.65f;

    /// <summary>The player's people come to the front of a crush, enemies stay behind them: how strongly, against keeping apart.</summary>
    const float PeopleBefore = 0.4f;

    /// <summary>Units a second for two on one spot; the farther they are apart, the slower they go.</summary>
    const float PushSpeed = 110, ReturnRate = 0.3f;

    /// <summary>A unit that strikes another stays near its spot, or the blows wouldn't seem to land.</summary>
    const float ReturnRateInDuel = 0.8f;

    /// <summary>The dying are back on their spot before their corpse takes it.</summary>
    const float ReturnRateOfDying = 5;

    /// <summary>Units a second. A picture without steps mustn't be seen to glide.</summary>
    const float SpeedWithoutSteps = 6;

    /// <summary>No unit's picture is pushed nearer to the base that it strikes.</summary>
    const float BeforeWall = 16;

    /// <summary>
    /// From the barricade's edge: whoever comes out from behind it is soon drawn before it, where he can be told. His picture hurries
    /// ahead of him on the way, and then waits for him.
    /// </summary>
    const float OutOfBarricade = 12, FarthestAhead = 22, HurriesFrom = 100;

    readonly List<CommonUnitBehaviour> crowd = [];
    readonly CrowdSigns signs = new();

    /// <summary>Where the pictures of the crowd were in the last frame, in its order.</summary>
    readonly List<Vector2> shiftsBefore = [];

    public void OnLate()
    {
        Gather();
        for (int i = 0; i < crowd.Count; i++)
        {
            for (int other = i + 1; other < crowd.Count; other++)
                Separate(crowd[i], crowd[other]);
            FaceOpponent(crowd[i]);
        }
        for (int i = 0; i < crowd.Count; i++)
        {
            Settle(crowd[i]);
            HoldStill(crowd[i], shiftsBefore[i]);
        }
        signs.Place(crowd);
    }

    /// <summary>The dying stay in the list until their body is gone.</summary>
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
        if (one.IsDead || other.IsDead || OpponentOf(one) == other || OpponentOf(other) == one)
            return;
        float size = SizeOf(one, other);
        var apart = (SeenAt(other) - SeenAt(one)) / (size * (one.Team == other.Team ? roomAmongFriends : roomAmongFoes));
        float distance = apart.Length();
        if (distance >= 1)
            return;
        var way = distance > 0 ? apart / distance : Vector2.UnitY;
        if (one.Team != other.Team)
            way.Y += one.Team == UnitTeam.Left ? PeopleBefore : -PeopleBefore;
        var push = way * (1 - distance) * PushSpeed * Clock.Delta;
        // A unit that stands still makes no way, so the other makes all of it.
        float share = 2 * ShareOfWay(one, other);
        bool areBosses = UnitsManager.IsBoss(one.CreatureType) && UnitsManager.IsBoss(other.CreatureType);
        Nudge(one, -push * share, areBosses);
        Nudge(other, push * (2 - share), areBosses);
    }

    static float ShareOfWay(CommonUnitBehaviour one, CommonUnitBehaviour other) =>
        StandsStill(one) == StandsStill(other) ? 0.5f : StandsStill(one) ? 0 : 1;

    /// <summary>A unit that strikes, shoots or reloads. One that walks or falls may drift on the way.</summary>
    static bool StandsStill(CommonUnitBehaviour unit) => !unit.IsDead && !unit.BattleUnit.IsPlayingClip(unit.ClipMove);

    static float SizeOf(CommonUnitBehaviour one, CommonUnitBehaviour other) =>
        Math.Min(1.4f, (one.SpawnBarOffset + other.SpawnBarOffset) / (2 * CreaturesOffsets.UsualHeight));

    /// <summary>The unit that this one strikes.</summary>
    static CommonUnitBehaviour? OpponentOf(CommonUnitBehaviour unit) =>
        unit is { IsDead: false, IsAttackingMeleeTarget: true, Target: CommonUnitBehaviour { IsDead: false } opponent } ? opponent : null;

    static void FaceOpponent(CommonUnitBehaviour unit)
    {
        if (OpponentOf(unit) is not { } opponent)
            return;
        var gap = SeenAt(opponent) - SeenAt(unit);
        var wanted = new Vector2(unit.MoveDirectionX * ArmsLength * SizeOf(unit, opponent), Math.Clamp(gap.Y, -DepthOfDuel, DepthOfDuel));
        var way = (gap - wanted) * Math.Min(1, DuelRate * Clock.Delta);
        Nudge(unit, way * WayOfStriker);
        Nudge(opponent, way * (WayOfStriker - 1));
    }

    /// <param name="isByBoss">bosses stay where they are, unless another one stands there</param>
    static void Nudge(CommonUnitBehaviour unit, Vector2 by, bool isByBoss = false)
    {
        if (isByBoss || !UnitsManager.IsBoss(unit.CreatureType))
            unit.BattleUnit.PictureShift += by;
    }

    static void Settle(CommonUnitBehaviour unit)
    {
        if (unit.FixedPictureShift is { } always)
        {
            unit.BattleUnit.PictureShift = always;
            return;
        }
        float rate = unit.IsDead ? ReturnRateOfDying : OpponentOf(unit) != null ? ReturnRateInDuel : ReturnRate;
        var shift = Vector2.Clamp(unit.BattleUnit.PictureShift * MathF.Exp(-rate * Clock.Delta), -farthest, farthest);
        var at = unit.XZ;
        float back = at.X < UnitMover.BusCornerX ? UnitMover.BusCornerZ : GameController.RoadMaxZ;
        shift.Y = Math.Clamp(shift.Y, Math.Min(0, GameController.RoadMinZ - at.Y), Math.Max(0, back - at.Y));
        if (unit.Team == UnitTeam.Left && GameController.Instance.ZombieBase is { IsDead: false } wall)
            shift.X = Math.Min(shift.X, Math.Max(0, wall.Left - BeforeWall - at.X));
        if (unit.Team == UnitTeam.Right)
            shift.X = Math.Min(shift.X, GetWayOutOfBarricade(unit));
        unit.BattleUnit.PictureShift = shift;
    }

    static float GetWayOutOfBarricade(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || UnitsManager.IsBoss(unit.CreatureType)
            || GameController.Instance.ZombieBase is not BarricadeBehaviour { IsDead: false } wall)
            return float.MaxValue;
        float behind = unit.XZ.X - (wall.Left + OutOfBarricade);
        if (behind <= 0)
            return float.MaxValue;
        return behind < FarthestAhead ? -behind : -FarthestAhead * Math.Clamp((HurriesFrom - behind) / (HurriesFrom - FarthestAhead), 0, 1);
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
