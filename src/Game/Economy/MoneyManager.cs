using Skelmoor.SaveGame;

namespace Skelmoor;

/// <summary>The amounts of all currencies that the player has, and those that the bars show.</summary>
public sealed class MoneyManager : IPlayerProgress
{
    readonly SortedList<InGameCurrencies, StashedAmount> amounts = [];

    public static MoneyManager Instance { get; } = new();

    public static IEnumerable<InGameCurrencies> AllCurrencies =>
        Enumerable.Range(0, (int)InGameCurrencies.Count).Select(number => (InGameCurrencies)number);

    public static IEnumerable<InGameCurrencies> CurrenciesExceptSpins =>
        AllCurrencies.Where(currency => currency != InGameCurrencies.Spins);

    /// <summary>Handlers by currency, called when the player's amount changes.</summary>
    public SortedList<InGameCurrencies, StashedAmount.ChangedDelegate?> CurrencyChanged { get; } = [];

    /// <summary>Handlers by currency, called when its bar should show another amount.</summary>
    public SortedList<InGameCurrencies, StashedAmount.ChangedDelegate?> CurrencyVisualChanged { get; } = [];

    /// <summary>
    /// The pumpkins, if there are none: leftovers are removed after the season. A player who has spent them has got a box, which counts.
    /// </summary>
    public IEnumerable<string> IgnoredKeys =>
        CurrencyAmount(InGameCurrencies.Pumpkin) == 0 ? [GetSaveKey(InGameCurrencies.Pumpkin)] : [];

    public int Coins => CurrencyAmount(InGameCurrencies.Coins);
    public int Prem => CurrencyAmount(InGameCurrencies.Prem);
    public int CoinsVisual => CurrencyVisualAmount(InGameCurrencies.Coins);
    public int PremVisual => CurrencyVisualAmount(InGameCurrencies.Prem);

    public MoneyManager()
    {
        foreach (var currency in AllCurrencies)
        {
            var amount = new StashedAmount(currency.ToString(), "MoneyManager.AddCurrencyFromStash", () => int.MaxValue);
            // Handlers are added with +=, which needs an existing entry.
            CurrencyChanged[currency] = null;
            CurrencyVisualChanged[currency] = null;
            amount.ActualChanged += (current, delta) => CurrencyChanged[currency]?.Invoke(current, delta);
            amount.VisualChanged += (current, delta) => CurrencyVisualChanged[currency]?.Invoke(current, delta);
            amounts[currency] = amount;
        }
    }

    public void Init()
    {
        foreach (var amount in amounts.Values)
            amount.RevealOnSceneChange();
    }

    public static string GetSaveKey(InGameCurrencies currency) => $"MoneyManager.{currency.ToString().ToLowerInvariant()}_acc";

    public int CurrencyAmount(InGameCurrencies currency) => amounts[currency].Actual;

    /// <summary>Returns the amount on the currency's bar, without what flying icons still carry.</summary>
    public int CurrencyVisualAmount(InGameCurrencies currency) => amounts[currency].Visual;

    public bool CanPayCost(QuestReward cost) => CurrencyAmount(cost.CurrencyType) >= cost.CurrencyAmount;

    public void AddCurrency(InGameCurrencies currency, int amount) => amounts[currency].Add(amount);

    /// <inheritdoc cref="StashedAmount.AddToStash"/>
    public void AddCurrencyToStash(InGameCurrencies currency, int amount) => amounts[currency].AddToStash(amount);

    /// <inheritdoc cref="StashedAmount.Hide"/>
    public void AddCurrencyToStashOnly(InGameCurrencies currency, int amount) => amounts[currency].Hide(amount);

    /// <inheritdoc cref="StashedAmount.Reveal"/>
    public void AddCurrencyFromStash(InGameCurrencies currency, int amount) => amounts[currency].Reveal(amount);

    public void RemoveCurrency(InGameCurrencies currency, int amount) => amounts[currency].Remove(amount);

    /// <param name="reason">the purchase, for the log</param>
    public void RemoveCurrency(QuestReward cost, string reason)
    {
        RemoveCurrencyNoLog(cost);
        Log.Info($"Spent {cost}: {reason}");
    }

    public void RemoveCurrencyNoLog(QuestReward cost) => RemoveCurrency(cost.CurrencyType, cost.CurrencyAmount);

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        foreach (var (currency, amount) in amounts)
            saverServer.SaveItem(GetSaveKey(currency), amount.Actual);
    }

    public void CleanupBeforeOnLoad()
    {
        foreach (var amount in amounts.Values)
            amount.Load(0);
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        foreach (var (currency, amount) in amounts)
            amount.Load(loaderServer.LoadItem(GetSaveKey(currency), 0));
    }
}
