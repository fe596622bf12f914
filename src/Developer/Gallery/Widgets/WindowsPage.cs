namespace Skelmoor.Debugging;

/// <summary>A window with its usual contents: title, panels, rows, stars, switches, buttons.</summary>
sealed class WindowsPage : WidgetPage
{
    public static IEnumerable<NamedPage> Pages => [new("widgets:windows", () => new WindowsPage())];

    protected override void AddWidgets()
    {
        var window = Sheet.AddWindow(TextAnchor.UpperLeft, 116, -58, 408, 236);
        window.AddTitle("BUS STOPPING");
        window.AddCloseButton();
        AddMission(window.AddRaisedPanel(TextAnchor.UpperLeft, 14, -22, 230, 152));
        window.AddSwitch("SOUND", "icons/menu_sound", TextAnchor.UpperLeft, 44, -200);
        window.AddSwitch("MUSIC", "icons/menu_music", TextAnchor.UpperLeft, 162, -200).IsOn = false;
        window.AddGreenButton("CARRY ON", TextAnchor.UpperRight, -14, -22, 140, 72);
        window.AddBlueButton("ONCE MORE", TextAnchor.UpperRight, -14, -104, 140, 52).WithPrice("icons/award_fuel", 10);
        window.AddBlueButton("GET OFF", TextAnchor.UpperRight, -14, -166, 140, 52);

        var fuel = Sheet.AddAmountBar("icons/award_fuel", 74, TextAnchor.UpperLeft, 438, -12, 88, TextColorPalette.Fuel);
        fuel.Object.Parent.AddAmountBarPlus();

        var notice = Sheet.AddPaper(TextAnchor.LowerCenter, 0, 9, 336, 26);
        notice.AddSentence(
            "Notices on paper lie on the scene itself.", TextAnchor.MiddleCenter, 0, 0.5f, paletteIndex: TextColorPalette.OnPaper);
    }

    static void AddMission(SceneObject panel)
    {
        panel.AddBold("DOGS MUST BE CARRIED", TextAnchor.UpperLeft, 12, -16, size: 15);
        panel.AddSentence("Rush Hour", TextAnchor.UpperLeft, 12, -31.5f, paletteIndex: TextColorPalette.BadNote);

        (string Goal, string State, int Palette)[] stars =
        [
            ("Break the barricade", "", 0),
            ("Bring 30 % of the bus home", "now 86 %", TextColorPalette.GoodNote),
            ("Not a scratch on the bus", "too late", TextColorPalette.BadNote),
        ];

        for (int i = 0; i < stars.Length; i++)
        {
            bool isLost = i == 2;
            var row = panel.AddRowStripe(TextAnchor.UpperLeft, 6, -42 - i * 35, 218, 32);
            row.AddStar(!isLost, TextAnchor.MiddleLeft, 17, 0.5f, scale: 0.74f);
            row.AddSentence(
                stars[i].Goal, TextAnchor.MiddleLeft, 35, 0, paletteIndex: isLost ? TextColorPalette.FaintNote : TextColorPalette.Sentence);
            row.AddSentence(stars[i].State, TextAnchor.MiddleRight, -6, 0, paletteIndex: stars[i].Palette);
        }
    }
}
