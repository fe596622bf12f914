namespace Skelmoor;

/// <summary>How rare an upgrade item or a part of the bus is.</summary>
public enum ItemType { CommonItem, RareItem, LegendaryItem }
