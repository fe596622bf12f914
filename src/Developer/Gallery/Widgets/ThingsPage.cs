/*
 * Collects the small decorations of the game's screens in one window, with made-up values.
 * AddWidgets creates the window and splits it into a row of tabs, a raised panel and a sunken
 * tray, and static helpers fill these. The positions are fixed numbers that fit the sizes chosen
 * here, so a changed panel or one more enum value can make neighbours overlap. Nothing is kept
 * after building.
 */
namespace Skelmoor.Debugging;

/// <summary>Small parts of screens: shields, tickets, slots, stars, marks, tabs.</summary>
sealed class ThingsPage : WidgetPage
{
    public static IEnumerable<NamedPage> Pages => [new("widgets:things", () => new ThingsPage())];

    protected override void AddWidgets()
    {
        var window = Sheet.AddWindow(TextAnchor.MiddleCenter, 0, -6, 560, 266);
        window.AddTitle("TICKETS AND BADGES");
        AddTabs(window);

        var panel = window.AddRaisedPanel(TextAnchor.UpperLeft, 14, -47, 532, 124);
        AddBadgesAndTags(panel);

        var tray = window.AddSunkenPanel(TextAnchor.UpperLeft, 14, -178, 532, 72);
        AddSlots(tray);
        AddBalloons(tray);
    }

    static void AddTabs(SceneObject window)
    {
        var tabs = window.AddRect("tabs", TextAnchor.UpperLeft, 24, -48, 0, 0).Object.Add<Tabs>();
        // The last name is far longer than the others but gets the same width of 72, which shows
        // how a tab copes with too long a label.
        foreach (string name in new[] { "PEOPLE", "THINGS", "SOLD OUT FOR GOOD" })
            tabs.AddTab(name, width: 72);

        // Set after the loop, when the tab with index 0 exists.
        tabs.SelectedIndex = 0;
    }

    static void AddBadgesAndTags(SceneObject panel)
    {
        // Draws each kind twice, small with a low level and large with a higher one: the third
        // kind shows 6 and 20. The steps of 26 and 40 are in about the same ratio as the scales, 1
        // to 1.55.
        var badgeKinds = Enum.GetValues<LevelBadge.BadgeKind>();
        for (int i = 0; i < badgeKinds.Length; i++)
        {
            panel.AddLevelBadge(i + 4, TextAnchor.UpperLeft, 24 + i * 26, -24, badgeKinds[i]);
            panel.AddLevelBadge(i + 18, TextAnchor.UpperLeft, 30 + i * 40, -60, badgeKinds[i], scale: 1.55f);
        }

        panel.AddPriceTag("icons/award_water", 18, TextAnchor.UpperLeft, 178, -24);
        panel.AddPriceTag("icons/award_water", 70, TextAnchor.UpperLeft, 220, -24, paletteIndex: Colors.WarningRedPaletteIndex);
        panel.AddPriceTag("icons/award_rage", 100, TextAnchor.UpperLeft, 262, -24, paletteIndex: Colors.RagePaletteIndex);

        // Two stars are filled and the third is empty. Only for i = 1 is i % 2 not 0, so the
        // middle star sits 6 units higher, at scale 1.3.
        for (int i = 0; i < 3; i++)
            panel.AddStar(i < 2, TextAnchor.UpperLeft, 250 + i * 44, -66 + i % 2 * 6, 1 + i % 2 * 0.3f);

        panel.AddNewMark(TextAnchor.UpperLeft, 310, -24);
        // One digit here and three in the next badge, to show how the badge handles both.
        panel.AddCountBadge(2, TextAnchor.UpperLeft, 332, -24);
        panel.AddCountBadge(124, TextAnchor.UpperLeft, 354, -24);
        // Has the same anchor and offset as the coin below, so the light is centred on it; move
        // both together.
        panel.AddLight(Color.FromHex("ffd98f"), TextAnchor.MiddleRight, -60, 0, scale: 1);
        panel.AddIcon("icons/award_coins", TextAnchor.MiddleRight, -60, 0, scale: 2.4f);

        for (int i = 0; i < 2; i++)
        {
            // Rows 20 high in steps of 22 leave a gap of 2 between them.
            var row = panel.AddRowStripe(TextAnchor.LowerLeft, 8, 6 + i * 22, 190, 20);
            row.AddIcon("icons/icon_health", TextAnchor.MiddleLeft, 13, 0, scale: 1.1f);
            row.AddSentence("Health", TextAnchor.MiddleLeft, 27, 0);
            // The plate below covers the last 48 units on the right, so an offset of -56 keeps the
            // number clear of it.
            row.AddBold("86", TextAnchor.MiddleRight, -56, 0, size: 15);

            var change = row.AddImprovementPlate(TextAnchor.MiddleRight, -2, 0, 46, 18);
            change.AddBold("+3", TextAnchor.MiddleCenter, 0, 0, size: 15, TextColorPalette.Better);
        }
    }

    static void AddSlots(SceneObject tray)
    {
        tray.AddBold("SLOTS", TextAnchor.UpperLeft, 12, -12, size: 12, TextColorPalette.Title);

        // Slots stand 48 apart from x 12. The two after the loop continue the same steps at 156
        // and 204, the places of index 3 and 4, so a fourth state would land on the first of them.
        var slotStates = Enum.GetValues<Slot.SlotState>();
        for (int i = 0; i < slotStates.Length; i++)
            tray.AddSlot(slotStates[i], TextAnchor.UpperLeft, 12 + i * 48, -24, scale: 1.28f);

        tray.AddSlot(Slot.SlotState.Empty, TextAnchor.UpperLeft, 156, -24, scale: 1.28f).Fill("items/item_stew", scale: 1.2f);
        tray.AddSlot(Slot.SlotState.Empty, TextAnchor.UpperLeft, 204, -24, scale: 1.28f).ShowHint("bus/Window1", scale: 0.8f);

        // Larger than the others, to hold a picture with an amount on top of it.
        var wonSlot = tray.AddSlot(Slot.SlotState.Empty, TextAnchor.UpperLeft, 264, -10, scale: 1.62f);
        wonSlot.Fill("icons/award_coins", scale: 2.1f);
        wonSlot.Object.AddBold("+186", TextAnchor.LowerCenter, 0, 4, size: 20, Colors.CoinsPaletteIndex);
    }

    static void AddBalloons(SceneObject tray)
    {
        // One button carries four balloons, each with a different corner, so they surround it.
        // Only the long text gets a width; the short ones use the default.
        var info = tray.AddRoundButton("ui/glyph-info", TextAnchor.UpperLeft, 456, -44).Object;
        info.AddBalloon("The arrow points at what the words are about.", Corners.CornerType.Bottom, width: 130);
        info.AddBalloon("Short.", Corners.CornerType.Right);
        info.AddBalloon("A gift!", Corners.CornerType.Left);
        info.AddBalloon("From below.", Corners.CornerType.Top);
    }
}
