using static Skelmoor.ProductId;

namespace Skelmoor.Tests;

/// <summary>Products, their prices and their contents.</summary>
public sealed class ShopTests : PlayerTest
{
    static ProductsManager Products => ProductsManager.Instance;

    [Theory]
    [InlineData("PremPack+1", "PremPack+1")]
    [InlineData("prempack+1", "PremPack+1")]
    [InlineData("Heist", "UnitBundle+Heist")]
    [InlineData("valuepack3", "ValuePack+3")]
    [InlineData("ValuePack", null)]
    [InlineData("UnitBundle+", null)]
    [InlineData("Kettle+1", null)]
    [InlineData("PremPack+1+2", null)]
    public void A_product_id_is_read_from_a_category_and_a_name(string text, string? id)
    {
        Assert.Equal(id != null, TryParse(text, out var parsedId));
        Assert.Equal(id ?? "None+", parsedId.ToString());
    }

    /// <param name="text">a price in coins, or the ids for the store, the publisher and his statistics</param>
    /// <param name="attributionKey">the last of these ids; an older format had another word before it</param>
    [Theory]
    [InlineData("Coins 500", "none", false, "", "", 500)]
    [InlineData("", "none", false, "", "", 0)]
    [InlineData("iap pack1", "pack1", true, "", "", 0)]
    [InlineData("iap pack1 com.pack1", "pack1", true, "com.pack1", "", 0)]
    [InlineData("iap pack1 com.pack1 x", "pack1", true, "com.pack1", "x", 0)]
    [InlineData("iap pack1 com.pack1 x y", "pack1", true, "com.pack1", "y", 0)]
    [InlineData("mar com.pack1", "PremPack2", true, "com.pack1", "", 0)]
    public void A_price_is_read_with_its_ids_for_store_and_publisher(string text, string store,
        bool isOfPublisher, string publisherId, string attributionKey, float price)
    {
        var cost = ProductCost.Parse(text);
        Assert.Equal((store, isOfPublisher, price), (cost.IapProductId.StringValue, cost.Mar, cost.RawCost));
        Assert.Equal((publisherId, attributionKey), (cost.MarIap, cost.AttributionKey));
        Assert.Equal(text == "", cost.IsFree);
    }

    [Fact]
    public void The_safe_contains_more_coins_than_packs_for_the_same_price() =>
        Assert.All(Products.GetProducts(ProductCategory.CoinPack), pack =>
        {
            float coinsForSamePrice = SafeManager.Cost.CurrencyAmount * pack.Reward.CurrencyAmount / pack.Cost.RawCost;
            Assert.True(SafeManager.SafeMinValueForBuy > coinsForSamePrice);
        });

    [Fact]
    public void A_purchase_is_given_only_once()
    {
        var pack = Products.GetProduct(ProductCategory.CoinPack, "1");
        Assert.False(Products.RequestPayment(pack));
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Prem, pack.Cost.Cost!.CurrencyAmount * 2);

        // two windows that both want to give the reward
        Products.PaymentReceived += GiveReward;
        Products.PaymentReceived += GiveReward;
        Assert.True(Products.RequestPayment(pack));
        Products.PaymentReceived -= GiveReward;
        Products.PaymentReceived -= GiveReward;
        Assert.Equal(pack.Reward.CurrencyAmount, MoneyManager.Instance.Coins);

        // without a window, the product gives its reward itself
        Assert.True(Products.RequestPayment(pack));
        Assert.Equal((pack.Reward.CurrencyAmount * 2, 0), (MoneyManager.Instance.Coins, MoneyManager.Instance.Prem));

        SaveAndLoad();
        Assert.True(Products.IsProductBought(pack.Id));
        Assert.False(Products.IsProductBought(new ProductId(ProductCategory.CoinPack, "2")));

        static void GiveReward(ProductsManager.Purchase purchase) => purchase.GiveReward(animate: true);
    }

    /// <summary>Random items in a product are picked anew for each purchase.</summary>
    [Fact]
    public void A_product_does_not_change_when_it_is_sold()
    {
        var starter = Products.GetProduct(ProductCategory.UnitBundle, "Starter");
        Products.ProvidePurchasedProduct(starter);
        Assert.Equal(6, ItemStorage.Instance.AvailableItemsCount);
        Assert.Equal(6, starter.Reward.TotalRandomItems);
        Assert.True(ProductsManager.ProductHasUnitsOrPaintsAndAllOwned(starter));
    }

    [Fact]
    public void Every_skin_in_the_shop_has_a_picture() => Assert.All(
        ProductsManager.Instance.GetProducts(ProductId.ProductCategory.UnitSkinBundle),
        skin => Assert.True(Assets.TryGetSprite("skinoffers/" + skin.ShortId, out _), skin.ShortId));

    [Fact]
    public void Bundles_bought_in_old_versions_count_as_current_products()
    {
        LoadItem("Shop.boughtShopBundles", "Heist;Kettle;ValuePack2;CoinsBundle1;Heist", version: 26999);
        Products.ConvertOldBundles();
        SaveAndLoad();
        Assert.True(Products.IsProductBought(Parse("Heist")) && Products.IsProductBought(Parse("ValuePack2")));
        Assert.True(UnitsManager.Instance.IsUnitOwned(CreatureType.h_austin)
            && PaintManager.Instance.IsPaintUnlocked(PaintManager.Paint.heist));
    }

    /// <summary>These boxes give the player all their paints and people, but the next ones still aren't empty.</summary>
    [Theory]
    [InlineData(Shop.Box.Shop_Box1)]
    [InlineData(Shop.Box.LegBox)]
    [InlineData(Shop.Box.HWBox)]
    public void Boxes_never_run_out_of_rewards(Shop.Box box)
    {
        const int Count = 300;
        Shop.Instance.AddUnopenedPack(box, Count);
        SaveAndLoad();
        Assert.Equal((Count, true), (Shop.Instance.GetUnopenedAssistantPacksCount(box), Shop.Instance.NeedNotification));

        for (int i = 0; i < Count; i++)
        {
            Shop.Instance.AddUnopenedPack(box, -1);
            var rewards = Shop.Instance.GenerateRewards(box);
            Assert.Equal(Shop.Instance.GetChestCountInBoxPack(box), rewards.Count);
            rewards.ForEach(reward => reward.Give(animate: false, markAsGiven: true, Shop.GetBoxSeed(box)));
        }

        Assert.Equal((0, false), (PaintManager.Instance.GetRandomPaintsCountReadyToUnlock(), Shop.Instance.NeedNotification));
    }
}
