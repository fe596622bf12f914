using Skelmoor.Debugging;
using static Skelmoor.CreatureType;

namespace Skelmoor.Tests;

public sealed class OfferMenuTests : OnMapTest
{
    [Fact]
    public void A_new_offer_opens_automatically_once_and_a_purchase_is_paid_once()
    {
        Give("Prem 500");

        // the first offer needs 18 stars
        foreach (int id in TilesStorage.Instance.GetMissions(1).Order().Take(6))
            MissionsStorage.Instance[id].AddWin(3);

        ReachRank(6);
        StarsManager.Instance.FlushVisualStars();

        var before = MapController.Instance;
        SceneSwitcher.Instance.LoadScene(SceneSwitcher.Scene.Map);
        WholeGame.RunUntil(() => MapController.Instance is { MapLoader.IsActiveInScene: true } map && map != before);

        // the offer waits until no other screen is open
        Menus.Present<TimeBoxesMenu>();
        Seconds(5);
        WaitFor<TimeBoxesMenu>().RaiseMenuClosed();

        var offer = WaitFor<OfferMenu>().OfferContent;
        Seconds(2);

        int prem = Wallet.Prem;
        int coins = Wallet.Coins;
        Assert.False(DiscountsManager.Instance.ShopBundleService.RequireAggressiveBanner);

        // the offered person opens his card, which leads back to the offer
        Tap(offer.Object.GetInChildren<UnitAnimatedImage>()[0].Object.Parent.Require<Button>());
        WaitFor<UnitMenu280>().RaiseMenuClosed();
        Seconds(1);
        Tap(WaitFor<OfferMenu>().Object.GetInChildren<ButtonBuyProduct>()[0]);
        WaitFor<BuyMenu>();
        Seconds(1);
        Press(Key.Enter);
        Assert.True(Menus.GetMenu<OfferMenu>().Locked);
        Seconds(8);

        Assert.IsNotType<OfferMenu>(Menus.CurrentMenu);

        var bundle = ProductsManager.Instance.GetProduct(ProductId.ProductCategory.UnitBundle, "StarterSale");
        Assert.Equal((prem - bundle.Cost.Cost!.CurrencyAmount, coins + bundle.Reward.CurrencyAmount, true),
            (Wallet.Prem, Wallet.Coins, UnitsManager.Instance.IsUnitOwned(h_guard)));
    }
}
