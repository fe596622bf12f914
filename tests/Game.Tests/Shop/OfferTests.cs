using System.Text.Json.Nodes;

namespace Skelmoor.Tests;

/// <summary>When the three kinds of offers start and end. The test sets the date, and uses the game's own configuration.</summary>
public sealed class OfferTests : EngineTest
{
    DateTime now = new(2030, 3, 1, 0, 0, 0, DateTimeKind.Utc);

    static DiscountsManager Discounts => DiscountsManager.Instance;

    public OfferTests()
    {
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    static void Give(string reward) => QuestReward.Parse(reward).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);

    /// <summary>Wins 18 stars, at which the first bundle is offered.</summary>
    static void WinStars()
    {
        foreach (int id in TilesStorage.Instance.GetMissions(1).Take(6))
            MissionsStorage.Instance[id].AddWin(3);
    }

    static void ReachRank(int rank)
    {
        while (RankStorage.Instance.PlayerLevel < rank)
            RankStorage.Instance.AddXP(10);
    }

    /// <summary>
    /// Restarts the game this many hours later, and returns the product on offer, or "-". Half of that time is spent on the map, which
    /// checks the offers.
    /// </summary>
    string After(double hours, BaseDiscountService service)
    {
        service.Process(Discount.ProcessReasons.CheckTimer, now.AddHours(hours / 2));
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        now = now.AddHours(hours);
        service.Process(Discount.ProcessReasons.MapLoader, now);
        return service.CurrentProduct?.ShortId ?? "-";
    }

    [Fact]
    public void After_ignored_bundles_there_is_a_last_chance_and_then_a_bundle_of_each_tier()
    {
        var bundles = Discounts.ShopBundleService;
        Assert.Equal("-", After(0, bundles));
        WinStars();

        // an offer lasts a day, and the next begins 12 hours after its end; the last step sets the clock back
        double[] waits = [0, 23, 1, 11, 1, 36, 36, 36, 36, 36, 36, 24, -30];
        Assert.Equal(
            "StarterSale StarterSale - - Starter Heist Agent Specops Circus Swat StarterSale - -",
            string.Join(' ', waits.Select(hours => After(hours, bundles))));
    }

    [Fact]
    public void The_last_chance_is_no_dearer_than_the_ignored_bundle_with_the_same_people()
    {
        var bundles = Discounts.ShopBundleService;
        Assert.All(bundles.LastChances, last => Assert.Contains(bundles.Bundles, ignored =>
            ignored.Element.Product.Reward.Units.SequenceEqual(last.Element.Product.Reward.Units)
            && ignored.Element.Product.Cost.RawCost >= last.Element.Product.Cost.RawCost));
    }

    [Fact]
    public void After_a_purchase_the_next_tier_is_offered_immediately_and_the_bundle_never_again()
    {
        var bundles = Discounts.ShopBundleService;
        WinStars();
        After(0, bundles);
        bundles.MarkAsWatched();
        ProductsManager.Instance.ProvidePurchasedProduct(bundles.CurrentProduct!);
        bundles.Process(Discount.ProcessReasons.ShopBundleBought, now);
        Assert.Equal("Heist", After(0, bundles));
        Assert.True(bundles.RequireAggressiveBanner && Discounts.IsOnOffer(CreatureType.h_austin));

        // the two bundles with h_guard
        Assert.DoesNotContain(Enumerable.Range(0, 12).Select(_ => After(36, bundles)), id => id.StartsWith("Starter"));
    }

    [Fact]
    public void A_value_pack_is_offered_at_its_rank_and_sold_once()
    {
        var packs = Discounts.ValuePackService;
        Assert.Equal("-", After(0, packs));
        ReachRank(4);

        // a day of the offer, and 12 hours without
        Assert.Equal(["1", "-", "1"], [After(0, packs), After(24, packs), After(12, packs)]);
        packs.OnProductProvided(packs.CurrentProduct!, now);
        Assert.Equal(["-", "-"], [After(0, packs), After(999, packs)]);
        ReachRank(8);
        Assert.Equal("2", After(0, packs));

        // bought in a shop that has been open since before the next offer began
        var latePack = packs.CurrentProduct!;
        ReachRank(12);
        Assert.Equal("3", After(0, packs));
        packs.OnProductProvided(latePack, now);
        Assert.Equal("3", After(0, packs));
    }

