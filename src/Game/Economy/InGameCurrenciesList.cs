namespace Skelmoor;

/// <summary>An amount of every currency, in their order. All of them are always there, if only with 0.</summary>
public sealed class InGameCurrenciesList : SortedList<InGameCurrencies, int>
{
    public InGameCurrenciesList() => Clear();

    public new void Clear()
    {
        base.Clear();
        foreach (var currency in MoneyManager.AllCurrencies)
            Add(currency, 0);
    }
}
