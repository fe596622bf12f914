namespace Skelmoor;

/// <summary>
/// Draws units that share a spot slightly apart. Their real positions don't change. <see cref="CrowdSigns"/> then places the signs over
/// them.
/// </summary>
public sealed class CrowdSpacing : Component, ILateFrameHandler
{
    /// <summary>Maximum distance of a picture from its unit, along the road and across it.</summary>
    static readonly Vector2 maxOffset = new(54, GameController.RoadMaxZ);

    /// <summary>Room that a unit of average height wants around it.</summary>
    static readonly Vector2 friendSpacing = new(36, 52), enemySpacing = new(46, 52);

    /// <summary>Distance along the road between two units that fight each other. The crowd makes way for them.</summary>
    const float ArmsLength = 33;

    /// <summary>Maximum distance across the road between two units that fight each other.</summary>
    const float MaxDuelDepth = 30;

    /// <summary>How quickly the pictures of these two units move towards each other.</summary>
    const float DuelRate = 7;

    /// <summary>The striker's share of this movement. His opponent makes the rest.</summary>
    const float StrikerShare = 0.65f;

    /// <summary>
    /// How strongly the player's people are pulled to the front of a crush, and enemies to the back, relative to the push that keeps units
    /// apart.
    /// </summary>
    const float FrontPullStrength = 0.4f;

    /// <summary>Speed at which two units on one spot are pushed apart, in units per second. It drops with their distance.</summary>
    const float PushSpeed = 110;

    /// <summary>How quickly a picture returns to its unit.</summary>
    const float ReturnRate = 0.3f;

    /// <summary>The same for a unit that strikes another. It stays near its spot, or its blows wouldn't seem to hit.</summary>
    const float DuelReturnRate = 0.8f;

    /// <summary>The same for dying units, which have to be back on their spot before their corpse appears there.</summary>
    const float DyingReturnRate = 5;

    /// <summary>Maximum speed of the picture of a unit that isn't walking, in units per second. Faster ones would visibly glide.</summary>
    const float MaxGlideSpeed = 6;

    /// <summary>The crowd never pushes pictures of the player's people closer than this to the enemy's base.</summary>
    const float MinEnemyBaseDistance = 16;

    /// <summary>
    /// How far an enemy's picture may be ahead of him as he leaves the barricade, so that the player sees early who is coming.
    /// </summary>
    const float MaxLead = 22;

    /// <summary>How far behind the barricade's edge the picture starts to move ahead.</summary>
    const float LeadStartDistance = 100;

    /// <summary>Distance from the barricade's left side to the edge where the picture waits.</summary>
    const float BarricadeEdgeOffset = 12;

    readonly List<CommonUnitBehaviour> crowd = [];
    readonly CrowdSigns signs = new();

    /// <summary>The offsets of the pictures in the last frame, in the order of the crowd.</summary>
    readonly List<Vector2> previousOffsets = [];

    public void OnLateFrame()
    {
        UpdateCrowd();

        for (int i = 0; i < crowd.Count; i++)
        {
            for (int other = i + 1; other < crowd.Count; other++)
                Separate(crowd[i], crowd[other]);

            KeepAtArmsLength(crowd[i]);
        }

        for (int i = 0; i < crowd.Count; i++)
        {
            MoveBack(crowd[i]);
            LimitGlide(crowd[i], previousOffsets[i]);
        }

        signs.Place(crowd);
    }

    /// <summary>Adds new units to the crowd. Dying units stay in it until their body is gone.</summary>
    void UpdateCrowd()
    {
        crowd.RemoveAll(it => !it.Exists());

        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (it is CommonUnitBehaviour unit && !crowd.Contains(unit))
                crowd.Add(unit);
        }

