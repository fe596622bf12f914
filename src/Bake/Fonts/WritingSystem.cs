namespace Skelmoor.Bake;

/// <summary>A writing system with its own fonts, such as the European one or that of Japanese.</summary>
/// <param name="Name">the folder of its fonts</param>
/// <param name="LineGap">extra units between lines of the small font, to make up for the game, which draws them closer by as much</param>
/// <param name="NameCharacters">characters that players may type as their name, even if no text uses them</param>
sealed record WritingSystem(string Name, int LineGap, string NameCharacters = "")
{
    /// <summary>
    /// Latin with Turkish, and Cyrillic: always baked. Greek, Vietnamese, Azerbaijani and Kazakh players have only their names in their
    /// own letters.
    /// </summary>
    public static readonly WritingSystem European =
        new("eu", LineGap: 3, Range('\u0384', '\u03CE') + "ƏəƠơƯư" + Range('\u0490', '\u04FF') + Range('\u1E80', '\u1EF9'));

    /// <summary>Characters that any text may need, in every language. Prices have the currency of the player's country.</summary>
    public static string CommonCharacters { get; } = Range(' ', '~') + "–—‘’“”…×" + "£¥￥€₦₩₫₱₸₹₺₽";

    /// <summary>All letters of the languages that are written in Latin or Cyrillic.</summary>
    public static string EuropeanCharacters { get; } = string.Concat(
        CommonCharacters.Union(Range('\u00A1', '\u017F')).Union(Range('\u0400', '\u045F')).Union("ҐґȘșȚțẞ‚„•‰‹›№™−"));

    static string Range(char first, char last) =>
        string.Concat(Enumerable.Range(first, last - first + 1).Select(code => (char)code));
}
