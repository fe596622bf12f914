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
    const float BarsApartX = 27, BarsApartY = 15;

    /// <summary>How far a bar in a crowd moves: down to its owner's head or hat, and aside while it is still clear whose it is.</summary>
    const float Close = -2, OnHat = -6, Aside = 5;

    /// <summary>
    /// Possible places of a bar in a crowd, best first. If none is free, the unit's outline shows its health: see
    /// <see cref="CrowdRelief"/>.
    /// </summary>
    static readonly Vector2[] placesInHeap =
    [
        new(0, Close), new(0, OnHat), new(-Aside, Close), new(Aside, Close), new(-Aside, OnHat), new(Aside, OnHat),
    ];

    /// <summary>Possible places of the bar of a unit that no other overlaps.</summary>
    static readonly Vector2[] placesInTheOpen = [default, new(0, OnHat)];

    const float HalfBody = 16;

    const float SignSize = 14, FuryOverBar = 6;

    /// <summary>Minimum distance between two signs of morale.</summary>
    const float SignsApart = 34;

    /// <summary>A visible sign may be nearer, or it would flicker.</summary>
    const float SignsApartOnceShown = 28;

    /// <summary>Seconds for which an enemy in a crowd shows its bar after a hit.</summary>
    const double FreshSeconds = 1;

    /// <summary>Offset from the barricade's middle. Units farther right are still behind it and show no bar.</summary>
    const float BehindBarricade = -18;

    readonly List<Vector2> barsPlaced = [], signsPlaced = [];
    readonly List<Area> taken = [];

    static CrowdFaces Faces => GameController.Instance.BattleEffects.Faces;

    public void Place(List<CommonUnitBehaviour> crowd)
    {
        Faces.Look(crowd);
        barsPlaced.Clear();
        signsPlaced.Clear();
        PlaceBars(crowd, ofNearlyDead: true);
        PlaceBars(crowd, ofNearlyDead: false);
        foreach (var unit in crowd)
        {
            PlaceSign(unit);
            if (unit.BattleUnit.Fury is { } fury)
                fury.IsHidden = !Faces.IsFree(RoomOfSign(PlaceOver(unit, unit.BarPlace.Y + FuryOverBar)));
        }
        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (it is ThingBehaviour { HealthBar: { } bar })
                bar.Visible = Faces.IsFree(RoomOfBar(bar.Object.World.Translation));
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
        foreach (var sign in signsPlaced)
            taken.Add(RoomOfSign(sign));
        foreach (var it in GameController.Instance.UnitRegister.Units)
        {
            if (BattleEffects.BarOf(it)?.Room is { } bar)
                taken.Add(bar);
        }
        effects.Numbers.Settle(taken);
    }

    /// <summary>
    /// Places the bars of the nearly dead, or of all others. The nearly dead come first, because there isn't room for all bars.
    /// </summary>
    void PlaceBars(List<CommonUnitBehaviour> crowd, bool ofNearlyDead)
    {
        foreach (var unit in crowd)
        {
            if (CrowdRelief.IsNearlyDead(unit) == ofNearlyDead)
                PlaceBar(unit, StandsFree(unit, crowd));
        }
    }

    /// <summary>
    /// Shows the unit's bar if there is room. In a crowd only the player's people and enemies that were just hit have one.
    /// </summary>
    void PlaceBar(CommonUnitBehaviour unit, bool standsFree)
    {
        if (unit.IsDead || unit.HealthBar is not { IsHealthVisible: true } bar)
            return;
        // A boss is taller than any crowd.
        standsFree |= bar.IsBig;
        var usual = PlaceOfBar(unit);
        bool isJustHurt = !bar.IsFaint && Clock.Fixed - bar.ChangedAt < FreshSeconds;
        bool isDue = isJustHurt || !bar.IsEnemy || standsFree;
        Vector2? shift = null;
        if (isDue && !IsBehindBarricade(usual.X))
            shift = FindRoom(usual, standsFree ? placesInTheOpen : placesInHeap);
        bool wasVisible = bar.Visible;
        bar.Visible = shift != null;
        bar.ShowsBadge = shift == Vector2.Zero && standsFree;
        if (shift is { } found)
            barsPlaced.Add(usual + found);
        var place = bar.Object.Position;
        var wanted = unit.BarPlace + (shift ?? default);
        // A bar jumps to its place if it has just appeared, or if time is stopped while people are placed.
        bool glides = wasVisible && Clock.Delta > 0;
        float way = glides ? Math.Min(1, BarRate * Clock.Delta) : 1;
        bar.Object.Position = new Vector3(Vector2.Lerp(new Vector2(place.X, place.Y), wanted, way), place.Z);
    }

    /// <returns>the first of these shifts that has room for a bar</returns>
    Vector2? FindRoom(Vector2 usual, Vector2[] shifts)
    {
        foreach (var shift in shifts)
        {
            if (!IsTaken(usual + shift) && Faces.IsFree(RoomOfBar(usual + shift)))
                return shift;
        }
        return null;
    }

    bool IsTaken(Vector2 place)
    {
        foreach (var bar in barsPlaced)
        {
            if (MathF.Abs(bar.X - place.X) < BarsApartX && MathF.Abs(bar.Y - place.Y) < BarsApartY)
                return true;
        }
        return false;
    }

    /// <summary>Returns the default place of the unit's bar.</summary>
    static Vector2 PlaceOfBar(CommonUnitBehaviour unit) => PlaceOver(unit, unit.BarPlace.Y) + new Vector2(unit.BarPlace.X, 0);

    /// <summary>Returns the point at this height over the unit's middle.</summary>
    static Vector2 PlaceOver(CommonUnitBehaviour unit, float height)
    {
        var seen = unit.SeenXYZ;
        return new Vector2(seen.X, ApplySpriteOffsetY.Get(seen.Z) + height);
    }

    static Area RoomOfSign(Vector2 middle) => Area.Around(middle, new Vector2(SignSize));

    static Area RoomOfBar(Vector2 place) => Area.Around(place + new Vector2(0, barSize.Y / 2), barSize);

    /// <summary>Whether no other unit overlaps this one.</summary>
    static bool StandsFree(CommonUnitBehaviour unit, List<CommonUnitBehaviour> crowd)
    {
        var seen = unit.SeenXYZ;
        foreach (var other in crowd)
        {
            if (other == unit || other.IsDead)
                continue;
            var apart = Vector3.Abs(other.SeenXYZ - seen);
            if (apart.X < HalfBody && apart.Z < CreaturesOffsets.UsualHeight)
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
        if (unit.IsDead || unit.BattleUnit.Morale is not { ShowsFace: true } morale)
            return;
        var place = PlaceOver(unit, morale.FaceHeight);
        float apart = morale.IsFaceHidden ? SignsApart : SignsApartOnceShown;
        bool showsNearby = signsPlaced.Exists(it => Vector2.Distance(it, place) < apart);
        morale.IsFaceHidden = showsNearby || !Faces.IsFree(RoomOfSign(place));
        if (!morale.IsFaceHidden)
            signsPlaced.Add(place);
    }

    static bool IsBehindBarricade(float x) =>
        GameController.Instance.RightTeam.Base is BarricadeBehaviour { IsDead: false } barricade && x - barricade.XZ.X > BehindBarricade;
}
