namespace Skelmoor;

/// <summary>
/// What one kind of creature is besides its numbers: general code asks here, and never for a name. Almost all creatures are ordinary in
/// almost everything, so a row says only what is special.
/// </summary>
public sealed record CreatureNature
{
    public enum CreatureSize { Usual, Big, Boss }

    const float UsualStartMinX = 82, UsualStartMaxX = 360;

    /// <summary>Of somebody without a row, too.</summary>
    public static CreatureNature Ordinary { get; } = new();

    /// <summary>Only where it isn't what others of that kind are.</summary>
    public CreatureTemplate.CreatureGender Gender { get; private init; }

    public CreatureSize Size { get; private init; }

    /// <summary>Nobody if it works alone.</summary>
    public CreatureType Partner { get; private init; }

    /// <summary>Who gets up from the body; none if nobody does.</summary>
    public CreatureRising? Rising { get; private init; }

    /// <summary>In its place once the special power is bought.</summary>
    public CreatureRising? PowerRising { get; private init; }

    /// <summary>None for those who only fall.</summary>
    public DeathBlast? Blast { get; private init; }

    /// <summary>It stands in for the barricade: it has the health that the mission gives to that, and its death ends the battle.</summary>
    public bool StandsForBase { get; private init; }

    /// <summary>In its mission the bus can't stay whole.</summary>
    public bool AlwaysHitsBus { get; private init; }

    /// <summary>People don't fight it.</summary>
    public bool IsIgnoredByPeople { get; private init; }

    /// <summary>Lands where the player points, in place of leaving by the door.</summary>
    public bool IsParachutist { get; private init; }

    /// <summary>Its bullets burn.</summary>
    public bool HasFireBullets { get; private init; }

    /// <summary>It always falls the way it walks, wherever the last blow came from.</summary>
    public bool FallsAhead { get; private init; }

    /// <summary>A strong blow tears it to pieces. Others are too big, or too dry.</summary>
    public bool CanBeTornApart { get; private init; }

    /// <summary>It shimmers as if it had a shield.</summary>
    public bool LooksShielded { get; private init; }

    /// <summary>Those who wait on the road stand anywhere between these two.</summary>
    public float StartMinX { get; private init; } = UsualStartMinX;
    public float StartMaxX { get; private init; } = UsualStartMaxX;

    /// <summary>Into the depth of the road; none is anywhere.</summary>
    public float? StartZ { get; private init; }

    /// <summary>It waits at the barricade instead.</summary>
    public bool StartsAtBarricade { get; private init; }

    /// <summary>The first county in which it may stray on the road.</summary>
    public int StraysFromSet { get; private init; }

    public static CreatureNature Read(ConfigValues row) => new()
    {
        Gender = Member<CreatureTemplate.CreatureGender>(row, "gender"),
        Size = Member<CreatureSize>(row, "size"),
        Partner = Member<CreatureType>(row, "partner"),
        Rising = CreatureRising.Read(row, "rising"),
        PowerRising = CreatureRising.Read(row, "powerRising"),
        Blast = DeathBlast.Read(row),
        StandsForBase = row.Switch("standsForBase", false),
        AlwaysHitsBus = row.Switch("alwaysHitsBus", false),
        IsIgnoredByPeople = row.Switch("ignoredByPeople", false),
        IsParachutist = row.Switch("parachutist", false),
        HasFireBullets = row.Switch("fireBullets", false),
        FallsAhead = row.Switch("fallsAhead", false),
        CanBeTornApart = row.Switch("canBeTornApart", false),
        LooksShielded = row.Switch("looksShielded", false),
        StartMinX = row.Number("startMinX", UsualStartMinX),
        StartMaxX = row.Number("startMaxX", UsualStartMaxX),
        StartZ = row.Has("startZ") ? row.Number("startZ", 0) : null,
        StartsAtBarricade = row.Switch("startsAtBarricade", false),
        StraysFromSet = row.Whole("straysFromSet", 1, min: 1),
    };

    static T Member<T>(ConfigValues row, string name) where T : struct, Enum => row.Parsed(name, EnumNames.Parse<T>, default(T).ToString());
}
