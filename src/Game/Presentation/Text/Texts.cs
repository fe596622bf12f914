namespace Skelmoor;

/// <summary>Texts in the player's language, in the forms that screens need.</summary>
public static class Texts
{
    public static string Get(string key) => LocalizationManager.Instance.Get(key);

    public static bool Contains(string key) => LocalizationManager.Instance.Contains(key);

    public static string? GetLocalizationOrNull(string key) => Contains(key) ? Get(key) : null;

    public static string GetUpper(string key) => Get(key).ToLocalUpper();

    /// <summary>Returns a text with these values inserted. Numbers are formatted for the language.</summary>
    public static string Format(string key, params object[] values) =>
        string.Format(LocalizationManager.Instance.Culture, Get(key), values);

    /// <summary>Returns a label and its value, such as "Wins: 3", with the language's own colon.</summary>
    public static string FormatLabel(string label, object value) => Format("gui.labelled", label, value);

    /// <summary>Joins two sentences, with a space only in languages that use one.</summary>
    public static string JoinSentences(string first, string second) => Format("gui.sentences", first, second);

    /// <summary>Joins at least one name into a list, such as "Road Sign, Tin Exhaust", with the language's own comma.</summary>
    public static string JoinList(IEnumerable<string> names) => names.Aggregate((all, next) => Format("gui.listed", all, next));

    /// <summary>Returns a text with the time inserted, in its two largest units. A negative time counts as zero.</summary>
    public static string FormatDuration(string key, TimeSpan remaining)
    {
        var shownDuration = remaining > TimeSpan.Zero ? remaining : TimeSpan.Zero;
        return Format(key, TimeUtils.GetDurationText(shownDuration));
    }
}
