using static Skelmoor.ShopMenu;

namespace Skelmoor.Debugging;

/// <summary>The shop in each of its sections, and the window that confirms a purchase.</summary>
/// <param name="product">the product that the player is about to buy</param>
/// <param name="gift">a reward that the player receives before the shop opens</param>
sealed class ShopPage(OpenState state, string? product = null, string? gift = null) : MapPage(wins: 10)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("shop", () => new ShopPage(OpenState.Seller)),
        // scrolls through the whole shop, as for a player who opens it for the first time
        new("shop:first", () => new ShopPage(OpenState.ShopButton)),
        new("shop:boxes", () => new ShopPage(OpenState.Items, gift: "shop_box1 2")),
        new("shop:safe", () => new ShopPage(OpenState.Items) { SafeCoins = 8000 }),
        new("shop:batteries", () => new ShopPage(OpenState.Prem)),
        new("shop:coins", () => new ShopPage(OpenState.Coins)),
        new("shop:pass", () => new ShopPage(OpenState.ValuePack)),
        new("shop:skin", () => new ShopPage(OpenState.Skins)),
        new("shop:season", () => new ShopPage(OpenState.SeasonalEvent)),
        new("buy:coins", () => new ShopPage(OpenState.Coins, "CoinPack+2")),
        new("buy:box", () => new ShopPage(OpenState.Items, "OneShopBox+2")),
        new("buy:people", () => new ShopPage(OpenState.Items, "UnitBundle+Swat")),
        new("buy:deal", () => new ShopPage(OpenState.Items) { Deal = "item_bread 2" }),
        new("buy:part", () => new ShopPage(OpenState.Items) { Deal = "carpart_TopPipe1" }),
        new("buy:skin", () => new ShopPage(OpenState.Items, "UnitSkinBundle+h_naked#1")),
    ];

    // enough time to scroll through the shop
    public override double ScreenshotDelaySeconds => state == OpenState.ShopButton ? 4 : base.ScreenshotDelaySeconds;

    int SafeCoins { get; init; } = 2150;

    /// <summary>The seller's offer that the player is about to buy.</summary>
    string? Deal { get; init; }

    protected override void PreparePlayer()
    {
        SafeManager.Instance.AddCoinsToSafe(SafeCoins);
        TutorialStorage.Instance.PassAll();

        if (gift != null)
            Give(gift);

        if (state != OpenState.SeasonalEvent)
            return;

        Give("Tickets 3;Pumpkin 45");
        Shop.Instance.SeasonalEventBoxOpenedCount = 37;
        WeeklyEventManager.Instance.SeasonalEventPlayTimeEnd = WeeklyEventManager.Now + 3600;
    }

    protected override void UnlockEvent()
    {
        if (state == OpenState.SeasonalEvent)
            Give("Feature.WeeklyEvent");
    }

    protected override void Open()
    {
        if (state == OpenState.Skins)
            DiscountsManager.Instance.DebugProcessSkinsDiscount(new SkinnedCreature(CreatureType.h_naked, 1));

        Menus.Present<ShopMenu>(it => it.Init(state));

        // the page with the full safe is about the safe
        if (SafeCoins == SafeManager.MaxSafeValue)
            ScrollToSafe();

        if (product != null)
            Menus.Present<BuyMenu>(menu => menu.Init(ProductsManager.Instance.GetProduct(ProductId.Parse(product))));

        if (Deal != null)
            Menus.Present<BuyMenu>(menu => menu.Init(new Product(
                new ProductId(ProductId.ProductCategory.Deals, "1"), ProductCost.Parse("Coins 40"), QuestReward.Parse(Deal))));
    }

    void ScrollToSafe()
    {
        var list = Menus.GetMenu<ShopMenu>().Object.GetInChildren<ScrollRect>()[0];
        list.Content.AnchoredPosition += new Vector2(0, SafeMenu.Height);
    }
}
