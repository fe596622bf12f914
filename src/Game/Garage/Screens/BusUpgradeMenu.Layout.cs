namespace Skelmoor;

/// <summary>The layout: the bay and the window scale together with the screen; the row of slots stays at its bottom.</summary>
public sealed partial class BusUpgradeMenu
{
    const float Width = 208, Height = 218, HeightWithoutButton = 166, Margin = 12;
    const float StripLeft = 50, StripHeight = 64, SlotSpacing = 44, SlotMargin = 8;

    static readonly BusManager.Feature[] UpgradePanels =
        [BusManager.Feature.Durability, BusManager.Feature.Damage, BusManager.Feature.Slots];

    readonly Dictionary<BusManager.Feature, UnitParamPanel> panels = [];
    GarageBay garageBay = null!;
    SceneObject levelWindow = null!;
    LevelBadge levelBadge = null!;
    TextV2 textCurrentLevel = null!;
    TextV2 nextLevel = null!;
    TextV2 upgradeText = null!;
    GreenButton buttonUpgrade = null!;
    ScrollRect slotButtonsScroll = null!;

    protected override void Build(SceneObject content)
    {
        AddCover();

        var sheet = content.AddRect("garage", TextAnchor.MiddleCenter, 0, 0, Sheet.Size.X, Sheet.Size.Y).Object;
        sheet.Add<Sheet>();
        garageBay = sheet.AddStretched("bay").Object.Add<GarageBay>();
        content.AddScreenTitle(Texts.GetUpper("gui.btn.bus"), width: 150);
        levelWindow = sheet.AddWindow(TextAnchor.UpperRight, -8, -44, Width, Height);
        AddLevelWindow(levelWindow);
        AddSlotStrip(content);
        FullscreenCloseButtonClicked = RaiseMenuClosed;
    }

    void AddLevelWindow(SceneObject window)
    {
        const float innerWidth = Width - 2 * Margin;
        var shield = window.AddIcon("ui/badge-level-plain", TextAnchor.UpperLeft, 32, -31, scale: 1.25f);
        var number = shield.Object.AddBold("", TextAnchor.MiddleCenter, 0, 1, size: 14);
        levelBadge = shield.Object.Add(new LevelBadge { Shield = shield, Number = number });

        textCurrentLevel = window.AddCaption("", TextAnchor.UpperLeft, 52, -30, maxWidth: 84, size: 14, TextColorPalette.Title);
        nextLevel = window.AddCaption(
            Texts.GetUpper("gui.menu.upgrade.nextLevel"), TextAnchor.UpperRight, -Margin - 6, -43, maxWidth: 100, size: 8,
            TextColorPalette.Better);

        var table = window.AddRaisedPanel(TextAnchor.UpperCenter, 0, -50, innerWidth, UpgradePanels.Length * UnitParamPanel.Height + 10);
        foreach (var (row, feature) in UpgradePanels.Index())
        {
            float y = -4 - row * UnitParamPanel.Height;
            panels[feature] = UnitParamPanel.Add(table, TextAnchor.UpperCenter, 0, y, innerWidth - 6, isStriped: row % 2 == 0);
        }

        upgradeText = window.AddRect("remark", TextAnchor.UpperCenter, 0, -139, 0, 0).Object
            .AddSentence("", TextAnchor.MiddleCenter, 0, 0, innerWidth);
        buttonUpgrade = window.AddPriceButton(InGameCurrencies.Coins, 0, TextAnchor.LowerCenter, 0, 17, 172, 48);
        buttonUpgrade.Clicked = OnButtonUpgradeClicked;
    }

    void AddSlotStrip(SceneObject content)
    {
        // The right and bottom edges are off the screen.
        const float overhang = 8;
        var strip = content.AddSunkenPanel(TextAnchor.LowerLeft, 0, 0, 0, 0);
        strip.Rect.AnchorMax = Vector2.UnitX;
        strip.Rect.OffsetMin = new Vector2(StripLeft, -overhang);
        strip.Rect.OffsetMax = new Vector2(overhang, StripHeight);

        slotButtonsScroll = strip.AddHorizontalList(new Padding(2, 0, overhang, overhang));
        slotButtonsScroll.Object.Add<ScrollRectWatchDog>();
        ButtonClose = content.AddRoundButton(
            "ui/glyph-back", TextAnchor.LowerLeft, StripLeft / 2 + 1, StripHeight / 2, scale: 1.25f, iconScale: 1.3f);
    }

    void ArrangeSlots()
    {
        float x = SlotMargin;
        foreach (var button in slotButtons.Where(it => it.Object.Active))
        {
            button.Object.Rect.AnchoredPosition = new Vector2(x, 0);
            x += SlotSpacing;
        }

        slotButtonsScroll.Content.SizeDelta = new Vector2(x + SlotMargin, 0);
    }
}
