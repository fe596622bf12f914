namespace Skelmoor;

/// <summary>Sets of people who help each other in battle. The configuration refers to them by their numbers here.</summary>
public enum UnitSet
{
    None, Jailers, Mechanics, Cops, IF, Builders, TMF, Faculty, North, Marines, Military, Patriots, Psychos, XMas, Rednecks,
}
