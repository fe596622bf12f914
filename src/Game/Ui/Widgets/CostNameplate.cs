namespace Skelmoor;

/// <summary>A price that turns red as soon as the wallet shows less. Buttons listen to it, and shine only for who can pay.</summary>
public sealed class CostNameplate : Component
{
    int cost;
    InGameCurrencies currentCurrency = InGameCurrencies.None;
    bool hasEnoughCurrency = true;

    public event Action<bool> HasEnoughCurrencyChanged = delegate { };

    /// <summary>The one beside it unless another is given.</summary>
    public TextV2? Text { get; init; }

    /// <summary>What a price wears that can be paid; on a coloured button white, elsewhere the colour of its currency.</summary>
    public int? UsualPalette { get; init; }

    public bool HasEnoughCurrency
    {
        get => hasEnoughCurrency;
        private set
        {
            if (hasEnoughCurrency == value)
                return;
            hasEnoughCurrency = value;
            Log.Guard(HasEnoughCurrencyChanged, value);
        }
    }

    public void SetCost(InGameCurrencies currency, int value)
    {
        if (currency == InGameCurrencies.None)
        {
            Log.Warning("CostNameplate.SetCost: Currency == None");
            return;
        }
        if (value < 0)
            Log.Warning("CostNameplate.SetCost: Value < 0");
        (cost, currentCurrency) = (value, currency);
        if (RealText is { } text)
            text.Text = FxMoneyFormatter.FormatMoney(value, showPlusSign: false);
        UpdateColor();
    }

    /// <summary>Compares the price with what the wallet shows now.</summary>
    public void OnCurrencyVisualChanged(int current)
    {
        HasEnoughCurrency = current >= cost;
        UpdateColor();
    }

    TextV2? RealText => Text ?? Object.Get<TextV2>();

    /// <summary>Batteries can always be bought, so their prices never warn.</summary>
    void UpdateColor()
    {
        bool warns = !hasEnoughCurrency && currentCurrency != InGameCurrencies.Prem;
        int usual = UsualPalette ?? Colors.GetPaletteIndexForCurrency(currentCurrency);
        if (RealText is { } text)
            text.PaletteIndex = warns ? Colors.WarningRedPaletteIndex : usual;
    }
}
