namespace Skelmoor;

/// <summary>Properties that depend only on the type. A visual type may be a guise, which is another look of its real type.</summary>
public sealed partial class UnitsManager
{
    /// <summary>Whether this is a person that the player can own.</summary>
    public static bool IsCollectableHumanPerson(CreatureType type) =>
        type is > CreatureType.HumanPeopleBegin and < CreatureType.HumanPeopleEnd;

    /// <summary>Whether this is a person that the player can't own.</summary>
    public static bool IsUnCollectibleHuman(CreatureType type) =>
        type is > CreatureType.UncollectibleHumansBegin and < CreatureType.UnCollectibleHumansEnd;

    /// <summary>Whether this is a person, even one that the player can't own.</summary>
    public static bool IsAnyHumanPerson(CreatureType type) => IsCollectableHumanPerson(type) || IsUnCollectibleHuman(type);

    /// <summary>Whether this is a gunner on a roof.</summary>
    public static bool IsSpecialHuman(CreatureType type) => type is > CreatureType.SpecialHumansBegin and < CreatureType.SpecialHumansEnd;

    /// <summary>Whether this is a battle item.</summary>
    public static bool IsHumanItem(CreatureType type) => type is > CreatureType.HumanItemsBegin and < CreatureType.HumanItemsEnd;

    public static bool IsShooter(CreatureType type) => GetTemplate(type).IsRanged;

    /// <summary>Whether this is a person or battle item that the player can own.</summary>
    public static bool IsHumanPersonOrItem(CreatureType type) => IsCollectableHumanPerson(type) || IsHumanItem(type);

    /// <summary>Whether this is a battle item or a person, even one that the player can't own.</summary>
    public static bool IsAnyHumanPersonOrItem(CreatureType type) => IsAnyHumanPerson(type) || IsHumanItem(type);

    public static bool IsZombie(CreatureType type) => type is > CreatureType.ZombiesBegin and < CreatureType.ZombiesEnd;

    public static bool IsBandit(CreatureType type) => type is > CreatureType.BanditsBegin and < CreatureType.BanditsEnd;

    /// <summary>Whether this is an enemy: a zombie or a bandit.</summary>
    public static bool IsEvilUnit(CreatureType type) => IsZombie(type) || IsBandit(type);

    public static bool IsXmasZombie(CreatureType type) => type is >= CreatureType.z_xmasCop and <= CreatureType.z_xmasGirl;

    /// <summary>Whether both are people or battle items, zombies, or bandits. Gunners on a roof have no faction.</summary>
    public static bool IsSameFaction(CreatureType type, CreatureType other) =>
        IsAnyHumanPersonOrItem(type) && IsAnyHumanPersonOrItem(other)
        || IsZombie(type) && IsZombie(other)
        || IsBandit(type) && IsBandit(other);

    /// <summary>Whether this is the bus or the barricade, which take part in battles like units.</summary>
    public static bool IsBase(CreatureType type) => type is CreatureType.h_base or CreatureType.z_base;

    /// <summary>Returns the special traits of a kind. A guise of another kind has its own.</summary>
    public static CreatureTraits GetTraits(CreatureType visualType)
    {
        if (Instance.guises.TryGetValue(visualType, out var guise))
            return guise.Traits;

        return Instance.GetCreature(visualType)?.Traits ?? CreatureTraits.Default;
    }

    public static bool IsBigZombie(CreatureType type) => GetTraits(type).Size >= CreatureTraits.CreatureSize.Big;

    public static bool IsBoss(CreatureType type) => GetTraits(type).Size == CreatureTraits.CreatureSize.Boss;

    /// <summary>Returns the permanent partner, or None. To the player, the second of a pair is only a guise of the first.</summary>
    public static CreatureType GetPartner(CreatureType visualType)
    {
        var realType = GetRealType(visualType);
        var partner = GetTraits(realType).Partner;
        // The partner of the second is the first.
        return visualType == partner ? realType : partner;
    }

    /// <summary>Whether the unit lands where the player points instead of leaving the bus by the door.</summary>
    public static bool IsSpawnedByDropArea(CreatureType type) => IsHumanItem(type) || GetTraits(type).IsParachutist;

    /// <summary>Whether the unit can land where the player points now. Parachutists can't in a sandstorm.</summary>
    public static bool CanSpawnUnitByDropArea(CreatureType type, bool isSandstorm) =>
        IsHumanItem(type) || GetTraits(type).IsParachutist && !isSandstorm;

    /// <summary>Returns the kind that provides the unit's level, skin and price: for a guise, the original kind.</summary>
    public static CreatureType GetRealType(CreatureType visualType) =>
        Instance.guises.GetValueOrDefault(visualType)?.RealType ?? visualType;

    public static CreatureTemplate.CreatureGender GetGender(CreatureType type)
    {
        var gender = GetTraits(type).Gender;
        bool isUnspecified = gender == CreatureTemplate.CreatureGender.None;
        return isUnspecified && IsAnyHumanPerson(type) ? CreatureTemplate.CreatureGender.Male : gender;
    }

    public static string GetUnitKey(SkinnedCreature unit) => unit.ToString();

    public static string GetLocalizedName(SkinnedCreature unit) => Texts.Get("unit." + unit);
}
