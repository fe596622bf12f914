namespace Skelmoor;

/// <summary>
/// Nobody blocks anybody, so a fight piles up on a few spots. This moves pictures a little apart, and health bars off one another.
/// Where somebody stands for the rules stays as it is.
/// </summary>
public sealed class CrowdSpacing : Component, ILate
{
    /// <summary>Farthest that a picture strays, along the road and across it.</summary>
    static readonly Vector2 farthest = new(22, 40);

    /// <summary>Room that somebody of the usual height wants around him; opponents keep at arm's length.</summary>
    static readonly Vector2 roomAmongFriends = new(27, 44), roomAmongFoes = new(42, 36);

    const float UsualHeight = 54;

    /// <summary>Units a second: slower than a walk, or feet would be seen to slide.</summary>
    const float PushSpeed = 70, ReturnRate = 0.6f;

    /// <summary>Who is at blows with somebody stays near his spot, or the blows wouldn't seem to land.</summary>
    const float ReturnRateInDuel = 1.8f;

    /// <summary>The dying are back on their spot before their corpse takes it.</summary>
    const float ReturnRateOfDying = 5;

    const float BarWidth = 27, BarStep = 6, BarSpeed = 14;
    const int MostBarSteps = 3;

    /// <summary>Of the barricade's picture, from its middle: who walks there is hidden, and so is his bar.</summary>
    const float BarricadeFrom = -18, BarricadeTo = 56;

    /// <summary>Nobody is pushed nearer to the base that he strikes.</summary>
    const float BeforeWall = 16;

    const float BossIsClearAt = 120, BossLead = 0.45f, MostBossLead = 41;

    readonly List<CommonUnitBehaviour> crowd = [];
    readonly List<Vector2> barsPlaced = [];

    public void OnLate()
    {
        Gather();
        for (int i = 0; i < crowd.Count; i++)
        {
            for (int other = i + 1; other < crowd.Count; other++)
                Separate(crowd[i], crowd[other]);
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
        if (one.IsDead || other.IsDead)
            return;
        float size = Math.Min(1.4f, (one.SpawnBarOffset + other.SpawnBarOffset) / (2 * UsualHeight));
        var apart = (SeenAt(other) - SeenAt(one)) / (size * (one.Team == other.Team ? roomAmongFriends : roomAmongFoes));
        float distance = apart.Length();
        if (distance >= 1)
            return;
        var push = (distance > 0 ? apart / distance : Vector2.UnitY) * (1 - distance) * PushSpeed * Clock.Delta;
        Nudge(one, -push);
        Nudge(other, push);
    }

    static void Nudge(CommonUnitBehaviour unit, Vector2 by)
    {
        if (!UnitsManager.IsBoss(unit.CreatureType))
            unit.BattleUnit.PictureShift += by;
    }

    /// <summary>The first boss starts at the barricade, whose picture would hide him: he is drawn ahead, less so with every step.</summary>
    public static float ShiftOfBoss(float x) => Math.Clamp((BossIsClearAt - x) * BossLead, -MostBossLead, 0);

    static void Settle(CommonUnitBehaviour unit)
    {
        if (unit.CreatureType == CreatureType.z_boss)
        {
            unit.BattleUnit.PictureShift = new Vector2(ShiftOfBoss(unit.XZ.X), 0);
            return;
        }
        bool isInDuel = unit.IsAttackingMeleeTarget && unit.Target is CommonUnitBehaviour;
        float rate = unit.IsDead ? ReturnRateOfDying : isInDuel ? ReturnRateInDuel : ReturnRate;
        var shift = Vector2.Clamp(unit.BattleUnit.PictureShift * MathF.Exp(-rate * Clock.Delta), -farthest, farthest);
        var at = unit.XZ;
        float back = at.X < UnitMover.BusCornerX ? UnitMover.BusCornerZ : GameController.RoadMaxZ;
        shift.Y = Math.Clamp(shift.Y, Math.Min(0, GameController.RoadMinZ - at.Y), Math.Max(0, back - at.Y));
        if (unit.Team == UnitTeam.Left && GameController.Instance.ZombieBase is { IsDead: false } wall)
            shift.X = Math.Min(shift.X, Math.Max(0, wall.Left - BeforeWall - at.X));
        unit.BattleUnit.PictureShift = shift;
    }

    /// <summary>Who came first keeps his bar where it is; the others stack theirs above.</summary>
    void PlaceBar(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || unit.HealthBar is not { IsHealthVisible: true } bar)
            return;
        var seen = SeenAt(unit);
        bar.Order = IsBehindBarricade(seen.X) ? 0 : BattleEffects.BarsOrder;
        var usual = new Vector2(seen.X, ApplySpriteOffsetY.Get(seen.Y) + unit.SpawnBarOffset);
        var raised = Vector2.Zero;
        if (!bar.IsFaint)
        {
            while (raised.Y < MostBarSteps * BarStep && IsTaken(usual + raised))
                raised.Y += BarStep;
            barsPlaced.Add(usual + raised);
        }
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

    static bool IsBehindBarricade(float x) =>
        GameController.Instance.ZombieBase is BarricadeBehaviour { IsDead: false } barricade
        && x - barricade.XZ.X is > BarricadeFrom and < BarricadeTo;
}
