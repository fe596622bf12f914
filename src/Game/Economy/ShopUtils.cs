namespace Skelmoor;

/// <summary>Takes the payment for every purchase in the game's own currencies.</summary>
public static class ShopUtils
{
    /// <summary>Pays a price. Returns false if the wallet can't, and tells the player so.</summary>
    /// <param name="cost">in one currency</param>
    /// <param name="reason">what it is spent on</param>
    /// <param name="allowSpend">false only asks whether the player could pay</param>
    public static bool TrySpendCurrency(QuestReward cost, string reason, bool allowSpend)
    {
        int count = cost.Currencies.Values.Count(static amount => amount > 0);
        if (count != 1)
            throw new InvalidOperationException("Must spend 1 currency type, but found: " + count);
        if (!MoneyManager.Instance.CanPayCost(cost))
        {
            WarningMessageManager.ShowMessageNotEnoughResource(cost.CurrencyType);
            return false;
        }
        if (allowSpend)
            MoneyManager.Instance.RemoveCurrency(cost, reason);
        return true;
    }
}
