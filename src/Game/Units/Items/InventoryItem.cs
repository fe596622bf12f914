/*
 * Pairs an item with a count, which may be 0.
 */
namespace Skelmoor;

public readonly record struct InventoryItem(CollectableItem Item, int Count);
