namespace Skelmoor;

/// <summary>The sides of a battle: the bus and its people, whoever holds the other end of the road, and those who fight everybody.</summary>
public enum UnitTeam { None, Left, Right, Neutral }
