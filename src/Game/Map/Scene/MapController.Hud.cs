using Bar = Skelmoor.MenuManager.Bar;

namespace Skelmoor;

/// <summary>The bars and buttons at the edges of the map, and their hiding and blocking.</summary>
public sealed partial class MapController
{
    public enum MapUIStates
    {
        None,
        Default,

        /// <summary>A screen covers everything, and the map isn't drawn.</summary>
        BlackCamera,

        /// <summary>Both the map and the HUD are hidden.</summary>
        HideBgUI,
    }

    SceneObject? invisibleBlocker;
    UIBlocker? uiBlocker;

    /// <summary>Holds the HUD's buttons, under the bars and the screens.</summary>
    public SceneObject Hud { get; private set; } = null!;

    public HudAreas HudAreas { get; private set; } = null!;
    public StaticButtonsPanel Buttons { get; private set; } = null!;
    public UnitUpgradeBalloonController UnitUpgradeBalloonController { get; private set; } = null!;
    public StarBar StarBar { get; private set; } = null!;
    public SetChangeButton SetChangeButton { get; private set; } = null!;

    public QuestsPanel QuestsPanel { get; private set; } = null!;

    public MapUIStates MapUIState { get; private set; }

    void AddHud()
    {
        Hud = CanvasHUD.AddStretched("buttons").Object;
        Hud.SiblingIndex = 0;
        HudAreas = Hud.Add(new HudAreas { Panels = [Hud, MenuManager.BackBars] });
        AddShade(TextAnchor.UpperCenter, 46);
        AddShade(TextAnchor.LowerCenter, 76);

        MenuManager.AddBars(Bar.RankBar | Bar.CoinsBar | Bar.PremBar | Bar.FuelBar | Bar.TicketBar | Bar.SeasonalCurrencyBar);
        MenuManager.CurrencyBarClicked = ShopMenu.OpenAt;
        MenuManager.RankBar!.Clicked += OpenProfile;
        MenuManager.CoveredChanged += isCovered => ToggleUI(isCovered ? MapUIStates.BlackCamera : MapUIStates.Default);

        QuestsPanel = QuestsPanel.Add(Hud);
        UnitUpgradeBalloonController = Object.Add<UnitUpgradeBalloonController>();
        Buttons = StaticButtonsPanel.Add(Hud);
        TimeBoxesQuestButton.Add(Hud, Buttons.UpgradeNotification);
        OnLineRewardButton.Add(Hud);
        Game.FlyingRewardAnimator.IntroduceUnits = UnitGreetingMenu.Greet;

        StarBar = StarBar.Add(MenuManager.BackBars);
        MenuManager.SetBar(Bar.StarBar, StarBar.Object);
        SetChangeButton = SetChangeButton.Add(Hud, Buttons.UpgradeNotification);
        MenuManager.FlyingMoney.SetGoal(FlyingMoney.Goal.SetChange, SetChangeButton.StageIcon);

        MapPushNotice.AddIfDue(Hud);
        SyncIndicator.Add(Hud, TextAnchor.UpperLeft, 152, -24);
    }

    /// <summary>
    /// Clicks the button whose balloon the player has pressed. These balloons let clicks through to the map, but the player means the
    /// button.
    /// </summary>
    /// <returns>false if there is no such balloon</returns>
    public bool TryClickThroughBalloon(PointerData pointer)
    {
        var point = GuiCamera.ToWorld(pointer.PressPosition);
        // the click may be delayed, and the balloon may have appeared since then
        var balloon = CanvasHUD.GetInChildren<BalloonMessage>()
            .Find(it => it.IsActiveInScene && it.AppearanceTime <= pointer.PressTime && it.IsVisibleAt(point));
        if (balloon?.TargetButton is not { } button)
            return false;

        var buttonCenter = GuiCamera.ToScreen(button.Object.Rect.GetWorldCenter());
        EventSystemUtils.Click(button.Object, buttonCenter, pointer.PressTime);
        return true;
    }

    void OpenProfile()
    {
        // the rank is in front of the screens' locks, like the other bars
        if (MenuManager.CurrentMenu is not (ProfileMenu or { CanLeaveByTappingBar: false }))
            MenuManager.Present<ProfileMenu>();
    }

    /// <summary>Darkens the map at one edge, behind bars and buttons.</summary>
    void AddShade(TextAnchor anchor, float height)
    {
        const float maxWidth = 1200;
        Hud.AddEdgeShade(anchor, height, maxWidth, Color.FromHex("1d1720c4"));
    }

    /// <summary>Shows or hides the map and its HUD, as this state requires.</summary>
    public void ToggleUI(MapUIStates state)
    {
        if (state == MapUIState)
            return;

        MapUIState = state;
        if (state is not (MapUIStates.Default or MapUIStates.BlackCamera or MapUIStates.HideBgUI))
            throw new InvalidOperationException("Unexpected Map UI state: " + state);

        MainCamera.Enabled = state == MapUIStates.Default;
        GuiCamera.Background = MainCamera.Enabled ? null : Color.Black;

        // a screen that covers the map also covers the HUD, so it needn't be hidden
        if (state == MapUIStates.BlackCamera || !Hud.Exists())
            return;

        MenuManager.BackBars.Active = state == MapUIStates.Default;
        Hud.Active = state == MapUIStates.Default;
    }

    /// <summary>Starts or stops blocking all input invisibly.</summary>
    public void SetInvisibleUIBlockerActive(bool active)
    {
        if (active)
        {
            invisibleBlocker ??= CanvasHUD.AddStretched("InvisibleUIBlocker").Object.Add<RaycastableGraphic>().Object;
            invisibleBlocker.SiblingIndex = int.MaxValue;
        }

        invisibleBlocker?.Active = active;
    }

    /// <summary>Starts or stops blocking all input, with a text that says what the game is waiting for.</summary>
    public void SetUIBlockerEnabled(bool enabled, string text = "")
    {
        uiBlocker ??= UIBlocker.Add(CanvasHUD);
        uiBlocker.SetBlocked(enabled);
        if (enabled)
            uiBlocker.Text = text;
    }
}
