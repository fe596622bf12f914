using Skelmoor.Skedra;

namespace Skelmoor.Debugging;

/// <summary>The seller, for a player with some things to sell.</summary>
/// <param name="buttonTextId">the text key of a button that is pressed</param>
sealed class SellerPage(ShopMenu.OpenState state, string? buttonTextId = null) : MapPage(wins: 0)
{
    public static new IEnumerable<NamedPage> Pages =>
    [
        new("seller", () => new SellerPage(ShopMenu.OpenState.ShopButton)),
        new("seller:sell", () => new SellerPage(ShopMenu.OpenState.Seller, "menu.trader.sell")),
        new("seller:deals", () => new SellerPage(ShopMenu.OpenState.Deals)),
        new("seller:craft", () => new SellerPage(ShopMenu.OpenState.Seller, "menu.craft.craft")),
    ];

    public override double ScreenshotDelaySeconds => 2;

    protected override void PreparePlayer()
    {
        TutorialStorage.Instance.PassAll();
        StarsPage.WinStars(stars: 24, claimedStars: 24);
        Shop.Instance.MarkAsViewedByShopButton();
        Give("RandomItems 6 CommonItem;RandomItems 1 LegendaryItem;RandomCarParts 1 CommonItem");

        if (state == ShopMenu.OpenState.Deals)
            BuyDeals();
    }

    /// <summary>Takes the free deal once, and buys the next one until it is sold out.</summary>
    static void BuyDeals()
    {
        // the seller sells each deal three times
        const int rank = 10;
        var ranks = RankStorage.Instance;
        while (ranks.PlayerLevel < rank)
            ranks.AddXP(ranks.RequiredXP - ranks.XP);

        // the windows of the new ranks would cover the shop
        ranks.LevelToTakeReward = ranks.PlayerLevel + 1;

        var seller = SellerManager.Instance;
        seller.CheckDateForGenerateSlots();
        seller.RegisterDealBought(SellerManager.FreeSlotIndex);
        while (!seller.IsSellsLimitReached(1))
            seller.RegisterDealBought(1);
    }

    protected override void Open() => Menus.Present<ShopMenu>(shop =>
    {
        shop.Init(state);
        if (buttonTextId != null)
            Timing.CallDelayed(1, () => PressButton(shop, Texts.GetUpper(buttonTextId)), shop.Object);
    });

    static void PressButton(ShopMenu shop, string caption) =>
        shop.Object.GetInChildren<GreenButton>().First(it => it.TextOrNull?.Text == caption).Clicked!();
}
