namespace Skelmoor;

/// <summary>The languages by the codes that texts and saved games use.</summary>
public enum LanguageCode { en, fr, de, it, br, ru, zhs, es, zht, ja, ko, tr, Count }

/// <summary>The same languages by their English names; the numbers agree.</summary>
public enum Language
{
    None = -1,
    English, French, German, Italian, Portuguese, Russian, ChineseS, Spanish, ChineseT, Japanese, Korean, Turkish,
    Count,
}
