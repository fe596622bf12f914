using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Skelmoor.Bake;

/// <summary>
/// The texts of all languages. Missing ones are filled in from English. An English text may be an alias: "$" and another key.
/// </summary>
sealed class TextTable
{
    public const string File = "texts/localization.json";
    public const char AliasPrefix = '$';

    /// <summary>The key of the culture that formats numbers and dates.</summary>
    public const string CultureKey = "LanguageCultureName";

    const string NameKey = "language.name";

    readonly TextSource english;
    readonly Dictionary<TextLanguage, TextSource> all = [];

    public TextTable(Sources sources)
    {
        english = new TextSource(sources, TextLanguage.English);
        var known = english.Entries.ToLookup(entry => entry.Key);
        foreach (var entry in english.Entries.Where(entry => entry.IsAlias))
            CheckAlias(entry, known);

        foreach (var language in TextLanguage.All)
            all[language] = language == TextLanguage.English ? english : new TextSource(sources, language);
    }

    public TextSource this[TextLanguage language] => all[language];

    /// <summary>Returns the English text of a key, after following aliases; null if there is none.</summary>
    public TextSource.Entry? FindEnglish(string key)
    {
        var entry = english.Entries.Find(entry => entry.Key == key);
        // the number of steps is limited, because aliases may refer to each other in a circle
        for (int steps = 0; entry is { IsAlias: true } && steps <= english.Entries.Count; steps++)
            entry = english.Entries.Find(it => it.Key == entry.AliasedKey);

        return entry is { IsAlias: true } ? null : entry;
    }

    void CheckAlias(TextSource.Entry entry, ILookup<string, TextSource.Entry> known)
    {
        string key = entry.Key;
        for (int steps = 0; steps <= english.Entries.Count; steps++)
        {
            if (known[key].FirstOrDefault() is not { } target)
            {
                english.Report(entry, $"{entry.Key} refers to the unknown key {key}");
                return;
            }

            if (!target.IsAlias)
                return;

            key = target.AliasedKey;
        }

        english.Report(entry, $"{entry.Key} refers to itself");
    }

    IEnumerable<TextSource> GetSources(WritingSystem writingSystem) =>
        all.Where(it => it.Key.WritingSystem == writingSystem).Select(it => it.Value);

    /// <summary>Returns the characters of all texts, and the letters of dates, which the game writes by the language's rules.</summary>
    public IEnumerable<char> GetCharacters(WritingSystem writingSystem)
    {
        var entries = GetSources(writingSystem).SelectMany(source => source.Entries).ToArray();
        var cultures = entries.Where(entry => entry.Key == CultureKey && Translations.IsValidCulture(entry.Text));
        var dateLetters = cultures.SelectMany(entry => GetDateLetters(entry.Text));
        return entries.SelectMany(entry => entry.Text).Where(letter => letter >= ' ').Union(dateLetters);
    }

    static IEnumerable<char> GetDateLetters(string culture)
    {
        var format = CultureInfo.GetCultureInfo(culture).DateTimeFormat;
        return (format.FullDateTimePattern + format.AMDesignator + format.PMDesignator).Where(char.IsLetter);
    }

    public void ReportMissing(WritingSystem writingSystem, char letter)
    {
        foreach (var source in GetSources(writingSystem))
        {
            foreach (var entry in source.Entries.Where(entry => entry.Text.Contains(letter)))
                source.Report(entry, $"{entry.Key}: no font has the letter \"{letter}\"");
        }
    }

    /// <summary>Returns the table that the game reads.</summary>
    /// <param name="unsupported">languages that get the English texts, because their letters can't be shown</param>
    public byte[] ToJson(IReadOnlyCollection<TextLanguage> unsupported)
    {
        var texts = all.ToDictionary(it => it.Key, it => GetTexts(it.Value));
        var file = new MemoryStream();
        using (var json = new Utf8JsonWriter(file, new JsonWriterOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            json.WriteStartObject();

            foreach (var entry in english.Entries)
            {
                json.WriteStartObject(entry.Key);
                foreach (var language in TextLanguage.All)
                    json.WriteString(language.Code, GetText(language, entry));

                json.WriteEndObject();
            }

            json.WriteEndObject();
        }

        return file.ToArray();

        static Dictionary<string, string> GetTexts(TextSource source) =>
            source.Entries.ToDictionary(entry => entry.Key, entry => entry.Text);

        string GetText(TextLanguage language, TextSource.Entry entry)
        {
            if (!unsupported.Contains(language))
                return texts[language].GetValueOrDefault(entry.Key, entry.Text);

            return entry.Key == NameKey ? language.Name : entry.Text;
        }
    }
}
