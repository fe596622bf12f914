namespace Skelmoor.Tests;

public sealed class SellerWindowTests : OnMapTest
{
    readonly ShopMenu shop;

    public SellerWindowTests()
    {
        FeaturesLocker.Instance.ClaimFeature(SellerManager.FeatureKey);
        Give("Coins 1000;item_bread 3");
        ShopMenu.Open(ShopMenu.OpenState.Seller);
        shop = WaitFor<ShopMenu>();
        Seconds(1);
    }

    static CollectableItem Bread => ItemStorage.Instance.GetAbstractItem("item_bread", throwIfUnknown: true)!;

    static int Count(string item) => ItemStorage.Instance.AvailableInventory.Where(it => it.Item.Id == item).Sum(it => it.Count);

    [Fact]
    public void Selling_the_last_item_closes_the_list()
    {
        int coins = Wallet.Coins;
        Tap(shop, "SELL");

        var list = WaitFor<SellMenu>();
        while (Count("item_bread") > 0)
        {
            int price = SellerManager.Instance.GetBuyFromPlayerPrice(Bread).CurrencyAmount;
            coins += price;
            Tap(list, $"+{price}");
        }

        Seconds(3);
        Assert.Same(shop, Menus.CurrentMenu);
        Assert.Equal((coins, coins), (Wallet.Coins, Wallet.CoinsVisual));
    }

    /// <summary>Opens a list that still fills the screen when one of its items is sold.</summary>
    SellMenu OpenLongList()
    {
        Give("item_stew 1;item_brush 1;item_flank 1;item_powder 1;item_radio 1;item_fizzy 1;item_chocolate 1;item_drug 1");
        Tap(shop, "SELL");
        return WaitFor<SellMenu>();
    }

    [Fact]
    public void While_the_items_below_a_sold_one_move_up_only_those_above_can_be_sold()
    {
        var rows = OpenLongList().Object.GetInChildren<GreenButton>();
        while (rows[2].Exists())
        {
            Seconds(1);
            Tap(rows[2]);
        }

        int coins = Wallet.Coins;
        Tap(rows[3]);
        Assert.Equal(coins, Wallet.Coins);
        Tap(rows[1]);
        Assert.True(Wallet.Coins > coins);
    }

    [Fact]
    public void Clicking_on_and_on_does_not_sell_the_item_that_has_moved_up()
    {
        var list = OpenLongList();
        var firstCheapRow = list.Object.GetInChildren<GreenButton>().Find(it => it.Text.Text == "+8");
        var position = GetCenter(firstCheapRow!);

        // there may be up to three of it
        int rowCount = CountRows();
        for (int i = 0; i < 3 && CountRows() == rowCount; i++)
            SellAfter(0.6f);

        int coins = Wallet.Coins;
        SellAfter(0.35f);
        SellAfter(0.6f);
        Assert.Equal(coins, Wallet.Coins);

        Seconds(1);
        Press(Key.Down);
        Press(Key.Space);
        Assert.True(Wallet.Coins > coins);

        coins = Wallet.Coins;
        SellAfter(1);
        Assert.True(Wallet.Coins > coins);

        int CountRows() => list.Object.GetInChildren<GreenButton>().Count;

        void SellAfter(float seconds)
        {
            Seconds(seconds);
            Hand.Tap(position.X, position.Y);
        }
    }

    [Fact]
    public void The_list_can_be_closed_while_the_items_below_a_sold_one_move_up()
    {
        Give("item_stew 1;item_brush 1;item_flank 1");
        Tap(shop, "SELL");
        var list = WaitFor<SellMenu>();
        int rowCount = GetRows().Count;
        while (GetRows().Count == rowCount)
        {
            Tap(GetRows()[0]);
            Seconds(0.4f);
        }

        Press(Key.Escape);
        Seconds(1);
        Assert.Same(shop, Menus.CurrentMenu);

        List<GreenButton> GetRows() => list.Object.GetInChildren<GreenButton>();
    }

