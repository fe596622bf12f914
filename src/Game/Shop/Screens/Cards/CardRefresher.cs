namespace Skelmoor;

/// <summary>Shows a product on its <see cref="QuestRewardCard"/>, and delivers the product from there after the payment.</summary>
public abstract class CardRefresher : Component
{
    public required QuestRewardCard Card { get; init; }
    public required Product Product { get; init; }

    /// <summary>The seller's slot, for a deal.</summary>
    public int Id { get; init; }

    /// <summary>
    /// How often the product can still be bought; null if there is no limit. The card shows this after the next <see cref="Refresh"/>.
    /// </summary>
    public int? Stock { get; set; }

    /// <summary>Whether the product is sold out.</summary>
    public bool IsPurchased => Stock == 0;

    /// <summary>The key of the text that replaces the price; null while the product is for sale.</summary>
    protected string? SoldOutKey
    {
        get
        {
            if (!IsPurchased)
                return null;

            return Product.Cost.IsFree ? "gui.btn.claimed" : "purchased";
        }
    }

    public abstract void Refresh();

    protected abstract void Deliver(ProductsManager.Purchase purchase);

    protected override void OnEnable()
    {
        ProductsManager.Instance.PaymentReceived += OnPaymentReceived;
        Card.ButtonBuy.Init(Product, OnButtonBuyClick);
        Refresh();
    }

    protected override void OnDisable() => ProductsManager.Instance.PaymentReceived -= OnPaymentReceived;

    void OnPaymentReceived(ProductsManager.Purchase purchase)
    {
        if (purchase.Product == Product)
            Deliver(purchase);
    }

    /// <returns>whether the purchase continues</returns>
    protected bool OnButtonBuyClick(ButtonBuyProduct button)
    {
        Card.DoJumpAnimation(isBigJump: !IsPurchased);
        if (IsPurchased)
            WarningMessageManager.ShowMessage(Texts.Get("purchasedAlready"));

        return !IsPurchased;
    }
}
