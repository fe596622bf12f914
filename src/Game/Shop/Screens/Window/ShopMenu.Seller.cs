using static Skelmoor.ShopMenuSection;

namespace Skelmoor;

/// <summary>The seller's part of the window: his stall at the top, and the section with his deals.</summary>
public sealed partial class ShopMenu
{
    TraderContent trader = null!;
    SellerDealsUI dealsUI = null!;
    SceneObject? snow;

    /// <summary>The slot of the requested deal, if any.</summary>
    int? targetDeal;

    void AddSeller()
    {
        trader = TraderContent.Add(scroll.Content.Object, this, ContentWidth);
        trader.Object.SiblingIndex = 0;

        var section = sections[SectionType.Deals];
        section.Object.Active = false;
        section.AddNewIndicator(NewIndicatorsManager.KeySellerDeals);
        dealsUI = section.Object.Add<SellerDealsUI>();
    }

    void OnSellerLockingChanged(string featureId)
    {
        UpdateSectionState(SectionType.Deals);
        trader.Refresh();
        dealsUI.OnShow();
    }

    void UpdateSnow()
    {
        bool isSnowing = WeeklyEventManager.Instance.ActiveEvent?.EventType == EventTypes.Xmas;
        if (isSnowing)
            snow ??= trader.Object.AddSnow(new Vector2(ContentWidth, TraderContent.Height));

        snow?.Active = isSnowing;
    }

    /// <summary>Opens the seller's shutter, once per day.</summary>
    void AnimateNewDeals()
    {
        var seller = SellerManager.Instance;
        if (!seller.IsSellerUnlocked || seller.DidAnimateNewDeals)
            return;

        seller.DidAnimateNewDeals = true;
        trader.AnimateNewDeals();
    }

    protected override void ShowCompleted()
    {
        base.ShowCompleted();

        if (targetDeal is { } slot)
            sections[SectionType.Deals].Cards[slot].DoJumpAnimation(isBigJump: true);
        else
            dealsUI.HighlightFreeDeal();
    }

    /// <summary>Also false while a crafted item is shown, because it covers the list that a bar would scroll.</summary>
    public override bool CanLeaveByTappingBar => base.CanLeaveByTappingBar && !trader.IsLocked;

    public override void OnBackKeyPressed()
    {
        if (!trader.IsLocked)
            base.OnBackKeyPressed();
    }
}
