namespace Skelmoor.Tests;

public sealed class SellerTests
{
    static SellerManager Seller => SellerManager.Instance;
    static ItemStorage Items => ItemStorage.Instance;

    public SellerTests()
    {
        FreshStart.Reset();
        FreshStart.LoadContent();
        FreshStart.LoadPlayer();
    }

    static CollectableItem Item(string id) => Items.GetAbstractItem("item_" + id, throwIfUnknown: true)!;

    [Fact]
    public void A_deals_price_rises_with_each_purchase_and_is_paid_to_the_seller()
    {
        RankStorage.Instance.AddXP(RankStorage.Instance.MaxXP);

        const int slot = 1;
        int sellerMoney = Seller.MoneyLeft, price = Seller.GetSellToPlayerPrice(slot).CurrencyAmount;
        Seller.RegisterDealBought(slot);
        Assert.Equal(sellerMoney + price, Seller.MoneyLeft);
        Assert.InRange(Seller.GetSellToPlayerPrice(slot).CurrencyAmount, price * 1.09, price * 1.12);

        for (int i = 0; i < SellerLimits.Instance.GetCurrentRankLimit().CountItemsForSell; i++)
        {
            Assert.True(Seller.HasFreeDeal && Seller.GetDeal(SellerManager.FreeSlotIndex).Cost.IsFree);
            Seller.RegisterDealBought(SellerManager.FreeSlotIndex);
        }

        Assert.False(Seller.HasFreeDeal);
    }

    [Fact]
    public void The_seller_pays_less_for_each_further_item_up_to_his_limits()
    {
        Items.AddItem("item_bread", 20);

        var prices = new List<int>();
        while (!Seller.AllTargetsToPlayerSellLockedByLimit)
        {
            // a new player's seller can't afford a legendary item
            Assert.True(Seller.IsBuyLimitReachedForPrice(Item("blood").BuyPrice));
            var price = Seller.GetBuyFromPlayerPrice(Item("bread"));
            prices.Add(price.CurrencyAmount);
            Seller.RegisterItemSoldToSeller("item_bread", price);
        }

        Assert.Equal((Item("bread").BuyPrice.CurrencyAmount, SellerLimits.Instance.GetCurrentRankLimit().CountItemsForBuy),
            (prices[0], prices.Count));
        Assert.True(prices[^1] < prices[0] && prices.SequenceEqual(prices.OrderDescending()));
    }

    [Fact]
    public void The_seller_pays_at_least_one_coin_and_buys_until_he_has_none()
    {
        RankStorage.Instance.AddXP(RankStorage.Instance.MaxXP);
        Items.AddItem("item_bread", 20);

        for (int i = 0; i < 9; i++)
        {
            var price = Seller.GetBuyFromPlayerPrice(Item("bread"));
            Assert.InRange(price.CurrencyAmount, 1, Item("bread").BuyPrice.CurrencyAmount);
            Seller.RegisterItemSoldToSeller("item_bread", price);
        }

        // takes all of his coins but one
        Seller.RegisterItemSoldToSeller("item_blood", QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, Seller.MoneyLeft - 1));
        Assert.Equal((1, false), (Seller.MoneyLeft, Seller.AllTargetsToPlayerSellLockedByLimit));
    }

    [Fact]
    public void After_midnight_a_search_for_an_item_only_finds_todays_deals()
    {
        Seller.GenerateSellSlots(DateTime.UtcNow.Date.AddDays(-1));
        bool areDealsNew = false;
        Seller.ItemsChanged += () => areDealsNew = true;
        Seller.HasRewardToSell(isItemNeeded: _ => true, isRewardSuitable: null);
        Assert.True(areDealsNew);
    }

    [Fact]
    public void The_seller_only_has_new_deals_on_a_later_day()
    {
        Assert.True(Seller.CheckDateForGenerateSlots(DateTime.UtcNow.AddDays(2)));
        Seller.RegisterDealBought(SellerManager.FreeSlotIndex);

        string deal = Seller.GetDeal(3).ToString();
        FreshStart.LoadPlayer(FreshStart.CaptureProfile());
        Assert.False(Seller.CheckDateForGenerateSlots());
        Assert.Equal((false, deal), (Seller.HasFreeDeal, Seller.GetDeal(3).ToString()));
        Assert.True(Seller.CheckDateForGenerateSlots(DateTime.UtcNow.AddDays(3)) && Seller.HasFreeDeal);
    }

    [Fact]
    public void Every_deal_has_a_price_and_fits_on_a_card()
    {
        for (int day = 1; day < 60; day++)
        {
            Seller.CheckDateForGenerateSlots(DateTime.UtcNow.AddDays(day));
            for (int slot = 1; slot < Seller.SlotCount; slot++)
            {
                Assert.False(Seller.GetDeal(slot).Cost.IsFree);
                bool hasSeveralKinds = Seller.GetSellSlotInfo(slot) is { Items.Count: > 1 } or { CarParts.Count: > 1 };
                Assert.False(hasSeveralKinds);
            }
        }
    }

    [Fact]
    public void Three_common_items_are_crafted_into_a_rare_one()
    {
        Items.AddItem("item_bread", 2);
        Items.AddItem("item_brush", 1);

        int coins = MoneyManager.Instance.Coins;
        CollectableItem[] commonItems = [Item("bread"), Item("brush"), Item("bread")];
        MoneyManager.Instance.AddCurrency(InGameCurrencies.Coins, CraftingController.GetCraftCost(commonItems).CurrencyAmount);

        var result = CraftingController.Craft(commonItems);
        Assert.Contains(Assert.Single(result.Items).Key.Id, (string[])["item_stew", "item_flank"]);
        Assert.Equal((coins, 0), (MoneyManager.Instance.Coins, Items.AvailableItemsCount));
    }

    [Fact]
    public void Buying_and_selling_again_never_gains_coins()
    {
        Assert.All(Items.AllItems, item => Assert.True(item.BuyPrice.CurrencyAmount < item.SellPrice.CurrencyAmount));
        Assert.All(CarPartsManager.Instance.AllPartInfos, part =>
            Assert.True(part.BuyPrice.CurrencyAmount < part.SellPrice.CurrencyAmount));

        foreach (var item in Items.AllItems.Where(CraftingController.CanBeInput))
        {
            int bestPrice = Items.AllItems.Where(it => it.Type == item.Type + 1).Max(it => it.BuyPrice.CurrencyAmount);
            Assert.True(bestPrice < CraftingController.GetCraftCost([item, item, item]).CurrencyAmount, item.Id);
        }

        Assert.True(GetAverageProceeds(Shop.Box.Shop_Box1) < Seller.PackCoinsCost.CurrencyAmount);
    }

    /// <summary>Returns the average sale value of a box's contents, in coins.</summary>
    static double GetAverageProceeds(Shop.Box box) =>
        Enumerable.Range(0, 500).Average(_ => Shop.Instance.GenerateRewards(box).Sum(GetProceeds));

    static int GetProceeds(QuestReward chest)
    {
        // about the best rate of the shop
        const int coinsForPrem = 14;
        int currencies = chest.Currencies.GetValueOrDefault(InGameCurrencies.Coins)
            + coinsForPrem * chest.Currencies.GetValueOrDefault(InGameCurrencies.Prem);
        int items = chest.Items.Sum(it => it.Key.BuyPrice.CurrencyAmount * it.Value);
        int parts = chest.CarParts.Sum(it => Seller.GetBuyFromPlayerPrice(it.Key).CurrencyAmount * it.Value);
        return currencies + items + parts;
    }
}
