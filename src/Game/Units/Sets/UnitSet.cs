namespace Skelmoor;

/// <summary>People of one trade, who help each other. The rows that name their members follow this order.</summary>
public enum UnitSet
{
    None, Jailers, Mechanics, Cops, IF, Builders, TMF, Faculty, North, Marines, Military, Patriots, Psychos, XMas, Rednecks,
}
