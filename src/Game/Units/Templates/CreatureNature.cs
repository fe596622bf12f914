namespace Skelmoor;

/// <summary>
/// The special traits of one kind of creature, besides its numbers. General code checks these, never names. A row only contains
/// differences from the defaults.
/// </summary>
public sealed record CreatureNature
{
    public enum CreatureSize { Usual, Big, Boss }

    /// <summary>The sound of a critical blow; None for the default.</summary>
    public enum CritSound { None, Jailer, Librarian }

    /// <summary>The traits of a kind without a row.</summary>
    public static CreatureNature Ordinary { get; } = new();

    // identity

    /// <summary>The gender in texts. None means male for people, and no gender for others.</summary>
    public CreatureTemplate.CreatureGender Gender { get; private init; }

    public CreatureSize Size { get; private init; }

    /// <summary>The kind that always accompanies it; None if it works alone.</summary>
    public CreatureType Partner { get; private init; }

    /// <summary>Whether it replaces the barricade: it gets the barricade's health, and its death ends the battle.</summary>
    public bool StandsForBase { get; private init; }

    // how it enters the battle

    public StartPlace StartPlace { get; private init; } = StartPlace.Usual;

    /// <summary>The first set in whose missions it may appear as a stray.</summary>
    public int StraysFromSet { get; private init; }

    /// <summary>Whether it lands where the player points instead of leaving the bus through the door.</summary>
    public bool IsParachutist { get; private init; }

    /// <summary>The marker for the landing place; null if it isn't dropped.</summary>
    public DropMarker? Marker { get; private init; }

    /// <summary>The share of each step in which it moves.</summary>
    public float MovingShare { get; private init; } = 1;

    // how it fights

    /// <summary>Whether people ignore it.</summary>
    public bool IsIgnoredByPeople { get; private init; }

    /// <summary>Whether the bus always takes damage in a mission with it.</summary>
    public bool AlwaysHitsBus { get; private init; }

    /// <summary>Whether it can't wear down units: it explodes, sends others, strikes once, or only strikes the enemy's base.</summary>
    public bool StrikesNobody { get; private init; }

    public bool HasFireBullets { get; private init; }

    public CritSound Crit { get; private init; }

    /// <summary>Whether it shimmers as if it had a shield.</summary>
    public bool LooksShielded { get; private init; }

    /// <summary>The skin that comes with a different gun, and that gun; null for most.</summary>
    public (int Skin, Weapon.WeaponType Weapon)? SkinWeapon { get; private init; }

    // how it dies

    /// <summary>The explosion when it dies; null for a normal death.</summary>
    public DeathBlast? Blast { get; private init; }

    /// <summary>Whether a strong blow tears it apart. Others are too big or too dry.</summary>
    public bool CanBeTornApart { get; private init; }

    /// <summary>Whether it always falls forwards, wherever the last blow came from.</summary>
    public bool FallsAhead { get; private init; }

    /// <summary>What rises from the corpse; null for nothing.</summary>
    public CreatureRising? Rising { get; private init; }

    /// <summary>Replaces <see cref="Rising"/> once the special power has been bought.</summary>
    public CreatureRising? PowerRising { get; private init; }

    // how the player gets and sees it

    /// <summary>Whether the player can win it in a weekly event.</summary>
    public bool ComesByEvent { get; private init; }

    /// <summary>The coins on the stars road for a player who already has it; null for a box.</summary>
    public int? CoinsInstead { get; private init; }

    public CreatureCard Card { get; private init; } = new();

    /// <summary>The abilities shown on its card, besides those derived from its numbers.</summary>
    public IReadOnlyList<UnitAbilitiesManager.AbilityId> Abilities { get; private init; } = [];

    public static CreatureNature Read(ConfigValues row) => new()
    {
        Gender = Member<CreatureTemplate.CreatureGender>(row, "gender"),
        Size = Member<CreatureSize>(row, "size"),
        Partner = Member<CreatureType>(row, "partner", "None"),
        StandsForBase = row.Switch("standsForBase", false),
        StartPlace = StartPlace.Read(row),
        StraysFromSet = row.Whole("straysFromSet", 1, min: 1),
        IsParachutist = row.Switch("parachutist", false),
        Marker = DropMarker.Read(row),
        MovingShare = row.Number("movingShare", 1, min: 0, max: 1),
        IsIgnoredByPeople = row.Switch("ignoredByPeople", false),
        AlwaysHitsBus = row.Switch("alwaysHitsBus", false),
        StrikesNobody = row.Switch("strikesNobody", false),
        HasFireBullets = row.Switch("fireBullets", false),
        Crit = Member<CritSound>(row, "critSound"),
        LooksShielded = row.Switch("looksShielded", false),
        SkinWeapon = row.Parsed("skinWeapon", ParseSkinWeapon, "", "skin and weapon \"2 Nailgun\""),
        Blast = DeathBlast.Read(row),
        CanBeTornApart = row.Switch("canBeTornApart", false),
        FallsAhead = row.Switch("fallsAhead", false),
        Rising = CreatureRising.Read(row, "rising"),
        PowerRising = CreatureRising.Read(row, "powerRising"),
        ComesByEvent = row.Switch("comesByEvent", false),
        CoinsInstead = row.Has("coinsInstead") ? row.Whole("coinsInstead", min: 0, max: 100_000) : null,
        Card = CreatureCard.Read(row),
        Abilities = row.Parsed("abilities", ParseAbilities, "", "list of abilities") ?? [],
    };

    static T Member<T>(ConfigValues row, string name, string? orElse = null) where T : struct, Enum =>
        row.Parsed(name, EnumNames.Parse<T>, orElse ?? default(T).ToString());

    static string[] WordsOf(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static UnitAbilitiesManager.AbilityId[] ParseAbilities(string text) =>
        Array.ConvertAll(WordsOf(text), EnumNames.Parse<UnitAbilitiesManager.AbilityId>);

    static (int, Weapon.WeaponType)? ParseSkinWeapon(string text)
    {
        if (text == "")
            return null;
        if (WordsOf(text) is not [var skin, var weapon])
            throw new FormatException("it is written as \"2 Nailgun\"");
        return (ContentNumber.Whole(skin), EnumNames.Parse<Weapon.WeaponType>(weapon));
    }
}
