namespace Skelmoor.Bake;

/// <summary>A language that the game can speak.</summary>
/// <param name="Code">names its texts, here and in the table that the game reads</param>
/// <param name="Script">the fonts that have its letters</param>
sealed record TextLanguage(string Code, string Name, FontScript Script)
{
    public static readonly TextLanguage English = new("en", "English", FontScript.European);

    public static readonly TextLanguage[] All =
    [
        English,
        new("fr", "French", FontScript.European),
        new("de", "German", FontScript.European),
        new("it", "Italian", FontScript.European),
        new("br", "Portuguese", FontScript.European),
        new("ru", "Russian", FontScript.European),
        new("zhs", "Simplified Chinese", new FontScript("zhs", 5)),
        new("es", "Spanish", FontScript.European),
        new("zht", "Traditional Chinese", new FontScript("zht", 4)),
        new("ja", "Japanese", new FontScript("ja", 3)),
        new("ko", "Korean", new FontScript("ko", 4)),
        new("tr", "Turkish", FontScript.European),
    ];
}