    [Fact]
    public void Resizing_the_window_closes_the_list_and_a_click_meant_for_it_buys_nothing()
    {
        OpenLongList();
        Screen.Fit(1024, 640);
        Assert.Same(shop, Menus.CurrentMenu);
        Assert.True(shop.IgnoresInput);
    }

    [Fact]
    public void A_deal_costs_more_the_second_time_and_is_then_sold_out()
    {
        // at this rank, the seller sells each deal twice
        ReachRank(5);
        Give("Coins 99999");

        int coins = Wallet.Coins;
        var cards = shop.GetSection(ShopMenuSection.SectionType.Deals).Cards;
        // a box would open immediately
        var card = cards.First(it => it.Refresher.Product is { Cost.IsFree: false } deal && !deal.Reward.IsOneShopBox());
        int firstPrice = Buy();
        int secondPrice = Buy();
        Assert.True(secondPrice > firstPrice);
        Assert.Equal(coins - firstPrice - secondPrice, Wallet.Coins);
        Assert.False(HasPrice());
        EventSystem.Dispatch(card.ButtonBuy.OnButtonClicked);
        Assert.Same(shop, Menus.CurrentMenu);

        int Buy()
        {
            Assert.True(HasPrice());
            int price = (int)card.Refresher.Product.Cost.RawCost;
            EventSystem.Dispatch(card.ButtonBuy.OnButtonClicked);
            WaitFor<BuyMenu>();
            Seconds(0.6f);
            Press(Key.Enter);
            WaitFor<ShopMenu>();
            return price;
        }

        bool HasPrice() => card.Object.GetInChildren<GreenButton>().Any(it => it.IsActiveInScene);
    }

    [Fact]
    public void The_free_deals_card_counts_down_with_each_click()
    {
        // at this rank, the seller gives it away three times
        ReachRank(10);
        // a box would open immediately
        do
            SellerManager.Instance.GenerateSellSlots(ConfigAndDateLoader.BestKnownDate.Date);
        while (SellerManager.Instance.GetSellSlotInfo(SellerManager.FreeSlotIndex).IsOneShopBox());

        var card = shop.GetSection(ShopMenuSection.SectionType.Deals).Cards[SellerManager.FreeSlotIndex];
        foreach (string left in (string[])["3", "2", "1"])
        {
            Assert.Equal(left, Assert.Single(GetCounts()).Text);
            EventSystem.Dispatch(card.ButtonBuy.OnButtonClicked);
        }

        Assert.Empty(GetCounts());

        IEnumerable<RedNotification> GetCounts() => card.Object.GetInChildren<RedNotification>().Where(it => it.IsActiveInScene);
    }

    [Fact]
    public void The_seller_says_so_when_the_last_item_was_used_elsewhere()
    {
        string complaint = Localize("menu.trader.noItemsBalloonText");
        Assert.DoesNotContain(shop.Object.GetInChildren<TextV2>(), it => it.Text == complaint);
        ItemStorage.Instance.RemoveItem("item_bread", 3);
        Assert.Contains(shop.Object.GetInChildren<TextV2>(), it => it.Text == complaint);
    }

    [Fact]
    public void The_shop_stays_open_until_a_crafted_item_is_collected()
    {
        int coins = Wallet.Coins;
        int price = FillCraftingSlots();
        Tap(shop, $"{price}");

        // the result is shown after six seconds; neither Escape nor a bar leads away from it
        Seconds(6);
        Press(Key.Escape);
        Tap(Menus.CoinsBar!);
        Seconds(1);
        Assert.Equal(0, shop.Object.GetInChildren<ScrollRect>()[0].Content.AnchoredPosition.Y);
        Assert.Equal((0, 1, coins - price), (Count("item_bread"), Count("item_stew"), Wallet.Coins));

        // opens the chest, and then collects the item
        Press(Key.Space);
        Seconds(1);
        Press(Key.Space);
        Assert.Empty(shop.Object.GetInChildren<ChestPlace>());
        Assert.Same(shop, Menus.CurrentMenu);
    }

