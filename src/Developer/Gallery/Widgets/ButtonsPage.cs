/*
 * Draws a window with a grid of buttons: one column per state, one row per kind. AddWidgets
 * creates each button and passes it to Show, which forces the look of that state without any
 * input. ShowPressed does the same for the held look and also serves AddSmallButtons, which fills
 * the strip to the right of the grid. Below the grid are two wide buttons with prices.
 */
namespace Skelmoor.Debugging;

/// <summary>All buttons: idle, pressed, highlighted and locked.</summary>
sealed class ButtonsPage : WidgetPage
{
    /// <summary>
    /// Must exceed the button height of 42, or rows overlap; 45 leaves a gap of 3.
    /// </summary>
    const float RowHeight = 45;

    public static IEnumerable<NamedPage> Pages => [new("widgets:buttons", () => new ButtonsPage())];

    protected override void AddWidgets()
    {
        var window = Sheet.AddWindow(TextAnchor.MiddleCenter, 0, -6, 612, 324);
        window.AddTitle("BUTTONS");
        window.AddCloseButton();

        // The index of a name here is the state number that Show expects, so the order of the
        // names matters.
        string[] states = ["AT REST", "HELD", "SHINING", "LOCKED"];
        for (int i = 0; i < states.Length; i++)
        {
            const TextAnchor corner = TextAnchor.UpperLeft;
            const float width = 100, height = 42, top = -34;
            // Columns start at 18, 126, 234 and 342; with a width of 100 the last one ends at 442,
            // left of the small buttons.
            float x = 18 + i * 108;
            window.AddBold(states[i], corner, x + 4, -24, size: 10, TextColorPalette.Title);
            Show(i, window.AddGreenButton("OK", corner, x, top, width, height));
            var price = window.AddGreenButton("1 250", corner, x, top - RowHeight, width, height, size: 20);
            Show(i, price.WithIcon("icons/award_coins", scale: 1.5f));
            Show(i, window.AddYellowButton("BONUS", corner, x, top - 2 * RowHeight, width, height).WithIcon("icons/menu_gift"));
            Show(i, window.AddBlueButton("GET OFF", corner, x, top - 3 * RowHeight, width, height));
            Show(i, window.AddRedButton("DELETE", corner, x, top - 4 * RowHeight, width, height));
        }

        window.AddGreenButton("ONCE MORE", TextAnchor.LowerLeft, 18, 14, 208, 46).WithPrice("icons/award_fuel", 10);
        // The largest int has ten digits, which tests the longest amount against a width of 208.
        window.AddPriceButton(InGameCurrencies.Coins, int.MaxValue, TextAnchor.LowerLeft, 234, 14, 208, 46);
        AddSmallButtons(window);
    }

    /// <param name="state">0 idle, 1 pressed, 2 highlighted, 3 locked</param>
    static void Show(int state, GreenButton button)
    {
        // State 0 matches neither condition and only has its grey switched off below, so the
        // button keeps its normal look.
        if (state == 1)
            ShowPressed(button);
        if (state == 2)
            button.RequireGlow = true;

        button.IsGray = state == 3;
    }

    /// <summary>
    /// Sets by hand what a held button looks like: the pressed sprite and lowered content.
    /// DenyContentUp is set last, to keep the content in the lowered position. The button must have
    /// an Image.
    /// </summary>
    static void ShowPressed(GreenButton button)
    {
        button.Image!.Sprite = button.Sprites.Pressed;
        button.MoveContentDown();
        button.DenyContentUp = true;
    }

    static void AddSmallButtons(SceneObject window)
    {
        // Two columns for the small buttons. The square and blue ones subtract 24 or 22, because
        // their x is given for a wider shape than that of the round ones.
        const float left = 474, right = 530;
        window.AddRoundButton("ui/glyph-pause", TextAnchor.UpperLeft, left, -46, scale: 1, iconScale: 1.05f);
        ShowPressed(window.AddRoundButton("ui/glyph-pause", TextAnchor.UpperLeft, right, -46, scale: 1, iconScale: 1.05f));
        window.AddPreviousButton(TextAnchor.UpperLeft, left, -98);
        window.AddNextButton(TextAnchor.UpperLeft, right, -98);

        var team = window.AddSquareButton("TEAM", "icons/menu_team", TextAnchor.UpperLeft, left - 24, -128);
        team.Object.AddNewMark(TextAnchor.UpperRight, -6, -3);
        ShowPressed(window.AddSquareButton("GARAGE", "icons/menu_garage", TextAnchor.UpperLeft, right - 24, -128));

        // The label is empty, so the icon and the count badge are the button's whole content.
        var itemButton =
            window.AddBlueButton("", TextAnchor.UpperLeft, left - 22, -186, 42, 32).WithIcon("icons/unit_type_item", scale: 1.15f);
        itemButton.Object.AddCountBadge(24, TextAnchor.UpperRight, -2, -2);
        window.AddBlueButton("", TextAnchor.UpperLeft, right - 22, -186, 42, 32).WithIcon("ui/glyph-info");
        window.AddSwitch("SOUND", "icons/menu_sound", TextAnchor.UpperLeft, left, -244);
        // Switched off explicitly, while the switch above keeps the state that AddSwitch gives it.
        window.AddSwitch("MUSIC", "icons/menu_music", TextAnchor.UpperLeft, left, -286).IsOn = false;
    }
}
