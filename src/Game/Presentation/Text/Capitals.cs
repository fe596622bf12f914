namespace Skelmoor;

/// <summary>Turns texts into capitals by the rules of the player's language.</summary>
public static class Capitals
{
    public static string ToCapitals(this string text) => text.ToCapitals(LocalizationManager.Instance.CurrentLanguage);

    internal static string ToCapitals(this string text, Language language) => language switch
    {
        // The language has two letters i, with and without a dot, and each has a capital of its own.
        Language.Turkish => text.Replace('i', 'İ').Replace('ı', 'I').ToUpperInvariant(),
        Language.German => text.Replace("ß", "SS").ToUpperInvariant(),
        _ => text.ToUpperInvariant(),
    };
}
