using Skelmoor.Services;
using static Skelmoor.ProductId;

namespace Skelmoor;

/// <summary>
/// One product in the shop: its name, picture and price. A <see cref="CardRefresher"/> fills it. A tap anywhere buys the product.
/// </summary>
public sealed class QuestRewardCard : Component
{
    public const float Height = 146;

    const float HeaderHeight = 22, ButtonHeight = 34;

    Rect mover = null!;
    Image imageBackground = null!;
    Caption title = null!, textPurchased = null!, textDiscount = null!;
    GreenButton openButton = null!;
    RedNotification countBadge = null!;
    SceneObject imageHit = null!, discountBurst = null!, firstPurchaseNote = null!;
    Sequence? tweenJump;

    public CardRefresher Refresher { get; private set; } = null!;
    public ButtonBuyProduct ButtonBuy { get; private set; } = null!;

    /// <summary>The area for pictures between name and price.</summary>
    internal SceneObject Stage { get; private set; } = null!;

    public bool IsJumping => tweenJump != null;

    /// <param name="id">the seller's slot, for a deal</param>
    public static QuestRewardCard Add(SceneObject parent, TextAnchor anchor, float x, float y, float width, Product product, int id = 0)
    {
        var container = parent.AddRect($"card {product.Id}", anchor, x, y, width, Height).Object;
        var card = container.Add<QuestRewardCard>();
        card.Build(width);
        card.Refresher = product.Category == ProductCategory.Deals || product.Reward.IsOneShopBox()
            ? new QuestRewardCardRefresher { Card = card, Product = product, Id = id }
            : new ShopCardRefresher { Card = card, Product = product, Id = id };
        container.Add(card.Refresher);

        return card;
    }

    void Build(float width)
    {
        mover = Object.AddStretched("mover");
        var face = mover.Object;
        imageBackground = face.Add<Image>();
        face.Add(new Button { Clicked = OnFaceClicked });
        face.Add<OnClickSound>();

        Stage = face.AddStretched("stage", new Padding(2, HeaderHeight, 2, 4)).Object;
        Stage.Add<ClipRect>();
        title = face.AddCaption("", TextAnchor.UpperCenter, 0, -HeaderHeight / 2 - 1.5f, width - 14, size: 12);

        ButtonBuy = ButtonBuyProduct.Add(face, TextAnchor.LowerCenter, 0, 7, width - 14, ButtonHeight);
        openButton = face.AddGreenButton(Texts.GetUpper("gui.btn.open"), TextAnchor.LowerCenter, 0, 7, width - 14, ButtonHeight, size: 17);
        openButton.RequireGlow = true;
        textPurchased = face.AddCaption("", TextAnchor.LowerCenter, 0, 24, width - 14, size: 15);

        countBadge = face.AddCountBadge(0, TextAnchor.UpperRight, -5, -5);
        countBadge.Object.Scale = new Vector2(1.3f);

        imageHit = AddBurst(Texts.GetUpper("gui.menu.shop.hit"), TextAnchor.UpperLeft, 17).Object.Parent;
        textDiscount = AddBurst("", TextAnchor.UpperRight, -17);
        discountBurst = textDiscount.Object.Parent;

        firstPurchaseNote = mover.Object.AddPaper(TextAnchor.UpperLeft, -5, -HeaderHeight - 7, 66, 20);
        firstPurchaseNote.AddPaperHeading(Texts.Get("gui.menu.shop.firstPack"), TextAnchor.MiddleCenter, 0, 1, maxWidth: 58);
        firstPurchaseNote.Angle = 8;
        firstPurchaseNote.Active = false;
    }

    void OnFaceClicked()
    {
        if (openButton.IsActiveInScene)
            openButton.Clicked!();
        else
            ButtonBuy.OnButtonClicked();
    }

    /// <summary>Adds a hidden star with a text.</summary>
    /// <returns>the text, whose parent is the star</returns>
    Caption AddBurst(string text, TextAnchor anchor, float x)
    {
        var burst = mover.Object.AddIcon("shop/burst", anchor, x, -HeaderHeight - 14).Object;
        burst.Angle = 12;
        burst.Active = false;
        return burst.AddCaption(text, TextAnchor.MiddleCenter, 0, 0, maxWidth: 24, size: 10);
    }

    /// <param name="soldOutKey">the key of the text that replaces the price; null while the product is for sale</param>
    internal void ShowProduct(string color, string name, string? soldOutKey)
    {
        bool isForSale = soldOutKey == null;
        imageBackground.Sprite = Assets.GetSprite("shop/card-" + color);
        title.Text = name.ToLocalUpper();
        textPurchased.Text = soldOutKey == null ? "" : Texts.GetUpper(soldOutKey);
        ButtonBuy.IsPriceVisible = isForSale;
        Stage.GetOrAdd<CanvasGroup>().Opacity = isForSale ? 1 : 0.45f;
        countBadge.Object.Active = false;
        openButton.Object.Active = false;
    }

    /// <summary>Shows the number of boxes to open, with a button for that instead of the price.</summary>
    internal void ShowUnopenedBoxes(int count, Action open)
    {
        ButtonBuy.IsPriceVisible = false;
        openButton.Object.Active = true;
        openButton.Clicked = open;
        ShowCount(count, isGift: true);
    }

    /// <summary>Shows a number on the corner of the card: red if these are free, and dark if they have a price.</summary>
    internal void ShowCount(int count, bool isGift)
    {
        countBadge.Object.Active = true;
        countBadge.Text = $"{count}";
        countBadge.IsRed = isGift;
    }

    /// <summary>Shows the discount; nothing for 0.</summary>
    internal void ShowDiscount(int percent)
    {
        discountBurst.Active = percent != 0;
        textDiscount.Text = LocalizationManager.Instance.Percent(-percent / 100f);
    }

    /// <summary>Shows or hides the star that marks a bestseller.</summary>
    public void SetActiveImageHit(bool isActive) => imageHit.Active = isActive;

    /// <summary>Shows a note on packs of premium currency that cost money, until the player has bought one.</summary>
    public void RefreshFirstPurchaseNote()
    {
        var product = Refresher.Product;
        bool isPremForMoney = product.Category == ProductCategory.PremPack && product.Cost.Mar;
        bool hasBoughtPrem = CryptoPrefs.GetInt(TKRewardAd.BoughtPremKey, 0) > 0;
        firstPurchaseNote.Active = isPremForMoney && !hasBoughtPrem;
    }

    public void DoJumpAnimation(bool isBigJump)
    {
        StopJump();
        tweenJump = JumpingAnimation.GetOnceSequence(mover, originalY: 0, isBigJump ? JumpingAnimation.BigJump : JumpingAnimation.SmallJump)
            .LinkedTo(Object).OnKill(() => tweenJump = null);
    }

    void StopJump()
    {
        tweenJump?.Kill();
        mover.AnchoredPosition = Vector2.Zero;
    }

    protected override void OnDisable() => StopJump();
}
