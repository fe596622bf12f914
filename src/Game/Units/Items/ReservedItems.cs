using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The items in slots, where they stay until a level uses them up.</summary>
/// <typeparam name="T">the owner of slots</typeparam>
/// <param name="saverPrefix">the prefix of the saved item's name</param>
public abstract class ReservedItems<T>(ItemStorage itemStorage, string saverPrefix) : ISaveable where T : notnull
{
    readonly string itemName = saverPrefix + ".JItems";

    readonly OrderedDictionary<T, List<CollectableItem?>> reservedItems = [];

    /// <summary>Raised with the owner of the slots.</summary>
    public event Action<T> ItemsAdded = delegate { };
    public event Action<T> ItemsRemoved = delegate { };

    /// <summary>All items in slots, with their counts.</summary>
    public List<InventoryItem> AllItems =>
        ItemStorage.ConvertItemListToInventory(reservedItems.Values.SelectMany(slots => slots).OfType<CollectableItem>());

    protected abstract bool ParseKey(string text, out T key);

    protected abstract int GetSlotCount(T key);

    public int GetCount(CollectableItem item) => reservedItems.Values.Sum(slots => slots.Count(it => it == item));

    public IReadOnlyList<CollectableItem?> GetItems(T key) => reservedItems.GetValueOrDefault(key) ?? [];

    public int GetItemsCount(T key) => GetItems(key).Count(item => item != null);

    /// <summary>Whether all slots are filled.</summary>
    public bool CanLevelUp(T key) => GetItemsCount(key) == GetSlotCount(key);

    public CollectableItem? GetItem(T key, int position) => GetItems(key).ElementAtOrDefault(position);

    /// <summary>Puts an item into an empty slot. The caller has checked that the item is available and fits.</summary>
    public void AddItem(T key, CollectableItem item, int position)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(position);
        if (GetItem(key, position) != null)
            throw new InvalidOperationException($"slot {position} of {key} is filled");

        if (!reservedItems.TryGetValue(key, out var slots))
        {
            slots = [];
            reservedItems.Add(key, slots);
        }

        while (slots.Count <= position)
            slots.Add(null);

        slots[position] = item;
        ItemsAdded(key);
    }

    public void RemoveItem(T key, int position)
    {
        if (GetItem(key, position) == null)
            throw new InvalidOperationException($"slot {position} of {key} is empty");

        reservedItems[key][position] = null;
        ItemsRemoved(key);
    }

    /// <summary>Empties all slots.</summary>
    public void RemoveItems(T key)
    {
        if (reservedItems.Remove(key))
            ItemsRemoved(key);
    }

    /// <summary>Removes excess slots of older saves. Called when the whole save is loaded.</summary>
    public void OnSaveGameLoaded()
    {
        foreach (var (key, slots) in reservedItems)
        {
            int count = GetSlotCount(key);
            if (slots.Count > count)
                slots.RemoveRange(count, slots.Count - count);
        }
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        var savedItems = new JsonObject();
        foreach (var (key, slots) in reservedItems)
            savedItems[key.ToString()!] = new JsonArray([.. slots.Select(item => (JsonNode?)item?.Id)]);

        saverServer.SaveItem(itemName, savedItems);
    }

    public void CleanupBeforeOnLoad() => reservedItems.Clear();

    /// <summary>Items that no longer exist leave an empty slot.</summary>
    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var (name, value) in loaderServer.LoadItem(itemName, (JsonObject?)null) ?? [])
        {
            if (value is JsonArray slots && ParseKey(name, out var key))
                reservedItems[key] = [.. slots.Select(FindItem)];
        }
    }

    CollectableItem? FindItem(JsonNode? id) => id == null ? null : itemStorage.GetAbstractItem(id.ToString(), throwIfUnknown: false);
}
