namespace Skelmoor.Workbench;

/// <summary>Notes each time that money or fuel leaves the purse.</summary>
sealed class Payments
{
    readonly List<string> made = [];

    /// <summary>Begins to note payments. The game must have started.</summary>
    public void Listen()
    {
        foreach (var currency in Purse.Currencies)
            MoneyManager.Instance.CurrencyChanged[currency] += (_, delta) => Note(currency.ToString(), -delta);
        StaminaManager.Instance.StaminaChanged += (before, now) => Note("fuel", before - now);
    }

    public IReadOnlyList<string> Made => [.. made];

    public void Clear() => made.Clear();

    void Note(string what, int amount)
    {
        if (amount > 0)
            made.Add($"{what} {amount}");
    }
}
