namespace Skelmoor;

/// <summary>The screen of the time boxes. Below them are the spins, and the two ways to open a box at once.</summary>
public sealed class TimeBoxesMenu : WindowMenu, IFrameHandler
{
    const float Width = 548, Height = 292, Spacing = TimeBoxesMenuPanel.Width + 6, RowY = 15, RowHeight = 46;
    const double SecondsBetweenChecks = 0.1;
    const string AdPlacement = "SpeedUp";

    readonly List<TimeBoxesMenuPanel> panels = [];
    SceneObject shelves = null!, spinsPanel = null!;
    FillBar clocksBar = null!;
    Image clocksBarPack = null!, clocksBarBigIcon = null!;
    WatchVideoButton buttonWatchVideo = null!;
    GreenButton buttonSkipForPrem = null!;
    QuestReward? skipCost;
    double nextCheck;

    event Action<QuestReward> SkipForPremCostChanged = delegate { };

    public override MenuManager.Bar RequiredFrontBars => MenuManager.Bar.CoinsBar | MenuManager.Bar.PremBar;

    /// <summary>Collects the first box that is ready.</summary>
    public override SceneObject? MainButton => panels.Find(it => it.IsReady)?.ButtonClaim;

    static TimeBoxes Boxes => TimeBoxes.Instance;
    static SkipTimeBoxCoinsVideoQuest VideoQuest => SpecialQuestManager.Instance.SkipTimeBoxCoinsVideo;

    public static void Open(MenuManager.PresentMenuOptions options = MenuManager.PresentMenuOptions.None) =>
        MenuManager.Instance.Present<TimeBoxesMenu>(menu => menu.Init(), options);