    /// <summary>The value is calculated with the shop's own prices. Premium currency counts as in its cheapest pack.</summary>
    [Fact]
    public void A_value_pack_states_its_value_correctly()
    {
        static List<Product> GetProducts(ProductId.ProductCategory category) => ProductsManager.Instance.GetProducts(category);
        static int Prem(Product product) => product.Reward.Currencies[InGameCurrencies.Prem];

        double coinsPerPrem = GetProducts(ProductId.ProductCategory.PremPack).Where(it => it.Cost.Cost is { IsEmpty: false })
            .Min(it => it.Cost.RawCost / (double)Prem(it));
        double boxPrice = ProductsManager.Instance.GetProduct(ProductId.ProductCategory.OneShopBox, "2").Cost.RawCost;
        foreach (var pack in GetProducts(ProductId.ProductCategory.ValuePack))
        {
            double contentsInPrem = Prem(pack) + boxPrice * pack.Reward.Packs[Shop.Box.LegBox];
            double worth = 100 * coinsPerPrem * contentsInPrem / pack.Cost.RawCost;

            // the stated value is in percent of the price, and may be up to 5 too low
            Assert.InRange(Discounts.ValuePackService.GetValuePack(pack.Id)!.Tier, worth - 5, Math.Round(worth));
        }
    }

    [Fact]
    public void An_expired_offer_is_no_longer_marked_as_new()
    {
        WinStars();
        ReachRank(4);
        Assert.Equal([true, false, true],
            new[] { 0, 24, 12 }.Select(hours => HasNewsAfter(hours, Discounts.ShopBundleService, NewIndicatorsManager.KeyShopBundleOffer)));
        Assert.Equal([true, false, true],
            new[] { 0, 24, 12 }.Select(hours => HasNewsAfter(hours, Discounts.ValuePackService, NewIndicatorsManager.KeyValuePacks)));
        ReachRank(5);
        Assert.Equal([true, false, true],
            new[] { 0, 24, 72 }.Select(hours => HasNewsAfter(hours, Discounts.SkinService, NewIndicatorsManager.KeySkinOffers)));
    }

    bool HasNewsAfter(double hours, BaseDiscountService service, string key)
    {
        After(hours, service);
        return NewIndicatorsManager.Instance.Get(key)!.IsActive;
    }

    [Fact]
    public void Skins_are_offered_in_turn_and_limited_ones_only_on_their_days()
    {
        var skins = Discounts.SkinService;
        Give("unit h_farmer");
        Assert.Equal("-", After(0, skins));
        ReachRank(5);

        // a day of each offer, and three days without; a new skin of these two people must be added here
        Assert.Equal(["h_naked#1", "-", "h_farmer#1", "h_naked#1"],
            [After(0, skins), After(24, skins), After(72, skins), After(96, skins)]);

        // the last day of the only offer of this skin
        Give("unit h_cop");
        now = new DateTime(2030, 11, 4, 0, 0, 0, DateTimeKind.Utc);
        Assert.Equal(["h_cop#1", "-"], [After(0, skins), After(24, skins)]);
    }

    [Theory]
    [InlineData("shopbundle", "Heist;2", "1", true)]
    [InlineData("ShopBundle", "Heist", "1", false)]
    [InlineData("ShopBundle", "Gone;2", "1", false)]
    [InlineData("Voucher", "Heist;2", "1", false)]
    [InlineData("ShopBundle", "Heist;2", "-1", false)]
    public void A_damaged_saved_offer_is_ignored(string type, string data, string end, bool isKept)
    {
        var savedOffer = new JsonObject
        {
            ["CurrentType"] = type,
            ["CurrentData"] = data,
            ["ExpectedEnd"] = end,
            ["OnCompleteCooldown"] = "12:00:00",
        };
        Assert.Equal(isKept, DiscountSaving.Load(savedOffer, nameof(DiscountShopBundleService)) != null);
    }
}
