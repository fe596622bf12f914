namespace Skelmoor;

/// <summary>Sets of people who help each other in battle. The rows that name their members are numbered in this order.</summary>
public enum UnitSet
{
    None, Jailers, Mechanics, Cops, IF, Builders, TMF, Faculty, North, Marines, Military, Patriots, Psychos, XMas, Rednecks,
}
