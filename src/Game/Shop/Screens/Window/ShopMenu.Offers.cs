using static Skelmoor.ShopMenuSection;

namespace Skelmoor;

/// <summary>
/// The sections that only exist while something is on offer. Offers that run out stay there, and on sale, until the shop closes, so that the
/// sections below them don't move up under the pointer.
/// </summary>
public sealed partial class ShopMenu
{
    OfferContent offerContent = null!;
    NewIndicator newOfferIndicator = null!;

    /// <summary>Whether there was a bundle on offer when its section was last updated.</summary>
    bool wasOfferRunning;

    ValuePackCard valuePackCard = null!;
    UnitSkinShopContentController skinContent = null!;

    static DiscountsManager Discounts => DiscountsManager.Instance;

    /// <summary>
    /// Whether the bundle on display stays although it is no longer on offer: because it has run out since the shop was opened, and can
    /// still be bought, or because the player has just bought it.
    /// </summary>
    bool IsOldBundleKept => IsShowCompleted && offerContent.IsActiveInScene
        && offerContent.Product is { } product && product != Discounts.ShopBundleService.CurrentProduct
        && (offerContent.IsDelivering || !ProductsManager.ProductHasUnitsOrPaintsAndAllOwned(product));

    void AddOffers()
    {
        var offerSection = sections[SectionType.Offer];
        offerContent = OfferContent.Add(offerSection.AddContent(OfferContent.Height), ContentWidth);
        offerContent.ShopBundleBuyCompleted += () => UpdateOfferContentState(wasBought: true);
        newOfferIndicator = offerSection.AddNewIndicator(NewIndicatorsManager.KeyShopBundleOffer);

        var packSection = sections[SectionType.ValuePack];
        valuePackCard = ValuePackCard.AddTo(packSection);
        valuePackCard.FinishedBuying += () => HideSection(packSection, animate: true);
        packSection.AddTimer(Discount.ServiceType.ValuePack);
        packSection.AddNewIndicator(NewIndicatorsManager.KeyValuePacks);

        var skinsSection = sections[SectionType.Skins];
        skinContent = UnitSkinShopContentController.AddTo(skinsSection);
        skinContent.UnitSkinProvided += () => HideSection(skinsSection, animate: true);
        skinsSection.AddTimer(Discount.ServiceType.Skin);
        skinsSection.AddNewIndicator(NewIndicatorsManager.KeySkinOffers);
    }

    void ShowOffers()
    {
        skinContent.OnFocus();
        UpdateOfferContentState(wasBought: false);
    }

    /// <summary>Shows the current bundle, if any. A bought one shrinks away, and the next one grows in its place.</summary>
    void UpdateOfferContentState(bool wasBought)
    {
        if (!wasBought && IsOldBundleKept)
            return;

        var section = sections[SectionType.Offer];
        bool isRunning = Discounts.ShopBundleService.Current != null;
        bool isAnimated = wasBought && wasOfferRunning && section.IsActiveInScene;
        wasOfferRunning = isRunning;

        if (!wasBought)
            newOfferIndicator.Enabled = true;

        if (!isRunning)
        {
            HideSection(section, isAnimated);
        }
        else if (isAnimated)
        {
            section.AnimateHiding(animateHeight: false, () =>
            {
                offerContent.InitActiveShopBundle();
                newOfferIndicator.Enabled = true;
                section.NewBadge.Active = true;
                section.AnimateShowing();
            });
        }
        else
        {
            section.Object.Active = true;
            section.ResetAnimatedElements();
            offerContent.InitActiveShopBundle();
        }
    }

    void OnProductProvided(Product product)
    {
        foreach (var card in sections[SectionType.Prem].Cards)
            card.RefreshFirstPurchaseNote();

        if (product != offerContent.Product)
            return;

        // The badge is hidden until the next bundle is shown.
        newOfferIndicator.Enabled = false;
        sections[SectionType.Offer].NewBadge.Active = false;
    }

    /// <returns>false if there is nothing to show</returns>
    bool TryShowValuePack()
    {
        var pack = Discounts.ValuePackService.Current?.Element as DiscountElementValuePack;
        if (pack == null || !pack.IsAvailable)
            return false;

        valuePackCard.SetCurrentValuePack(pack);
        return true;
    }

    /// <summary>Shows a new pack, unless the goods of a bought one are still flying.</summary>
    void OnValuePackChanged(BaseDiscountService service)
    {
        if (service.Current != null && !valuePackCard.IsDelivering)
            UpdateSectionState(SectionType.ValuePack);
    }
}
