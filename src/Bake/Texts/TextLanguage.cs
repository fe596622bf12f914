namespace Skelmoor.Bake;

/// <summary>A language that the game can speak.</summary>
/// <param name="Code">names its texts, here and in the table that the game reads</param>
/// <param name="WritingSystem">the fonts that have its letters</param>
sealed record TextLanguage(string Code, string Name, WritingSystem WritingSystem)
{
    /// <summary>The language's own letters, for a regular expression. Latin ones are the default, and allowed in all languages.</summary>
    public string Alphabet { get; init; } = Latin;

    public const string Latin = @"\u0000-\u024F\u1E00-\u1EFF";
    // the repetition mark and the zero aren't in the block with all other characters
    const string Chinese = @"\u3005\u3007\p{IsCJKUnifiedIdeographs}";
    const string Kana = @"\p{IsHiragana}\p{IsKatakana}";

    public static readonly TextLanguage English = new("en", "English", WritingSystem.European);

    public static readonly TextLanguage[] All =
    [
        English,
        new("fr", "French", WritingSystem.European),
        new("de", "German", WritingSystem.European),
        new("it", "Italian", WritingSystem.European),
        new("br", "Portuguese", WritingSystem.European),
        new("ru", "Russian", WritingSystem.European) { Alphabet = @"\p{IsCyrillic}" },
        new("zhs", "Simplified Chinese", new WritingSystem("zhs", LineGap: 5, CharacterSet.SimplifiedChinese)) { Alphabet = Chinese },
        new("es", "Spanish", WritingSystem.European),
        new("zht", "Traditional Chinese", new WritingSystem("zht", LineGap: 4, CharacterSet.TraditionalChinese)) { Alphabet = Chinese },
        new("ja", "Japanese", new WritingSystem("ja", LineGap: 3, CharacterSet.Japanese)) { Alphabet = Chinese + Kana },
        new("ko", "Korean", new WritingSystem("ko", LineGap: 4, CharacterSet.Korean)) { Alphabet = @"\p{IsHangulSyllables}" },
        new("tr", "Turkish", WritingSystem.European),
    ];
}
