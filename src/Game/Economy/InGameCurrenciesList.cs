namespace Skelmoor;

/// <summary>The amount of each currency, including 0.</summary>
public sealed class InGameCurrenciesList : SortedList<InGameCurrencies, int>
{
    public InGameCurrenciesList()
    {
        foreach (var currency in MoneyManager.AllCurrencies)
            Add(currency, 0);
    }
}
