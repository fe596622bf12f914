using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The shop's section with the seller's deals.</summary>
public sealed class SellerDealsUI : Component
{
    RoutineHandle? countdown;

    static SellerManager Seller => SellerManager.Instance;

    ShopMenuSection ShopSection => Object.Require<ShopMenuSection>();

    /// <summary>Shows today's deals, and starts the countdown to the next ones.</summary>
    public void OnShow()
    {
        // The countdown may already be running.
        OnDisable();
        if (!IsActiveInScene)
            return;

        Seller.CheckDateForGenerateSlots();
        RecreatePanels();
        Seller.ItemsChanged += RecreatePanels;
        countdown = this.RunRoutineOnSceneObject(CoCountDown());
    }

    protected override void OnDisable()
    {
        Seller.ItemsChanged -= RecreatePanels;
        Timing.KillAndNull(ref countdown);
    }

    public void HighlightFreeDeal()
    {
        if (IsActiveInScene && Seller.HasFreeDeal)
            ShopSection.Cards[SellerManager.FreeSlotIndex].DoJumpAnimation(isBigJump: false);
    }

    void RecreatePanels()
    {
        ShopSection.Clear(Seller.SlotCount);

        for (int slot = 0; slot < Seller.SlotCount; slot++)
        {
            var card = (QuestRewardCardRefresher)ShopSection.AddCard(Seller.GetDeal(slot), slot).Refresher;
            card.Bought += (it, _) => OnDealBought(it);
            card.Stock = Seller.GetSellsLeft(slot);
            card.Refresh();
        }
    }

    static void OnDealBought(CardRefresher card)
    {
        Seller.RegisterDealBought(card.Id);
        card.Stock = Seller.GetSellsLeft(card.Id);
        if (!card.IsPurchased)
            card.Product.ChangeCost(ProductCost.FromReward(Seller.GetSellToPlayerPrice(card.Id)));
    }

    IEnumerator<float> CoCountDown()
    {
        while (true)
        {
            // Not while a window covers the shop, because the player may be buying one of yesterday's deals.
            if (MenuManager.Instance.CurrentMenu is ShopMenu)
                Seller.CheckDateForGenerateSlots();

            ShopSection.SetTopRightText(TimeUtils.GetDurationText(Seller.TimeRemainingUntilItemsRefresh));
            yield return Timing.WaitForSeconds(1);
        }
    }
}
