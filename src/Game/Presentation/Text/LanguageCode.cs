namespace Skelmoor;

/// <summary>
/// The languages by the codes used in texts and saved games. br is Brazilian Portuguese; zhs and zht are simplified and traditional
/// Chinese.
/// </summary>
public enum LanguageCode { en, fr, de, it, br, ru, zhs, es, zht, ja, ko, tr, Count }

/// <summary>The same languages by their English names, with the same values.</summary>
public enum Language
{
    None = -1,
    English, French, German, Italian, Portuguese, Russian, ChineseS, Spanish, ChineseT, Japanese, Korean, Turkish,
    Count,
}
