using Skelmoor.Debugging;
using static Skelmoor.ShopMenuSection;

namespace Skelmoor.Tests;

public sealed class ShopWindowTests : OnMapTest
{
    static DiscountsManager Discounts => DiscountsManager.Instance;
    static int Prem => Wallet.CurrencyAmount(InGameCurrencies.Prem);

    static ShopMenu Open(ShopMenu.OpenState state)
    {
        ShopMenu.Open(state);
        WaitFor<ShopMenu>();
        Frames(40);
        return WaitFor<ShopMenu>();
    }

    /// <summary>Whether the centre of a widget is between the buttons at the bottom and the bars at the top.</summary>
    static bool IsInSight(Component widget)
    {
        float y = GetCenter(widget).Y;
        return y > 0.1f * Screen.Height && y < 0.85f * Screen.Height;
    }

    /// <summary>Buys what the player has chosen.</summary>
    void Confirm()
    {
        WaitFor<BuyMenu>();
        Frames(25);
        Press(Key.Enter);
    }

    [Fact]
    public void A_currency_bar_opens_its_packs_and_repeated_clicks_buy_only_one()
    {
        Give("Prem 1000");
        Tap(Menus.CoinsBar!);

        var card = WaitFor<ShopMenu>().GetSection(SectionType.Gold).Cards[0];
        var pack = card.Refresher.Product;
        int coins = Wallet.Coins;
        int prem = Prem;

        // the second click comes while the question is opening
        Tap(card);
        Frames(8);
        Tap(card);

        var window = WaitFor<BuyMenu>();
        Frames(25);
        Assert.Equal(prem, Prem);
        Tap(window, $"{pack.Cost.RawCost}");
        Press(Key.Enter);
        Press(Key.Enter);
        Frames(300);
        Assert.IsType<ShopMenu>(Menus.CurrentMenu);
        coins += pack.Reward.CurrencyAmount;
        Assert.Equal((coins, coins, prem - (int)pack.Cost.RawCost), (Wallet.Coins, Wallet.CoinsVisual, Prem));
    }

    [Fact]
    public void Enter_pressed_on_and_on_buys_one_box()
    {
        Give("Prem 1000");
        var box = Open(ShopMenu.OpenState.Items).GetSection(SectionType.Boxes).Cards[1];
        List<int> payments = [];
        Wallet.CurrencyChanged[InGameCurrencies.Prem] += (_, change) =>
        {
            if (change < 0)
                payments.Add(-change);
        };

        Press(Key.Down);
        EventSystem.SelectTemporarily(box.Object.GetInChildren<GreenButton>().First(it => it.IsActiveInScene).Object);
        for (int i = 0; i < 20; i++)
        {
            Press(Key.Enter);
            Seconds(0.4f);
        }

        Assert.Equal([(int)box.Refresher.Product.Cost.RawCost], payments);
    }

    [Theory]
    [InlineData(0, 1, 20)]
    [InlineData(0, 1, 48)]
    [InlineData(1000, 0, 20)]
    [InlineData(1000, 0, 48)]
    public void Clicking_on_and_on_a_price_pays_for_nothing_else(int prem, int boxIndex, int framesBetween)
    {
        Give("Coins 99999");
        if (prem > 0)
            Give($"Prem {prem}");

        var box = Open(ShopMenu.OpenState.Items).GetSection(SectionType.Boxes).Cards[boxIndex];
        int price = (int)box.Refresher.Product.Cost.RawCost;
        List<(InGameCurrencies, int)> payments = [];
        foreach (var currency in (InGameCurrencies[])[InGameCurrencies.Prem, InGameCurrencies.Coins])
        {
            Wallet.CurrencyChanged[currency] += (_, change) =>
            {
                if (change < 0)
                    payments.Add((currency, -change));
            };
        }

        Tap(box);
        var window = WaitFor<BuyMenu>();
        Seconds(1);
        var position = GetCenter(window.Object.GetInChildren<GreenButton>().First(it => it.IsPriced && it.IsActiveInScene));
        for (int i = 0; i < 30; i++)
        {
            Hand.Tap(position.X, position.Y);
            Frames(framesBetween);
        }

        Assert.Equal(prem > 0 ? [(InGameCurrencies.Prem, price)] : [], payments);
    }

