namespace Skelmoor;

/// <summary>
/// Units don't block each other, so a fight piles up on a few spots. This moves pictures a little apart, and health bars off one another.
/// Where a unit stands for the rules stays as it is.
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

    const float UsualHeight = 54;

    /// <summary>Units a second for two on one spot; the farther they are apart, the slower they go.</summary>
    const float PushSpeed = 110, ReturnRate = 0.3f;

    /// <summary>A unit that strikes another stays near its spot, or the blows wouldn't seem to land.</summary>
    const float ReturnRateInDuel = 0.8f;

    /// <summary>The dying are back on their spot before their corpse takes it.</summary>
    const float ReturnRateOfDying = 5;

    /// <summary>Units a second. A picture without steps mustn't be seen to glide.</summary>
    const float SpeedWithoutSteps = 6;

    const float BarWidth = 27, BarStep = 6, BarSpeed = 14;
    const int MostBarSteps = 2;
    const float HalfBody = 16;

    /// <summary>From the place of a unit's bar down to its chin.</summary>
    const float FaceHeight = 22;

    /// <summary>Half the size of the sign of a unit's morale, and how near one that shows lets another come.</summary>
    const float HalfSign = 8, SignsApart = 34, SignsApartOnceShown = 28;

    /// <summary>In a heap only enemies that were hurt within these seconds show a bar.</summary>
    const double FreshSeconds = 1;

    /// <summary>From the barricade's middle: a unit that is still behind it shows no bar.</summary>
    const float BehindBarricade = -18;

    /// <summary>No unit's picture is pushed nearer to the base that it strikes.</summary>
    const float BeforeWall = 16;

    readonly List<CommonUnitBehaviour> crowd = [];
    readonly List<Vector2> barsPlaced = [], signsPlaced = [];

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
        barsPlaced.Clear();
        signsPlaced.Clear();
        foreach (var unit in crowd)
        {
            PlaceBar(unit);
            PlaceSign(unit);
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
        Math.Min(1.4f, (one.SpawnBarOffset + other.SpawnBarOffset) / (2 * UsualHeight));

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
        unit.BattleUnit.PictureShift = shift;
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

    /// <summary>
    /// The first unit keeps its bar where it is; the others stack theirs above, as long as the stack can be read. In a heap only the
    /// player's people have bars, and enemies that were just hurt; and no bar lies on a face in front, an enemy's on none at all.
    /// </summary>
    void PlaceBar(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || unit.HealthBar is not { IsHealthVisible: true } bar)
            return;
        var seen = SeenAt(unit);
        var usual = new Vector2(seen.X, ApplySpriteOffsetY.Get(seen.Y) + unit.SpawnBarOffset);
        float raised = 0;
        bool isJustHurt = !bar.IsFaint && Clock.Fixed - bar.ChangedAt < FreshSeconds;
        bool isDue = isJustHurt || !bar.IsEnemy || StandsFree(unit);
        int steps = isJustHurt ? MostBarSteps : 0;
        while (!IsFree(unit, usual + new Vector2(0, raised), isJustHurt) && steps-- > 0)
            raised += BarStep;
        var found = usual + new Vector2(0, raised);
        bar.Visible = isDue && !IsBehindBarricade(seen.X) && IsFree(unit, found, isJustHurt);
        bar.ShowsBadge = raised == 0 && StandsFree(unit);
        if (bar.Visible)
            barsPlaced.Add(found);
        var place = bar.Object.Position;
        bar.Object.Position = place with { Y = float.Lerp(place.Y, unit.SpawnBarOffset + raised, Math.Min(1, BarSpeed * Clock.Delta)) };
    }

    /// <summary>No other unit overlaps it.</summary>
    bool StandsFree(CommonUnitBehaviour unit)
    {
        var seen = SeenAt(unit);
        foreach (var other in crowd)
        {
            var apart = Vector2.Abs(SeenAt(other) - seen);
            if (other != unit && !other.IsDead && apart.X < HalfBody && apart.Y < UsualHeight)
                return false;
        }
        return true;
    }

    /// <summary>Fear and rage seize many at once. In a heap one face speaks for those around; the light behind each tells the rest.</summary>
    void PlaceSign(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || unit.BattleUnit.Morale is not { ShowsFace: true } morale)
            return;
        var seen = SeenAt(unit);
        var place = new Vector2(seen.X, ApplySpriteOffsetY.Get(seen.Y) + morale.FaceHeight);
        float apart = morale.IsFaceHidden ? SignsApart : SignsApartOnceShown;
        morale.IsFaceHidden = signsPlaced.Exists(it => Vector2.Distance(it, place) < apart) || IsBeforeFace(unit, place, isUrgent: false, HalfSign);
        if (!morale.IsFaceHidden)
            signsPlaced.Add(place);
    }

    bool IsFree(CommonUnitBehaviour unit, Vector2 place, bool isUrgent) => !IsTaken(place) && !IsBeforeFace(unit, place, isUrgent);

    bool IsTaken(Vector2 place)
    {
        foreach (var bar in barsPlaced)
        {
            if (MathF.Abs(bar.X - place.X) < BarWidth && MathF.Abs(bar.Y - place.Y) < BarStep)
                return true;
        }
        return false;
    }

    /// <summary>Whether the unit's bar or sign would hide the face of another.</summary>
    /// <param name="isUrgent">for one of the player's people: it may hide the face of somebody behind</param>
    /// <param name="reach">half the height of what is to stand there</param>
    bool IsBeforeFace(CommonUnitBehaviour unit, Vector2 place, bool isUrgent, float reach = 0)
    {
        float depth = SeenAt(unit).Y;
        foreach (var other in crowd)
        {
            var at = SeenAt(other);
            bool isCovered = !isUrgent || at.Y < depth || unit.Team != UnitTeam.Left;
            if (other == unit || other.IsDead || !isCovered || MathF.Abs(at.X - place.X) >= HalfBody)
                continue;
            float over = ApplySpriteOffsetY.Get(at.Y) + other.SpawnBarOffset - place.Y;
            if (over > -reach && over < FaceHeight + reach)
                return true;
        }
        return false;
    }

    static bool IsBehindBarricade(float x) =>
        GameController.Instance.ZombieBase is BarricadeBehaviour { IsDead: false } barricade && x - barricade.XZ.X > BehindBarricade;
}
