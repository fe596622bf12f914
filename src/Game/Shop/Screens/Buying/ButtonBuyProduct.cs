namespace Skelmoor;

/// <summary>Shows what a product costs, and buys it in the way that its price calls for.</summary>
public sealed class ButtonBuyProduct : Component, IFrame
{
    /// <returns>whether the purchase goes on as usual</returns>
    public delegate bool PreHandlerDelegate(ButtonBuyProduct button);

    GreenButton currencyButton = null!, wordsButton = null!;
    PreHandlerDelegate? preHandler;
    bool isPriceVisible = true;
    double nextLook;

    public Product? Product { get; private set; }
    public bool IsIap => Product is { Cost.IapProductId.IsNone: false };

    /// <summary>Whether the button shows. What is sold out has none.</summary>
    public bool IsPriceVisible
    {
        get => isPriceVisible;
        set
        {
            isPriceVisible = value;
            ShowPrice();
        }
    }

    /// <summary>Adds a button that shows nothing until <see cref="Init"/>.</summary>
    public static ButtonBuyProduct Add(SceneObject parent, TextAnchor side, float x, float y, float width, float height, float size = 17)
    {
        var place = parent.AddRect("buy", side, x, y, width, height).Object;
        var it = new ButtonBuyProduct
        {
            currencyButton = place.AddPriceButton(InGameCurrencies.Coins, 0, TextAnchor.MiddleCenter, 0, 0, width, height, size),
            wordsButton = place.AddGreenButton("", TextAnchor.MiddleCenter, 0, 0, width, height, size),
        };
        it.currencyButton.Clicked = it.wordsButton.Clicked = it.OnButtonClicked;
        it.ShowPrice();
        return place.Add(it);
    }

    public void Init(Product product, PreHandlerDelegate? preHandler = null)
    {
        Product = product;
        this.preHandler = preHandler;
        ShowPrice();
    }

    protected override void OnEnable() => ShowPrice();

    /// <summary>Shows how the pause after a purchase with money runs down.</summary>
    public void OnFrame()
    {
        if (IsIap && Clock.Unscaled >= nextLook)
            ShowPrice();
    }

    void ShowPrice()
    {
        nextLook = Clock.Unscaled + 0.5;
        var price = Product?.Cost.Cost;
        currencyButton.Object.Active = isPriceVisible && price is { IsEmpty: false };
        wordsButton.Object.Active = isPriceVisible && Product != null && price is not { IsEmpty: false };
        if (price is { IsEmpty: false })
            currencyButton.ShowPrice(price.CurrencyType, price.CurrencyAmount);
        else if (Product != null)
            wordsButton.Text.Text = IsIap ? StoreLabel : Texts.Capitals("gui.btn.free");
        wordsButton.IsGray = IsIap && StoreCoolDown.IsRunning;
    }

    /// <summary>How long the pause lasts, or the word for play money: a price in dollars would frighten the player.</summary>
    static string StoreLabel =>
        StoreCoolDown.IsRunning ? TimeUtils.GetDurationText(StoreCoolDown.Remaining, 2) : Texts.Capitals("store.playMoney.heading");

    /// <summary>Buys the product, or opens the window that asks for its price in the game's money.</summary>
    public void OnButtonClicked()
    {
        var product = Product!;
        // Only here, before the player pays: an offer may end while he is asked.
        if (preHandler?.Invoke(this) == false || BuyMenu.WarnIfOwned(product))
            return;
        if (product.Cost.Mar && StoreCoolDown.IsRunning)
            WarningMessageManager.ShowMessage(Texts.Get("store.coolDown"));
        else if (product.Cost.Mar)
            TKRewardAd.Instance.Buy(product.Cost, () => ProductsManager.Instance.RequestPayment(product));
        else if (product.Cost.Cost is { IsEmpty: false } && MenuManager.Instance.CurrentMenu is not BuyMenu)
            MenuManager.Instance.Present<BuyMenu>(menu => menu.Init(product));
        else
            ProductsManager.Instance.RequestPayment(product);
    }
}
