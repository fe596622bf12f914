namespace Skelmoor;

/// <summary>The value pack on offer: premium currency and boxes, sold once.</summary>
public sealed class ValuePackCard : Component
{
    const float Height = 124;
    const string KeyPrefix = "gui.menu.shop.content.valuePack.";

    Product? product;
    Image premIcon = null!, boxIcon = null!;
    TextV2 textPrem = null!, textBoxes = null!, textValue = null!, textRank = null!, textDescription = null!;
    Caption textTitle = null!;
    ButtonBuyProduct buttonBuy = null!;

    /// <summary>Raised when the icons of the purchased goods have landed.</summary>
    public event Action FinishedBuying = delegate { };

    /// <summary>Whether purchased goods are still flying from this card.</summary>
    public bool IsDelivering { get; private set; }

    static DiscountValuePackService Service => DiscountsManager.Instance.ValuePackService;

    public static ValuePackCard AddTo(ShopMenuSection section) => section.AddContent(Height).Add<ValuePackCard>();

    static string GetText(string key) => Texts.Get(KeyPrefix + key);

    protected override void OnCreate()
    {
        Object.Add(new Image { Sprite = Assets.GetSprite("shop/card-yellow") });
        textTitle = Object.AddCaption("", TextAnchor.UpperCenter, 0, -12.5f, maxWidth: 300, size: 12);

        const float badgeX = 66;
        var rank = Object.AddIcon("ui/badge-rank", TextAnchor.LowerLeft, badgeX, 72, scale: 1.2f).Object;
        textRank = rank.AddBold("", TextAnchor.MiddleCenter, 0, 0, size: 20);
        textDescription = Object.AddCaption("", TextAnchor.LowerLeft, 8, 26, maxWidth: 116, size: 11);
        textDescription.Alignment = TextAnchor.MiddleCenter;
        // Centred below the badge. This x is relative to the middle of the card, not to its left edge.
        textDescription.Rect.AnchorTo(
            TextAnchor.LowerCenter, badgeX - ShopMenuSection.ContentWidth / 2, textDescription.Rect.AnchoredPosition.Y);

        (premIcon, textPrem) = AddGoods(Assets.GetSprite("shop/PremPack+1"), -76);
        Object.AddBold("+", TextAnchor.LowerCenter, -28, 58, size: 24);
        (boxIcon, textBoxes) = AddGoods(Game.RewardResources.GetShopBoxIcon(Shop.Box.LegBox), 20);

        var burst = Object.AddIcon("shop/burst", TextAnchor.LowerCenter, 88, 72, scale: 1.7f).Object;
        burst.Angle = -10;
        textValue = burst.AddCaption("", TextAnchor.MiddleCenter, 0, 4, maxWidth: 38, size: 15);
        burst.AddCaption(GetText("value").ToLocalUpper(), TextAnchor.MiddleCenter, 0, -9, maxWidth: 34, size: 9);

        Object.AddCaption(GetText("oneTime"), TextAnchor.LowerRight, -16, 72, maxWidth: 120, size: 11);
        buttonBuy = ButtonBuyProduct.Add(Object, TextAnchor.LowerRight, -12, 14, 124, 46, size: 20);
        Object.Add(new Button { Clicked = buttonBuy.OnButtonClicked });
    }

    (Image, TextV2) AddGoods(Sprite? sprite, float x)
    {
        var icon = Object.AddFittedImage(sprite, TextAnchor.LowerCenter, x, 66, size: 62);
        icon.Object.Add(new StarParticles { Size = 0.5f, IntervalSeconds = 0.5f });
        return (icon, Object.AddBold("", TextAnchor.LowerCenter, x, 24, size: 20));
    }

    public void SetCurrentValuePack(DiscountElementValuePack element)
    {
        product = ProductsManager.Instance.GetProduct(element.ProductId);
        textTitle.Text = ProductsManager.GetTitleForProduct(product).ToLocalUpper();
        textPrem.Text = FxMoneyFormatter.FormatMoney(product.Reward.Currencies[InGameCurrencies.Prem], showPlusSign: false);
        textBoxes.Text = $"x{product.Reward.Packs[Shop.Box.LegBox]}";
        textRank.Text = $"{element.RequiredLevel}";
        textDescription.Text = string.Format(GetText("labelDescription"), element.RequiredLevel);

        // The tier of a value pack is its value in percent of the price.
        textValue.Text = LocalizationManager.Instance.Percent(element.Tier / 100f);

        buttonBuy.IsPriceVisible = true;
        // A click does nothing if the pack has just been bought.
        buttonBuy.Init(product, preHandler: button => Service.CanBuyProduct(button.Product!.Id));
    }

    protected override void OnEnable() => ProductsManager.Instance.PaymentReceived += OnPaymentReceived;

    protected override void OnDisable()
    {
        ProductsManager.Instance.PaymentReceived -= OnPaymentReceived;
        IsDelivering = false;
    }

    void OnPaymentReceived(ProductsManager.Purchase purchase)
    {
        if (purchase.Product.Id != product?.Id)
            return;

        IsDelivering = true;
        buttonBuy.IsPriceVisible = false;
        purchase.GiveReward(animate: true);
        Game.FlyingRewardAnimator.AnimateReward(purchase.Reward, SetStart, OnLanded);

        void SetStart(RewardType type, FlyingRewardAnimator.Positions positions) =>
            positions.StartPosition = new(type == RewardType.LegBox ? boxIcon : premIcon);

        void OnLanded()
        {
            // The shop may have closed since.
            if (IsDelivering)
                FinishedBuying();
        }
    }
}
