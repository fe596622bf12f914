namespace Skelmoor.Bake;

/// <summary>A language that the game can speak.</summary>
/// <param name="Code">names its texts, here and in the table that the game reads</param>
/// <param name="Script">the fonts that have its letters</param>
sealed record TextLanguage(string Code, string Name, FontScript Script)
{
    /// <summary>The language's own letters, for a regular expression. All languages may also use Latin ones.</summary>
    public string Alphabet { get; init; } = Latin;

    public const string Latin = @"\u0000-\u024F\u1E00-\u1EFF";
    // the repetition mark and the zero aren't in the block with all other characters
    const string Chinese = @"\u3005\u3007\p{IsCJKUnifiedIdeographs}";

    public static readonly TextLanguage English = new("en", "English", FontScript.European);

    public static readonly TextLanguage[] All =
    [
        English,
        new("fr", "French", FontScript.European),
        new("de", "German", FontScript.European),
        new("it", "Italian", FontScript.European),
        new("br", "Portuguese", FontScript.European),
        new("ru", "Russian", FontScript.European) { Alphabet = @"\p{IsCyrillic}" },
        new("zhs", "Simplified Chinese", new FontScript("zhs", LineGap: 5)) { Alphabet = Chinese },
        new("es", "Spanish", FontScript.European),
        new("zht", "Traditional Chinese", new FontScript("zht", LineGap: 4)) { Alphabet = Chinese },
        new("ja", "Japanese", new FontScript("ja", LineGap: 3)) { Alphabet = Chinese + @"\p{IsHiragana}\p{IsKatakana}" },
        new("ko", "Korean", new FontScript("ko", LineGap: 4)) { Alphabet = @"\p{IsHangulSyllables}" },
        new("tr", "Turkish", FontScript.European),
    ];
}
