using Seed = Skelmoor.DropManager.RandomSeed;

namespace Skelmoor;

/// <summary>
/// All upgrade items, and how many of each the player has. Items in a unit's slots still belong to the player, but aren't available:
/// they can't be sold or used elsewhere.
/// </summary>
public sealed partial class ItemStorage : CommonReader
{
    /// <summary>All items, in the order of lists. An item's id is "item_" and its name in lower case.</summary>
    public enum Item { None, Bread, Tablets, Brush, Radio, Stew, Drug, Powder, Chocolate, Blood, Flank, Glue, Fizzy }

    // the points that an item adds to its stat
    public const int MinItemLevel = 1;
    public const int MaxItemLevel = 3;

    /// <summary>The default categories for random draws.</summary>
    public static readonly HashSet<ItemType> DefaultAvailableCategories = [ItemType.CommonItem, ItemType.RareItem];

    readonly OrderedDictionary<string, CollectableItem> allItems = [];

    /// <summary>How many the player has of each item, by id; never 0.</summary>
    readonly OrderedDictionary<string, int> inventory = [];

    readonly DeferredEvent itemAddedEvent;

    public static ItemStorage Instance { get; } = new();

    public event Action ItemAdded = delegate { };
    public event Action ItemRemoved = delegate { };

    /// <summary>Raised after <see cref="ItemAdded"/>, and after <see cref="ItemRemoved"/>.</summary>
    public event Action ItemChanged = delegate { };

    /// <summary>The items in people's slots.</summary>
    public UnitReservedItems UnitReservedItems { get; }

    /// <summary>All items that exist, whether or not the player has them.</summary>
    public IReadOnlyList<CollectableItem> AllItems => allItems.Values;

    /// <summary>The player's items, including those in people's slots.</summary>
    public IEnumerable<InventoryItem> InventoryWithReservedItems => inventory.Select(it => new InventoryItem(allItems[it.Key], it.Value));

    /// <summary>The player's items that aren't in a slot.</summary>
    public List<InventoryItem> AvailableInventory => FilterInventory(InventoryWithReservedItems, UnitReservedItems.AllItems);

    public int AvailableItemsCount => AvailableInventory.Sum(it => it.Count);

    public ItemStorage() : base("item_")
    {
        itemAddedEvent = new DeferredEvent(RaiseAdded);
        UnitReservedItems = new UnitReservedItems(this);
        UnitReservedItems.ItemsAdded += _ => RaiseAdded();
        UnitReservedItems.ItemsRemoved += _ => RaiseRemoved();
    }

    public void Init()
    {
        SaveGame.SaveGameService.Instance.LoadedMultiple += _ => UnitReservedItems.OnSaveGameLoaded();
        itemAddedEvent.ReleaseOnSceneChange();
    }

    public override void ClearLoadedItems() => allItems.Clear();

    public override bool LoadItems(ConfigValues dict)
    {
        foreach (var item in Enum.GetValues<Item>().Where(item => item != Item.None))
        {
            string id = ItemPrefix + item.ToString().ToLowerInvariant();
            if (GetValues(dict, id, warn: false) is { } row)
                allItems[id] = CollectableItem.Read(id, row);
            else
                dict.ReportFault(id, "Failed to parse item from config: " + item);
        }

        return true;
    }

    public bool IsValidItemId(string id) => allItems.ContainsKey(id);

    /// <summary>Returns an item by its id, whether or not the player has it.</summary>
    public CollectableItem? GetAbstractItem(string id, bool throwIfUnknown)
    {
        var item = allItems.GetValueOrDefault(id);
        if (item == null && throwIfUnknown)
            throw new KeyNotFoundException("unknown item " + id);

        return item;
    }

    /// <summary>Returns the item that adds exactly this level to a stat.</summary>
    public CollectableItem? GetAbstractItem(UnitUpgradeManager.UpgradeType stat, int itemLevel, bool throwIfUnknown)
    {
        var item = allItems.Values.FirstOrDefault(item => item.GetValue(stat) == itemLevel);
        if (item == null && throwIfUnknown)
            throw new KeyNotFoundException($"unknown item {stat}, {itemLevel}");

        return item;
    }

    /// <summary>Returns the available items except the given ones.</summary>
    public List<InventoryItem> GetAvailableInventory(IEnumerable<InventoryItem> exclude) => FilterInventory(AvailableInventory, exclude);

    /// <summary>Returns how many of an item are available, which may be 0.</summary>
    public InventoryItem GetAvailableInventoryItem(string id)
    {
        var item = allItems[id];
        return new InventoryItem(item, inventory.GetValueOrDefault(id) - UnitReservedItems.GetCount(item));
    }

    /// <summary>Groups equal items, in the order of their first appearance.</summary>
    public static List<InventoryItem> ConvertItemListToInventory(IEnumerable<CollectableItem> items) =>
        [.. items.GroupBy(item => item).Select(group => new InventoryItem(group.Key, group.Count()))];

    static List<InventoryItem> FilterInventory(IEnumerable<InventoryItem> items, IEnumerable<InventoryItem> exclude)
    {
        var excludedCounts = exclude.ToDictionary(it => it.Item, it => it.Count);
        var remainingItems = items.Select(it => it with { Count = it.Count - excludedCounts.GetValueOrDefault(it.Item) }).ToList();
        if (remainingItems.Exists(it => it.Count < 0))
            throw new InvalidOperationException("item.Count < 0");

        remainingItems.RemoveAll(it => it.Count == 0);
        return remainingItems;
    }

    public void AddItem(string id, int count)
    {
        if (Add(id, count))
            itemAddedEvent.RaiseOrHold();

        AchievementService.Instance.Post(Achievement.Find20Items, count);
    }

    /// <returns>whether anything was added</returns>
    bool Add(string id, int count)
    {
        if (count < 0)
            throw new InvalidOperationException("count is " + count);
        if (!IsValidItemId(id))
            throw new KeyNotFoundException("unknown item " + id);

        if (count > 0)
            inventory[id] = inventory.GetValueOrDefault(id) + count;

        return count > 0;
    }

    /// <summary>Removes available items, at most as many as there are.</summary>
    public void RemoveItem(string id, int count)
    {
        if (count < 0)
            throw new InvalidOperationException("count is " + count);
        if (count == 0)
            return;

        int removedCount = Math.Min(count, GetAvailableInventoryItem(id).Count);
        int remainingCount = inventory[id] - removedCount;
        if (remainingCount > 0)
            inventory[id] = remainingCount;
        else
            inventory.Remove(id);

        RaiseRemoved();
    }

    /// <summary>Holds the event back while the icons of new items fly.</summary>
    public void SuspendEventItemAdded() => itemAddedEvent.Hold();

    /// <summary>Raises <see cref="ItemAdded"/> if it was delayed, and delays it no longer.</summary>
    public void ResumeEventItemAdded() => itemAddedEvent.Release();

    /// <summary>Returns a random item by weight; null if all are excluded.</summary>
    public CollectableItem? GetRandomItem(IEnumerable<CollectableItem> except, HashSet<ItemType>? availableCategories, Seed seed)
    {
        var types = availableCategories ?? DefaultAvailableCategories;
        var items = allItems.Values.Where(item => types.Contains(item.Type)).Except(except).ToList();
        return DropManager.Instance.GenerateBySeed(items.Count, i => items[i], i => items[i].ChanceDropExplore, seed);
    }

    void RaiseAdded()
    {
        ItemAdded();
        ItemChanged();
    }

    void RaiseRemoved()
    {
        ItemRemoved();
        ItemChanged();
    }
}
