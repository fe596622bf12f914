namespace Skelmoor;

/// <summary>Shows how much of a currency the player has. It counts up or down to a new amount, and animates spending.</summary>
public class CurrencyBar : Component
{
    CountingText count = null!;
    TextV2 counter = null!;
    TextV2 timer = null!;
    Image icon = null!;
    Image plusIcon = null!;
    BarDeltaAnimation subtractAnimation = null!;

    public InGameCurrencies Currency { get; private set; }

    /// <summary>The highest number that fits on the bar.</summary>
    public int MaxValue { get; set; } = 9_999_999;

    /// <summary>The picture on which flying coins land.</summary>
    public virtual Image Icon => icon;

    public Color TimerColor
    {
        set => timer.Color = value;
    }

    /// <summary>Adds an inactive bar at the parent's upper right corner. The owner calls Init before activating it.</summary>
    public static CurrencyBar Add(SceneObject parent, float width)
    {
        // Init replaces this icon.
        const string placeholderIcon = "icons/award_coins";
        var amountBar = parent.AddEmptyAmountBar(TextAnchor.UpperRight, 0, 0, width);
        amountBar.Active = false;

        var counter = amountBar.AddCaption("", TextAnchor.MiddleCenter, 8, 0.5f, width - 28, size: 10);
        var bar = amountBar.Add(new CurrencyBar
        {
            counter = counter,
            count = counter.Object.Add<CountingText>(),
            timer = amountBar.AddBold("", TextAnchor.LowerCenter, 3, -6, size: 10, TextColorPalette.OwnColors),
            icon = amountBar.AddAmountBarIcon(placeholderIcon),
            plusIcon = amountBar.AddAmountBarPlus(),
            subtractAnimation = BarDeltaAnimation.Add(amountBar, placeholderIcon, Colors.CoinsPaletteIndex),
        });
        bar.PlusIconSetActive(false);

        return bar;
    }

    public void Init(InGameCurrencies currency, bool clickable)
    {
        Currency = currency;

        var sprite = Game.RewardResources.GetCurrencyIcon(currency);
        int paletteIndex = Colors.GetPaletteIndexForCurrency(currency);
        icon.Object.Name = Icons.GetSpriteName(currency);
        icon.Sprite = sprite;
        counter.PaletteIndex = paletteIndex;
        subtractAnimation.IconImage.Sprite = sprite;
        subtractAnimation.CountToSubstract.PaletteIndex = paletteIndex;

        if (clickable)
            BarButton.Add(Object, MenuManager.CurrencyToBarType(currency), icon);
    }

    public void PlusIconSetActive(bool isActive) => plusIcon.Object.Active = isActive;

    protected override void OnCreate()
    {
        count.Set(Math.Min(MoneyManager.Instance.CurrencyVisualAmount(Currency), MaxValue));
        MoneyManager.Instance.CurrencyVisualChanged[Currency] += OnCurrencyVisualChanged;
    }

    protected override void OnDestroy() => MoneyManager.Instance.CurrencyVisualChanged[Currency] -= OnCurrencyVisualChanged;

    void OnCurrencyVisualChanged(int newValue, int delta)
    {
        if (delta < 0)
            subtractAnimation.PlayDeltaAnimation(delta);

        count.Amount = Math.Min(newValue, MaxValue);
    }
}
