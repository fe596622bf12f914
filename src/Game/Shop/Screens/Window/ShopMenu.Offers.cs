using static Skelmoor.ShopMenuSection;

namespace Skelmoor;

/// <summary>The sections that are there only while something is on offer.</summary>
public sealed partial class ShopMenu
{
    ValuePackCard valuePackCard = null!;
    UnitSkinShopContentController skinContent = null!;

    static DiscountsManager Discounts => DiscountsManager.Instance;

    void AddOffers()
    {
        var (pack, skins) = (sections[SectionType.ValuePack], sections[SectionType.Skins]);
        valuePackCard = ValuePackCard.AddTo(pack);
        valuePackCard.FinishedBuying += () => HideSection(pack, animate: true);
        pack.AddTimer(Discount.ServiceType.ValuePack);
        pack.AddNewIndicator(NewIndicatorsManager.KeyValuePacks);
        skinContent = UnitSkinShopContentController.AddTo(skins);
        skinContent.UnitSkinProvided += () => HideSection(skins, animate: true);
        skins.AddTimer(Discount.ServiceType.Skin);
    }

    /// <returns>false if there is none to show</returns>
    bool TryShowValuePack()
    {
        if (Discounts.ValuePackService.Current?.Element is not DiscountElementValuePack { IsAvailable: true } pack)
            return false;
        valuePackCard.SetCurrentValuePack(pack);
        return true;
    }

    /// <summary>A pack that was bought stays until all of it has flown.</summary>
    void OnValuePackChanged(BaseDiscountService service)
    {
        if (!valuePackCard.IsHandingOver)
            UpdateSectionState(SectionType.ValuePack);
    }
}
