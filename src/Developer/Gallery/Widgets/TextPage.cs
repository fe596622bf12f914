/*
 * Shows the fonts, the text colours and the text anchors on one sheet. Build creates two windows,
 * fills them through AddSizes and AddColors, and ends with AddAnchors, which draws on the sheet
 * kept in the canvas field. Sample words are constants, apart from the language names and the
 * palette entries, which come from the game's own managers.
 */
using Skelmoor.KORV;

namespace Skelmoor.Debugging;

/// <summary>All fonts in their usual sizes, and all ways to fit a text into its area.</summary>
sealed class TextPage : GalleryPage
{
    const string Tip = "Three stars want a bus without a scratch. The shutters may be scratched.";

    SceneObject canvas = null!;

    public static IEnumerable<NamedPage> Pages => [new("text", () => new TextPage())];

    public override double ScreenshotDelaySeconds => 0;

    public override void Build()
    {
        // Holds the sheet inside the canvas, not the canvas itself. AddAnchors reads this field,
        // so it has to be set first.
        canvas = AddCanvas().AddSheet();
        AddSizes(canvas.AddImage("ui/window", TextAnchor.UpperLeft, 8, -8, 340, 212).Object);
        AddColors(canvas.AddImage("ui/window", TextAnchor.UpperRight, -8, -8, 270, 212).Object);
        AddAnchors();
    }

    static void AddSizes(SceneObject window)
    {
        // The top of the next line, shared with AddLine, which lowers it after each text.
        float y = -12;

        // Each line takes 1.4 times its font size: the first goes from -12 to -54, the second to
        // -82. The eight lines end at about -173, just above the row of scripts, whose top is at
        // -184. Another line would run into it.
        TextV2 AddLine(BMFont.FontFamily family, float size, string words, int palette)
        {
            var text = window.AddText(words, TextAnchor.UpperLeft, 16, y, 310, size * 1.4f, family, size, palette);
            y -= size * 1.4f;
            return text;
        }

        AddLine(BMFont.FontFamily.Impact30, 30, "VICTORY 1 250", TextColorPalette.OnGreen);
        AddLine(BMFont.FontFamily.Impact30, 20, "LAST BUS HOME", TextColorPalette.Title);
        AddLine(BMFont.FontFamily.Impact15, 15, "12 450  86  24  9  +3  14 s", Colors.SolidWhitePaletteIndex);
        AddLine(BMFont.FontFamily.Impact15, 12, "UPGRADE TO LEVEL 7", TextColorPalette.Heading);
        AddLine(BMFont.FontFamily.Arial10, 10, "Hits up to three at once. Health Ranged Fortune Speed", TextColorPalette.Sentence);
        AddLine(BMFont.FontFamily.Arial10, 10, "Çok şık bir otobüs. Ёжик едет домой. Größe, façade, señor.", TextColorPalette.Note);
        AddLine(BMFont.FontFamily.PSK8, 8, "FINAL WAVE 00:32   NEW   LV 7   0123456789", Colors.SolidWhitePaletteIndex);

        var richText = AddLine(
            BMFont.FontFamily.Arial10, 10, "Costs <c=ffcb45>100 coins</c> or <c=7fe0ff>3 water</c>.", Colors.SolidWhitePaletteIndex);
        // Set on this line alone, so its colour tags are read as markup and not shown as text.
        richText.RichText = true;

        foreach (var (script, name) in new[]
        {
            (FontsController.FontsLibraryType.Zhs, LanguageCode.zhs), (FontsController.FontsLibraryType.Zht, LanguageCode.zht),
            (FontsController.FontsLibraryType.Ja, LanguageCode.ja), (FontsController.FontsLibraryType.Ko, LanguageCode.ko),
        })
        {
            string words = LocalizationManager.Instance.GetLanguageText(name)!;
            // The distance from Zhs in the enum sets the column: Zhs is at 16, and a value one
            // higher is at 86.
            float x = 16 + 70 * (script - FontsController.FontsLibraryType.Zhs);
            var text = window.AddText(words, TextAnchor.LowerLeft, x, 14, 70, 14, BMFont.FontFamily.Arial10, size: 10);
            // otherwise it would get the font of the player's language
            text.DenyFontReplacing = true;
            // Keeps the font the text already has if the script's library has no Arial10.
            text.Font = FontsController.Instance.GetLibrary(script).Arial10 ?? text.Font;
        }
    }

    static void AddColors(SceneObject window)
    {
        var column = window.AddStretched("colours", new Padding(14)).Object;
        // The padding leaves 242 by 184 units: room for two columns of 120, and for 15 rows at 12
        // units each.
        column.Add(new GridLayout { CellSize = new(120, 11), Spacing = new(0, 1) });

        foreach (var pair in TextColorPalette.Instance.TextColorsPair)
        {
            // The entry's index is both printed and used as the text's palette, so each name
            // appears in its own colour.
            var text = column.AddText($"{pair.Index} {pair.Name}", default, 0, 0, 0, 0, BMFont.FontFamily.Arial10, size: 10, pair.Index);
            // Cuts long names with dots, so they don't run into the next column.
            text.HorizontalOverflow = HorizontalWrapModeV2.TruncateAndAddDots;
        }
    }

    void AddAnchors()
    {
        var panel = canvas.AddImage("ui/panel-inset", TextAnchor.LowerCenter, 0, 6, 624, 132).Object;
        // Moves the left texts 10 units to the right and the right ones 10 to the left; the middle
        // ones stay. Three areas 40 high take 120 of the panel's 132, so the rows don't overlap.
        foreach (var anchor in Enum.GetValues<TextAnchor>())
            panel.AddText(Tip, anchor, (anchor.ToPivot().X - 0.5f) * -20, 0, 140, 40, BMFont.FontFamily.Arial10, size: 10);
    }
}
