using static Skelmoor.ProductId;
using Bar = Skelmoor.MenuManager.Bar;

namespace Skelmoor;

/// <summary>Asks for confirmation before a purchase with the game's own currencies: a product, the safe, or skipping a wait.</summary>
public sealed partial class BuyMenu : WindowMenu
{
    const string InfoKeyPrefix = "shop.productInfo.";

    /// <summary>The purchases that the publisher tracks, with the names that its reports count them under.</summary>
    static readonly Dictionary<string, string> analyticsNames = new()
    {
        ["CoinPack+1"] = "金币1", // "coins 1"
        ["CoinPack+2"] = "金币2",
        ["CoinPack+3"] = "金币3",
        ["OneShopBox+1"] = "军用箱购买", // "purchase of a military box"
        ["OneShopBox+2"] = "传奇箱购买", // "purchase of a legendary box"
    };

    /// <summary>The product; null for the safe and for skipping a wait, which aren't products.</summary>
    Product? product;

    CostProvider? costProvider;
    Action buy = delegate { };

    public override Bar RequiredFrontBars =>
        Bar.CoinsBar | Bar.PremBar | Bar.SeasonalCurrencyBar | (product?.Category == ProductCategory.Tickets ? Bar.TicketBar : Bar.None);

    public override bool RequireSeasonalEventBar =>
        WeeklyEventManager.Instance.IsSeasonalEventTime || product?.Cost.Cost?.Currencies[InGameCurrencies.Pumpkin] > 0;

    /// <summary>Asks for confirmation of a product that costs one of the game's currencies, not money.</summary>
    public void Init(Product newProduct)
    {
        product = newProduct;
        buy = () => BuyProduct(newProduct);

        var reward = newProduct.Reward;
        var cost = newProduct.Cost.Cost!;
        ShowCost(cost);

        // A skin or a deal fills the window. Anything else, also a box in a deal, is shown with a list of its contents.
        bool isDeal = newProduct.Category == ProductCategory.Deals;
        bool isDealWithoutBox = isDeal && !reward.IsOneShopBox();
        if (newProduct.Category == ProductCategory.UnitSkinBundle || isDealWithoutBox)
        {
            string title = isDeal ? QuestRewardCardRefresher.GetNameWithCount(reward) : ProductsManager.GetTitleForProduct(newProduct);
            ShowSingle(title, reward, GetProductInfoText(newProduct));
            return;
        }

        bool costsPrem = cost.Currencies[InGameCurrencies.Prem] > 0;
        bool containsPrem = reward.Currencies[InGameCurrencies.Prem] > 0;
        bool hasSparkles = costsPrem || containsPrem || reward == QuestRewardFactory.OneShopBox(Shop.Box.LegBox);
        ShowBundle(ProductsManager.GetTitleForProduct(newProduct), reward, GetProductInfoText(newProduct));
        ShowPicture(reward.Units,
            ProductsManager.GetSpriteForProduct(newProduct), ProductsManager.GetLightSpriteForProduct(newProduct), hasSparkles);
    }

    /// <summary>
    /// Asks for confirmation of a price that can change while the window is open. The window closes when the price drops to nothing.
    /// </summary>
    /// <param name="onBuyButtonClicked">called with the price; false keeps the window open</param>
    public void Init(CostProvider provider, QuestReward reward, string title, Func<QuestReward, bool> onBuyButtonClicked)
    {
        InitNonProduct(provider.GetCost(), reward, title);
        costProvider = provider;
        provider.CostChanged += OnCostChanged;

        buy = () =>
        {
            if (onBuyButtonClicked(provider.GetCost()))
                RaiseMenuClosed(warnIfAlreadyClosed: false);
        };
    }

    /// <summary>
    /// Asks for confirmation of a fixed price. The window closes even if the player can't pay, because the shop behind it then scrolls to
    /// the missing currency.
    /// </summary>
    /// <param name="onBuyButtonClicked">called with the price; the result is ignored</param>
    public void Init(QuestReward cost, QuestReward reward, string title, Func<QuestReward, bool> onBuyButtonClicked)
    {
        InitNonProduct(cost, reward, title);

        buy = () =>
        {
            onBuyButtonClicked(cost);
            RaiseMenuClosed(warnIfAlreadyClosed: false);
        };
    }

