namespace Skelmoor;

/// <summary>The poster of a bundle, with its contents, remaining time and price. Used in the shop and in its own window.</summary>
public sealed partial class OfferContent : Component
{
    public enum Content { None, Starter, Swat, Circus, Specops, Heist, Agent }

    readonly List<UnitAbilityButton> currentAbilityButtons = [];

    /// <summary>Raised when the bundle has been paid for, before their icons fly.</summary>
    public event Action ShopBundlePaid = delegate { };

    /// <summary>Raised when the icons of all purchased goods have landed.</summary>
    public event Action ShopBundleBuyCompleted = delegate { };

    public Product? Product { get; private set; }

    /// <summary>Whether purchased goods are still on their way from this poster, or purchased people are still being greeted.</summary>
    public bool IsDelivering { get; private set; }

    public Content CurrentContent { get; private set; }

    public static Content ConvertProductIdToContent(ProductId productId)
    {
        if (productId == ProductId.StarterSale)
            return Content.Starter;
        if (EnumUtils.TryParse(productId.ShortId, out Content content))
            return content;

        Log.Warning($"Unknown bundle: {productId.ShortId}");
        return Content.None;
    }

    /// <summary>
    /// Shows the current bundle, and marks it as seen, so that it doesn't open automatically again. Does nothing if there is none, or if
    /// the window has closed.
    /// </summary>
    public void InitActiveShopBundle()
    {
        var bundleService = DiscountsManager.Instance.ShopBundleService;
        if (!IsActiveInScene || bundleService.CurrentProduct is not { } product)
            return;

        bundleService.MarkAsWatched();
        InitShopBundle(product);
    }

    public void InitShopBundle(Product product)
    {
        Product = product;
        CurrentContent = ConvertProductIdToContent(product.Id);
        currentAbilityButtons.Clear();
        Build(product);

        buttonBuy.Init(product, preHandler: _ =>
        {
            CloseBalloons();
            return true;
        });

        timer.Init(product.Id, timeOnly: false, showLastChanceWhenZero: true, Discount.ServiceType.ShopBundle);

        // The analytics only count views of the starter bundle.
        if (CurrentContent == Content.Starter)
            TessikAnalyticsManager.Instance.AppIAPShow("MainPage", "NewUserGuide/");
    }

    public void CloseBalloons() => currentAbilityButtons.ForEach(button => button.CloseBalloonInfoMessage());

    protected override void OnEnable() => ProductsManager.Instance.PaymentReceived += OnPaymentReceived;

    protected override void OnDisable()
    {
        ProductsManager.Instance.PaymentReceived -= OnPaymentReceived;
        CloseBalloons();
    }

    static void OpenCard(CreatureType unit) => MenuManager.Instance.Present<UnitMenu280>(card => card.InitUnitFromOffer(unit));

    /// <summary>Gives the purchase if this poster is in the topmost window, because a window below may have the same poster.</summary>
    void OnPaymentReceived(ProductsManager.Purchase purchase)
    {
        bool isInTopmostWindow = Object.GetInParents<CommonMenu>() == MenuManager.Instance.CurrentMenu;
        if (purchase.Product != Product || purchase.IsGiven || !isInTopmostWindow)
            return;

        IsDelivering = true;
        ShopBundlePaid();
        purchase.GiveReward(animate: true);
        timer.Object.Active = false;

        var posterPosition = new FlyingMoney.AnimPosition(new Vector3(stage.Rect.GetWorldCenter(), 0));
        // The goods start at their own pictures, or at the poster if they have none.
        Game.FlyingRewardAnimator.AnimateShopBundle(
            purchase, buttonBuy.Object, currencyReward, milPacksStart, legBoxesStart, itemsStart, paintsStart, posterPosition, _ =>
            {
                IsDelivering = false;
                ShopBundleBuyCompleted();
            });
    }
}
