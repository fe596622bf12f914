using Skelmoor.Debugging;

namespace Skelmoor.Tests;

/// <summary>Purchases for real money, for which the game's own store uses play money.</summary>
public sealed class StoreTests : OnMapTest
{
    /// <summary>A store that answers only when the test says so.</summary>
    sealed class ManualStore : StoreFake
    {
        public List<string> RequestedProducts { get; } = [];
        public int CountWhenFinalized { get; private set; } = -1;

        public override void RequestPayment(string productId) => RequestedProducts.Add(productId);

        public override void FinalizeSuccessfulPayment(string productId, string transactionId) =>
            CountWhenFinalized = Service.BoughtIAPCount;

        public void Deliver(string productId) => RaiseItemPurchased(productId, "1");

        public void Cancel(string productId) => RaisePaymentFailed(productId, "", StoreError.PaymentCancelled);
    }

    static StoreService Service => StoreService.Instance;
    static Product Pack => ProductsManager.Instance.Products.First(it => it.Cost.Mar);
    static int PackSize => Pack.Reward.CurrencyAmount;
    static int Prem => Wallet.CurrencyVisualAmount(InGameCurrencies.Prem);

    static ManualStore UseManualStore()
    {
        var store = new ManualStore();
        Service.Dispose();
        Service.Connect(store);
        return store;
    }

    static ButtonBuyProduct GetPackButton()
    {
        if (Menus.CurrentMenu == null)
            ShopMenu.Open(ShopMenu.OpenState.Prem);

        return WaitFor<ShopMenu>().Object.GetInChildren<ButtonBuyProduct>().First(button => button.Product == Pack);
    }

    /// <summary>Presses the button of the pack, and returns the payment window.</summary>
    static PlayMoneyMenu OpenPayment()
    {
        EventSystem.Dispatch(GetPackButton().OnButtonClicked);
        return WaitFor<PlayMoneyMenu>();
    }

    [Fact]
    public void A_cancelled_payment_gives_nothing_and_a_purchase_is_kept_if_the_game_is_killed()
    {
        int before = Prem;
        Tap(OpenPayment(), Localize("store.playMoney.cancel"));
        Seconds(2);
        Assert.Equal((before, 0), (Prem, Service.BoughtIAPCount));

        var payment = OpenPayment();
        string price = TessikIAPManager.Instance.GetPrice(Pack.Cost.MarIap);
        Tap(payment, price);
        WholeGame.RunUntil(() => Menus.CurrentMenu is InAppUIBlocker);
        KillAndStart();
        Assert.Equal((before, 0, false), (Prem, Service.BoughtIAPCount, StoreCoolDown.IsRunning));

        payment = OpenPayment();
        Tap(payment, price);
        WholeGame.RunUntil(() => Menus.CurrentMenu is InAppUIBlocker);

        WholeGame.RunUntil(() =>
        {
            if (Menus.CurrentMenu is InAppUIBlocker blocker)
                Assert.Empty(blocker.Object.GetInChildren<TextV2>());

            return Menus.CurrentMenu is ShopMenu;
        });

        KillAndStart();
        Assert.Equal((before + PackSize, 1), (Prem, Service.BoughtIAPCount));

        // there is a pause after a purchase
        GetPackButton().OnButtonClicked();
        Assert.IsType<ShopMenu>(Menus.CurrentMenu);
        ConfigAndDateLoader.Instance.SkipAhead(TimeSpan.FromDays(1));
        OpenPayment();
    }

    [Fact]
    public void Closing_the_game_while_the_store_is_busy_still_delivers_the_product()
    {
        int before = Prem;
        Tap(OpenPayment(), TessikIAPManager.Instance.GetPrice(Pack.Cost.MarIap));
        WholeGame.RunUntil(() => Menus.CurrentMenu is InAppUIBlocker);

        Game.Quit();
        KillAndStart();
        Assert.Equal((before + PackSize, 1), (Prem, Service.BoughtIAPCount));
    }

    [Fact]
    public void A_payment_can_be_cancelled_even_if_the_last_one_was_made()
    {
        List<bool> answers = [];
        foreach (string button in new[] { "1", Localize("store.playMoney.cancel") })
        {
            Menus.Present<PlayMoneyMenu>(menu => menu.Init(Pack, price: "1", answers.Add));
            Tap(WaitFor<PlayMoneyMenu>(), button);
            Seconds(1);
        }

        Assert.Equal([true, false], answers);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_payment_is_requested_once_and_blocks_input_until_the_store_answers(bool succeeds)
    {
        var store = UseManualStore();
        int before = Prem;
        ProductsManager.Instance.RequestPayment(Pack);
        ProductsManager.Instance.RequestPayment(Pack);

        string id = Assert.Single(store.RequestedProducts);
        Assert.IsType<InAppUIBlocker>(Menus.CurrentMenu);

        if (succeeds)
            store.Deliver(id);
        else
            store.Cancel(id);

        Assert.Null(Menus.CurrentMenu);
        Assert.Equal(succeeds ? (before + PackSize, 1) : (before, -1), (Prem, store.CountWhenFinalized));
    }

    [Fact]
    public void The_blocker_can_be_closed_after_three_seconds_and_the_product_is_still_delivered()
    {
        var store = UseManualStore();
        int before = Prem;
        ProductsManager.Instance.RequestPayment(Pack);
        Seconds(1);
        // the next payment blocks for the full time again
        store.Cancel(store.RequestedProducts[0]);
        ProductsManager.Instance.RequestPayment(Pack);
        Frames(2);
        Seconds(2.5f);
        Tap(Menus.CurrentMenu!);
        Assert.NotNull(Menus.CurrentMenu);
        Seconds(1);
        Tap(Menus.CurrentMenu);
        Assert.Null(Menus.CurrentMenu);
        store.Deliver(store.RequestedProducts[0]);
        Assert.Equal(before + PackSize, Prem);
    }

    [Fact]
    public void Two_simultaneous_requests_report_each_price_once()
    {
        var products = new List<Product>();
        ProductsManager.Instance.PriceReceived += products.Add;
        Service.RequestPrices();
        Service.RequestPrices();
        Seconds(2);
        Assert.Equal([Pack], products);
        Assert.InRange(Pack.Cost.RawCost, 0.98f, 100);
    }
}

public sealed class PriceLabelTests : EngineTest
{
    public PriceLabelTests()
    {
        Assets.Load();
        FontsController.Create();
        FontsController.Instance.CurrentLibraryType = FontsController.DefaultLibraryType;
    }

    [Theory]
    [InlineData(1.99, "USD", "$1.99")]
    [InlineData(1.99, "EUR", "1,99 €")]
    [InlineData(1.99, "TRY", "₺1,99")]
    // no font has the sign of this currency
    [InlineData(1.99, "THB", "1.99 THB")]
    [InlineData(5, "usd", "5 usd")]
    [InlineData(-1, "USD", "?pack")]
    public void A_price_is_formatted_as_in_the_country_of_its_currency(double price, string currency, string label)
    {
        var inApp = new InApp(new StoreProductId("pack"), StoreSpecificId.Empty) { Price = price, CurrencyISO4217 = currency };
        Assert.Equal(label, inApp.GetPriceString().Replace('\u00a0', ' '));
    }

    [Fact]
    public void Every_currency_in_the_table_has_a_culture() => Assert.All(
        InAppPriceFormatter.GeneratedCultures.Values, row =>
            Assert.Equal(row.Name, InAppPriceFormatter.GetGeneratedCultureByISO4217(row.ISO4217)?.Name));
}
