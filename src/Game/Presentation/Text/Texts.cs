namespace Skelmoor;

/// <summary>The texts of the player's language, in the forms that screens need.</summary>
public static class Texts
{
    public static string Get(string key) => LocalizationManager.Instance.Get(key);

    public static bool Contains(string key) => LocalizationManager.Instance.Contains(key);

    public static string Capitals(string key) => Get(key).ToCapitals();

    /// <summary>Numbers stand there as the language writes them.</summary>
    public static string Fill(string key, params object[] values) => string.Format(LocalizationManager.Instance.Culture, Get(key), values);

    /// <summary>"Wins: 3", with the colon as the language writes it.</summary>
    public static string Labelled(string label, object value) => Fill("gui.labelled", label, value);

    /// <summary>One after the other: an ideographic full stop brings its own gap.</summary>
    public static string Sentences(string first, string second) => Fill("gui.sentences", first, second);

    /// <summary>"Road Sign, Tin Exhaust", with the comma as the language writes it.</summary>
    public static string Listed(IEnumerable<string> names) => names.Aggregate(static (all, next) => Fill("gui.listed", all, next));

    /// <summary>The text's gap takes the two largest units of the time. What is over counts as zero.</summary>
    public static string WithTime(string key, TimeSpan left) =>
        Fill(key, TimeUtils.GetDurationText(left > TimeSpan.Zero ? left : TimeSpan.Zero, 2));
}
