namespace Skelmoor;

/// <summary>What can be told from a type alone.</summary>
public sealed partial class UnitsManager
{
    /// <summary>Somebody whom the player can own.</summary>
    public static bool IsCollectableHumanPerson(CreatureType type) =>
        type is > CreatureType.HumanPeopleBegin and < CreatureType.HumanPeopleEnd;

    /// <summary>Somebody who is only shown.</summary>
    public static bool IsUnCollectibleHuman(CreatureType type) =>
        type is > CreatureType.UncollectibleHumansBegin and < CreatureType.UnCollectibleHumansEnd;

    public static bool IsAnyHumanPerson(CreatureType type) => IsCollectableHumanPerson(type) || IsUnCollectibleHuman(type);

    /// <summary>A gunner on a roof.</summary>
    public static bool IsSpecialHuman(CreatureType type) => type is > CreatureType.SpecialHumansBegin and < CreatureType.SpecialHumansEnd;

    /// <summary>Something from the roof rack.</summary>
    public static bool IsHumanItem(CreatureType type) => type is > CreatureType.HumanItemsBegin and < CreatureType.HumanItemsEnd;

    public static bool IsHumanPersonOrItem(CreatureType type) => IsCollectableHumanPerson(type) || IsHumanItem(type);

    public static bool IsAnyHumanPersonOrItem(CreatureType type) => IsAnyHumanPerson(type) || IsHumanItem(type);

    public static bool IsZombie(CreatureType type) => type is > CreatureType.ZombiesBegin and < CreatureType.ZombiesEnd;

    public static bool IsBandit(CreatureType type) => type is > CreatureType.BanditsBegin and < CreatureType.BanditsEnd;

    public static bool IsEvilUnit(CreatureType type) => IsZombie(type) || IsBandit(type);

    public static bool IsXmasZombie(CreatureType type) => type is >= CreatureType.z_xmasCop and <= CreatureType.z_xmasGirl;

    /// <summary>The gunners belong to nobody.</summary>
    public static bool IsSameFaction(CreatureType one, CreatureType other) =>
        IsAnyHumanPersonOrItem(one) && IsAnyHumanPersonOrItem(other)
        || IsZombie(one) && IsZombie(other)
        || IsBandit(one) && IsBandit(other);

    public static bool IsBase(CreatureType type) => type is CreatureType.h_base or CreatureType.z_base;

    /// <summary>In his mission the bus can't stay whole.</summary>
    public static bool IsUnitMakeGuaranteedBusDamage(CreatureType type) => type is CreatureType.z_boss or CreatureType.z_cephalopoda;

    public static bool IsBigZombie(CreatureType type) =>
        IsBoss(type) || type is CreatureType.z_boomer or CreatureType.z_yellowFat or CreatureType.z_demon;

    public static bool IsBoss(CreatureType type) => type is CreatureType.z_boss or CreatureType.z_megavolt or CreatureType.z_cephalopoda;

    public static bool IsUnitInvisibleForHumans(CreatureType type) => type == CreatureType.z_freehugs;

    /// <summary>Of the things on the road people fight only machines.</summary>
    public static bool IsSupportUnitIgnoredByHumans(ICommonBehaviour target) =>
        target.Type == UnitType.Support && target.CreatureType is not (CreatureType.item_turret or CreatureType.item_generator);

    public static bool IsSupportUnitIgnoredByBullets(ICommonBehaviour target, UnitTeam dealerTeam) =>
        target.Type == UnitType.Support && target.Team == dealerTeam || IsSupportUnitIgnoredByHumans(target);

    public static bool IsStationaryUnit(ICommonBehaviour unit) => unit.Type is UnitType.Support or UnitType.Base;

    /// <summary>The two inspectors only come together.</summary>
    public static bool HasPartner(CreatureType type) => type is CreatureType.h_agent or CreatureType.h_agent002;

    public static CreatureType GetPartner(CreatureType visualType) => visualType switch
    {
        CreatureType.h_agent => CreatureType.h_agent002,
        CreatureType.h_agent002 => CreatureType.h_agent,
        _ => throw new ArgumentOutOfRangeException(nameof(visualType), visualType, "works alone"),
    };

    /// <summary>Lands where the player points, in place of leaving by the door.</summary>
    public static bool IsSpawnedByDropArea(CreatureType type) => type == CreatureType.h_specops || IsHumanItem(type);

    /// <summary>Nobody jumps into a sandstorm.</summary>
    public static bool CanSpawnUnitByDropArea(CreatureType type, bool isSandstorm) =>
        IsHumanItem(type) || type == CreatureType.h_specops && !isSandstorm;

    /// <summary>Who somebody is whom the player only sees: his level, skin and price are those of this one.</summary>
    public static CreatureType GetRealType(CreatureType visualType) => visualType switch
    {
        CreatureType.h_glenn1 or CreatureType.h_glenn2 => CreatureType.h_glenn,
        CreatureType.h_agent002 => CreatureType.h_agent,
        _ => visualType,
    };

    public static CreatureTemplate.CreatureGender GetGender(CreatureType type) => type switch
    {
        CreatureType.h_charlotte or CreatureType.h_judi or CreatureType.h_medic or CreatureType.h_sonya or CreatureType.h_sniper
            or CreatureType.h_carol or CreatureType.h_toadstool or CreatureType.h_queen or CreatureType.h_turbogirl
            => CreatureTemplate.CreatureGender.Female,
        _ => IsAnyHumanPerson(type) ? CreatureTemplate.CreatureGender.Male : CreatureTemplate.CreatureGender.None,
    };

    /// <summary>The key of one in his skin: "h_cop", "h_cop#3".</summary>
    public static string GetUnitKey(SkinnedCreature unit) => unit.ToString();

    public static string GetLocalizedName(SkinnedCreature unit) => LocalizationManager.Instance.Get("unit." + unit);
}
