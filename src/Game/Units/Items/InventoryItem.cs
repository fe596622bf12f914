namespace Skelmoor;

/// <summary>An item, and how many of it.</summary>
public readonly record struct InventoryItem(CollectableItem Item, int Count);