        previousOffsets.Clear();
        foreach (var unit in crowd)
            previousOffsets.Add(unit.BattleUnit.VisualOffset);
    }

    static Vector2 GetVisualXZ(CommonUnitBehaviour unit) => unit.XZ + unit.BattleUnit.VisualOffset;

    static void Separate(CommonUnitBehaviour one, CommonUnitBehaviour other)
    {
        if (one.IsDead || other.IsDead)
            return;

        bool isDuel = GetOpponent(one) == other || GetOpponent(other) == one;
        if (isDuel)
            return;

        var spacing = GetAverageHeight(one, other) * (one.Team == other.Team ? friendSpacing : enemySpacing);
        // As a share of the spacing: at 1, the units have enough room.
        var relativeOffset = (GetVisualXZ(other) - GetVisualXZ(one)) / spacing;
        float relativeDistance = relativeOffset.Length();
        if (relativeDistance >= 1)
            return;

        // The direction in which the other unit is pushed; the first one is pushed the opposite way.
        var direction = relativeDistance > 0 ? relativeOffset / relativeDistance : Vector2.UnitY;
        if (one.Team != other.Team)
            direction.Y += one.Team == UnitTeam.Left ? FrontPullStrength : -FrontPullStrength;

        var push = direction * (1 - relativeDistance) * PushSpeed * Clock.DeltaTime;
        bool areBosses = UnitsManager.IsBoss(one.CreatureType) && UnitsManager.IsBoss(other.CreatureType);
        Nudge(one, -push * GetPushFactor(one, other), areBosses);
        Nudge(other, push * GetPushFactor(other, one), areBosses);
    }

    /// <summary>
    /// Returns how strongly the unit is pushed: normally 1. If only one of the two stands still, it stays, and the other is pushed twice as
    /// far.
    /// </summary>
    static float GetPushFactor(CommonUnitBehaviour unit, CommonUnitBehaviour other)
    {
        bool standsStill = IsStandingStill(unit);
        if (standsStill == IsStandingStill(other))
            return 1;

        return standsStill ? 0 : 2;
    }

    /// <summary>Whether the unit strikes, shoots or reloads. A walking or falling unit may drift.</summary>
    static bool IsStandingStill(CommonUnitBehaviour unit) => !unit.IsDead && !unit.BattleUnit.IsPlayingClip(unit.ClipMove);

    /// <summary>Returns the average height of the two: 1 is normal, and 1.4 the maximum.</summary>
    static float GetAverageHeight(CommonUnitBehaviour one, CommonUnitBehaviour other) =>
        Math.Min(1.4f, (one.RelativeHeight + other.RelativeHeight) / 2);

    /// <summary>Returns the unit that this one is striking, if any.</summary>
    static CommonUnitBehaviour? GetOpponent(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || !unit.IsAttackingMeleeTarget)
            return null;

        return unit.Target is CommonUnitBehaviour { IsDead: false } opponent ? opponent : null;
    }

    /// <summary>Moves the pictures of the unit and its opponent towards an arm's length from each other.</summary>
    static void KeepAtArmsLength(CommonUnitBehaviour unit)
    {
        if (GetOpponent(unit) is not { } opponent)
            return;

        var gap = GetVisualXZ(opponent) - GetVisualXZ(unit);
        float targetX = unit.MoveDirectionX * ArmsLength * GetAverageHeight(unit, opponent);
        var targetGap = new Vector2(targetX, Math.Clamp(gap.Y, -MaxDuelDepth, MaxDuelDepth));
        var offset = (gap - targetGap) * Math.Min(1, DuelRate * Clock.DeltaTime);
        Nudge(unit, offset * StrikerShare);
        Nudge(opponent, -offset * (1 - StrikerShare));
    }

    /// <param name="isByBoss">whether a boss pushes; other bosses are moved only then</param>
    static void Nudge(CommonUnitBehaviour unit, Vector2 offset, bool isByBoss = false)
    {
        if (isByBoss || !UnitsManager.IsBoss(unit.CreatureType))
            unit.BattleUnit.VisualOffset += offset;
    }

    /// <summary>Moves the picture back towards its unit, and keeps it on the road.</summary>
    static void MoveBack(CommonUnitBehaviour unit)
    {
        if (unit.FixedVisualOffset is { } fixedOffset)
        {
            unit.BattleUnit.VisualOffset = fixedOffset;
            return;
        }

        float remaining = MathF.Exp(-GetReturnRate(unit) * Clock.DeltaTime);
        var offset = Vector2.Clamp(unit.BattleUnit.VisualOffset * remaining, -maxOffset, maxOffset);

        var position = unit.XZ;
        // The bus blocks the far side of the road.
        float farEdge = position.X < UnitMover.BusCornerX ? UnitMover.BusCornerZ : GameController.RoadMaxZ;
        // If the unit itself is beyond an edge, its picture may stay there.
        float toNearEdge = Math.Min(0, GameController.RoadMinZ - position.Y);
        float toFarEdge = Math.Max(0, farEdge - position.Y);
        offset.Y = Math.Clamp(offset.Y, toNearEdge, toFarEdge);

        if (unit.Team == UnitTeam.Left && GameController.Instance.RightTeam.Base is { IsDead: false } enemyBase)
        {
            float toEnemyBase = Math.Max(0, enemyBase.Left - MinEnemyBaseDistance - position.X);
            offset.X = Math.Min(offset.X, toEnemyBase);
        }

        if (unit.Team == UnitTeam.Right && GetLeadAtBarricade(unit) is { } lead)
            offset.X = Math.Min(offset.X, -lead);

        unit.BattleUnit.VisualOffset = offset;
    }

    static float GetReturnRate(CommonUnitBehaviour unit)
    {
        if (unit.IsDead)
            return DyingReturnRate;

        return GetOpponent(unit) != null ? DuelReturnRate : ReturnRate;
    }

    /// <summary>Returns how far an enemy's picture is ahead of him; null if he isn't behind the barricade.</summary>
    static float? GetLeadAtBarricade(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || UnitsManager.IsBoss(unit.CreatureType))
            return null;
        if (GameController.Instance.RightTeam.Base is not BarricadeBehaviour { IsDead: false } barricade)
            return null;

        float distanceToEdge = unit.XZ.X - (barricade.Left + BarricadeEdgeOffset);
        if (distanceToEdge <= 0)
            return null;

        // The picture waits at the edge until the unit itself arrives there.
        if (distanceToEdge < MaxLead)
            return distanceToEdge;

        return MaxLead * Math.Clamp((LeadStartDistance - distanceToEdge) / (LeadStartDistance - MaxLead), 0, 1);
    }

    static void LimitGlide(CommonUnitBehaviour unit, Vector2 previous)
    {
        if (unit.IsDead || unit.FixedVisualOffset != null)
            return;

        var offset = unit.BattleUnit.VisualOffset - previous;
        // Walking units would otherwise jump at the barricade's edge and at the corner of the bus.
        float maxStep = (IsStandingStill(unit) ? MaxGlideSpeed : PushSpeed) * Clock.DeltaTime;
        if (offset.LengthSquared() > maxStep * maxStep)
            unit.BattleUnit.VisualOffset = previous + Vector2.Normalize(offset) * maxStep;
    }
}
