using static Skelmoor.Corners;
using Goal = Skelmoor.FlyingMoney.Goal;

namespace Skelmoor;

/// <summary>The row of buttons in the map's lower right corner. If several hints are due, only the most important one is shown.</summary>
public sealed class StaticButtonsPanel : Component
{
    public enum BalloonType { none = 0, shop = 1, unitUpgrade = 3, unitBuy = 4, news = 5, safe = 6 }

    sealed class BalloonShowInfo(string key, GreenButton button)
    {
        BalloonMessage? message;

        public bool ActivationAvailable { get; set; }

        public void Show(bool isShown) => BalloonMessageManager.CheckBalloon(
            isShown, ref message, () => CommonBalloonSpawn(key, button.Object, CornerType.Bottom, BalloonOverlap));
    }

    const float Margin = 8, Spacing = 51;
    const int BalloonOverlap = -2;

    /// <summary>The hints, the most important first.</summary>
    OrderedDictionary<BalloonType, BalloonShowInfo> balloonsShowInfos = [];

    /// <summary>The number of buttons in the row, which determines the position of the next one.</summary>
    int buttonCount;

    public GreenButton BusUpgradeButton { get; private set; } = null!;
    public GreenButton ShopButton { get; private set; } = null!;
    public GreenButton TeamButton { get; private set; } = null!;
    public GreenButton ZombiepediaButton { get; private set; } = null!;
    public GreenButton EventButton { get; private set; } = null!;
    public GreenButton NewsButton { get; private set; } = null!;

    public SafeBar SafeBar { get; private set; } = null!;
    public UpgradeNotification UpgradeNotification { get; private set; } = null!;

    public static StaticButtonsPanel Add(SceneObject hud) => hud.AddStretched(nameof(StaticButtonsPanel)).Object.Add<StaticButtonsPanel>();

    static MenuManager Menus => MenuManager.Instance;

    protected override void OnCreate()
    {
        BusUpgradeButton = AddButton("gui.btn.bus", "icons/menu_garage", () => Menus.Present<BusUpgradeMenu>(), Goal.BusUpgrade);
        ShopButton = AddButton("gui.menu.shop.title", "icons/menu_shop", () => ShopMenu.Open(ShopMenu.OpenState.ShopButton),
            Goal.Shop, Goal.Boxes);
        TeamButton = AddButton("gui.menu.team.caption", "icons/menu_team", () => Menus.Present<TeamMenu>(menu => menu.Init()), Goal.Team);
        ZombiepediaButton = AddButton("gui.btn.zombiepedia", "icons/menu_book", () => Menus.Present<ZombiepediaMenu>());
        AddEventButton();
        AddNewsButton();
        AddSafeBar();
        AddMarks();

        balloonsShowInfos = new()
        {
            [BalloonType.unitBuy] = new("gui.balloon.buyUnitTutorial.bottomButtonsPanel", TeamButton),
            [BalloonType.unitUpgrade] = new("gui.balloon.upgradetutorial.btn.team", TeamButton),
            [BalloonType.shop] = new("gui.balloon.upgradetutorial.btn.shop", ShopButton),
            [BalloonType.safe] = new("gui.menu.safe.fullSafe", ShopButton),
        };
    }

    /// <summary>Adds the events button at the right edge, below the gifts, because the row has no room left.</summary>
    void AddEventButton()
    {
        EventButton = Object.AddSquareButton(Texts.GetUpper("weeklyevent.title"), "icons/menu_skull", TextAnchor.UpperRight, -Margin, -178);
        EventButton.Clicked = WeeklyEventMenu.Open;
        Menus.FlyingMoney.SetGoal(Goal.Event, EventButton.Icon);
        // the component that shows, hides and labels this button
        Object.Add(new EventButton { Button = EventButton });
    }

    /// <summary>Adds the safe's bar above the shop button, which opens the safe.</summary>
    void AddSafeBar()
    {
        SafeBar = SafeBar.Add(Menus.BackBars, TextAnchor.LowerRight, -Margin - 6, 70, 76, safeScale: 0.45f, safeY: 6);
        SafeBar.Init(SafeBar.SafeViewType.Map);
        Menus.SetBar(MenuManager.Bar.SafeBar, SafeBar.Object);
        Menus.FlyingMoney.SetGoal(Goal.SafeCoins, SafeBar.CoinsIcon);
    }