    [Fact]
    public void A_double_click_on_a_bar_does_not_hit_the_bar_that_takes_its_place_over_the_shop()
    {
        Menus.Present<BusUpgradeMenu>();
        WaitFor<BusUpgradeMenu>();
        Seconds(1);

        var position = GetCenter(Menus.CoinsBar!);
        Hand.Tap(position.X, position.Y);
        Frames(8);
        Hand.Tap(position.X, position.Y);
        Seconds(1);
        Assert.True(IsInSight(WaitFor<ShopMenu>().GetSection(SectionType.Gold)));
    }

    [Theory]
    [InlineData(typeof(FullscreenBalloonMenu))]
    [InlineData(typeof(PlayMoneyMenu))]
    [InlineData(typeof(SellMenu))]
    public void A_currency_bar_closes_popups_over_the_shop(Type popup)
    {
        var shop = Open(ShopMenu.OpenState.Items);
        var pack = shop.GetSection(SectionType.Prem).Cards[0].Refresher.Product;
        Menus.Present(popup, menu => (menu as PlayMoneyMenu)?.Init(pack, "", _ => { }), MenuManager.PresentMenuOptions.None);
        Seconds(1);
        Tap(Menus.CoinsBar!);
        WaitFor<ShopMenu>();
        Seconds(1);
        Assert.True(IsInSight(shop.GetSection(SectionType.Gold)));
        Press(Key.Escape);
        Seconds(1);
        Assert.True(Menus.AllMenusAreClosedAndNotBusy);
    }

    [Fact]
    public void If_the_player_cannot_pay_the_shop_scrolls_to_the_smallest_sufficient_pack()
    {
        var shop = Open(ShopMenu.OpenState.Items);
        var box = shop.GetSection(SectionType.Boxes).Cards[1];
        var packs = shop.GetSection(SectionType.Prem).Cards;
        Tap(box);
        Press(Key.Down);
        Confirm();
        WaitFor<ShopMenu>();

        var jumpingCard = Assert.Single(packs, it => it.IsJumping);
        Assert.Same(packs[1], jumpingCard);
        Assert.InRange(box.Refresher.Product.Cost.RawCost - Prem, packs[0].Refresher.Product.Reward.CurrencyAmount + 1,
            jumpingCard.Refresher.Product.Reward.CurrencyAmount);
        Assert.True(IsInSight(jumpingCard));
        Assert.True(jumpingCard.Object.Contains(EventSystem.Selected));
        Assert.False(Shop.Instance.HasUnopenedAssistantPacks);
    }

    [Fact]
    public void The_first_visit_scrolls_from_the_bottom_of_the_shop_to_unopened_boxes()
    {
        Give("shop_box1 2");
        Tap(MapController.Instance.Buttons.ShopButton);
        Frames(20);

        var shop = Menus.GetMenu<ShopMenu>();
        Assert.True(IsInSight(shop.GetSection(SectionType.Gold)));

        var card = WaitFor<ShopMenu>().GetSection(SectionType.Boxes).Cards[0];
        Assert.True(IsInSight(card));
        Assert.Equal("2", Assert.Single(card.Object.GetInChildren<RedNotification>()).Text);
        Assert.False(card.ButtonBuy.IsPriceVisible);

        // later visits also open at the boxes; the new deals are shown on a visit without boxes
        Give(SellerManager.FeatureKey);
        SellerManager.Instance.DidAnimateNewDeals = false;
        shop.RaiseMenuClosed();
        Frames(60);
        shop = Open(ShopMenu.OpenState.ShopButton);
        Assert.Equal((true, false),
            (IsInSight(shop.GetSection(SectionType.Boxes).Cards[0]), SellerManager.Instance.DidAnimateNewDeals));
    }

