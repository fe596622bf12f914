namespace Skelmoor;

/// <summary>A price that turns red, with its currency crossed out, while the displayed balance is too low.</summary>
public sealed class CostNameplate : Component
{
    /// <summary>Marks a screen that sells coins. Prices in coins show no warning there.</summary>
    public sealed class CoinShopMarker : Component;

    int cost;
    InGameCurrencies currentCurrency = InGameCurrencies.None;
    RewardPanel? rewardPanel;
    SceneObject? strikethrough;
    bool subscribed;
    bool hasEnoughCurrency;

    /// <summary>Raised when the player can or can no longer pay. Buttons only glow while he can.</summary>
    public event Action<bool> HasEnoughCurrencyChanged = delegate { };

    /// <summary>The text for the price; null for the text on the same object.</summary>
    public TextV2? Text { get; init; }

    /// <summary>The colour of an affordable price; null for the colour of its currency.</summary>
    public int? DefaultPaletteIndex { get; init; }

    public bool HasEnoughCurrency
    {
        get => hasEnoughCurrency;
        private set
        {
            if (hasEnoughCurrency == value)
                return;

            hasEnoughCurrency = value;
            Log.SafeInvoke(HasEnoughCurrencyChanged, value);
        }
    }

    public InGameCurrencies Currency => currentCurrency;

    TextV2? PriceText => rewardPanel?.GetTextForCurrency(currentCurrency) ?? Text ?? Object.Get<TextV2>();

    /// <summary>Shows the price in a panel instead of the tag's own text.</summary>
    public void SetCost(QuestReward costReward, RewardPanel rewardPanel)
    {
        this.rewardPanel = rewardPanel;
        rewardPanel.Set(costReward);
        TrackCost(costReward.CurrencyType, costReward.CurrencyAmount);
    }

    public void SetCost(InGameCurrencies currency, int value)
    {
        if (rewardPanel != null)
            throw new InvalidOperationException("The price is already shown in a panel");

        TrackCost(currency, value);
        if (PriceText is { } text)
            text.Text = FxMoneyFormatter.FormatMoney(value, showPlusSign: false);
    }

    void TrackCost(InGameCurrencies currency, int value)
    {
        // Subscribing again updates the warning for the new price.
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

        if (IsActiveInScene)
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
        RefreshWarning();
    }

    void Unsubscribe()
    {
        if (!subscribed)
            return;

        MoneyManager.Instance.CurrencyVisualChanged[currentCurrency] -= OnCurrencyVisualChanged;
        subscribed = false;
    }

    void OnCurrencyVisualChanged(int current, int delta) => RefreshWarning();

    void RefreshWarning()
    {
        HasEnoughCurrency = MoneyManager.Instance.CurrencyVisualAmount(currentCurrency) >= cost;

        bool canBuyCoins = currentCurrency == InGameCurrencies.Coins && Object.GetInParents<CoinShopMarker>() != null;
        // Premium currency can be bought everywhere.
        bool canBuyMore = currentCurrency == InGameCurrencies.Prem || canBuyCoins;
        bool warns = !hasEnoughCurrency && !canBuyMore;
        int defaultPaletteIndex = DefaultPaletteIndex ?? Colors.GetPaletteIndexForCurrency(currentCurrency);
        if (PriceText is { } text)
            text.PaletteIndex = warns ? Colors.WarningRedPaletteIndex : defaultPaletteIndex;

        SetStrikethrough(warns);
    }

    /// <summary>Crosses out the currency's icon, so that colour-blind players notice the warning, too.</summary>
    void SetStrikethrough(bool warns)
    {
        var icon = (PriceText as Caption)?.Icon;
        if (warns && icon != null && strikethrough == null)
        {
            float size = icon.Rect.Size.Y * 0.9f;
            strikethrough = icon.Object.AddFittedImage(Assets.GetSprite("ui/glyph-off"), TextAnchor.MiddleCenter, 0, 0, size).Object;
        }

        strikethrough?.Active = warns;
    }
}
