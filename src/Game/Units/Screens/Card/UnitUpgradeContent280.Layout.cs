namespace Skelmoor;

/// <summary>The portrait on the left, stats and abilities on the right, and the available actions below.</summary>
public sealed partial class UnitUpgradeContent280
{
    public const float Width = 394, Height = 304;

    const float Border = 12, Top = 16, PortraitWidth = 165, PortraitHeight = 197, ColumnWidth = 200, BottomHeight = 72;
    const float ButtonWidth = 166, ButtonHeight = 48, FooterHeight = 24;
    const int ParamPanelsMaxCount = 5;

    /// <summary>The width of sentences until <see cref="Write"/> sets it.</summary>
    const float UnsetWidth = 1;

    static readonly Color[] goldColors = [Color.FromHex("ba831b"), Color.FromHex("cf921e"), Color.FromHex("ffe27a")];
    static readonly Color shadeColor = Color.FromHex("140f1a");
    static readonly Color commonTextColor = Color.FromHex("7fe0ff"), rareTextColor = Color.FromHex("f08cff");

    readonly Dictionary<SectionType, SceneObject> sections = [];

    /// <summary>The buttons for Enter. The first visible one is the page's main button.</summary>
    readonly List<GreenButton> mainButtons = [];

    Caption caption = null!, textRarity = null!, characterFightCategory = null!;
    Caption textUpgradeToLevel = null!, textNeedBusLevel = null!, textBenefit = null!;
    TextV2 textStats = null!, textNextLevel = null!, textAbility = null!, textDescription = null!;
    TextV2 textItemDescription = null!, textHire = null!, starCost = null!;
    Image shade = null!;
    ReplaceImageColors gilding = null!;
    SkinCarousel skins = null!;
    Image moraleIcon = null!;
    TextV2 moraleText = null!;
    SceneObject setIcons = null!, starUnit = null!, getUnit = null!, hireUnit = null!;
    LevelBadge lvlIcon = null!;
    CostMana costMana = null!;
    UnitTypeImage unitTypeImage = null!;
    UnitAbilitiesPanel unitAbilitiesPanel = null!;
    InfoToggle buttonInfo = null!;

    /// <summary>The unit's one special power, shown twice: beside its abilities, and in the section for an upgrade.</summary>
    UnitSpecialAbilityButton characteristicSpecialPowerButton = null!, upgradeSpecialPowerButton = null!;

    GreenButton closeButton = null!, buttonUse = null!, buttonHire = null!, buttonGet = null!, buttonReset = null!;
    ExclusiveUnitSection exclusiveSection = null!;

    public static UnitUpgradeContent280 Add(SceneObject parent) =>
        parent.AddWindow(TextAnchor.MiddleCenter, 0, -13, Width, Height).Add<UnitUpgradeContent280>();

    protected override void Build()
    {
        AddPortrait(Object.AddRaisedPanel(TextAnchor.UpperLeft, Border, -Top, PortraitWidth, PortraitHeight));
        AddStats();
        AddAbilities(Object.AddSunkenPanel(TextAnchor.UpperRight, -Border, -168, ColumnWidth, 45));
        AddBottom(Object.AddSunkenPanel(TextAnchor.LowerCenter, 0, 14, Width - 2 * Border, BottomHeight));
        caption = Object.AddTitle("", width: 190);

        shade = Object.AddImage("ui/window", TextAnchor.MiddleCenter, 0, 0, Width, Height);
        shade.IsRaycastTarget = false;
        shade.Mix = shadeColor;

        closeButton = Object.AddCloseButton();
        closeButton.Clicked = OnClosePressed;
    }

    protected internal override void SetDistanceFromCenter(float distance)
    {
        shade.Color = Color.White.WithAlpha(0.6f * distance);
        shade.Enabled = distance > 0;
        caption.Object.Parent.GetOrAdd<CanvasGroup>().Opacity = 1 - 0.6f * distance;
        closeButton.Object.Active = distance < 0.5f;
    }

