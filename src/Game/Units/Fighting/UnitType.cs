namespace Skelmoor;

/// <summary>What kind of thing stands on the road.</summary>
public enum UnitType
{
    None = -1,

    /// <summary>A living person, from the bus or a bandit.</summary>
    Human,
    Zombie,
    Base,

    /// <summary>A thing from the roof rack.</summary>
    Support,
}