    /// <param name="used">how many of the three items in the slots are used elsewhere</param>
    /// <param name="takesOut">whether the player then clicks a slot, instead of the price</param>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void The_crafting_slots_are_emptied_if_their_items_were_used_elsewhere(int used, bool takesOut)
    {
        int coins = Wallet.Coins;
        int price = FillCraftingSlots();
        ItemStorage.Instance.RemoveItem("item_bread", used);

        if (takesOut)
            Tap(shop.Object.GetInChildren<CollectableItemSlot>()[0]);
        else
            Tap(shop, $"{price}");

        Seconds(1);
        Assert.Equal((3 - used, coins, false), (Count("item_bread"), Wallet.Coins, shop.Locked));
        Assert.All(shop.Object.GetInChildren<CollectableItemSlot>(), slot => Assert.Null(slot.Item));
    }

    [Fact]
    public void The_seller_gets_new_deals_only_while_no_window_is_open()
    {
        var seller = SellerManager.Instance;
        seller.RegisterDealBought(SellerManager.FreeSlotIndex);
        Press(Key.Escape);
        Seconds(1);
        Menus.Present<ProfileMenu>();
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(1));
        Seconds(1);
        Assert.False(seller.HasFreeDeal);
        Assert.InRange(seller.TimeRemainingUntilItemsRefresh, TimeSpan.Zero, TimeSpan.FromDays(1));
        Press(Key.Escape);
        Seconds(1);
        Assert.True(seller.HasFreeDeal);
    }

    [Theory]
    [InlineData(1, CarPartId.Pipe4, "shop.productInfo.CarParts.noSlot")]
    [InlineData(5, CarPartId.Pipe4, "shop.productInfo.CarParts")]
    [InlineData(5, CarPartId.TopPipe2, "shop.productInfo.CarParts.owned")]
    public void The_confirmation_for_a_part_says_whether_the_bus_can_use_it(int busLevel, CarPartId ownedPart, string info)
    {
        BusManager.Instance.Level = busLevel;
        CarPartsManager.Instance.AddOwnedPart(ownedPart);
        var deal = new Product(new ProductId(ProductId.ProductCategory.Deals, "1"),
            ProductCost.FromReward(QuestReward.Parse("Coins 70")), QuestReward.Parse("carpart_TopPipe1"));
        Menus.Present<BuyMenu>(menu => menu.Init(deal));
        Assert.Contains(WaitFor<BuyMenu>().Object.GetInChildren<TextV2>(), it => it.Text == Localize(info));
    }

    [Fact]
    public void Fuel_is_only_sold_if_there_is_room_for_it()
    {
        var fuel = new Product(new ProductId(ProductId.ProductCategory.Deals, "1"),
            ProductCost.FromReward(QuestReward.Parse("Coins 120")), QuestReward.Parse("stamina 15"));
        var button = ButtonBuyProduct.Add(shop.Object, TextAnchor.MiddleCenter, 0, 0, 100, 30);
        button.Init(fuel);

        Give($"stamina {StaminaManager.TotalMaxStamina}");
        EventSystem.Dispatch(button.OnButtonClicked);
        Assert.Same(shop, Menus.CurrentMenu);

        StaminaManager.Instance.Remove(1);
        EventSystem.Dispatch(button.OnButtonClicked);
        WaitFor<BuyMenu>();
    }

    /// <summary>Puts three items into the crafting slots, and returns the price of crafting.</summary>
    int FillCraftingSlots()
    {
        Tap(shop, "CRAFT");
        Seconds(0.5f);

        foreach (var slot in shop.Object.GetInChildren<CollectableItemSlot>().ToList())
        {
            Tap(slot);
            Tap(WaitFor<PutItemMenu>().Object.GetInChildren<PutItemPanel>().Single());
            Seconds(0.5f);
        }

        return CraftingController.GetCraftCost([Bread, Bread, Bread]).CurrencyAmount;
    }
}
