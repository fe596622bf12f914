namespace Skelmoor;

/// <summary>The sides of a battle: the bus and its people, their enemies, and neutral units, which fight everyone.</summary>
public enum UnitTeam { None, Left, Right, Neutral }
