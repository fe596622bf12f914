namespace Skelmoor;

/// <summary>
/// A store behind the <see cref="StoreService"/>. It answers by events, never within the call that asked, and knows its own ids only.
/// </summary>
public abstract class IStore : IDisposable
{
    public enum StoreError { ClientInvalid, PaymentCancelled, PaymentInvalid, PaymentNotAllowed, ProductNotAvailable, Unknown, None }

    /// <summary>The product, the currency and the price.</summary>
    public event Action<string, string, double> ProductInfoReceived = delegate { };

    /// <summary>The product and the transaction.</summary>
    public event Action<string, string> ItemPurchased = delegate { };

    /// <summary>The product, the transaction if there was one, and why.</summary>
    public event Action<string, string, StoreError> PaymentFailed = delegate { };

    public event Action RestorePurchasesFinished = delegate { };

    public abstract void Dispose();

    public abstract void RequestPrices(string[] storeSpecificIds, bool[] consumableTypes);

    public abstract void CancelRequestPrices();

    public abstract bool CanMakePayments();

    /// <summary>Exactly one of <see cref="ItemPurchased"/> and <see cref="PaymentFailed"/> follows.</summary>
    public abstract void RequestPayment(string productId);

    /// <summary>The player has it, and that is saved.</summary>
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
