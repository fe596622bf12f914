namespace Skelmoor;

/// <summary>
/// The interface of a battle: water, rage and bars at the edges of the screen, the cards below the road, and touches on the road itself.
/// It fades out when the battle is decided.
/// </summary>
public sealed class CanvasHudBattle : Component
{
    readonly GameController battle = GameController.Instance;
    SceneObject speechLayer = null!;

    public required Camera BattleCamera { get; init; }

    /// <summary>The canvas for everything over the battle.</summary>
    public SceneObject Canvas { get; private set; } = null!;

    /// <summary>A picture between the road and all panels, hidden unless a mode uses it.</summary>
    public Image ScreenMask { get; private set; } = null!;

    public CanvasGroup TopLeftPanels { get; private set; } = null!;
    public CanvasGroup BottomPanels { get; private set; } = null!;

    /// <summary>The black bars above and below a conversation or cutscene.</summary>
    public Stripes Stripes { get; private set; } = null!;
    public ScrollBattle Scroll { get; private set; } = null!;

    // Only battles with hiring have these. Code for other modes checks first.
    public SceneObject ResourceBars { get; private set; } = null!;
    public UnitsPanel UnitsPanel { get; private set; } = null!;
    public TutorialArrow TutorialArrowHireUnit { get; private set; } = null!;
    public SynergyBar SynergyBar { get; private set; } = null!;
    public BusAlarm? BusAlarm { get; private set; }
    public BuffPanel_v2 BuffPanel { get; private set; } = null!;
    public FinalStrikeUI FinalStrikeUI { get; private set; } = null!;

    /// <summary>Created when the driver first has something to say. It is drawn over the stripes and under the screens.</summary>
    public DriverMenu DriverMenu => field ??= DriverMenu.AddTo(speechLayer);

    protected override void OnCreate()
    {
        // A separate camera, so that the cards don't shake with the road.
        var camera = Object.Add(new Camera { Background = null, Layers = 1 << SceneLayers.UI, Order = SceneLayers.UI });
        Canvas = new SceneObject("hud", Object) { Layer = SceneLayers.UI };
        Canvas.Add(new Canvas { Camera = camera });
        Canvas.Add<CanvasHUDScaler>();

        Scroll = new SceneObject("scroll", Object).Add(new ScrollBattle { Camera = BattleCamera });
        ScreenMask = Canvas.AddStretched("screen mask").Object.Add(new Image { IsRaycastTarget = false });
        ScreenMask.Object.Active = false;

        // Cards and bars that stay during a conversation are drawn over the stripes.
        Stripes = Stripes.AddTo(Canvas);
        BottomPanels = Canvas.AddStretched("bottom").Object.Add<CanvasGroup>();
        TopLeftPanels = Canvas.AddStretched("top left").Object.Add<CanvasGroup>();

        if (battle.HasHiring)
            AddPlayerPanels();

        speechLayer = Canvas.AddStretched("speeches").Object;
        if (CutsceneManager.Instance is { } cutscenes)
            new BattleCutsceneManager(cutscenes, Scroll).Init();

        // fades the panels out when the battle is decided
        Object.Add(new ElemsSwitcher { GroupsToHide = [TopLeftPanels, BottomPanels], UnitsPanel = UnitsPanel });
        battle.Hud = this;
        battle.BattleMode.BuildHud(this);
    }

    /// <summary>Shows these panels, or hides them for a conversation or a cutscene. Both only occur in battles with hiring.</summary>
    public void SetPanelsVisible(IEnumerable<CanvasGroup> panels, bool areShown)
    {
        foreach (var group in panels)
        {
            group.Opacity = areShown ? 1 : 0;
            group.Interactable = areShown;
            group.BlocksRaycasts = areShown;
        }

        // hidden buffs don't sparkle
        foreach (var buffButton in BuffPanel.BuffsViewer.Buttons)
            buffButton.ToggleActiveReason(BuffButton.ActiveReason.ActiveByTutorial, areShown);
    }

    /// <summary>Adds the cards, the bars and everything else that a player who only watches doesn't need.</summary>
    void AddPlayerPanels()
    {
        DarkenEdge(BottomPanels.Object);
        ResourceBars = BottomPanels.Object.AddStretched("bars").Object;
        // A WaterBar shows either resource. The one for rage also offers a refill.
        var water = WaterBar.Add<WaterBar>(ResourceBars, battle.LeftTeam.WaterManager.Water, y: 33);
        var rage = WaterBar.Add<RageBar>(ResourceBars, battle.LeftTeam.WaterManager.Rage, y: 11);
        BusAlarm = BusAlarm.Add(BottomPanels.Object, this);

        var dropArea = new SceneObject("drop area", Object).Add(new DropAreaViewer { Camera = BattleCamera, Scroll = Scroll });
        UnitsPanel = UnitsPanel.Add(BottomPanels.Object);
        UnitsPanel.Init(battle.BattleMode.Deck, dropArea, battle.CooldownManager, battle.LeftTeam);
        TutorialArrowHireUnit = TutorialArrow.Add(UnitsPanel);

        const string coinSprite = "icons/award_coins";
        var coinBar =
            TopLeftPanels.Object.AddAmountBar(coinSprite, MoneyManager.Instance.Coins, TextAnchor.UpperLeft, 46, -12, width: 58);

        // beside the coins, because the driver's speech balloon appears below them
        SynergyBar = SynergyBar.Add(TopLeftPanels.Object, TextAnchor.UpperLeft, 126, -21);
        SynergyBar.Init(battle.LeftTeam.BattleSynergyManager);
        BuffPanel = BuffPanel_v2.Add(TopLeftPanels.Object);
        FinalWaveUI.Add(Canvas, BattleCamera);
        FinalStrikeUI = FinalStrikeUI.Add(Canvas);

        var flyingLoot = Canvas.AddStretched("finds").Object.Add(new FlyingLoot { BattleCamera = BattleCamera });
        // an icon's object is named after its sprite
        var coinIcon = coinBar.Object.Parent.FindChild(coinSprite)!.Rect;
        flyingLoot.SetTarget(BattleLoot.InBattleItemType.Coins, coinIcon, () => coinBar.Amount = MoneyManager.Instance.Coins);

        // The bars of water and rage change at once, and don't wait for the icons to arrive.
        flyingLoot.SetTarget(BattleLoot.InBattleItemType.Water, water.Icon, delegate { });
        flyingLoot.SetTarget(BattleLoot.InBattleItemType.Rage, rage.Icon, delegate { });
    }

    /// <summary>Darkens the road behind the cards.</summary>
    static void DarkenEdge(SceneObject panels)
    {
        const float height = 68, maxWidth = 1000;
        panels.AddEdgeShade(TextAnchor.LowerCenter, height, maxWidth, Color.FromHex("1d1720d1"));
    }
}