    protected override void Build(SceneObject content)
    {
        const float width = TimeBoxesMenuPanel.Width;
        var window = content.AddSheet().AddWindow(TextAnchor.MiddleCenter, 0, -16, Width, Height);
        window.AddSentence(Texts.Get("menu.TimeBoxes.Subcaption"), TextAnchor.UpperCenter, 0, -21, Width - 80);
        shelves = window.AddRect("shelves", TextAnchor.UpperCenter, 0, -37, 0, 0).Object;

        spinsPanel = window.AddSunkenPanel(TextAnchor.LowerCenter, -Spacing, RowY, width, RowHeight);
        clocksBar = spinsPanel.AddBar("xp", "", TextAnchor.MiddleCenter, -3, 0, width - 62, 17);
        clocksBarBigIcon = spinsPanel.AddFittedImage(
            FlyingMoney.GetIcon_Currency(TimeBoxes.BoxCompleteCurrency), TextAnchor.MiddleLeft, 20, 1, size: 28);
        clocksBarPack = spinsPanel.AddFittedImage(FlyingMoney.GetIcon_ShopBox(Shop.Box.LegBox), TextAnchor.MiddleRight, -23, 1, size: 36);

        buttonWatchVideo =
            WatchVideoButton.Add(window, WatchVideoButton.TextType.SpeedUp, TextAnchor.LowerCenter, 0, RowY, width, RowHeight);
        buttonWatchVideo.Clicked += WatchVideo;

        buttonSkipForPrem =
            window.AddPriceButton(InGameCurrencies.Prem, 0, TextAnchor.LowerCenter, Spacing, RowY, width, RowHeight, size: 15);
        // The price moves down to make room for the caption.
        buttonSkipForPrem.Face.Children.ToList().ForEach(it => it.Rect.AnchoredPosition -= new Vector2(0, 6));
        buttonSkipForPrem.Face.AddCaption(Texts.GetUpper("menu.TimeBoxes.OpenNow"), TextAnchor.MiddleCenter, 0, 11, width - 20, size: 10);
        buttonSkipForPrem.Clicked = OfferSkip;

        window.AddTitle(Texts.GetUpper("menu.TimeBoxes.Caption"), width: 200);
        ButtonClose = window.AddCloseButton();
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    public void Init()
    {
        if (VideoQuest.IsWaitingForClaim)
            VideoQuest.ClaimReward(animate: false);

        Boxes.TimeBoxesMenuShowed();
        buttonWatchVideo.Object.Active = false;
        buttonSkipForPrem.Object.Active = false;
        nextCheck = 0;
    }

    public void OnFrame()
    {
        if (!IsShowing || Clock.Unscaled < nextCheck)
            return;

        nextCheck = Clock.Unscaled + SecondsBetweenChecks;

        bool arePanelsCurrent = panels.Select(it => it.BoxInfo).SequenceEqual(Boxes.BoxInfos);
        if (!arePanelsCurrent)
            RecreatePanels();

        panels.ForEach(it => it.Refresh());
        ExchangeAndShowSpins();
        RefreshSkips();
    }

    void RecreatePanels()
    {
        shelves.DestroyChildren();
        panels.Clear();

        foreach (var (i, box) in Boxes.BoxInfos.Index())
        {
            float x = (i - (Boxes.BoxInfos.Count - 1) / 2f) * Spacing;
            panels.Add(shelves.AddRaisedPanel(TextAnchor.UpperCenter, x, 0, TimeBoxesMenuPanel.Width, TimeBoxesMenuPanel.Height)
                .Add(new TimeBoxesMenuPanel { BoxInfo = box, Index = i, SpinsFlyDestination = clocksBarBigIcon }));
        }

        if (!Boxes.IsTutorialDone)
        {
            TimeBoxesMenuPanel.AddDarkShelf(shelves, -Spacing, index: 1);
            TimeBoxesMenuPanel.AddDarkShelf(shelves, Spacing, index: 2);
        }

        spinsPanel.Rect.AnchoredPosition = new Vector2(Boxes.IsTutorialDone ? -Spacing : 0, RowY);
    }

    void ExchangeAndShowSpins()
    {
        if (Boxes.ProcessClockReward(animate: true) is { } reward)
            Game.FlyingRewardAnimator.AnimateReward(reward, (_, positions) =>
                positions.StartPosition = new(clocksBarPack.Object.WorldPosition));

        var (box, need) = Boxes.NextBoxForSpins;
        int spins = MoneyManager.Instance.CurrencyVisualAmount(TimeBoxes.BoxCompleteCurrency);
        clocksBar.Value = (float)spins / need;
        clocksBar.Label.Text = $"{spins}/{need}";
        clocksBarPack.Sprite = FlyingMoney.GetIcon_ShopBox(box);
    }

    void RefreshSkips()
    {
        VideoQuest.CheckVideoAvailability();

        if (VideoQuest.IsVideoAvailable && !buttonWatchVideo.Object.Active)
        {
            TessikAnalyticsManager.DesignEvent("Ad", "impression", AdPlacement);
            TessikAnalyticsManager.Instance.AppFunShow(AdPlacement + "Button", extras: "");
        }

        buttonWatchVideo.Object.Active = VideoQuest.IsVideoAvailable;

        var cost = Boxes.SkipBuffsBoxCost ?? new QuestReward();
        buttonSkipForPrem.Object.Active = !cost.IsEmpty;

        if (cost == skipCost)
            return;

        skipCost = cost;
        if (!cost.IsEmpty)
            buttonSkipForPrem.CostNameplate!.SetCost(cost.CurrencyType, cost.CurrencyAmount);

        SkipForPremCostChanged(cost);
    }

    static void WatchVideo()
    {
        TKRewardAd.Instance.ShowRV(AdPlacement, () =>
        {
            VideoQuest.PlayVideo();
            VideoQuest.ClaimReward(animate: false);
        });

        TessikAnalyticsManager.Instance.AdEvent(
            AdPlacement + "Button", extras: "", from: "", adsShowCome: AdPlacement + "Reward", adsShowAdType: "Reward");
    }

    void OfferSkip() => MenuManager.Instance.Present<BuyMenu>(menu =>
    {
        var preview = Boxes.BuffsBoxInfo!.Reward;
        preview.Currencies[TimeBoxes.BoxCompleteCurrency] = 0;

        var cost = new CostProvider(
            () => skipCost!, listener => SkipForPremCostChanged += listener, listener => SkipForPremCostChanged -= listener);
        menu.Init(cost, preview, Texts.Get("menu.TimeBoxes.DailyTitle"), _ => Boxes.SpeedUpBuffsBox());
        menu.WhenHidden(cost.Dispose);
    });
}