    void InitNonProduct(QuestReward cost, QuestReward reward, string title)
    {
        // The safe gives coins. Everything else here skips a wait, and gives buffs or random items.
        bool emptiesSafe = reward.TotalBuffs == 0 && reward.RandomItems.Count == 0;
        product = null;
        ShowCost(cost);
        ShowBundle(title, reward, emptiesSafe ? Texts.Format("gui.menu.safe.description", SafeManager.MaxSafeValue) : null);

        var pictures = Game.RewardResources;
        var loot = reward.TotalBuffs > 0 ? pictures.LootIconBuffs : pictures.LootIconItems;
        var light = Game.LightsStorage.Get(LightsStorage.Color.Yellow);
        ShowPicture(people: [], emptiesSafe ? pictures.LootIconCoins : loot, light, hasSparkles: true);
    }

    static string GetProductInfoText(Product product)
    {
        var reward = product.Reward;
        if (reward.IsOneShopBox())
            return Texts.Get(InfoKeyPrefix + reward.OneShopBoxBoxType);

        return Texts.Get(product.Category switch
        {
            ProductCategory.UnitBundle => "gui.menu.shop.content.descr." + OfferContent.ConvertProductIdToContent(product.Id),
            ProductCategory.UnitSkinBundle => "shopitem.skin.description.exclusiveskin",
            ProductCategory.Deals when reward.ItemsList.FirstOrDefault() is { } item => $"{InfoKeyPrefix}item.{item.Type}",
            ProductCategory.Deals when reward.CarPartsList.Any() => InfoKeyPrefix + GetCarPartInfoKey(reward.CarPartsList.First()),
            _ => InfoKeyPrefix + product.Category,
        });
    }

    static string GetCarPartInfoKey(CarPartId part)
    {
        var category = CarPartsManager.GetCategory(part);
        // the bus has no slot for it at its current level
        if (!CarPartsManager.HasUnlockedSlotFor(category))
            return "CarParts.noSlot";

        // a plate in front of the windows is lost once it breaks, so the player may need more than he can fit
        if (category == CarPartCategory.Window)
            return "CarParts.plate";

        return CarPartsManager.Instance.HasEqualParts(part) ? "CarParts.owned" : "CarParts";
    }

    public override void Focus() => EventSystem.Select(buttonBuy.Object);

    public override void Hide()
    {
        UnsubscribeFromCost();
        CloseBalloons();
        base.Hide();
    }

    protected override void OnDestroy()
    {
        UnsubscribeFromCost();
        base.OnDestroy();
    }

    void UnsubscribeFromCost()
    {
        costProvider?.CostChanged -= OnCostChanged;
        costProvider = null;
    }

    void OnCostChanged(QuestReward? cost)
    {
        if (cost == null || cost.IsEmpty)
            RaiseMenuClosed();
        else
            ShowCost(cost);
    }

    /// <summary>Buys, unless the window is already closing.</summary>
    void OnBuyClicked()
    {
        CloseBalloons();
        if (IsShowing)
            buy();
    }

    void BuyProduct(Product product)
    {
        if (IsAlreadyOwned(product))
            return;

        // Pumpkins are useless after the season, which may end while this window is open.
        if (product.Category == ProductCategory.Pumpkin && !WeeklyEventManager.Instance.IsSeasonalEventTime)
        {
            RaiseMenuClosed();
            return;
        }

        var cost = product.Cost.Cost!;
        bool isShopOpen = MenuManager.Instance.GetMenuBelow(this) is ShopMenu;
        // Close this window first, because the purchase may open another screen. Only outside the shop, which scrolls to a missing
        // currency, it stays open if the player can't pay.
        if (isShopOpen || MoneyManager.Instance.CanPayCost(cost))
            RaiseMenuClosed();

        bool isPaid = ProductsManager.Instance.RequestPayment(product);
        if (isPaid && analyticsNames.TryGetValue($"{product.Id}", out string? name))
            TessikAnalyticsManager.Instance.AppIAPPurchased(name, "Shop", "Purchased", "token");
        else if (!isPaid && isShopOpen)
            MenuManager.Instance.GetMenu<ShopMenu>().ScrollToCurrency(cost);
    }

    /// <summary>Whether the player already has everything in the product. Logs it if so.</summary>
    internal static bool IsAlreadyOwned(Product product)
    {
        bool isOwned = ProductsManager.ProductHasUnitsOrPaintsAndAllOwned(product);
        if (isOwned)
            Log.Warning("Bundle or same content bundle already bought: " + product.Id);

        return isOwned;
    }
}
