using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// The publisher's checkout, where the player accepts a price before the <see cref="StoreService"/> delivers the product. No real money is
/// involved.
/// </summary>
public sealed class TessikIAPManager
{
    const double PlayMoneyPrice = 0.99;

    public static TessikIAPManager Instance { get; } = new();

    /// <summary>Returns the product with its price; null if the publisher doesn't sell it.</summary>
    public InApp? GetProduct(string productId)
    {
        if (FindProduct(productId) is not { } product)
            return null;

        return new InApp(product.Cost.IapProductId, new StoreSpecificId(productId))
        {
            Price = PlayMoneyPrice,
            CurrencyISO4217 = InApp.GetPlaceholderISO4217(),
        };
    }

    /// <summary>Returns the formatted price; empty if the publisher doesn't sell the product.</summary>
    public string GetPrice(string productId) => GetProduct(productId)?.GetPriceString() ?? "";

    static Product? FindProduct(string productId) => ProductsManager.Instance.Products
        .FirstOrDefault(product => product.Cost.Mar && product.Cost.MarIap.Equals(productId, StringComparison.OrdinalIgnoreCase));

    /// <summary>Shows the price and asks the player to confirm the payment.</summary>
    /// <param name="onPurchased">called only for this purchase, and not if the player cancels</param>
    public void ApplePay(string productId, Action onPurchased) => BuyProductID(productId.ToLowerInvariant(), onPurchased);

    /// <inheritdoc cref="ApplePay"/>
    public void BuyProductID(string productId, Action onPurchased)
    {
        Log.Info("Buy ProductID: " + productId);

        if (FindProduct(productId) is not { } product)
        {
            Log.Info("BuyProductID: FAIL. Not purchasing product, either is not found or is not available for purchase");
            return;
        }

        MenuManager.Instance.Present<PlayMoneyMenu>(menu => menu.Init(product, GetPrice(productId), isPaid =>
        {
            if (isPaid)
                onPurchased();
            else
                Log.Info($"OnPurchaseFailed: FAIL. Product: '{productId}', PurchaseFailureReason: UserCancelled");
        }));
    }

    /// <summary>
    /// Tells the player that his purchases are restored, and disables adverts. All products are consumable, so nothing is delivered again.
    /// </summary>
    public void OnRestore()
    {
        Log.Info("OnRestore success!");
        WarningMessageManager.ShowMessage(Texts.Get("Restore.Purchases.success"), showTime: 0.5f);
        RemoveAds();
    }

    /// <summary>Disables adverts between scenes; the player can still request one.</summary>
    public static void RemoveAds() => CryptoPrefs.SetInt(TessikUtils.RemoveAdsKey, 1);
}
