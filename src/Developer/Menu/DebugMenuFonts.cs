using Skelmoor.Fonts;

namespace Skelmoor.Debugging;

/// <summary>Shows a letter of a font next to all others, to find pairs with too little or too much space.</summary>
sealed class DebugMenuFonts : DebugPanel
{
    static readonly (string Name, string Letters)[] alphabets =
    [
        ("English", "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ"),
        ("Russian", "абвгдеёжзийклмнопрстуфхцчшщъыьэюяАБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯ"),
        ("Turkish", "ABCÇDEFGĞHIİJKLMNOÖPRSŞTUÜVYZabcçdefgğhıijklmnoöprsştuüvyz"),
        ("Digits", "0123456789"),
    ];

    static readonly HashSet<string> shownAlphabets = ["English"];
    static BMFont.FontFamily family = BMFont.FontFamily.Impact15;

    static char TestedCharacter => string.IsNullOrEmpty(Switches.DebugMenuFontsChar) ? 'Ж' : Switches.DebugMenuFontsChar[^1];

    static BMFont Font => FontsController.Instance.DefaultLibrary.GetFont(family)!;

    protected override void AddEntries()
    {
        Rows.Text(() => "Letter");
        Rows.InputField(() => $"{TestedCharacter}", typed =>
        {
            if (typed != "")
                Switches.DebugMenuFontsChar = typed[^1..];

            Refresh();
        });

        Rows.Button($"{family}", () =>
        {
            family = (BMFont.FontFamily)(((int)family + 1) % (int)BMFont.FontFamily.Count);
            Refresh();
        });

        Rows.Text(() => "Code: " + Font.GetFontChar(TestedCharacter)?.ID);

        foreach (var (name, _) in alphabets)
        {
            Rows.Toggle(name, () => shownAlphabets.Contains(name), isOn =>
            {
                if (isOn)
                    shownAlphabets.Add(name);
                else
                    shownAlphabets.Remove(name);

                Refresh();
            });
        }

        var others = alphabets.Where(it => shownAlphabets.Contains(it.Name)).SelectMany(it => it.Letters);
        if (Font.GetFontChar(TestedCharacter) is { } glyph)
            Rows.Lines(string.Join('\n', GetMetrics(Font, TestedCharacter, glyph, others)), Font);
    }

    /// <summary>Returns a line with the metrics of the tested letter, and one for its pair with each other letter.</summary>
    internal static IEnumerable<string> GetMetrics(BMFont font, char testedCharacter, FontChar glyph, IEnumerable<char> others) =>
        others.Select(other => GetLine(font, testedCharacter, glyph, other)).Prepend(GetCharInfo(glyph, testedCharacter));

    /// <summary>Returns a letter's size, position and width, without the margin in the font's texture.</summary>
    static string GetCharInfo(FontChar glyph, char letter) =>
        $"{glyph.Width - 2}x{glyph.Height - 2} {glyph.XOffset + 1}x{glyph.YOffset - 1} {glyph.XAdvance}   {letter}   {glyph.ID}";

    static string GetLine(BMFont font, char testedCharacter, FontChar glyph, char other)
    {
        string pairs = string.Concat(Enumerable.Repeat($"{testedCharacter}{other}", 4));
        if (font.GetFontChar(other) is not { } otherGlyph)
            return pairs;

        int kerningBefore = font.FontFile!.GetKerning(glyph, otherGlyph);
        int kerningAfter = font.FontFile.GetKerning(otherGlyph, glyph);
        return $"{pairs}   {GetCharInfo(otherGlyph, other)}   {kerningBefore}x{kerningAfter}";
    }
}
