namespace Skelmoor;

/// <summary>
/// Crafts a better item from three items and some coins. It is one tier above a random one of the three, and has the stat of a random one.
/// </summary>
public static class CraftingController
{
    public const int InputItemsCount = 3;

    public static bool CanBeInput(CollectableItem item) => item.Type != ItemType.LegendaryItem;

    public static QuestReward GetCraftCost(IEnumerable<CollectableItem> items) => QuestRewardFactory.FromCurrency(
        InGameCurrencies.Coins, items.Sum(item => item.Type switch
        {
            ItemType.CommonItem => WebConfigParams.Instance.CraftCostCommonItem,
            ItemType.RareItem => WebConfigParams.Instance.CraftCostRareItem,
            _ => 0,
        }));

    /// <summary>Takes three items and the coins, and picks the new item.</summary>
    /// <returns>the item, which the caller has to give</returns>
    public static QuestReward Craft(IReadOnlyList<CollectableItem> items)
    {
        if (items.Count != InputItemsCount)
            throw new ArgumentException("items.Count: " + items.Count);
        if (!items.All(CanBeInput))
            throw new ArgumentException("found legendary item");

        var tier = PickRandom(items).Type + 1;
        var stat = PickRandom(items).GetPrimaryStat();
        var result = ItemStorage.Instance.AllItems.First(item => item.Type == tier && item.GetPrimaryStat() == stat);

        // Taken only now, when the result is certain.
        foreach (var item in items)
            ItemStorage.Instance.RemoveItem(item.Id, 1);

        MoneyManager.Instance.RemoveCurrency(GetCraftCost(items), "CraftItem");
        return new QuestReward { Items = { [result] = 1 } };
    }

    static CollectableItem PickRandom(IReadOnlyList<CollectableItem> items) =>
        items[DropManager.Instance.RandomInt(0, items.Count, DropManager.RandomSeed.Craft)];
}
