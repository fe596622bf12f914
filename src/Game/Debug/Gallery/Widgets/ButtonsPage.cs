/*
 * Shows the buttons as a grid in one window, with a column for each of four states and a row for
 * each kind, and puts other shapes in a strip to the right. Fill makes the grid and passes every
 * button of it to Show, which sets the state of its column. Hold gives the look of a press without
 * any pointer, for the grid and for the strip.
 */
namespace Skelmoor.Debugging;

/// <summary>All buttons, at rest, held down, worth pressing, and locked.</summary>
sealed class ButtonsPage : WidgetPage
{
    /// <summary>
    /// The step from row to row. Blue and red start from -30 and -22 instead of -34 because the
    /// buttons above them are lower than 48: yellow ends at -138 - 44 = -182 and blue starts at -30
    /// - 156 = -186, so the gap stays 4.
    /// </summary>
    const float Row = 52;

    protected override void Fill()
    {
        var window = Sheet.AddWindow(TextAnchor.MiddleCenter, 0, -6, 612, 324);
        window.AddTitle("BUTTONS");
        string[] states = ["AT REST", "HELD", "SHINING", "LOCKED"];
        for (int i = 0; i < states.Length; i++)
        {
            window.AddBold(states[i], 10, TextAnchor.UpperLeft, 22 + i * 108, -24, TextColorPalette.Title);
            Show(i, window.AddGreenButton("OK", TextAnchor.UpperLeft, 18 + i * 108, -34, 100, 48));
            Show(i, window.AddGreenButton("1 250", TextAnchor.UpperLeft, 18 + i * 108, -34 - Row, 100, 48, 20).WithIcon("icons/award_coins", 1.5f));
            Show(i, window.AddYellowButton("BONUS", TextAnchor.UpperLeft, 18 + i * 108, -34 - 2 * Row, 100, 44).WithIcon("icons/menu_gift"));
            Show(i, window.AddBlueButton("GET OFF", TextAnchor.UpperLeft, 18 + i * 108, -30 - 3 * Row, 100, 40));
            Show(i, window.AddRedButton("DELETE", TextAnchor.UpperLeft, 18 + i * 108, -22 - 4 * Row, 100, 40));
        }
        AddShapes(window);
    }

    /// <summary>
    /// The number is the index of the caption in Fill, so the two must keep the same order. State 0
    /// changes nothing but IsGray, which is set to false for all but the last.
    /// </summary>
    static void Show(int state, GreenButton button)
    {
        if (state == 1)
            Hold(button);
        if (state == 2)
            button.RequireGlow = true;
        button.IsGray = state == 3;
    }

    /// <summary>
    /// Needs a button whose Image is already there.
    /// </summary>
    static void Hold(GreenButton button)
    {
        button.Image!.Sprite = button.Sprites.Pressed;
        button.MoveContentDown();
        button.DenyContentUp = true;
    }

    /// <summary>
    /// The last state column ends at 18 + 3 * 108 + 100 = 442, which leaves the room from there on
    /// to these two columns.
    /// </summary>
    static void AddShapes(SceneObject window)
    {
        const float left = 474, right = 530;
        window.AddRoundButton("ui/glyph-pause", TextAnchor.UpperLeft, left, -46, 1, 1.05f);
        Hold(window.AddRoundButton("ui/glyph-pause", TextAnchor.UpperLeft, right, -46, 1, 1.05f));
        window.AddPreviousButton(TextAnchor.UpperLeft, left, -98);
        window.AddNextButton(TextAnchor.UpperLeft, right, -98);
        var team = window.AddSquareButton("TEAM", "icons/menu_team", TextAnchor.UpperLeft, left - 24, -128);
        team.Object.AddNewMark(TextAnchor.UpperRight, -6, -3);
        Hold(window.AddSquareButton("GARAGE", "icons/menu_garage", TextAnchor.UpperLeft, right - 24, -128));
        // Moved left by about half its width of 42, so that its middle comes close to the column's
        // x.
        var parcel = window.AddBlueButton("", TextAnchor.UpperLeft, left - 22, -186, 42, 32).WithIcon("icons/unit_type_item", 1.15f);
        parcel.Object.AddCount(24, TextAnchor.UpperRight, -2, -2);
        window.AddBlueButton("", TextAnchor.UpperLeft, right - 22, -186, 42, 32).WithIcon("ui/glyph-info");
        window.AddSwitch("SOUND", "icons/menu_sound", TextAnchor.UpperLeft, left, -244);
        window.AddSwitch("MUSIC", "icons/menu_music", TextAnchor.UpperLeft, left, -286).IsOn = false;
        window.AddCloseButton();
    }
}
