namespace Skelmoor;

/// <summary>An amount of every currency, in their order. All of them are always there, if only with 0.</summary>
public sealed class InGameCurrenciesList : SortedList<InGameCurrencies, int>
{
    public InGameCurrenciesList()
    {
        foreach (var currency in MoneyManager.AllCurrencies)
            Add(currency, 0);
    }
}
