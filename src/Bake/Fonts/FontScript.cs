namespace Skelmoor.Bake;

/// <summary>Letters that come in fonts of their own.</summary>
/// <param name="Name">the folder of its fonts</param>
/// <param name="Slack">units by which lines of the small font stand too far apart; the game subtracts them</param>
sealed record FontScript(string Name, int Slack)
{
    /// <summary>Latin with Turkish, and Cyrillic: always baked.</summary>
    public static readonly FontScript European = new("eu", 3);

    /// <summary>What every text may need, in any script.</summary>
    public static string Basics { get; } = Range(' ', '~') + "–—‘’“”…×";

    /// <summary>All letters of the languages that are written in Latin or Cyrillic.</summary>
    public static string EuropeanLetters { get; } = string.Concat(
        Basics.Union(Range('\u00A1', '\u017F')).Union(Range('\u0400', '\u045F')).Union("ҐґȘșȚțẞ‚„•‰‹›€№™−"));

    static string Range(char first, char last) => string.Concat(Enumerable.Range(first, last - first + 1).Select(code => (char)code));
}
