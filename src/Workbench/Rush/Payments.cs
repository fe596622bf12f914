namespace Skelmoor.Workbench;

/// <summary>Records each payment of money or fuel.</summary>
sealed class Payments
{
    readonly List<string> payments = [];

    /// <summary>Starts recording. The game must be running.</summary>
    public void Start()
    {
        foreach (var currency in Purse.Currencies)
            MoneyManager.Instance.CurrencyChanged[currency] += (_, delta) => Record(currency.ToString(), -delta);

        StaminaManager.Instance.StaminaChanged += (before, now) => Record("fuel", before - now);
    }

    public IReadOnlyList<string> All => [.. payments];

    public void Clear() => payments.Clear();

    void Record(string what, int amount)
    {
        if (amount > 0)
            payments.Add($"{what} {amount}");
    }
}
