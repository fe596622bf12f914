namespace Skelmoor;

/// <summary>The safe in the shop: how full it is, and the price of opening it.</summary>
public sealed class SafeMenu : Component
{
    public const float Height = 100;

    const float ToastSeconds = 0.5f;

    SafeBar safeBar = null!;
    SceneObject balloonFull = null!;
    TextV2 descriptionText = null!;
    GreenButton buttonBuy = null!;

    static SafeManager Safe => SafeManager.Instance;

    public static SafeMenu Add(SceneObject parent, float width)
    {
        const float left = 116, buttonWidth = 124, margin = 16;
        float middleWidth = width - left - buttonWidth - 2 * margin;
        var panel = parent.AddRaisedPanel(TextAnchor.MiddleCenter, 0, 0, width, Height);
        var light = panel.AddStretched("light", new Padding(3, 3, 3, 5)).Object;
        light.Add<ClipRect>();
        light.AddLight(Color.FromHex("ffe0a0"), TextAnchor.MiddleLeft, 66, 0, scale: 1.2f);

        string description = Texts.Format("gui.menu.safe.description", SafeManager.MaxSafeValue);
        var label = panel.AddSentence(description, TextAnchor.UpperLeft, left, -14, middleWidth);
        var bar = SafeBar.Add(panel, TextAnchor.MiddleLeft, left + 4, -18, middleWidth - 4, safeScale: 1, safeY: 19);
        bar.SafeIcon.Object.AddStretched("stars").Object.Add(new StarParticles { Size = 0.5f, IntervalSeconds = 0.5f });

        var balloon = panel.AddRect("full", TextAnchor.MiddleLeft, left + middleWidth / 2, -6, 0, 0).Object;
        balloon.AddBalloon(Texts.Get("gui.menu.safe.fullSafe"), Corners.CornerType.Bottom);

        var cost = SafeManager.Cost;
        var buyButton = panel.AddPriceButton(
            cost.CurrencyType, cost.CurrencyAmount, TextAnchor.MiddleRight, -margin, 0, buttonWidth, 48, size: 20);
        buyButton.Clicked = BuyButtonClick;

        return panel.Add(new SafeMenu { safeBar = bar, balloonFull = balloon, descriptionText = label, buttonBuy = buyButton });
    }

    protected override void OnEnable()
    {
        Safe.VisualCoinsChanged += ShowState;
        Safe.SafeCleared += OnSafeCleared;
        Safe.IsFullBalloonShowed = true;
        MapController.Instance.Buttons.CheckFullSafeBalloon(needBalloon: false);
        ShowState(Safe.VisualCoins);
    }

    protected override void OnDisable()
    {
        Safe.VisualCoinsChanged -= ShowState;
        Safe.SafeCleared -= OnSafeCleared;
    }

    /// <summary>Shows that the safe is full instead of the description, or greys out the button while it contains too little.</summary>
    void ShowState(int visualCoins)
    {
        balloonFull.Active = visualCoins >= SafeManager.MaxSafeValue;
        descriptionText.Enabled = !balloonFull.Active;
        buttonBuy.IsGray = !Safe.IsCoinsInRange;
    }

    void OnSafeCleared(int lastSafeCoins) => MenuManager.Instance.FlyingMoney.AnimateCoins(safeBar.SafeIcon, lastSafeCoins);

    public static void BuyButtonClick()
    {
        if (Safe.Coins < 1)
        {
            WarningMessageManager.ShowMessage(Texts.Get("gui.menu.safe.emptySafe"), ToastSeconds);
        }
        else if (!Safe.IsCoinsInRange)
        {
            string range = Texts.Get("gui.menu.safe.coinsValueIsNotInRange");
            WarningMessageManager.ShowMessage(string.Format(range, SafeManager.SafeMinValueForBuy, SafeManager.MaxSafeValue), ToastSeconds);
        }
        else
        {
            var coins = QuestRewardFactory.FromCurrency(InGameCurrencies.Coins, Safe.Coins);
            MenuManager.Instance.Present<BuyMenu>(menu =>
                menu.Init(SafeManager.Cost, coins, Texts.Get("shop.section.title.Safe"), OnConfirmButtonClicked));
        }
    }

    /// <returns>whether the player was able to pay</returns>
    public static bool OnConfirmButtonClicked(QuestReward cost)
    {
        if (!ShopUtils.TrySpendCurrency(cost, "BoughtSafe", allowSpend: true))
        {
            MenuManager.Instance.GetMenu<ShopMenu>().ScrollToCurrency(cost);
            return false;
        }

        Safe.PaymentReceived();
        return true;
    }
}
