namespace Skelmoor;

/// <summary>
/// Nobody blocks anybody, so a fight piles up on a few spots. This moves pictures a little apart, and health bars off one another.
/// Where somebody stands for the rules stays as it is.
/// </summary>
public sealed class CrowdSpacing : Component, ILate
{
    /// <summary>Farthest that a picture strays, along the road and across it.</summary>
    static readonly Vector2 farthest = new(44, 60);

    /// <summary>Room that somebody of the usual height wants around him.</summary>
    static readonly Vector2 roomAmongFriends = new(31, 44), roomAmongFoes = new(46, 44);

    /// <summary>Between two who are at blows, who also stand nearly side by side: the rest of the crowd makes way for the pair.</summary>
    const float ArmsLength = 33, DepthOfDuel = 14;

    /// <summary>How quickly they come together, and how much of the way is the striker's.</summary>
    const float DuelRate = 7, WayOfStriker = 0.65f;

    const float UsualHeight = 54;

    /// <summary>Units a second for two on one spot; the farther they are apart, the slower they go.</summary>
    const float PushSpeed = 110, ReturnRate = 0.5f;

    /// <summary>Who is at blows with somebody stays near his spot, or the blows wouldn't seem to land.</summary>
    const float ReturnRateInDuel = 0.8f;

    /// <summary>The dying are back on their spot before their corpse takes it.</summary>
    const float ReturnRateOfDying = 5;

    const float BarWidth = 27, BarStep = 6, BarSpeed = 14;
    const int MostBarSteps = 2;
    const float HalfBody = 16;

    /// <summary>From the barricade's middle: whoever is still behind it keeps his bar to himself.</summary>
    const float BehindBarricade = -18;

    /// <summary>Nobody is pushed nearer to the base that he strikes.</summary>
    const float BeforeWall = 16;

    readonly List<CommonUnitBehaviour> crowd = [];
    readonly List<Vector2> barsPlaced = [];

    public void OnLate()
    {
        Gather();
        for (int i = 0; i < crowd.Count; i++)
        {
            for (int other = i + 1; other < crowd.Count; other++)
                Separate(crowd[i], crowd[other]);
            FaceOpponent(crowd[i]);
        }
        barsPlaced.Clear();
        foreach (var unit in crowd)
        {
            Settle(unit);
            PlaceBar(unit);
        }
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
        var push = (distance > 0 ? apart / distance : Vector2.UnitY) * (1 - distance) * PushSpeed * Clock.Delta;
        Nudge(one, -push);
        Nudge(other, push);
    }

    static float SizeOf(CommonUnitBehaviour one, CommonUnitBehaviour other) =>
        Math.Min(1.4f, (one.SpawnBarOffset + other.SpawnBarOffset) / (2 * UsualHeight));

    /// <summary>Whom he strikes.</summary>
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

    static void Nudge(CommonUnitBehaviour unit, Vector2 by)
    {
        if (!UnitsManager.IsBoss(unit.CreatureType))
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
        unit.BattleUnit.PictureShift = shift;
    }

    /// <summary>Who came first keeps his bar where it is; the others stack theirs above, as long as the stack can be read.</summary>
    void PlaceBar(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || unit.HealthBar is not { IsHealthVisible: true } bar)
            return;
        var seen = SeenAt(unit);
        var usual = new Vector2(seen.X, ApplySpriteOffsetY.Get(seen.Y) + unit.SpawnBarOffset);
        var raised = Vector2.Zero;
        bar.Visible = !IsBehindBarricade(seen.X) && !(bar.IsFaint && (IsTaken(usual) || IsCovered(unit, usual)));
        if (bar.Visible)
        {
            while (raised.Y < MostBarSteps * BarStep && IsTaken(usual + raised))
                raised.Y += BarStep;
            bar.Visible = !IsTaken(usual + raised);
        }
        if (bar.Visible)
            barsPlaced.Add(usual + raised);
        var place = bar.Object.Position;
        bar.Object.Position = place with { Y = float.Lerp(place.Y, unit.SpawnBarOffset + raised.Y, Math.Min(1, BarSpeed * Clock.Delta)) };
    }

    bool IsTaken(Vector2 place)
    {
        foreach (var bar in barsPlaced)
        {
            if (MathF.Abs(bar.X - place.X) < BarWidth && MathF.Abs(bar.Y - place.Y) < BarStep)
                return true;
        }
        return false;
    }

    /// <summary>Somebody stands before this place.</summary>
    bool IsCovered(CommonUnitBehaviour unit, Vector2 place)
    {
        foreach (var other in crowd)
        {
            var at = SeenAt(other);
            if (other != unit && !other.IsDead && MathF.Abs(at.X - place.X) < HalfBody && ApplySpriteOffsetY.Get(at.Y) + other.SpawnBarOffset > place.Y)
                return true;
        }
        return false;
    }

    static bool IsBehindBarricade(float x) =>
        GameController.Instance.ZombieBase is BarricadeBehaviour { IsDead: false } barricade && x - barricade.XZ.X > BehindBarricade;
}