    [Fact]
    public void A_value_pack_is_sold_once_and_then_disappears()
    {
        ReachRank(4);
        Give("Coins 99999");
        Discounts.ProcessDiscounts(Discount.ProcessReasons.LevelUp);

        int prem = Prem + Discounts.ValuePackService.CurrentProduct!.Reward.Currencies[InGameCurrencies.Prem];
        var shop = Open(ShopMenu.OpenState.ValuePack);
        var section = shop.GetSection(SectionType.ValuePack);
        Tap(section);
        Confirm();
        Frames(15);
        Assert.True(section.IsActiveInScene);
        Tap(section);

        // the click was meant for what was there before the boxes moved up
        WholeGame.RunUntil(() => !section.IsActiveInScene);
        Frames(10);
        Tap(shop.GetSection(SectionType.Boxes).Cards[1]);
        Frames(400);
        Assert.Equal((false, prem), (section.IsActiveInScene, Wallet.CurrencyVisualAmount(InGameCurrencies.Prem)));
        Assert.IsType<ShopMenu>(Menus.CurrentMenu);
    }

    /// <param name="hasRunOut">whether the next skin is already on offer, for example because the machine was asleep</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_purchased_skin_is_worn_immediately_and_disappears_from_the_shop(bool hasRunOut)
    {
        var skin = new SkinnedCreature(CreatureType.h_naked, 1);
        ReachRank(WebConfigParams.Instance.UnitSkinsMinRank);
        Give("Prem 1000");

        // another skin was on offer at the last visit
        Discounts.DebugProcessSkinsDiscount(new SkinnedCreature(CreatureType.h_farmer, 1));
        Open(ShopMenu.OpenState.Skins);
        Press(Key.Escape);
        Seconds(1);
        Discounts.DebugProcessSkinsDiscount(skin);

        var section = Open(ShopMenu.OpenState.Skins).GetSection(SectionType.Skins);
        if (hasRunOut)
            Discounts.DebugProcessSkinsDiscount(new SkinnedCreature(CreatureType.h_farmer, 1));

        Tap(section.Object.GetInChildren<ButtonBuyProduct>()[0]);
        Confirm();
        WaitFor<UnitGreetingMenu>();
        Frames(30);
        Assert.Equal((skin.Skin, false), (UnitSkinsManager.Instance.GetCurrentSkin(skin.CreatureType), section.IsActiveInScene));
        Assert.Equal(hasRunOut, Discounts.SkinService.Current != null);
    }

    /// <summary>Taps the person in the offer, which opens his card.</summary>
    void TapOfferedPerson()
    {
        var offer = Menus.CurrentMenu!.Object.GetInChildren<OfferContent>()[0];
        var person = offer.Object.GetInChildren<UnitAnimatedImage>()[0];
        Tap(person.Object.Parent.Require<Button>());
    }

    /// <summary>Reaches the 18 stars at which the first bundle, with h_guard, is offered.</summary>
    void OfferFirstBundle()
    {
        foreach (int id in TilesStorage.Instance.GetMissions(1).Order().Take(6))
            MissionsStorage.Instance[id].AddWin(3);

        ReachRank(6);
        StarsManager.Instance.FlushVisualStars();
        Discounts.ProcessDiscounts(Discount.ProcessReasons.MapLoader);
    }

    /// <summary>Scrolls from the seller to the offer, which is just below him.</summary>
    static void ScrollToOffer(ShopMenu shop) =>
        shop.Object.GetInChildren<ScrollRect>()[0].Content.AnchoredPosition += new Vector2(0, 70);

    [Fact]
    public void Balloons_in_the_shop_close_when_their_section_is_tapped_or_scrolled_away()
    {
        Give("Feature.WeeklyEvent");
        WeeklyEventManager.Instance.SeasonalEventPlayTimeEnd = WeeklyEventManager.Now + 3600;
        OfferFirstBundle();

        var shop = Open(ShopMenu.OpenState.SeasonalEvent);
        var season = shop.GetSection(SectionType.SeasonalEvent);
        OpenBalloon(season);
        Tap(season.Object.GetInChildren<UnitAnimatedImage>()[0]);
        Frames(10);
        Assert.Empty(shop.Object.GetInChildren<BalloonMessage>());

        shop.Object.GetInChildren<ScrollRect>()[0].ScrollTo(shop.GetSection(SectionType.Offer).Object.Rect);
        Frames(5);
        OpenBalloon(shop.GetSection(SectionType.Offer));
        Hand.Scroll(-1).Scroll(-1).Wait(10);
        Assert.Empty(shop.Object.GetInChildren<BalloonMessage>());

        void OpenBalloon(ShopMenuSection section)
        {
            Tap(section.Object.GetInChildren<InfoToggle>()[0]);
            Frames(10);
            Assert.Single(shop.Object.GetInChildren<BalloonMessage>());
        }
    }

