namespace Skelmoor;

/// <summary>Converts texts to capitals by the rules of the player's language.</summary>
public static class Capitals
{
    public static string ToLocalUpper(this string text) => text.ToLocalUpper(LocalizationManager.Instance.CurrentLanguage);

    internal static string ToLocalUpper(this string text, Language language) => language switch
    {
        // Turkish has a dotted and a dotless i, each with its own capital.
        Language.Turkish => text.Replace('i', 'İ').Replace('ı', 'I').ToUpperInvariant(),
        Language.German => text.Replace("ß", "SS").ToUpperInvariant(),
        _ => text.ToUpperInvariant(),
    };
}
