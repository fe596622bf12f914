namespace Skelmoor;

/// <summary>
/// The interface of battles fought wave by wave, in place of the usual cards: cells, a row of cards, and the start button.
/// </summary>
public sealed class PlacementOverlayMenu : Component, IFrameHandler
{
    const float BarsWidth = 160, ButtonWidth = 104, PlateWidth = 330, PauseFadeSeconds = 0.2f;

    /// <summary>Null in a battle without a window.</summary>
    CanvasHudBattle? hud;
    Caption heading = null!;
    TextV2 hint = null!;
    GreenButton infoButton = null!;
    GreenButton startButton = null!;
    MovementGuard startButtonGuard = null!;
    ActiveSynergiesPanel synergies = null!;
    Image curtain = null!;
    CanvasGroup curtainGroup = null!;
    Tweener? fade;
    TextV2 notice = null!;

    /// <summary>Raised when the player starts the wave. There is a unit on the grid, unless he has none left to place.</summary>
    public event Action StartBattleOnClick = delegate { };

    /// <summary>Raised when a developer skips the wave.</summary>
    public event Action SkipClicked = delegate { };

    /// <summary>Everything that is only shown between waves.</summary>
    public SceneObject GuiParent { get; private set; } = null!;

    public InBattleCells Cells { get; private set; } = null!;

    /// <summary>Whether the grid and its cards are shown, in place of buffs and synergies.</summary>
    public bool GuiActive
    {
        get => GuiParent.Active;
        set
        {
            GuiParent.Active = value;
            // After a wave, the player may still be clicking where he has started it.
            if (value)
                startButtonGuard.OnMoved();

            hud?.BuffPanel.Object.Active = !value;
            hud?.SynergyBar.Object.Active = !value;
        }
    }

    /// <summary>Adds the overlay. It also exists, hidden, in a battle without a window.</summary>
    public static PlacementOverlayMenu Add(GameController battle)
    {
        // The cards' texts need fonts, which a game without a window doesn't have yet.
        if (FontsController.Instance == null)
            FontsController.Create();

        var parent = battle.HudOrNull?.BottomPanels.Object ?? new SceneObject("unseen", battle.Object).Add<Rect>().Object;
        var menu = parent.AddStretched("placing").Object.Add(new PlacementOverlayMenu { hud = battle.HudOrNull });
        menu.Build(battle.LeftTeam);
        return menu;
    }

    void Build(TeamContent team)
    {
        hud?.UnitsPanel.Object.Active = false;
        curtain = Object.AddStretched("curtain").Object.Add(new Image { Color = Color.Black.WithAlpha(0), IsRaycastTarget = false });
        curtainGroup = curtain.Object.Add<CanvasGroup>();
        notice = curtain.Object.AddCaption("", TextAnchor.MiddleCenter, 0, 0, maxWidth: 400, size: 14);
        GuiParent = Object.AddStretched("between waves").Object;

        DropAreaViewer? dropArea = null;
        var deltaAnimations = new Dictionary<WaterManager.Resource, BarDeltaAnimation>();
        if (hud != null)
        {
            dropArea = new SceneObject("drop area", hud.Object).Add(new DropAreaViewer { Camera = hud.BattleCamera, Scroll = hud.Scroll });
            deltaAnimations[WaterManager.Resource.Water] = AddDeltaAnimation(WaterManager.Resource.Water, x: 34);
            deltaAnimations[WaterManager.Resource.Rage] = AddDeltaAnimation(WaterManager.Resource.Rage, x: 80);
        }

        Cells = GuiParent.AddRect("cells", TextAnchor.MiddleCenter, 0, 0, 0, 0).Object
            .Add(new InBattleCells { DropArea = dropArea, DeltaAnimations = deltaAnimations });

        var strip = GuiParent.AddRect("row", TextAnchor.LowerLeft, 0, 0, 0, AvailableUnitsScrollRect.Height);
        strip.AnchorMax = Vector2.UnitX;
        var row = AvailableUnitsScrollRect.Add(strip.Object, new Padding(BarsWidth, 0, ButtonWidth + 16, 0));

        string start = Texts.GetUpper("placing.start");
        startButton = GuiParent.AddGreenButton(start, TextAnchor.LowerRight, -10, 8, ButtonWidth, 50, size: 20);
        startButton.Clicked = OnStartButtonClicked;
        startButtonGuard = startButton.Object.Add<MovementGuard>();

        if (!Game.IsProduction)
            GuiParent.AddBlueButton("NEXT WAVE", TextAnchor.LowerRight, -10, 62, ButtonWidth, 24, size: 10).Clicked = () => SkipClicked();

        // A plate, because moons and trees are behind the text.
        GuiParent.AddImage("ui/title-blind", TextAnchor.UpperCenter, 0, -48, PlateWidth, 46).IsRaycastTarget = false;
        heading = GuiParent.AddCaption("", TextAnchor.UpperCenter, 0, -62, maxWidth: 300, size: 20, TextColorPalette.Title);
        hint = GuiParent.AddCaption("", TextAnchor.UpperCenter, 0, -82, PlateWidth - 36, size: 10);
        infoButton = GuiParent.AddRoundButton("ui/glyph-info", TextAnchor.UpperCenter, 104, -62, scale: 0.7f, iconScale: 0.7f);
        infoButton.Object.Active = false;
        synergies = ActiveSynergiesPanel.Add(GuiParent, TextAnchor.UpperLeft, 12, -48);

        var resources = team.WaterManager;
        Cells.Init(row, GuiParent.AddStretched("hand").Object,
            kind => kind == WaterManager.Resource.Water ? resources.Water : resources.Rage, team.CostManager.GetCost);

        Cells.UnitsOnBattleChanged += () =>
        {
            synergies.Refresh(Cells.Units, Corners.CornerType.Top, GameController.Instance.BattleMode.UselessSets);
            startButton.RequireGlow = Cells.Units.Any();
        };
    }

