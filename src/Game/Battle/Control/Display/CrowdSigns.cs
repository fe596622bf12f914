namespace Skelmoor;

/// <summary>
/// Places the health bars and the signs of fear and rage over a crowd, so that they cover neither each other nor a face.
/// </summary>
public sealed class CrowdSigns
{
    static readonly Vector2 barSize = new(20, 5);

    /// <summary>How quickly a bar moves to its place.</summary>
    const float BarRate = 14;

    /// <summary>Minimum distance between two bars. Any closer, nobody could tell whose bar is whose.</summary>
    const float BarSpacingX = 27, BarSpacingY = 15;

    /// <summary>How far a bar in a crowd moves: down to its owner's head or hat, and aside while it is still clear whose it is.</summary>
    const float OverHeadY = -2, OnHatY = -6, OffsetX = 5;

    /// <summary>
    /// Possible places of a bar in a crowd, best first. If none is free, the unit's outline shows its health: see
    /// <see cref="CrowdOutlines"/>.
    /// </summary>
    static readonly Vector2[] barOffsetsInCrowd =
    [
        new(0, OverHeadY), new(0, OnHatY), new(-OffsetX, OverHeadY), new(OffsetX, OverHeadY), new(-OffsetX, OnHatY), new(OffsetX, OnHatY),
    ];

    /// <summary>Possible places of the bar of a unit that no other overlaps.</summary>
    static readonly Vector2[] barOffsetsInOpen = [default, new(0, OnHatY)];

    /// <summary>Two units nearer to each other than this, along the road, overlap.</summary>
    const float OverlapX = 16;

    const float SignSize = 14, FuryOffsetY = 6;

    /// <summary>Minimum distance between two signs of morale.</summary>
    const float SignSpacing = 34;

    /// <summary>The same distance for a sign that is already visible. It is smaller, or the sign would flicker.</summary>
    const float VisibleSignSpacing = 28;

    /// <summary>Seconds for which an enemy in a crowd shows its bar after a hit.</summary>
    const double RecentHitSeconds = 1;

    /// <summary>
    /// Minimum time in seconds for which a bar stays visible or hidden. Faces and other bars pass it all the time, so it would flicker.
    /// </summary>
    const double MinBarSeconds = 0.5;

    /// <summary>Offset from the barricade's middle. Units farther right are still behind it and show no bar.</summary>
    const float BehindBarricadeX = -18;

    readonly List<Vector2> placedBars = [], placedSigns = [];
    readonly List<Bounds> taken = [];

    /// <summary>The boss who blocks the road instead of a barricade; null in most battles.</summary>
    CommonUnitBehaviour? blockingBoss;

    static CrowdFaces Faces => GameController.Instance.BattleEffects.Faces;

    public void Place(List<CommonUnitBehaviour> crowd)
    {
        Faces.Update(crowd);
        placedBars.Clear();
        placedSigns.Clear();
        blockingBoss = crowd.Find(it => !it.IsDead && it.Creature.Template.Traits.ReplacesBase);
        PlaceBars(crowd, ofNearlyDead: true);
        PlaceBars(crowd, ofNearlyDead: false);

        foreach (var unit in crowd)
        {
            PlaceSign(unit);

            if (unit.BattleUnit.FuryEffect is { } fury)
            {
                var furyPosition = GetPositionOver(unit, unit.BarOffset.Y + FuryOffsetY);
                fury.IsHidden = !Faces.IsFree(GetSignArea(furyPosition));
            }
        }

        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (it is DestructibleItem { HealthBar: { } bar })
                bar.Visible = Faces.IsFree(GetBarArea(bar.Object.World.Translation));
        }