    [Fact]
    public void Offers_that_run_out_stay_on_sale_until_the_shop_closes()
    {
        Give("Prem 500;Coins 99999");
        OfferFirstBundle();

        var shop = Open(ShopMenu.OpenState.ValuePack);
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(1));
        Seconds(2);
        Assert.All([Discounts.ShopBundleService, Discounts.ValuePackService], (BaseDiscountService service) => Assert.Null(service.Current));

        // the player looks at a price, and declines
        Tap(BuyButton(SectionType.Offer));
        WaitFor<BuyMenu>();
        Press(Key.Escape);
        Frames(30);

        Tap(BuyButton(SectionType.ValuePack));
        Confirm();
        Seconds(6);
        Tap(BuyButton(SectionType.Offer));
        Confirm();
        CloseGreeting();
        Seconds(6);
        Assert.True(UnitsManager.Instance.IsUnitOwned(CreatureType.h_guard));
        Assert.All([SectionType.ValuePack, SectionType.Offer], type => Assert.False(shop.GetSection(type).IsActiveInScene));

        ButtonBuyProduct BuyButton(SectionType type) => shop.GetSection(type).Object.GetInChildren<ButtonBuyProduct>()[0];
    }

    [Fact]
    public void A_bundle_that_has_run_out_is_handed_over_as_usual_even_if_the_next_one_is_already_on_offer()
    {
        Give("Prem 500");
        OfferFirstBundle();

        var offerSection = Open(ShopMenu.OpenState.ValuePack).GetSection(SectionType.Offer);
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(2));
        Seconds(2);
        Assert.NotNull(Discounts.ShopBundleService.Current);
        Tap(offerSection.Object.GetInChildren<ButtonBuyProduct>()[0]);
        Confirm();
        CloseGreeting();
        Assert.True(UnitsManager.Instance.IsUnitOwned(CreatureType.h_guard));
    }

    [Fact]
    public void A_bought_bundle_shrinks_away_before_the_next_one_appears()
    {
        Give("Prem 500");
        OfferFirstBundle();

        var section = Open(ShopMenu.OpenState.ValuePack).GetSection(SectionType.Offer);
        var offer = section.Object.GetInChildren<OfferContent>()[0];
        var boughtBundle = offer.Product;
        Tap(offer.Object.GetInChildren<ButtonBuyProduct>()[0]);
        Confirm();
        CloseGreeting();
        WholeGame.RunUntil(() => offer.Product != boughtBundle);
        Assert.Equal(0, section.Object.Scale.X);
    }

    [Fact]
    public void Turnips_are_no_longer_sold_once_they_buy_nothing()
    {
        Give("Feature.WeeklyEvent");
        var events = WeeklyEventManager.Instance;
        events.SeasonalEventPlayTimeEnd = WeeklyEventManager.Now;
        var season = Open(ShopMenu.OpenState.SeasonalEvent).GetSection(SectionType.SeasonalEvent);
        Assert.Equal(2, season.Object.GetInChildren<QuestRewardCard>().Count(card => card.IsActiveInScene));

        Give("Prem 50");
        int prem = Wallet.Prem;
        Tap(season.Cards.Single());
        WaitFor<BuyMenu>();
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromHours(WeeklyEventManager.SeasonalEventVisibleAfterEndHours));
        Seconds(2);
        Press(Key.Enter);
        WaitFor<ShopMenu>();
        Assert.Equal(prem, Wallet.Prem);
        Assert.Single(season.Object.GetInChildren<QuestRewardCard>(), card => card.IsActiveInScene);
    }

    [Fact]
    public void The_turnips_that_are_left_after_the_season_stay_visible_while_they_buy_a_box()
    {
        Give("Feature.WeeklyEvent");
        Give("Pumpkin 60");
        WeeklyEventManager.Instance.SeasonalEventPlayTimeEnd = WeeklyEventManager.Now;
        var season = Open(ShopMenu.OpenState.SeasonalEvent).GetSection(SectionType.SeasonalEvent);
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromHours(WeeklyEventManager.SeasonalEventVisibleAfterEndHours));
        Seconds(2);
        Tap(season.Object.GetInChildren<QuestRewardCard>().Single(card => card.IsActiveInScene));
        WaitFor<BuyMenu>();
        Assert.True(Menus.SeasonalEventCurrencyBar!.IsActiveInScene);

        Press(Key.Escape);
        WaitFor<ShopMenu>();
        Assert.True(Menus.SeasonalEventCurrencyBar!.IsActiveInScene);

        // the section with the box is gone when the shop opens again
        Press(Key.Escape);
        Seconds(1);
        Open(ShopMenu.OpenState.Items);
        Assert.False(Menus.SeasonalEventCurrencyBar!.IsActiveInScene);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_bundle_bought_in_one_window_disappears_from_the_other(bool isShopOnTop)
    {
        Give("Prem 500");
        OfferFirstBundle();

        if (!isShopOnTop)
            Open(ShopMenu.OpenState.Items);

        Menus.Present<OfferMenu>(menu => menu.InitActiveShopBundle());
        WaitFor<OfferMenu>();

        if (isShopOnTop)
            ScrollToOffer(Open(ShopMenu.OpenState.Seller));

        Frames(5);

        var offer = Menus.CurrentMenu!.Object.GetInChildren<OfferContent>()[0];
        bool isPaymentReported = false;
        offer.ShopBundlePaid += () => isPaymentReported = true;
        Tap(offer.Object.GetInChildren<ButtonBuyProduct>()[0]);
        Confirm();
        Assert.Equal((true, true), (isPaymentReported, UnitsManager.Instance.IsUnitOwned(CreatureType.h_guard)));
        CloseGreeting();
        WaitFor<ShopMenu>();
        Press(Key.Escape);
        Seconds(1);
        Assert.True(Menus.AllMenusAreClosedAndNotBusy);
    }

    [Fact]
    public void Card_shop_and_offer_can_open_each_other_in_any_order()
    {
        OfferFirstBundle();
        Menus.Present<UnitMenu280>(card => card.InitUnit(CreatureType.h_naked, denySwipe: false));
        WaitFor<UnitMenu280>();

        var shop = Open(ShopMenu.OpenState.Seller);
        ScrollToOffer(shop);
        Frames(5);
        TapOfferedPerson();

        var card = WaitFor<UnitMenu280>();
        Assert.Equal((CreatureType.h_guard, true), (card.UnitId, card.LeadsBackToOffer));
        Tap(Menus.CoinsBar!);
        WaitFor<ShopMenu>();
        Assert.True(IsInSight(shop.GetSection(SectionType.Gold)));
        Press(Key.Escape);
        Frames(30);

        TapOfferButton(card);
        WaitFor<OfferMenu>();
        TapOfferedPerson();
        Assert.True(WaitFor<UnitMenu280>().LeadsBackToOffer);
        TapOfferButton(card);
        WaitFor<OfferMenu>();
        Frames(30);
        Press(Key.Escape);
        Frames(30);
        Assert.True(Menus.AllMenusAreClosedAndNotBusy);
    }

    /// <summary>Taps the button that leads from a card to the offer with its person.</summary>
    void TapOfferButton(UnitMenu280 card) =>
        Tap(card.CurrentUnitUpgradeContent.Object.GetInChildren<ExclusiveUnitSection>()[0].Object.GetInChildren<Button>()[0]);

    [Fact]
    public void A_card_that_was_open_when_its_offer_ended_leads_to_no_empty_offer()
    {
        OfferFirstBundle();
        Menus.Present<UnitMenu280>(menu => menu.InitUnit(CreatureType.h_guard, denySwipe: false));

        var card = WaitFor<UnitMenu280>();
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(1));
        Seconds(2);
        TapOfferButton(card);
        Seconds(1);
        Assert.Same(card, Menus.CurrentMenu);
        Assert.Empty(card.Object.GetInChildren<ExclusiveUnitSection>());
    }

    [Fact]
    public void A_skin_bought_over_its_units_card_is_shown_on_the_card()
    {
        Give("Prem 1000");

        // below this rank the offer ends with the next frame that checks it
        ReachRank(WebConfigParams.Instance.UnitSkinsMinRank);

        var skin = new SkinnedCreature(CreatureType.h_naked, 1);
        Discounts.DebugProcessSkinsDiscount(skin);
        Menus.Present<UnitMenu280>(card => card.InitUnit(CreatureType.h_naked, denySwipe: false));

        var card = WaitFor<UnitMenu280>();
        Tap(Open(ShopMenu.OpenState.Skins).GetSection(SectionType.Skins).Object.GetInChildren<ButtonBuyProduct>()[0]);
        Confirm();
        CloseGreeting();
        WaitFor<UnitMenu280>();

        string name = UnitsManager.GetLocalizedName(skin).ToLocalUpper();
        Assert.Contains(card.CurrentUnitUpgradeContent.Object.GetInChildren<Caption>(), it => it.Text == name);
    }

    [Fact]
    public void Every_product_for_a_currency_can_be_shown_in_the_buy_window()
    {
        var window = Menus.Present<BuyMenu>()!;
        var products = ProductsManager.Instance.Products.Where(it => it.Cost.Cost is { IsEmpty: false });
        // the safe has its own question, and no screen sells a CoinBundle; players would read keys instead of texts
        ProductId.ProductCategory[] excluded = [ProductId.ProductCategory.Safe, ProductId.ProductCategory.CoinBundle];
        foreach (var product in products.Where(it => !excluded.Contains(it.Category)))
            window.Init(product);
    }

    [Fact]
    public void The_buy_window_shows_every_skin_with_its_whole_hat()
    {
        var window = Menus.Present<BuyMenu>()!;
        foreach (var product in ProductsManager.Instance.Products.Where(it => it.Category == ProductId.ProductCategory.UnitSkinBundle))
        {
            window.Init(product);
            Frames(1);
            foreach (var figure in window.Object.GetInChildren<FigureRenderer>())
            {
                float top = figure.Measure().Transform(figure.Object.World).Top;
                float edge = figure.Object.GetInParents<ClipRect>()!.Object.Rect.ToWorld(Vector2.One).Y;
                Assert.True(top <= edge, $"{product.Id} is {top - edge} too tall");
            }
        }
    }

    [Fact]
    public void Packs_are_compared_with_the_first_of_their_section()
    {
        var packs = ProductsManager.Instance.GetProducts(ProductId.ProductCategory.CoinPack);
        // next to an expensive first pack, all others are nearly free
        packs[0].ChangeCost(ProductCost.FromReward(packs[0].Cost.Cost! * 500));

        var cards = Open(ShopMenu.OpenState.Coins).GetSection(SectionType.Gold).Cards;
        var discounts = cards.Select(card => ((ShopCardRefresher)card.Refresher).Discount);
        Assert.Equal([0, .. Enumerable.Repeat(99, packs.Count - 1)], discounts);
    }

    /// <summary>The pack is compared with one of 100 coins for 1 premium currency.</summary>
    [Theory]
    [InlineData("Prem 5", 550, 0)]
    [InlineData("Prem 1", 20000, 99.5)]
    [InlineData("", 20000, 0)]
    public void Only_a_pack_that_is_nearly_free_has_a_discount(string cost, int coins, double discount)
    {
        static Product Pack(string cost, int coins) => new(default, ProductCost.Parse(cost), QuestReward.Parse("Coins " + coins));

        Assert.Equal(discount, ShopMenu.GetDiscount(Pack(cost, coins), Pack("Prem 1", 100)), precision: 3);
    }
}