    /// <summary>Adds the news button. It stays hidden, because only a link opens the news.</summary>
    void AddNewsButton()
    {
        NewsButton = AddButton("gui.menu.news.title", "icons/menu_quests", () =>
        {
            TutorialStorage.Instance.UpdateTutorial(TutorialStorage.TutorialNews, param: 0);
            Menus.Present<NewsMenu>();
        });
        var mark = NewsButton.Face.AddNewMark(TextAnchor.UpperRight, -5, -3).Object;
        NewsButton.Object.Add<NewIndicator>().Init(NewIndicator.Mode.DisplayWhileIndicatorActive, NewIndicatorsManager.KeyNews, mark);
        NewsButton.Object.Active = false;

        // the next button takes its place in the row
        buttonCount--;

        // sets the mark if the player hasn't seen the news of this version
        NewsManager.Instance.CheckNewsForNewVersion();
    }

    void AddMarks()
    {
        var bus = BusManager.Instance;
        UpgradeNotification = Object.Add<UpgradeNotification>();
        UpgradeNotification.AddUpgradeMark(TeamButton, () => UnitsManager.Instance.CanUpgradeAnyHumanUnit);
        UpgradeNotification.AddNewMark(ZombiepediaButton, () => ZombiepediaManager.Instance.HaveNotVisitedUnits);
        // the safe's bar covers the corner with the mark
        UpgradeNotification.AddNewMark(ShopButton, () => Shop.Instance.NeedNotification && !SafeBar.IsVisible);
        UpgradeNotification.AddNewMark(BusUpgradeButton, () => bus.IsRedMarkActive);
        // the red mark for something new takes the place of this one
        UpgradeNotification.AddUpgradeMark(BusUpgradeButton, () => bus.UpgradeAvailable && !bus.IsRedMarkActive);
    }

    /// <summary>Adds a button to the left of the existing ones.</summary>
    /// <param name="goals">the rewards that fly to the button</param>
    GreenButton AddButton(string key, string icon, Action open, params Goal[] goals)
    {
        string name = Texts.GetUpper(key);
        var button = Object.AddSquareButton(name, icon, TextAnchor.LowerRight, -Margin - Spacing * buttonCount++, Margin);
        button.Clicked = open;

        foreach (var goal in goals)
            Menus.FlyingMoney.SetGoal(goal, button.Icon);

        return button;
    }

    protected override void OnEnable()
    {
        Shop.Instance.AssistantPacksCountChanged += CheckFirstPackBalloon;
        MapController.Instance.UnitUpgradeBalloonController.StateChanged += CheckUnitTutorialsBalloons;
        ZombiepediaButton.Object.Active = ZombiepediaManager.Instance.UnitsUnlockedCount > 0;
        CheckFirstPackBalloon();
        CheckUnitTutorialsBalloons();
        CheckFullSafeBalloon(SafeManager.Instance.IsVisualFull);
    }

    protected override void OnDisable()
    {
        Shop.Instance.AssistantPacksCountChanged -= CheckFirstPackBalloon;
        MapController.Instance?.UnitUpgradeBalloonController.StateChanged -= CheckUnitTutorialsBalloons;
    }

    public void CheckUnitTutorialsBalloons()
    {
        SetBalloonAvailable(BalloonType.unitBuy, UnitUpgradeBalloonController.NeedBuyBalloonForAnyHumanPerson());
        SetBalloonAvailable(BalloonType.unitUpgrade, UnitUpgradeBalloonController.NeedUpgradeBalloonForAnyHumanPerson());
    }

    public static BalloonMessage CommonBalloonSpawn(string localizationKey, SceneObject button, CornerType cornerType, int overlap) =>
        BalloonMessageManager.SpawnBalloon(
            Texts.Get(localizationKey), button, button.Parent, cornerType, closeOnClick: false, overlap, closeOnScroll: false);

    public void CheckFullSafeBalloon(bool needBalloon) =>
        SetBalloonAvailable(BalloonType.safe, needBalloon && !SafeManager.Instance.IsFullBalloonShowed);

    /// <summary>Shows the hint to open the first box (also called pack) in the shop.</summary>
    public void CheckFirstPackBalloon() => SetBalloonAvailable(
        BalloonType.shop, !Shop.Instance.IsTutorialCompleted && Shop.Instance.GetUnopenedAssistantPacksCount(Shop.Box.Shop_Box1) > 0);

    public void SetBalloonAvailable(BalloonType type, bool activated)
    {
        if (!balloonsShowInfos.TryGetValue(type, out var balloonInfo))
            throw new InvalidOperationException("Unexpected type for change balloon activation state: " + type);

        balloonInfo.ActivationAvailable = activated;
        UpdateBalloons();
    }

    /// <summary>Shows the most important due hint, and hides all others.</summary>
    public void UpdateBalloons()
    {
        // the safe's bar covers the place of all hints while it is shown
        var first = SafeBar.IsVisible ? null : balloonsShowInfos.Values.FirstOrDefault(info => info.ActivationAvailable);
        foreach (var info in balloonsShowInfos.Values)
            info.Show(info == first);
    }
}
