namespace Skelmoor;

/// <summary>How much of a currency the player has. It counts to a new amount.</summary>
sealed class CurrencyBar : Component
{
    CountingText count = null!;

    public required InGameCurrencies Currency { get; init; }

    /// <summary>Hangs on the upper edge, so far from the right corner.</summary>
    public static CurrencyBar Add(SceneObject parent, InGameCurrencies currency, float x, float width) =>
        parent.AddRect("bar of " + currency, TextAnchor.UpperRight, x, 0, width, 18).Object.Add(new CurrencyBar { Currency = currency });

    protected override void OnCreate()
    {
        string icon = "icons/award_" + Currency.ToString().ToLowerInvariant();
        int amount = MoneyManager.Instance.CurrencyVisualAmount(Currency);
        int palette = Colors.GetPaletteIndexForCurrency(Currency);
        count = Object.AddPurse(icon, amount, TextAnchor.UpperRight, 0, 0, Object.Rect!.Size.X, palette);
        MoneyManager.Instance.CurrencyVisualChanged[Currency] += Show;
    }

    protected override void OnDestroy()
    {
        var listeners = MoneyManager.Instance.CurrencyVisualChanged;
        listeners[Currency] = (listeners[Currency] - Show)!;
    }

    void Show(int amount, int delta) => count.Amount = amount;
}
