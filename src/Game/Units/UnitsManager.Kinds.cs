namespace Skelmoor;

public sealed partial class UnitsManager
{
    /// <summary>Somebody whom the player can own.</summary>
    public static bool IsCollectableHumanPerson(CreatureType type) => type is > CreatureType.HumanPeopleBegin and < CreatureType.HumanPeopleEnd;

    /// <summary>Something from the roof rack.</summary>
    public static bool IsHumanItem(CreatureType type) => type is > CreatureType.HumanItemsBegin and < CreatureType.HumanItemsEnd;

    public static bool IsHumanPersonOrItem(CreatureType type) => IsCollectableHumanPerson(type) || IsHumanItem(type);
}