    void AddPortrait(SceneObject panel)
    {
        gilding = panel.Add(new ReplaceImageColors { Enabled = false });
        gilding.SetColors(goldColors);

        var stage = panel.AddStretched("stage", new Padding(2.5f, 2.5f, 2.5f, FooterHeight + 2)).Object;
        stage.Add<ClipRect>();
        stage.AddLight(Color.FromHex("d6ecf5"), TextAnchor.MiddleCenter, 0, -4, scale: 2.4f);
        stage.AddRect("ground", TextAnchor.LowerCenter, 0, -8, 130, 30).Object
            .Add(new ImageColorCircle { Color = shadeColor.WithAlpha(0.45f), IsRaycastTarget = false });
        skins = SkinCarousel.Add(stage);
        ItemsTarget = stage.AddRect("target", TextAnchor.MiddleCenter, 0, -10, 0, 0).Object;

        var footer = panel.AddRowStripe(TextAnchor.LowerCenter, 0, 3, PortraitWidth - 5, FooterHeight - 1);
        unitTypeImage = UnitTypeImage.Add(footer, TextAnchor.MiddleLeft, 12, 0, scale: 1.1f);
        textRarity = footer.AddCaption("", TextAnchor.MiddleLeft, 24, 0, maxWidth: 70, size: 12, TextColorPalette.OwnColors);
        characterFightCategory = footer.AddCaption("", TextAnchor.MiddleRight, -6, 0, maxWidth: 58, size: 10, TextColorPalette.Note);
        AddFooterTooltip(TextAnchor.MiddleLeft, width: 96, () => UnitTexts.DescribeRarity(Creature.Rarity));
        AddFooterTooltip(TextAnchor.MiddleRight, width: 64, () => UnitTexts.DescribeFighting(Creature.FightCategory) ?? Description);

        lvlIcon = panel.AddLevelBadge(0, TextAnchor.UpperLeft, 16, -19, scale: 1.5f);
        setIcons = panel.AddRect("sets", TextAnchor.UpperLeft, 17, -50, 0, 0).Object;
        moraleIcon = panel.AddIcon("icons/icon_fear", TextAnchor.LowerLeft, 17, FooterHeight + 72, scale: 1.2f);
        moraleIcon.AddTooltip(() => UnitTexts.DescribeMorale(Creature));
        moraleText = moraleIcon.Object.AddBold("", TextAnchor.LowerRight, 3, 1, size: 11);

        costMana = CostMana.Add(panel, TextAnchor.UpperRight, -23, -15);
        buttonInfo = InfoToggle.AddRoundButton(panel, TextAnchor.UpperRight, -5, -25, Corners.CornerType.Top);

        // Below the face, where its hint has room beside it, and below the arrow to the next skin.
        buttonReset = panel.AddRoundButton("ui/glyph-redo", TextAnchor.LowerRight, -17, FooterHeight + 16, scale: 0.75f, iconScale: 0.8f);
        buttonUse = panel.AddYellowButton(Texts.GetUpper("gui.btn.use"), TextAnchor.LowerCenter, 0, FooterHeight + 4, 104, 30, size: 13);
        mainButtons.Add(buttonUse);

        // Texts have no size of their own that could be clicked.
        void AddFooterTooltip(TextAnchor side, float width, Func<string> text) =>
            footer.AddRect("tooltip", side, 0, 0, width, FooterHeight - 1).Object.Add(new Image { Color = Color.Clear }).AddTooltip(text);
    }

    void AddStats()
    {
        const float left = Width - Border - ColumnWidth;
        textStats =
            Object.AddBold(Texts.GetUpper("gui.menu.upgrade.stats"), TextAnchor.UpperLeft, left + 7, -27, size: 11, TextColorPalette.Title);
        textNextLevel = Object.AddBold("", TextAnchor.UpperRight, -Border - 10, -28, size: 8, TextColorPalette.Better);
        textBenefit = Object.AddCaption("", TextAnchor.UpperLeft, left + 7, -28, ColumnWidth - 25, size: 10, TextColorPalette.Better);

        var panel = Object.AddRaisedPanel(TextAnchor.UpperRight, -Border, -36, ColumnWidth, 125);
        for (int i = 0; i < ParamPanelsMaxCount; i++)
            ParamPanels.Add(UnitParamPanel.Add(panel, TextAnchor.UpperCenter, 0, -3 - i * 23.4f, ColumnWidth - 7, isStriped: i % 2 == 0));
    }

    void AddAbilities(SceneObject tray)
    {
        unitAbilitiesPanel = tray.AddStretched("abilities", new Padding(6, 0, 0, 0)).Object.Add<UnitAbilitiesPanel>();
        textAbility = tray.AddSentence("", TextAnchor.MiddleLeft, 0, 0, UnsetWidth, TextColorPalette.Note);
        textAbility.Object.Scale *= 0.85f;
        characteristicSpecialPowerButton = UnitSpecialAbilityButton.Add(tray, TextAnchor.MiddleRight, -3, 0, size: 35);
    }

    void AddBottom(SceneObject tray)
    {
        SceneObject AddSection(SectionType type) => sections[type] = tray.AddStretched(type.ToString()).Object;

        textDescription =
            AddSection(SectionType.EmptySpace).AddSentence("", TextAnchor.MiddleLeft, 12, 0, UnsetWidth, TextColorPalette.Note);

        exclusiveSection = AddSection(SectionType.Exclusive).Add<ExclusiveUnitSection>();

        var needBusLevel = AddSection(SectionType.NeedBusLevel);
        textNeedBusLevel = AddNotice(needBusLevel, "", Texts.Get("gui.menu.upgrade.tryUpgradeBus"));
        AddGarageButton(needBusLevel);

        var automaticUpgrade = AddSection(SectionType.AutomaticUpgrade);
        AddNotice(
            automaticUpgrade, Texts.GetUpper("gui.menu.upgrade.AutoUpgrd"), Texts.Get("gui.menu.upgrade.AutomaticUpgradeSmall"));
        AddGarageButton(automaticUpgrade);

        AddSection(SectionType.MaxLevelNoSpecialPower)
            .AddSentence(
                Texts.Get("gui.menu.upgrade.maxLevelReachedNoAbility"), TextAnchor.MiddleCenter, 0, 0, paletteIndex: TextColorPalette.Note);

        AddNotice(
            AddSection(SectionType.LevelReset),
            Texts.GetUpper("gui.menu.upgrade.redo"), Texts.Get("gui.menu.upgrade.redoDescription"), Width - 50);

        AddUpgrade(AddSection(SectionType.Upgradable));
        AddWaysToGet(tray);
    }

