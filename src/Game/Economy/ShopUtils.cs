namespace Skelmoor;

/// <summary>Handles payments in the game's own currencies.</summary>
public static class ShopUtils
{
    /// <summary>Pays a price. If the player can't afford it, shows a message and returns false.</summary>
    /// <param name="cost">in one currency</param>
    /// <param name="reason">the purchase, for the log</param>
    /// <param name="allowSpend">false only checks whether the player can pay</param>
    public static bool TrySpendCurrency(QuestReward cost, string reason, bool allowSpend)
    {
        int count = cost.Currencies.Values.Count(amount => amount > 0);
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

    /// <summary>Returns whether the player can pay a price, without paying. If he can't, shows a message.</summary>
    /// <param name="cost">in one currency</param>
    public static bool CheckCanPay(QuestReward cost) => TrySpendCurrency(cost, reason: "", allowSpend: false);
}
