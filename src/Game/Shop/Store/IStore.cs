namespace Skelmoor;

/// <summary>
/// The base class of the stores behind the <see cref="StoreService"/>. A store always answers asynchronously by events, and uses its own
/// ids.
/// </summary>
public abstract class IStore : IDisposable
{
    public enum StoreError { ClientInvalid, PaymentCancelled, PaymentInvalid, PaymentNotAllowed, ProductNotAvailable, Unknown, None }

    /// <summary>Raised with the product, the currency and the price.</summary>
    public event Action<string, string, double> ProductInfoReceived = delegate { };

    /// <summary>Raised with the product and the transaction after a payment.</summary>
    public event Action<string, string> ItemPurchased = delegate { };

    /// <summary>Raised with the product, the transaction if any, and the reason for a failed payment.</summary>
    public event Action<string, string, StoreError> PaymentFailed = delegate { };

    public event Action RestorePurchasesFinished = delegate { };

    public abstract void Dispose();

    /// <param name="consumableTypes">for each id, whether the product can be bought repeatedly</param>
    public abstract void RequestPrices(string[] storeSpecificIds, bool[] consumableTypes);

    public abstract void CancelRequestPrices();

    public abstract bool CanMakePayments();

    /// <summary>Starts a payment, followed by exactly one of <see cref="ItemPurchased"/> and <see cref="PaymentFailed"/>.</summary>
    public abstract void RequestPayment(string productId);

    /// <summary>Confirms that the product was given and saved, so that the store doesn't deliver it again.</summary>
    public abstract void FinalizeSuccessfulPayment(string productId, string transactionId);

    public abstract bool CanRestorePurchases();

    public abstract void RestorePurchases();

    protected void RaiseProductInfoReceived(string storeSpecificId, string iso4217, double price) =>
        ProductInfoReceived(storeSpecificId, iso4217, price);

    protected void RaiseItemPurchased(string storeSpecificId, string transactionId) => ItemPurchased(storeSpecificId, transactionId);

    protected void RaisePaymentFailed(string storeSpecificId, string transactionId, StoreError error) =>
        PaymentFailed(storeSpecificId, transactionId, error);

    protected void RaiseRestorePurchasesFinished() => RestorePurchasesFinished();
}
