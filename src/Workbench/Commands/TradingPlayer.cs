/*
 * Plays a fixed cycle of trades against the game's shop, seller, wallet and storage, and checks
 * that a save brings all of it back. Act performs one trade per call, and OnSave stores a text
 * snapshot of the possessions. After a restart OnLoad reads that snapshot, and AddsUp compares it
 * with the live state, so it has to be read before the next Act changes anything.
 */
using Skelmoor.SaveGame;

namespace Skelmoor.Workbench;

/// <summary>Buys, opens, crafts and sells. Each save lists everything that the player owns, which must match after a restart.</summary>
sealed class TradingPlayer : ISaveable
{
    const string ListKey = "Trade.List", DayKey = "Trade.Day";
    const Shop.Box Box = Shop.Box.Shop_Box1;

    static readonly ProductId boxProduct = new(ProductId.ProductCategory.OneShopBox, "1");

    /// <summary>
    /// Set only by OnLoad; null when nothing was loaded, which AddsUp accepts.
    /// </summary>
    string? ownedWhenSaved;
    int day;

    /// <summary>Whether nothing was lost or duplicated.</summary>
    public bool AddsUp => ownedWhenSaved == null || ownedWhenSaved == Possessions;

    static SellerManager Seller => SellerManager.Instance;
    static MoneyManager Wallet => MoneyManager.Instance;

    /// <summary>
    /// Stacks are sorted ordinally, so a different storage order after loading doesn't count as a
    /// difference. Deals stay in slot order, so a swapped slot does.
    /// </summary>
    static string Possessions => string.Join(' ', [
        $"coins {Wallet.Coins} batteries {Wallet.Prem} boxes {Shop.Instance.GetUnopenedAssistantPacksCount(Box)} till {Seller.MoneyLeft}",
        .. ItemStorage.Instance.InventoryWithReservedItems.Select(it => $"{it.Item.Id} {it.Count}").Order(StringComparer.Ordinal),
        .. CarPartsManager.Instance.GetStackFreeParts().Select(it => $"{it.Key} {it.Value}").Order(StringComparer.Ordinal),
        .. Enumerable.Range(0, Seller.SlotCount).Select(slot => $"{Seller.GetDeal(slot)} {Seller.IsSellsLimitReached(slot)}"),
    ]);

    public void Act(int turn)
    {
        // Turn 0 begins a day, turn 5 sells, turn 6 begins the next day. A negative turn would
        // give an invalid index.
        Action[] actions = [BeginDay, BuyBox, BuyDeal, OpenBox, Craft, Sell];
        actions[turn % actions.Length]();
    }

    void BeginDay()
    {
        day++;
        // The date runs ahead of the real one by the saved day count, so it keeps advancing after
        // a restart.
        Seller.CheckDateForGenerateSlots(DateTime.UtcNow.AddDays(day));
        Wallet.AddCurrency(InGameCurrencies.Coins, 1500);
        Wallet.AddCurrency(InGameCurrencies.Prem, 100);
    }

    static void BuyBox() => ProductsManager.Instance.RequestPayment(boxProduct);

    void BuyDeal()
    {
        int slot = day % Seller.SlotCount;
        if (ProductsManager.Instance.RequestPayment(Seller.GetDeal(slot)))
            Seller.RegisterDealBought(slot);
    }

    static void OpenBox()
    {
        if (Shop.Instance.GetUnopenedAssistantPacksCount(Box) == 0)
            return;

        Shop.Instance.AddUnopenedPack(Box, -1);
        Shop.Instance.GenerateRewards(Box).ForEach(Take);
    }

    static void Craft()
    {
        // Repeats each item by its count, so a stack of three can fill three inputs.
        var owned = ItemStorage.Instance.AvailableInventory.SelectMany(it => Enumerable.Repeat(it.Item, it.Count));
        CollectableItem[] items = [.. owned.Where(CraftingController.CanBeInput).Take(CraftingController.InputItemsCount)];
        if (items.Length == CraftingController.InputItemsCount && Wallet.CanPayCost(CraftingController.GetCraftCost(items)))
            Take(CraftingController.Craft(items));
    }

    static void Sell()
    {
        var inventory = ItemStorage.Instance.AvailableInventory;
        if (inventory.Count == 0)
            return;

        var item = inventory[0].Item;
        var price = Seller.GetBuyFromPlayerPrice(item);
        if (Seller.IsBuyLimitReachedForPrice(price))
            return;

        ItemStorage.Instance.RemoveItem(item.Id, 1);
        Take(price);
        Seller.RegisterItemSoldToSeller(item.Id, price);
    }

    static void Take(QuestReward reward) => reward.Give(animate: false, markAsGiven: false, DropManager.RandomSeed.Common);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(ListKey, Possessions);
        saverServer.SaveItem(DayKey, day);
    }

    /// <summary>
    /// Nothing to clear, since OnLoad overwrites both fields, with defaults if need be.
    /// </summary>
    public void CleanupBeforeOnLoad() { }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        ownedWhenSaved = loaderServer.LoadItem(ListKey, (string?)null);
        day = loaderServer.LoadItem(DayKey, 0);
    }
}
