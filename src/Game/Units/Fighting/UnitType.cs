namespace Skelmoor;

/// <summary>What kind of thing stands on the road.</summary>
public enum UnitType
{
    None = -1,

    /// <summary>Somebody living, of the bus or of the Toll.</summary>
    Human,
    Zombie,
    Base,

    /// <summary>A thing from the roof rack.</summary>
    Support,
}
