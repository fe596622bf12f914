namespace Skelmoor;

/// <summary>
/// A price that turns red, with its currency crossed out, while the displayed balance is too low. Buttons glow only when the player can
/// pay.
/// </summary>
public sealed class CostNameplate : Component
{
    /// <summary>Marks a screen that sells coins. Prices in coins show no warning there.</summary>
    public sealed class CoinsOnSale : Component;

    int cost;
    InGameCurrencies currentCurrency = InGameCurrencies.None;
    RewardPanel? rewardPanel;
    SceneObject? strike;
    bool subscribed;
    bool hasEnoughCurrency;

    public event Action<bool> HasEnoughCurrencyChanged = delegate { };

    /// <summary>The text for the price; null for the text on the same object.</summary>
    public TextV2? Text { get; init; }

    /// <summary>The colour of an affordable price; null for the colour of its currency.</summary>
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

    public InGameCurrencies Currency => currentCurrency;

    TextV2? RealText => rewardPanel?.GetTextForCurrency(currentCurrency) ?? Text ?? Object.Get<TextV2>();

    /// <summary>Shows the price in a panel instead of the tag's own text.</summary>
    public void SetCost(QuestReward costReward, RewardPanel rewardPanel)
    {
        this.rewardPanel = rewardPanel;
        rewardPanel.Set(costReward);
        Follow(costReward.CurrencyType, costReward.CurrencyAmount);
    }

    public void SetCost(InGameCurrencies currency, int value)
    {
        if (rewardPanel != null)
            throw new InvalidOperationException();
        Follow(currency, value);
        if (RealText is { } text)
            text.Text = FxMoneyFormatter.FormatMoney(value, showPlusSign: false);
    }

    void Follow(InGameCurrencies currency, int value)
    {
        if (currency != currentCurrency || value != cost)
            Unsubscribe();
        if (currency == InGameCurrencies.None)
        {
            Log.Warning("CostNameplate.SetCost: Currency == None");
            return;
        }
        if (value < 0)
            Log.Warning("CostNameplate.SetCost: Value < 0");
        cost = value;
        currentCurrency = currency;
        if (Running)
            Subscribe();
    }

    protected override void OnEnable() => Subscribe();

    protected override void OnDisable() => Unsubscribe();

    void Subscribe()
    {
        if (currentCurrency == InGameCurrencies.None || subscribed)
            return;
        MoneyManager.Instance.CurrencyVisualChanged[currentCurrency] += OnCurrencyVisualChanged;
        subscribed = true;
        Compare();
    }

    void Unsubscribe()
    {
        if (!subscribed)
            return;
        MoneyManager.Instance.CurrencyVisualChanged[currentCurrency] -= OnCurrencyVisualChanged;
        subscribed = false;
    }

    void OnCurrencyVisualChanged(int current, int delta) => Compare();

    void Compare()
    {
        HasEnoughCurrency = MoneyManager.Instance.CurrencyVisualAmount(currentCurrency) >= cost;
        bool areCoinsOnSale = currentCurrency == InGameCurrencies.Coins && Object.GetInParents<CoinsOnSale>() != null;
        // Premium currency can be bought everywhere.
        bool canBuyMore = currentCurrency == InGameCurrencies.Prem || areCoinsOnSale;
        bool warns = !hasEnoughCurrency && !canBuyMore;
        int usual = UsualPalette ?? Colors.GetPaletteIndexForCurrency(currentCurrency);
        if (RealText is { } text)
            text.PaletteIndex = warns ? Colors.WarningRedPaletteIndex : usual;
        StrikeOut(warns);
    }

    /// <summary>Crosses out the currency's icon, for players who can't tell red from the usual colour.</summary>
    void StrikeOut(bool warns)
    {
        if (warns && RealText is Caption { Icon: { } icon })
            strike ??= icon.Object.AddFitted(Assets.GetSprite("ui/glyph-off"),
                TextAnchor.MiddleCenter, 0, 0, icon.Rect.Size.Y * 0.9f).Object;
        strike?.Active = warns;
    }
}