    /// <summary>Adds a number above the two bars, because there is no room below them.</summary>
    BarDeltaAnimation AddDeltaAnimation(WaterManager.Resource resource, float x)
    {
        // Not in GuiParent, because a wave can also pay when it ends.
        var position = Object.AddRect("change", TextAnchor.LowerLeft, x, 54, 0, 0).Object;
        string icon = CostMana.GetIconName(resource);
        return BarDeltaAnimation.Add(position, icon, Colors.GetResourceColorPaletteIndex(resource), distance: 30);
    }

    public void UpdateTexts(string headingText, string hintText)
    {
        heading.Text = headingText.ToLocalUpper();
        hint.Text = hintText;
    }

    /// <summary>The text shown while the road is dark; empty for none.</summary>
    public string Notice
    {
        set => notice.Text = value;
    }

    /// <summary>Adds an info button with these details, shown between waves.</summary>
    public void AddInfoButton(string details)
    {
        infoButton.Object.Active = true;
        infoButton.Clicked = () => MenuManager.Instance.Present<FullscreenBalloonMenu>(
            menu => menu.Init(details, infoButton.Object, Corners.CornerType.Top, isIndependentUpdate: true));
    }

    /// <param name="darkness">1 hides the road</param>
    /// <param name="seconds">in battle time, like the pauses between the waves</param>
    public void FadeTo(float darkness, float seconds)
    {
        TweenUtils.KillAndNull(ref fade);
        fade = curtain.TweenAlpha(darkness, seconds).On(TweenClock.Fixed);
    }

    public void OnFrame()
    {
        if (GuiActive && Input.IsPressed(Key.Tab) && KeyboardNavigation.Menu == null)
            MoveByTab();

        // hides the curtain between two waves while the battle is paused
        float step = Clock.UnscaledDeltaTime / PauseFadeSeconds;
        float change = GameController.Instance.IsBattlePaused ? -step : step;
        curtainGroup.Opacity = Math.Clamp(curtainGroup.Opacity + change, 0, 1);
    }

    /// <summary>Selects a card for the arrow keys, or the start button if a card is selected already or none is left.</summary>
    void MoveByTab()
    {
        bool isOnCard = EventSystem.Selected?.Get<PVPHireButton>() != null;
        // the first person in view, or else an item
        var card = isOnCard ? null : Cells.CardRow.Buttons.Where(it => it.IsClickable).MinBy(it => it.IsItem);
        KeyboardNavigation.BeginInHud(card ?? (Selectable)startButton);
    }

    /// <summary>
    /// Starts the wave if a unit has been placed. A player who can't place any may start without one, because otherwise the attempt could
    /// never end.
    /// </summary>
    void OnStartButtonClicked()
    {
        bool canPlaceUnit = Cells.CardRow.Object.GetInChildren<PVPHireButton>().Any(card => !card.IsItem && !card.Blocked);
        if (Cells.Units.Any() || !canPlaceUnit)
            StartBattleOnClick();
        else
            WarningMessageManager.ShowMessage(Texts.Get("weeklyEvent.xmas.needUnits"), showTime: 0.5f);
    }
}
