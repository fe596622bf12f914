namespace Skelmoor;

/// <summary>Shows a product's price, and starts the right kind of purchase for it.</summary>
public sealed class ButtonBuyProduct : Component, IFrameHandler
{
    /// <summary>Called before a purchase, which it can prevent.</summary>
    /// <returns>false to cancel the purchase</returns>
    public delegate bool PreHandlerDelegate(ButtonBuyProduct button);

    const double SecondsBetweenRefreshes = 0.5;

    GreenButton currencyButton = null!, textButton = null!;
    PreHandlerDelegate? preHandler;
    bool isPriceVisible = true;
    double nextRefresh;

    public Product? Product { get; private set; }

    /// <summary>Whether the product costs money.</summary>
    public bool IsIap => Product != null && !Product.Cost.IapProductId.IsNone;

    /// <summary>The price in the game's currencies; null if the product is free or costs money.</summary>
    QuestReward? CurrencyPrice
    {
        get
        {
            var price = Product?.Cost.Cost;
            return price == null || price.IsEmpty ? null : price;
        }
    }

    /// <summary>Whether the button is visible. Cards hide it, for example when the product is sold out.</summary>
    public bool IsPriceVisible
    {
        get => isPriceVisible;
        set
        {
            isPriceVisible = value;
            ShowPrice();
        }
    }

    /// <summary>Adds a button, which is empty until <see cref="Init"/> is called.</summary>
    public static ButtonBuyProduct Add(SceneObject parent, TextAnchor anchor, float x, float y, float width, float height, float size = 17)
    {
        var container = parent.AddRect("buy", anchor, x, y, width, height).Object;
        var button = new ButtonBuyProduct
        {
            currencyButton = container.AddPriceButton(InGameCurrencies.Coins, 0, TextAnchor.MiddleCenter, 0, 0, width, height, size),
            textButton = container.AddGreenButton("", TextAnchor.MiddleCenter, 0, 0, width, height, size),
        };
        button.currencyButton.Clicked = button.OnButtonClicked;
        button.textButton.Clicked = button.OnButtonClicked;
        button.ShowPrice();

        return container.Add(button);
    }

    public void Init(Product product, PreHandlerDelegate? preHandler = null)
    {
        Product = product;
        this.preHandler = preHandler;
        ShowPrice();
    }

    protected override void OnEnable() => ShowPrice();

    /// <summary>Counts down the pause after a purchase in the store.</summary>
    public void OnFrame()
    {
        if (IsIap && Clock.Unscaled >= nextRefresh)
            ShowPrice();
    }

    void ShowPrice()
    {
        nextRefresh = Clock.Unscaled + SecondsBetweenRefreshes;

        var price = CurrencyPrice;
        currencyButton.Object.Active = isPriceVisible && price is not null;
        textButton.Object.Active = isPriceVisible && price is null && Product != null;

        if (price is not null)
            currencyButton.ShowPrice(price.CurrencyType, price.CurrencyAmount);
        else if (Product != null)
            textButton.Text.Text = IsIap ? StoreLabel : Texts.GetUpper("gui.btn.free");

        textButton.IsGray = IsIap && StoreCoolDown.IsRunning;
    }

    /// <summary>The remaining pause, or the word for play money, because a price in dollars would alarm the player.</summary>
    static string StoreLabel => StoreCoolDown.IsRunning
        ? TimeUtils.GetDurationText(StoreCoolDown.Remaining)
        : Texts.GetUpper("store.playMoney.heading");

    /// <summary>Buys the product, or asks for confirmation if it costs one of the game's currencies.</summary>
    public void OnButtonClicked()
    {
        var product = Product!;
        // The handler isn't called again after the confirmation, because the offer may expire before the player answers.
        bool isCanceled = preHandler?.Invoke(this) == false;
        if (isCanceled || BuyMenu.IsAlreadyOwned(product))
            return;

        // A free deal is always taken, because the shop stays marked until then.
        bool isWasted = CurrencyPrice is not null && product.Reward.Stamina > 0 && StaminaManager.Instance.IsOverfull;
        if (isWasted)
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.buyFuel.fuelFull"));
        else if (product.Cost.Mar && StoreCoolDown.IsRunning)
            WarningMessageManager.ShowMessage(Texts.Get("store.coolDown"));
        // The publisher asks the player to pay. If he does, the store delivers the product.
        else if (product.Cost.Mar)
            TKRewardAd.Instance.Buy(product.Cost, () => ProductsManager.Instance.RequestPayment(product));
        else if (CurrencyPrice is not null && MenuManager.Instance.CurrentMenu is not BuyMenu)
            MenuManager.Instance.Present<BuyMenu>(menu => menu.Init(product));
        else
            ProductsManager.Instance.RequestPayment(product);
    }
}
