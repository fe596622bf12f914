namespace Skelmoor;

public enum UnitType
{
    None = -1,

    /// <summary>A living person, from the bus or a bandit.</summary>
    Human,
    Zombie,
    Base,

    /// <summary>A battle item.</summary>
    Support,
}
