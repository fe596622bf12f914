namespace Skelmoor;

/// <summary>The layout: the mission's sign is on its tile, with the stars below and the weather in the corner.</summary>
public sealed partial class EnterTheBattleMenu
{
    const float FeatureSpacing = 30;

    Image image = null!;
    SceneObject skull = null!;
    Image[] stars = null!;
    MissionComplexityText missionComplexityText = null!;
    EnemyPreview enemyPreview = null!;
    TextV2 debugMissionID = null!;
    SceneObject lockedPanel = null!;
    TextV2 lockedText = null!;
    BuffPanel_buttonsViewer buffsViewer = null!;
    SceneObject topDecksGroup = null!;

    protected override (float Between, float FromReward) HeightAdjustments => (Between: 34, FromReward: 12);

    protected override void Build(SceneObject content)
    {
        base.Build(content);
        TextCaption.Text = Texts.GetUpper("gui.menu.entrybattle.title");
        image = Picture.AddIcon("map/zombiesMap", TextAnchor.MiddleCenter, 0, 16);
        image.Object.Scale = new Vector2(1.2f);

        var skullIcon = Picture.AddIcon("icons/menu_skull", TextAnchor.LowerCenter, 0, 24, scale: 1.3f);
        skullIcon.AddTooltip(() => Texts.Get("gui.menu.entrybattle.notWon"));
        skull = skullIcon.Object;
        stars = [AddStar(-36, 29), AddStar(0, 24), AddStar(36, 29)];

        buffsViewer = BuffPanel_buttonsViewer.Add(Picture, TextAnchor.UpperRight, -20, -20);
        buffsViewer.Object.Scale = new Vector2(0.86f);
        buffsViewer.ShowBalloons = true;
        buffsViewer.Init(this);
        buffsViewer.BuffCalled += _ => CloseFeatureBalloons();

        var teamButton = Picture.AddRoundButton("icons/menu_team", TextAnchor.LowerRight, -17, 17, scale: 0.85f, iconScale: 0.7f);
        teamButton.Clicked = () => MapLoader.OpenMenu(MapLoader.RequestedMenu.TeamMenu);

        // a tap beside the other buttons
        Window.Add(new Button { Clicked = CloseAllBalloons, IsSkippedByKeys = true });

        AddEnemyPreview();
        debugMissionID = Column.AddSentence("", TextAnchor.UpperRight, -2, -28, paletteIndex: TextColorPalette.FaintNote);
        AddLockedPanel();
        AddTopDecks();
    }

    void AddLockedPanel()
    {
        lockedPanel = Column.AddRect("locked", TextAnchor.LowerCenter, 0, 0, ColumnWidth, ButtonHeight).Object;
        var reason = lockedPanel.AddSunkenPanel(TextAnchor.UpperCenter, 0, 2, ColumnWidth, 20);
        reason.AddIcon("ui/glyph-lock", TextAnchor.MiddleLeft, 16, 0, scale: 0.8f);
        reason.AddStar(isWon: true, TextAnchor.MiddleRight, -16, 0, scale: 0.45f);
        lockedText = reason.AddCaption("", TextAnchor.MiddleCenter, 0, 0, ColumnWidth - 56, size: 12);
        lockedPanel.AddFindStarsButton(TextAnchor.LowerCenter, 0, 0, ColumnWidth, 32);
    }

    void AddEnemyPreview()
    {
        const float height = 61, headingY = -12, headingWidth = 66, margin = 10;
        var tray = Column.AddSunkenPanel(TextAnchor.UpperCenter, 0, -22, ColumnWidth, height);
        enemyPreview = tray.AddRect("crowd", TextAnchor.LowerCenter, 0, 3, ColumnWidth - 4, height - 20).Object.Add<EnemyPreview>();

        string text = Texts.GetUpper("gui.menu.entrybattle.waiting");
        tray.AddCaption(text, TextAnchor.UpperLeft, margin, headingY, headingWidth, size: 12, TextColorPalette.Title);
        missionComplexityText = MissionComplexityText.Add(tray, TextAnchor.UpperRight, -margin, headingY);
    }

    /// <summary>Adds a tab outside the window's left edge, so that the layout doesn't depend on it.</summary>
    void AddTopDecks()
    {
        const float width = 100, textWidth = width - 18;
        // overlaps the window by 6 units
        topDecksGroup = Window.AddRaisedPanel(TextAnchor.LowerLeft, 6 - width, 22, width, 84);
        topDecksGroup.AddSentence(Texts.Get("menu.EnterTheBattle.TopDecksDescr"), TextAnchor.MiddleCenter, 0, 19, textWidth);

        string text = Texts.GetUpper("menu.EnterTheBattle.TopDecksBtnText");
        var button = topDecksGroup.AddBlueButton(text, TextAnchor.LowerCenter, 0, 10, textWidth, 30, size: 11);
        button.Clicked = OnBtnTopDecksClicked;
    }

    Image AddStar(float x, float y) => Picture.AddStar(isWon: true, TextAnchor.LowerCenter, x, y, scale: 0.95f);

    protected override GreenButton AddButtonOK()
    {
        string text = Texts.GetUpper("gui.btn.drive");
        var button = Column.AddGreenButton(text, TextAnchor.LowerCenter, 0, 0, ColumnWidth, ButtonHeight);
        // Show fills the amount in.
        return button.WithPrice("icons/award_fuel", 0);
    }

    /// <summary>Shows the stars that a locked mission needs, and a button that finds some, in place of the main button.</summary>
    void ActivateLockedByStarsPanel(bool isLocked, int? minStars)
    {
        lockedPanel.Active = isLocked;
        ButtonOK.Object.Active = !isLocked;

        string stars = $" {StarsManager.Instance.Stars}/{minStars} ";
        string[] textAroundStars = LocalizationManager.Instance.GetSplit("menu.CollectToUnlock");
        lockedText.Text = string.Join(stars, textAroundStars).ToLocalUpper();
    }

    MissionFeatureToggle AddFeatureToggle()
    {
        var toggle = MissionFeatureToggle.Add(Picture, TextAnchor.UpperLeft, 21 + activeFeatureToggles.Count * FeatureSpacing, -21, Window);
        toggle.ValueChanged += OnMissionFeatureToggleValueChanged;
        activeFeatureToggles.Add(toggle);
        return toggle;
    }
}
