namespace Skelmoor;

/// <summary>
/// What is special about one kind of creature, besides its numbers: general code asks here, and never for a name. Almost all creatures are
/// ordinary in almost everything, so a row says only what isn't.
/// </summary>
public sealed record CreatureNature
{
    public enum CreatureSize { Usual, Big, Boss }

    /// <summary>The sound of a critical blow; None for the usual one.</summary>
    public enum CritSound { None, Jailer, Librarian }

    /// <summary>The nature of a kind without a row: nothing is special about it.</summary>
    public static CreatureNature Ordinary { get; } = new();

    // who it is

    /// <summary>The gender in texts. None is as usual: people are male, all others have none.</summary>
    public CreatureTemplate.CreatureGender Gender { get; private init; }

    public CreatureSize Size { get; private init; }

    /// <summary>The kind that always comes along; None if it works alone.</summary>
    public CreatureType Partner { get; private init; }

    /// <summary>Whether it stands in for the barricade: it gets the barricade's health, and its death ends the battle.</summary>
    public bool StandsForBase { get; private init; }

    // how it comes onto the road

    public StartPlace StartPlace { get; private init; } = StartPlace.Usual;

    /// <summary>The first set in whose missions it may stray on the road.</summary>
    public int StraysFromSet { get; private init; }

    /// <summary>Whether it lands where the player points, and doesn't leave the bus by its door.</summary>
    public bool IsParachutist { get; private init; }

    /// <summary>What marks the place where it is to land; null if it isn't dropped.</summary>
    public DropMarker? Marker { get; private init; }

    /// <summary>The share of each step in which it moves. All but a few move in all of it.</summary>
    public float MovingShare { get; private init; } = 1;

    // how it fights

    /// <summary>Whether people leave it alone.</summary>
    public bool IsIgnoredByPeople { get; private init; }

    /// <summary>Whether the bus can't stay whole in a mission with it.</summary>
    public bool AlwaysHitsBus { get; private init; }

    /// <summary>Whether its blows wear no unit down: it bursts, sends others, strikes once, or strikes only the enemy's base.</summary>
    public bool StrikesNobody { get; private init; }

    public bool HasFireBullets { get; private init; }

    public CritSound Crit { get; private init; }

    /// <summary>Whether it shimmers as if it had a shield.</summary>
    public bool LooksShielded { get; private init; }

    /// <summary>The one skin in which it has another gun, and that gun; null for most.</summary>
    public (int Skin, Weapon.WeaponType Weapon)? SkinWeapon { get; private init; }

    // how it dies

    /// <summary>The blast with which it dies; null for kinds that only fall.</summary>
    public DeathBlast? Blast { get; private init; }

    /// <summary>Whether a strong blow tears it to pieces. Others are too big, or too dry.</summary>
    public bool CanBeTornApart { get; private init; }

    /// <summary>Whether it falls the way it walks, wherever the last blow came from.</summary>
    public bool FallsAhead { get; private init; }

    /// <summary>What rises from the corpse; null if nothing does.</summary>
    public CreatureRising? Rising { get; private init; }

    /// <summary>What rises in place of <see cref="Rising"/> once the special power is bought.</summary>
    public CreatureRising? PowerRising { get; private init; }

    // how the player gets and sees it

    /// <summary>Whether the player can win it in a weekly event.</summary>
    public bool ComesByEvent { get; private init; }

    /// <summary>Coins that the stars road gives to a player who has it already; null gives him a box.</summary>
    public int? CoinsInstead { get; private init; }

    public CreatureCard Card { get; private init; } = new();

    /// <summary>The abilities that its card shows, besides those that follow from its numbers.</summary>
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
