namespace Skelmoor;

/// <summary>The bundle on offer, in its own window. It closes when the purchase has landed.</summary>
public sealed class OfferMenu : WindowMenu
{
    const float Width = 524, Border = 14, Top = 22;

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.PremBar | MenuManager.Bar.CoinsBar;

    public OfferContent OfferContent { get; private set; } = null!;

    static bool IsDue
    {
        get
        {
            var bundleService = DiscountsManager.Instance.ShopBundleService;
            if (!bundleService.RequireAggressiveBanner || bundleService.CurrentProduct is not { } product)
                return false;

            // The price is null if the product costs money.
            var price = product.Cost.Cost;
            return price == null || MoneyManager.Instance.CanPayCost(price);
        }
    }

    /// <summary>
    /// Shows a new offer once, if the player can pay for it, and ends when he has closed it. Waits until no screen is open and no icons are
    /// flying, so that the offer doesn't cover a reward.
    /// </summary>
    public static IEnumerator<float> CoShowIfNew()
    {
        if (!IsDue)
            yield break;

        yield return Skedra.Timing.WaitFor(MenuManager.Instance.CoWaitUntilIdle());
        if (IsDue)
            yield return Skedra.Timing.WaitFor(MenuManager.Instance
                .CoPresentMenuAndWaitUntilFinished<OfferMenu>(menu => menu.InitActiveShopBundle()));
    }

    public void InitActiveShopBundle()
    {
        OfferContent.InitActiveShopBundle();
        NewIndicatorsManager.Instance.Deactivate(NewIndicatorsManager.KeyShopBundleOffer);
    }

    /// <summary>Closes the window if the shop above it has sold the same bundle.</summary>
    public override void Focus()
    {
        if (!Locked && OfferContent.Product is { } product && ProductsManager.ProductHasUnitsOrPaintsAndAllOwned(product))
            RaiseMenuClosed();
    }

    void OnPaid()
    {
        NeedSyncOnHide = true;
        Lock();
    }

    protected override void Build(SceneObject content)
    {
        const float height = OfferContent.Height + Top + Border + 3;
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -12, Width + 2 * Border, height);
        window.AddTitle(Texts.GetUpper("gui.menu.offer.title"));
        OfferContent = OfferContent.Add(window.AddStretched("poster", new Padding(Border, Top, Border, Border + 3)).Object, Width);
        OfferContent.ShopBundlePaid += OnPaid;
        OfferContent.ShopBundleBuyCompleted += RaiseMenuClosed;
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }
}
