namespace Skelmoor;

/// <summary>
/// A store behind the <see cref="StoreService"/>. It answers by events, never within the call that asked, and only knows its own ids.
/// </summary>
public abstract class IStore : IDisposable
{
    public enum StoreError { ClientInvalid, PaymentCancelled, PaymentInvalid, PaymentNotAllowed, ProductNotAvailable, Unknown, None }

    /// <summary>Raised with the product, the currency and the price, when the store names it.</summary>
    public event Action<string, string, double> ProductInfoReceived = delegate { };

    /// <summary>Raised with the product and the transaction, when it is paid for.</summary>
    public event Action<string, string> ItemPurchased = delegate { };

    /// <summary>Raised with the product, the transaction if any, and the reason, when a payment fails.</summary>
    public event Action<string, string, StoreError> PaymentFailed = delegate { };

    public event Action RestorePurchasesFinished = delegate { };

    public abstract void Dispose();

    public abstract void RequestPrices(string[] storeSpecificIds, bool[] consumableTypes);

    public abstract void CancelRequestPrices();

    public abstract bool CanMakePayments();

    /// <summary>Begins a payment. Exactly one of <see cref="ItemPurchased"/> and <see cref="PaymentFailed"/> follows.</summary>
    public abstract void RequestPayment(string productId);

    /// <summary>Tells the store that the player has the product, and that this is saved, so that it isn't delivered again.</summary>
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