        PlaceNumbers();
    }

    /// <summary>Moves the damage numbers away from all other signs. They come last because only they can go anywhere.</summary>
    void PlaceNumbers()
    {
        var effects = GameController.Instance.BattleEffects;
        taken.Clear();
        Faces.AddTo(taken);
        effects.Balloons.AddBubblesTo(taken);

        foreach (var sign in placedSigns)
            taken.Add(GetSignArea(sign));

        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (BattleEffects.GetHealthBar(it)?.ScreenArea is { } bar)
                taken.Add(bar);
        }

        effects.Numbers.Update(taken);
    }

    /// <summary>
    /// Places the bars of the nearly dead, or of all others. The nearly dead come first, because there isn't room for all bars.
    /// </summary>
    void PlaceBars(List<CommonUnitBehaviour> crowd, bool ofNearlyDead)
    {
        foreach (var unit in crowd)
        {
            if (CrowdOutlines.IsNearlyDeadFriend(unit) == ofNearlyDead)
                PlaceBar(unit, IsInOpen(unit, crowd));
        }
    }

    /// <summary>
    /// Shows the unit's bar if there is room. In a crowd only the player's people and enemies that were just hit have one.
    /// </summary>
    void PlaceBar(CommonUnitBehaviour unit, bool isInOpen)
    {
        if (unit.IsDead || unit.HealthBar is not { } bar)
            return;

        if (!bar.IsHealthVisible)
        {
            bar.VisibilityTime = null;
            return;
        }

        // A boss is taller than any crowd, so his bar is always in the open.
        isInOpen |= bar.IsBig;

        var defaultPosition = GetBarPosition(unit);
        bool isJustHurt = !bar.ShowsOnlyBadge && Clock.Fixed - bar.LastChangeTime < RecentHitSeconds;
        bool shouldShow = isJustHurt || !bar.IsEnemy || isInOpen;
        Vector2? freeOffset = null;
        if (shouldShow && !IsBehindObstacle(unit))
            freeOffset = FindFreeOffset(defaultPosition, isInOpen ? barOffsetsInOpen : barOffsetsInCrowd);

        // A bar jumps to its place if it has just appeared, or if time is stopped while people are placed.
        bool glides = bar.Visible && Clock.DeltaTime > 0;
        UpdateVisibility(bar, hasRoom: freeOffset != null);

        if (bar.Visible && freeOffset == null)
        {
            // It stays where it is until it may disappear.
            placedBars.Add(bar.Object.World.Translation);
            return;
        }

        var offset = freeOffset ?? Vector2.Zero;

        // There is room for the level badge only at the default place.
        bar.ShowsBadge = bar.Visible && isInOpen && offset == Vector2.Zero;

        if (bar.Visible)
            placedBars.Add(defaultPosition + offset);

        float progress = glides ? Math.Min(1, BarRate * Clock.DeltaTime) : 1;
        MoveBar(bar.Object, unit.BarOffset + offset, progress);
    }

    static void UpdateVisibility(FxHealthBar bar, bool hasRoom)
    {
        bool isNew = bar.VisibilityTime == null;
        bool canChange = isNew || Clock.DeltaTime == 0 || Clock.Fixed - bar.VisibilityTime >= MinBarSeconds;
        if (!canChange || (!isNew && bar.Visible == hasRoom))
            return;

        bar.Visible = hasRoom;
        bar.VisibilityTime = Clock.Fixed;
    }

    /// <param name="progress">the part of the way that the bar covers in this frame, from 0 to 1</param>
    static void MoveBar(SceneObject bar, Vector2 target, float progress)
    {
        var current = new Vector2(bar.Position.X, bar.Position.Y);
        bar.Position = new Vector3(Vector2.Lerp(current, target, progress), bar.Position.Z);
    }

    /// <returns>the first of these offsets that has room for a bar; null if none has</returns>
    Vector2? FindFreeOffset(Vector2 defaultPosition, Vector2[] offsets)
    {
        foreach (var offset in offsets)
        {
            var position = defaultPosition + offset;
            if (!HasBarNear(position) && Faces.IsFree(GetBarArea(position)))
                return offset;
        }

        return null;
    }

    bool HasBarNear(Vector2 position)
    {
        foreach (var bar in placedBars)
        {
            if (MathF.Abs(bar.X - position.X) < BarSpacingX && MathF.Abs(bar.Y - position.Y) < BarSpacingY)
                return true;
        }

        return false;
    }

    /// <summary>Returns the default place of the unit's bar.</summary>
    static Vector2 GetBarPosition(CommonUnitBehaviour unit) => GetPositionOver(unit, unit.BarOffset.Y) + new Vector2(unit.BarOffset.X, 0);

    /// <summary>Returns the point at this height over the unit's middle.</summary>
    static Vector2 GetPositionOver(CommonUnitBehaviour unit, float height)
    {
        var position = unit.VisualXYZ;
        return new Vector2(position.X, ApplySpriteOffsetY.Get(position.Z) + height);
    }

    static Bounds GetSignArea(Vector2 center) => Bounds.FromCenter(center, new Vector2(SignSize));

    static Bounds GetBarArea(Vector2 position) => Bounds.FromCenter(position + new Vector2(0, barSize.Y / 2), barSize);

    /// <summary>Whether no other unit overlaps this one.</summary>
    static bool IsInOpen(CommonUnitBehaviour unit, List<CommonUnitBehaviour> crowd)
    {
        var position = unit.VisualXYZ;
        foreach (var other in crowd)
        {
            if (other == unit || other.IsDead)
                continue;

            var distance = Vector3.Abs(other.VisualXYZ - position);
            // A body that is this much farther back is drawn half a body higher, because depth raises it by half.
            if (distance.X < OverlapX && distance.Z < CreaturesOffsets.NormalHeight)
                return false;
        }

        return true;
    }

    /// <summary>
    /// Shows the sign of the unit's fear or rage, unless a face or another sign is in the way. The glow behind the unit still shows its
    /// mood.
    /// </summary>
    void PlaceSign(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || unit.BattleUnit.Morale is not { HasFearOrRage: true } morale)
            return;

        var position = GetPositionOver(unit, morale.FaceHeight);
        float spacing = morale.IsFaceHidden ? SignSpacing : VisibleSignSpacing;
        bool isNearOther = placedSigns.Exists(it => Vector2.Distance(it, position) < spacing);
        morale.IsFaceHidden = isNearOther || !Faces.IsFree(GetSignArea(position));

        if (!morale.IsFaceHidden)
            placedSigns.Add(position);
    }

    /// <summary>Whether the barricade, or the boss in its place, still hides the unit.</summary>
    bool IsBehindObstacle(CommonUnitBehaviour unit)
    {
        // The boss's position is his front.
        if (blockingBoss != null && unit != blockingBoss)
            return unit.VisualXYZ.X > blockingBoss.XZ.X;

        // It's the bar that must be clear of the barricade, and it may be beside its owner's middle.
        return GameController.Instance.RightTeam.Base is BarricadeBehaviour { IsDead: false } barricade
            && GetBarPosition(unit).X > barricade.XZ.X + BehindBarricadeX;
    }
}
