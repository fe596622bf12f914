namespace Skelmoor;

/// <summary>The sides of a battle: the bus and its people, their enemies, and those who fight everybody.</summary>
public enum UnitTeam { None, Left, Right, Neutral }
