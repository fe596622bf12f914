namespace Skelmoor;

/// <summary>
/// The special traits of one kind of creature, besides its numbers. General code checks these, never names. A row only contains
/// differences from the defaults.
/// </summary>
public sealed record CreatureTraits
{
    public enum CreatureSize { Usual, Big, Boss }

    /// <summary>The sound of a critical blow; None for the default.</summary>
    public enum CritSound { None, Jailer, Librarian }

    /// <summary>The traits of a kind without a row.</summary>
    public static CreatureTraits Default { get; } = new();

    // identity

    /// <summary>The gender in texts. None means male for people, and no gender for others.</summary>
    public CreatureTemplate.CreatureGender Gender { get; private init; }

    public CreatureSize Size { get; private init; }

    /// <summary>The kind that always accompanies it; None if it works alone.</summary>
    public CreatureType Partner { get; private init; }

    /// <summary>Whether it replaces the barricade: it gets the barricade's health, and its death ends the battle.</summary>
    public bool ReplacesBase { get; private init; }

    // how it enters the battle

    public StartArea StartArea { get; private init; } = StartArea.Default;

    /// <summary>The first set in whose missions it may appear as a stray.</summary>
    public int FirstStraySet { get; private init; }

    /// <summary>Whether it lands where the player points instead of leaving the bus through the door.</summary>
    public bool IsParachutist { get; private init; }

    /// <summary>The marker for the landing place; null if it isn't dropped.</summary>
    public DropMarker? DropMarker { get; private init; }

    /// <summary>The share of each step in which it moves.</summary>
    public float MovingFraction { get; private init; } = 1;

    // how it fights

    /// <summary>Whether people ignore it.</summary>
    public bool IsUnitInvisibleForHumans { get; private init; }

    /// <summary>Whether the bus always takes damage in a mission with it.</summary>
    public bool IsUnitMakeGuaranteedBusDamage { get; private init; }

    /// <summary>
    /// Whether it has no repeated attack on units: it explodes, sends others, strikes once, or only strikes the enemy's base.
    /// </summary>
    public bool HasNoRegularAttack { get; private init; }

    public bool HasFireBullets { get; private init; }

    public CritSound CriticalSound { get; private init; }

    /// <summary>Whether it shimmers as if it had a shield.</summary>
    public bool LooksShielded { get; private init; }

    /// <summary>The skin that comes with a different gun, and that gun; null for most.</summary>
    public (int Skin, Weapon.WeaponType Weapon)? SkinWeapon { get; private init; }

    // how it dies

    /// <summary>The explosion when it dies; null for a normal death.</summary>
    public SmallExplosionInfo? SmallExplosionInfo { get; private init; }

    /// <summary>Whether a strong blow tears it apart. Others are too big or too dry.</summary>
    public bool CanBeTornApart { get; private init; }

    /// <summary>Whether it always falls forwards, wherever the last blow came from.</summary>
    public bool FallsForward { get; private init; }

    /// <summary>What rises from the corpse; null for nothing.</summary>
    public ResurrectInfo? ResurrectInfo { get; private init; }

    /// <summary>Replaces <see cref="ResurrectInfo"/> once the special power has been bought.</summary>
    public ResurrectInfo? SpecialResurrectInfo { get; private init; }

    // how the player gets and sees it

    /// <summary>Whether the player can win it in a weekly event.</summary>
    public bool IsEventReward { get; private init; }

    /// <summary>The coins on the stars road for a player who already has it; null for a box.</summary>
    public int? DuplicateCoins { get; private init; }

    public CreatureCard Card { get; private init; } = new();

    /// <summary>The abilities shown on its card, besides those derived from its numbers.</summary>
    public IReadOnlyList<UnitAbilitiesManager.AbilityId> Abilities { get; private init; } = [];

    public static CreatureTraits Read(ConfigValues row) => new()
    {
        Gender = GetEnum<CreatureTemplate.CreatureGender>(row, "gender"),
        Size = GetEnum<CreatureSize>(row, "size"),
        Partner = GetEnum<CreatureType>(row, "partner", "None"),
        ReplacesBase = row.GetBool("standsForBase", false),
        StartArea = StartArea.Read(row),
        FirstStraySet = row.GetInt("straysFromSet", 1, min: 1),
        IsParachutist = row.GetBool("parachutist", false),
        DropMarker = DropMarker.Read(row),
        MovingFraction = row.GetFloat("movingShare", 1, min: 0, max: 1),
        IsUnitInvisibleForHumans = row.GetBool("ignoredByPeople", false),
        IsUnitMakeGuaranteedBusDamage = row.GetBool("alwaysHitsBus", false),
        HasNoRegularAttack = row.GetBool("strikesNobody", false),
        HasFireBullets = row.GetBool("fireBullets", false),
        CriticalSound = GetEnum<CritSound>(row, "critSound"),
        LooksShielded = row.GetBool("looksShielded", false),
        SkinWeapon = row.GetParsed("skinWeapon", ParseSkinWeapon, defaultValue: "", kind: "skin and weapon \"2 Nailgun\""),
        SmallExplosionInfo = SmallExplosionInfo.Read(row),
        CanBeTornApart = row.GetBool("canBeTornApart", false),
        FallsForward = row.GetBool("fallsAhead", false),
        ResurrectInfo = ResurrectInfo.Read(row, "rising"),
        SpecialResurrectInfo = ResurrectInfo.Read(row, "powerRising"),
        IsEventReward = row.GetBool("comesByEvent", false),
        DuplicateCoins = row.Has("coinsInstead") ? row.GetInt("coinsInstead", min: 0, max: 100_000) : null,
        Card = CreatureCard.Read(row),
        Abilities = row.GetParsed("abilities", ParseAbilities, defaultValue: "", kind: "list of abilities") ?? [],
    };

    static T GetEnum<T>(ConfigValues row, string name, string? defaultValue = null) where T : struct, Enum =>
        row.GetParsed(name, EnumUtils.Parse<T>, defaultValue ?? default(T).ToString());

    static string[] SplitWords(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static UnitAbilitiesManager.AbilityId[] ParseAbilities(string text) =>
        Array.ConvertAll(SplitWords(text), EnumUtils.Parse<UnitAbilitiesManager.AbilityId>);

    static (int, Weapon.WeaponType)? ParseSkinWeapon(string text)
    {
        if (text == "")
            return null;
        if (SplitWords(text) is not [var skin, var weapon])
            throw new FormatException("expected a skin and a weapon, such as \"2 Nailgun\"");

        return (ContentNumber.ParseInt(skin), EnumUtils.Parse<Weapon.WeaponType>(weapon));
    }
}
