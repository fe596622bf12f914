namespace Skelmoor;

/// <summary>Places what hangs over a crowd's heads: health bars, and the signs of fear and rage. None covers another, or a face.</summary>
public sealed class CrowdSigns
{
    static readonly Vector2 barSize = new(20, 5);

    /// <summary>How quickly a bar glides to its place.</summary>
    const float BarRate = 14;

    /// <summary>Least distance of two bars, aside and above. In a closer stack nobody could tell whose bar is whose.</summary>
    const float BarsApartX = 27, BarsApartY = 15;

    /// <summary>How far a bar in a heap moves: down to its owner's head or hat, and aside while one can still tell whose it is.</summary>
    const float Close = -2, OnHat = -6, Aside = 5;

    /// <summary>
    /// Where a bar may hang in a heap, the best place first. If none is free, the unit's edge tells its health: see
    /// <see cref="CrowdRelief"/>.
    /// </summary>
    static readonly Vector2[] placesInHeap =
    [
        new(0, Close), new(0, OnHat), new(-Aside, Close), new(Aside, Close), new(-Aside, OnHat), new(Aside, OnHat),
    ];

    /// <summary>Where the bar of a unit that stands free may hang.</summary>
    static readonly Vector2[] placesInTheOpen = [default, new(0, OnHat)];

    const float HalfBody = 16;

    const float SignSize = 14, FuryOverBar = 6;

    /// <summary>Least distance of two signs of morale.</summary>
    const float SignsApart = 34;

    /// <summary>A sign that shows already may be nearer, or it would flicker.</summary>
    const float SignsApartOnceShown = 28;

    /// <summary>Seconds for which an enemy in a heap shows its bar after a hit.</summary>
    const double FreshSeconds = 1;

    /// <summary>From the barricade's middle: a unit farther right than this is still behind it, and shows no bar.</summary>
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

    /// <summary>Moves the damage numbers clear of all other signs. They come last because only they can go anywhere.</summary>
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

    /// <summary>Places the bars of the nearly dead, who come first, or of all others: there isn't room for everybody.</summary>
    void PlaceBars(List<CommonUnitBehaviour> crowd, bool ofNearlyDead)
    {
        foreach (var unit in crowd)
        {
            if (CrowdRelief.IsNearlyDead(unit) == ofNearlyDead)
                PlaceBar(unit, StandsFree(unit, crowd));
        }
    }

    /// <summary>
    /// Shows the unit's bar where there is room. In a heap only the player's people and enemies that were just hit have one.
    /// </summary>
    void PlaceBar(CommonUnitBehaviour unit, bool standsFree)
    {
        if (unit.IsDead || unit.HealthBar is not { IsHealthVisible: true } bar)
            return;
        // A boss towers over every heap.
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
        // A bar jumps to its place if it shows only now, or while people are placed: then time stands still.
        bool glides = wasVisible && Clock.Delta > 0;
        float way = glides ? Math.Min(1, BarRate * Clock.Delta) : 1;
        bar.Object.Position = new Vector3(Vector2.Lerp(new Vector2(place.X, place.Y), wanted, way), place.Z);
    }

    /// <returns>the first of these shifts at which there is room for a bar</returns>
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

    /// <summary>Returns where the unit's bar hangs if nothing is in the way.</summary>
    static Vector2 PlaceOfBar(CommonUnitBehaviour unit) => PlaceOver(unit, unit.BarPlace.Y) + new Vector2(unit.BarPlace.X, 0);

    /// <summary>Returns the point at this height over the unit's middle, where its signs hang.</summary>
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
    /// Shows the sign of the unit's fear or rage, unless a face or another sign is in the way. The light behind each unit still tells its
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
