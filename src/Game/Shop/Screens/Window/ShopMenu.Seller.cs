using static Skelmoor.ShopMenuSection;

namespace Skelmoor;

/// <summary>The seller's share of the window: his stall at the very top, and the section with his deals.</summary>
public sealed partial class ShopMenu
{
    TraderContent trader = null!;
    SellerDealsUI deals = null!;
    SceneObject? snow;

    /// <summary>The slot of the deal that the player came for, if he did.</summary>
    int? wantedDeal;

    void AddSeller()
    {
        trader = TraderContent.Add(scroll.Content.Object, this, ContentWidth);
        trader.Object.Sibling = 0;
        var section = sections[SectionType.Deals];
        section.Object.Active = false;
        section.AddNewIndicator(NewIndicatorsManager.KeySellerDeals);
        deals = section.Object.Add<SellerDealsUI>();
    }

    void CheckSnow()
    {
        bool isSnowing = WeeklyEventManager.Instance.ActiveEvent?.EventType == EventTypes.Xmas;
        if (isSnowing)
            snow ??= trader.Object.AddSnow(new Vector2(ContentWidth, TraderContent.Height));
        snow?.Active = isSnowing;
    }

    /// <summary>Lets the seller's shutter go up, once a day.</summary>
    void AnimateNewDeals()
    {
        if (SellerManager.Instance is not { IsSellerUnlocked: true, DidAnimateNewDeals: false } seller)
            return;
        seller.DidAnimateNewDeals = true;
        trader.AnimateNewDeals();
    }

    protected override void ShowCompleted()
    {
        base.ShowCompleted();
        if (wantedDeal is { } slot)
            sections[SectionType.Deals].Cards[slot].DoJumpAnimation(isBigJump: true);
        else
            deals.PointAtFreeDeal();
    }

    /// <summary>False also while a crafted item is shown, which lies over the list that a bar would scroll.</summary>
    public override bool CanBeLeftByBars => base.CanBeLeftByBars && !trader.IsLocked;

    public override void OnBackKeyPressed()
    {
        if (!trader.IsLocked)
            base.OnBackKeyPressed();
    }
}
