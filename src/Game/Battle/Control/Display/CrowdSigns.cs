namespace Skelmoor;

/// <summary>
/// Sorts what hangs over a crowd's heads: health bars, and the signs of fear and rage. None lies on another, or on a face.
/// </summary>
public sealed class CrowdSigns
{
    const float BarWidth = 27, BarSpeed = 14;

    /// <summary>From one bar to another above it. Nearer ones would be a stack, of which nobody knows whose is which.</summary>
    const float BarsApart = 15;
    static readonly Vector2 barSize = new(20, 5);

    /// <summary>In a heap a bar is close to its owner's head, or on his hat, and never so far aside that it could be another's.</summary>
    const float Close = -2, OnHat = -6, Aside = 5;

    /// <summary>
    /// Where a bar may go there, the best first. Whoever finds no place has the colour of his edge: see <see cref="CrowdRelief"/>.
    /// </summary>
    static readonly Vector2[] placesInHeap =
    [
        new(0, Close), new(0, OnHat), new(-Aside, Close), new(Aside, Close), new(-Aside, OnHat), new(Aside, OnHat),
    ];

    static readonly Vector2[] ownPlace = [default, new(0, OnHat)];

    const float HalfBody = 16;

    /// <summary>The size of the sign of a unit's morale, and how near one that shows lets another come.</summary>
    const float SignSize = 14, FuryOverBar = 6, SignsApart = 34, SignsApartOnceShown = 28;

    /// <summary>In a heap only enemies that were hurt within these seconds show a bar.</summary>
    const double FreshSeconds = 1;

    /// <summary>From the barricade's middle: a unit that is still behind it shows no bar.</summary>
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
        LeadNumbers();
    }

    /// <summary>They come last, for they alone can go anywhere.</summary>
    void LeadNumbers()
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

    /// <summary>Those who may go next come first, for there isn't room for all.</summary>
    void PlaceBars(List<CommonUnitBehaviour> crowd, bool ofNearlyDead)
    {
        foreach (var unit in crowd)
        {
            if (CrowdRelief.IsNearlyDead(unit) == ofNearlyDead)
                PlaceBar(unit, StandsFree(unit, crowd));
        }
    }

    /// <summary>In a heap only the player's people have bars, and enemies that were just hurt.</summary>
    void PlaceBar(CommonUnitBehaviour unit, bool standsFree)
    {
        if (unit.IsDead || unit.HealthBar is not { IsHealthVisible: true } bar)
            return;
        // A boss towers over every heap.
        standsFree |= bar.IsBig;
        var usual = PlaceOfBar(unit);
        bool isJustHurt = !bar.IsFaint && Clock.Fixed - bar.ChangedAt < FreshSeconds;
        bool isDue = isJustHurt || !bar.IsEnemy || standsFree;
        var shift = isDue && !IsBehindBarricade(usual.X) ? FindRoom(usual, standsFree ? ownPlace : placesInHeap) : null;
        bool wasVisible = bar.Visible;
        bar.Visible = shift != null;
        bar.ShowsBadge = shift == Vector2.Zero && standsFree;
        if (shift is { } found)
            barsPlaced.Add(usual + found);
        var place = bar.Object.Position;
        var wanted = unit.BarPlace + (shift ?? default);
        // A bar that only now shows has no way to glide, and none moves while people are placed and time stands still.
        float way = wasVisible && Clock.Delta > 0 ? Math.Min(1, BarSpeed * Clock.Delta) : 1;
        bar.Object.Position = new Vector3(Vector2.Lerp(new Vector2(place.X, place.Y), wanted, way), place.Z);
    }

    Vector2? FindRoom(Vector2 usual, Vector2[] places)
    {
        foreach (var shift in places)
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
            if (MathF.Abs(bar.X - place.X) < BarWidth && MathF.Abs(bar.Y - place.Y) < BarsApart)
                return true;
        }
        return false;
    }

    /// <summary>Where its bar hangs, if nothing is in the way.</summary>
    static Vector2 PlaceOfBar(CommonUnitBehaviour unit) => PlaceOver(unit, unit.BarPlace.Y) + new Vector2(unit.BarPlace.X, 0);

    /// <summary>Over its body's middle, where signs hang.</summary>
    static Vector2 PlaceOver(CommonUnitBehaviour unit, float height)
    {
        var seen = unit.SeenXYZ;
        return new Vector2(seen.X, ApplySpriteOffsetY.Get(seen.Z) + height);
    }

    static Area RoomOfSign(Vector2 middle) => Area.Around(middle, new Vector2(SignSize));

    static Area RoomOfBar(Vector2 place) => Area.Around(place + new Vector2(0, barSize.Y / 2), barSize);

    /// <summary>No other unit overlaps it.</summary>
    static bool StandsFree(CommonUnitBehaviour unit, List<CommonUnitBehaviour> crowd)
    {
        var seen = unit.SeenXYZ;
        foreach (var other in crowd)
        {
            var apart = Vector3.Abs(other.SeenXYZ - seen);
            if (other != unit && !other.IsDead && apart.X < HalfBody && apart.Z < CreaturesOffsets.UsualHeight)
                return false;
        }
        return true;
    }

    /// <summary>
    /// Fear and rage seize many at once. In a heap one face speaks for those around; the light behind each tells the rest.
    /// </summary>
    void PlaceSign(CommonUnitBehaviour unit)
    {
        if (unit.IsDead || unit.BattleUnit.Morale is not { ShowsFace: true } morale)
            return;
        var place = PlaceOver(unit, morale.FaceHeight);
        float apart = morale.IsFaceHidden ? SignsApart : SignsApartOnceShown;
        morale.IsFaceHidden = signsPlaced.Exists(it => Vector2.Distance(it, place) < apart) || !Faces.IsFree(RoomOfSign(place));
        if (!morale.IsFaceHidden)
            signsPlaced.Add(place);
    }

    static bool IsBehindBarricade(float x) =>
        GameController.Instance.ZombieBase is BarricadeBehaviour { IsDead: false } barricade && x - barricade.XZ.X > BehindBarricade;
}
