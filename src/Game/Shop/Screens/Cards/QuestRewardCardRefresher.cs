using static Skelmoor.ProductId;

namespace Skelmoor;

/// <summary>
/// Shows a box or one of the seller's deals on its card. While the player has unopened boxes of a type, the card of that box opens them
/// instead of selling more.
/// </summary>
public sealed class QuestRewardCardRefresher : CardRefresher
{
    SingleQuestReward singleReward = null!;

    /// <summary>Raised with the price paid, before the card is refreshed, because the seller may change price and stock.</summary>
    public event Action<QuestRewardCardRefresher, QuestReward> Bought = delegate { };

    bool IsBox => Product.Reward.IsOneShopBox();
    int UnopenedBoxCount => IsBox ? Shop.Instance.GetUnopenedAssistantPacksCount(Product.Reward.OneShopBoxBoxType) : 0;

    protected override void OnCreate()
    {
        singleReward = SingleQuestReward.Add(Card.Stage, TextAnchor.MiddleCenter, 0, IsBox ? 19 : 27);
        singleReward.Object.Scale = new Vector2(IsBox ? 1.25f : 0.84f);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ProductsManager.Instance.ProductProvided += OnProductProvided;
        Shop.Instance.AssistantPacksCountChanged += Refresh;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        ProductsManager.Instance.ProductProvided -= OnProductProvided;
        Shop.Instance.AssistantPacksCountChanged -= Refresh;
    }

    public override void Refresh()
    {
        // Only for the box itself: a deal with a box stays for sale.
        bool hasUnopenedBoxes = Product.Category == ProductCategory.OneShopBox && UnopenedBoxCount > 0;
        bool isGift = hasUnopenedBoxes || Product.Cost.IsFree && !IsPurchased;
        singleReward.Init(Product.Reward, showTopTitle: false, isFree: isGift);

        // The card already shows the name of a box.
        if (IsBox)
            singleReward.UI.Text(SingleQuestReward.Element.bottomTitle, "");

        string name = IsBox ? ProductsManager.GetTitleForProduct(Product) : GetNameWithCount(Product.Reward);
        // The Halloween event's box stands out like a gift, because it is only sold during the event.
        bool isBright = isGift || Product.Reward == QuestRewardFactory.OneShopBox(Shop.Box.HWBox);
        Card.ShowProduct(isBright ? "yellow" : "blue", name, SoldOutKey);
        Card.ButtonBuy.Init(Product, OnButtonBuyClick);

        if (hasUnopenedBoxes)
            Card.ShowUnopenedBoxes(UnopenedBoxCount, OpenBox);
        else if (Stock is > 0 and var count)
            Card.ShowCount(count, isGift);
    }

    /// <summary>Returns the name of the contents, with their number if there are several.</summary>
    internal static string GetNameWithCount(QuestReward reward)
    {
        string name = Game.RewardResources.GetSingleRewardData(reward, hideResolved: false).Category ?? "";
        int count = reward.Items.Values.Sum() + reward.CarParts.Values.Sum();
        return count > 1 ? $"{name} x {count}" : name;
    }

    protected override void Deliver(ProductsManager.Purchase purchase)
    {
        // A box doesn't fly, because it opens immediately.
        purchase.GiveReward(animate: !IsBox);
        if (!IsBox)
            singleReward.AnimateFlyingReward(purchase.Reward);
        if (Product.Category == ProductCategory.Deals && !Product.Cost.IsFree)
            AchievementService.Instance.Post(Achievement.BuyFromSeller, 1);

        Bought(this, Product.Cost.Cost ?? new QuestReward());
        Refresh();
    }

    /// <summary>Opens a box immediately after its purchase.</summary>
    void OnProductProvided(Product product)
    {
        if (product == Product)
            OpenBox();
    }

    void OpenBox()
    {
        if (UnopenedBoxCount > 0)
            MenuManager.Instance.Present<AssistantPackOpenMenu>(menu => menu.Init(Product.Reward.OneShopBoxBoxType));
    }
}