    /// <returns>the heading</returns>
    static Caption AddNotice(SceneObject section, string heading, string sentence, float width = 220)
    {
        section.AddSentence(sentence, TextAnchor.UpperLeft, 12, -27, width, TextColorPalette.Note);
        return section.AddCaption(heading, TextAnchor.UpperLeft, 12, -15, width, size: 15, TextColorPalette.Title);
    }

    void AddGarageButton(SceneObject section)
    {
        var button = section.AddYellowButton(Texts.GetUpper("gui.btn.bus"), TextAnchor.MiddleRight, -10, 0, 118, ButtonHeight, size: 17)
            .WithIcon("icons/menu_garage");
        button.Clicked = OnButtonOpenBusMenuClicked;
        mainButtons.Add(button);
    }

    void AddUpgrade(SceneObject section)
    {
        textUpgradeToLevel = section.AddCaption("", TextAnchor.UpperLeft, 10, -11, maxWidth: 170, size: 12, TextColorPalette.Title);
        ItemSlots = ItemSlotsRow.Add(section, TextAnchor.LowerLeft, 3, -1, slotSize: 38);
        foreach (var (index, slot) in ItemSlots.Slots.Index())
            slot.InitCollectableItemSlot(index, Object, isCraft: false);

        upgradeSpecialPowerButton = UnitSpecialAbilityButton.Add(section, TextAnchor.LowerLeft, 8, 6, size: 44);
        textItemDescription = section.AddSentence("", TextAnchor.UpperLeft, 10, -22, UnsetWidth, TextColorPalette.Note);
        section.AddIcon("ui/glyph-arrow", TextAnchor.MiddleCenter, -11, -6, scale: 1.4f);
        ButtonUpgrade = section.AddPriceButton(InGameCurrencies.Coins, 0, TextAnchor.MiddleRight, -10, 0, ButtonWidth, ButtonHeight);
        mainButtons.Add(ButtonUpgrade);
    }

    /// <summary>Adds the ways to get a unit that isn't hired yet. One of them replaces the upgrade button.</summary>
    void AddWaysToGet(SceneObject tray)
    {
        SceneObject AddContainer(string name) => tray.AddRect(name, TextAnchor.MiddleRight, -10, 0, ButtonWidth - 16, BottomHeight).Object;

        hireUnit = AddContainer("hire");
        textHire = hireUnit.AddBold("", TextAnchor.UpperCenter, 0, -10, size: 12, TextColorPalette.Title);
        buttonHire = hireUnit.AddPriceButton(InGameCurrencies.Coins, 0, TextAnchor.LowerCenter, 0, 8, ButtonWidth - 16, 46);

        getUnit = AddContainer("get");
        getUnit.AddCaption(
            Texts.Get("gui.menu.upgrade.unlockText"), TextAnchor.UpperCenter, 0, -10, maxWidth: 150, size: 11, TextColorPalette.Title);
        buttonGet = getUnit.AddYellowButton(
            Texts.GetUpper("gui.menu.upgrade.btn.collect"), TextAnchor.LowerCenter, 0, 8, ButtonWidth - 16, 46, size: 20);

        // The text contains ### where the number of stars is shown.
        string[] parts = Texts.Get("menu.CollectToUnlock").Split("###");
        // The texts are on both sides of the star and its number, and reach to the container's edges.
        const float containerHalfWidth = ButtonWidth / 2 - 8, starHalfWidth = 24;
        const float textWidth = containerHalfWidth - starHalfWidth - 4;

        starUnit = AddContainer("stars");
        starUnit.AddCaption(parts[0], TextAnchor.UpperRight, -containerHalfWidth - starHalfWidth, -16, textWidth, size: 11);
        starUnit.AddStar(isWon: true, TextAnchor.UpperCenter, -10, -16, scale: 0.55f);
        starCost = starUnit.AddBold("", TextAnchor.UpperCenter, 9, -16, size: 17, TextColorPalette.Title);
        starUnit.AddCaption(parts[^1], TextAnchor.UpperLeft, containerHalfWidth + starHalfWidth, -16, textWidth, size: 11);
        var buttonFindStars = starUnit.AddFindStarsButton(TextAnchor.LowerCenter, 0, 7, ButtonWidth - 16, 34);
        mainButtons.AddRange([buttonHire, buttonGet, buttonFindStars]);
    }

    /// <summary>Sets a sentence's text, which wraps between these two edges.</summary>
    static void Write(TextV2 sentence, string text, float left, float right)
    {
        sentence.Rect.AnchoredPosition = sentence.Rect.AnchoredPosition with { X = left };
        sentence.Rect.SizeDelta = new Vector2((right - left) / sentence.Object.Scale.X, 0);
        sentence.Text = text;
    }
}
