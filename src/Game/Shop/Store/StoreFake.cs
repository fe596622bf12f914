using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>A fake store. It makes up prices, and every payment succeeds after a moment.</summary>
public class StoreFake : IStore
{
    const float WaitingTimePrices = 1.5f, WaitingTimeBetweenPrices = 0.25f, WaitingTimePurchase = 1;

    /// <summary>The products that were paid for but not reported yet.</summary>
    readonly List<string> pendingPayments = [];

    bool isReportingPrices;

    public StoreFake() => Game.Instance.BeforeLastSave += FinishPayments;

    /// <summary>Raised just before a fake purchase is reported. The game itself doesn't use it.</summary>
    public event Action BeforeFakeItemPurchased = delegate { };

    public override void Dispose() => Game.Instance.BeforeLastSave -= FinishPayments;

    public override void CancelRequestPrices() { }

    public override void FinalizeSuccessfulPayment(string productId, string transactionId) { }

    public override bool CanMakePayments() => true;

    public override bool CanRestorePurchases() => true;

    public override void RequestPrices(string[] storeSpecificIds, bool[] consumableTypes)
    {
        if (!isReportingPrices)
            Timing.RunRoutine(CoRequestPrices(storeSpecificIds), Segment.Realtime);
    }

    public override void RequestPayment(string productId) => Timing.RunRoutine(CoRequestPayment(productId), Segment.Realtime);

    public override void RestorePurchases() => Timing.RunRoutine(CoRestorePurchases(), Segment.Realtime);

    IEnumerator<float> CoRequestPrices(string[] ids)
    {
        isReportingPrices = true;
        yield return Timing.WaitForSeconds(WaitingTimePrices);

        foreach (var (i, id) in ids.Index())
        {
            if (i > 0)
                yield return Timing.WaitForSeconds(WaitingTimeBetweenPrices);

            RaiseProductInfoReceived(id, InApp.GetPlaceholderISO4217(), GameRandom.Shared.Next(100) + 0.99);
        }

        isReportingPrices = false;
    }

    IEnumerator<float> CoRequestPayment(string id)
    {
        pendingPayments.Add(id);
        yield return Timing.WaitForSeconds(WaitingTimePurchase);
        FinishPayment(id);
    }

    void FinishPayment(string id)
    {
        if (!pendingPayments.Remove(id))
            return;

        BeforeFakeItemPurchased();
        RaiseItemPurchased(id, $"{GameRandom.Shared.Next()}");
    }

    /// <summary>Reports all payments at once, so that a player who closes the game while the store is busy gets what he paid for.</summary>
    void FinishPayments()
    {
        foreach (string id in pendingPayments.ToArray())
            FinishPayment(id);
    }

    IEnumerator<float> CoRestorePurchases()
    {
        yield return Timing.WaitForSeconds(WaitingTimePurchase);
        RaiseRestorePurchasesFinished();
    }
}
