using System.Globalization;
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// Compares translations with the English texts. These faults don't fail a bake, because the game shows English for a missing text.
/// </summary>
public sealed partial class Translations(Sources sources)
{
    /// <summary>Separates the parts of a text that the game shows in different places.</summary>
    const string Separator = "###";

    /// <summary>The most missing texts that are listed. With more, the language is still being written, so they are only counted.</summary>
    const int MaxListed = 40;

    readonly TextTable texts = new(sources);
    readonly Originals originals = new(sources);

    public static IEnumerable<string> LanguageCodes => TextLanguage.All.Select(language => language.Code);

    /// <summary>Reports missing, superfluous, outdated and faulty texts of a language.</summary>
    public void Check(string code)
    {
        var language = GetLanguage(code);
        var own = texts[language];
        if (language == TextLanguage.English)
            CheckEnglish(own);
        else
            Compare(language, texts[TextLanguage.English], own);

        foreach (var entry in own.Entries.Where(it => it.Key == TextTable.CultureKey && !IsValidCulture(it.Text)))
            own.Report(entry, $"{entry.Key}: unknown culture \"{entry.Text}\"");

        var missing = FontFolder.FindMissingLetters(texts, language.WritingSystem);
        CheckWriting(language, missing);

        foreach (var entry in own.Entries)
        {
            foreach (char letter in missing.Where(entry.Text.Contains))
                own.Report(entry, $"{entry.Key}: no font has the letter \"{letter}\"");
        }
    }

    /// <summary>Reports unwritten texts, and texts with letters of another language.</summary>
    /// <param name="missing">letters that no font has; texts with them are skipped here</param>
    void CheckWriting(TextLanguage language, IEnumerable<char> missing)
    {
        // any letter except the language's own and Latin ones
        var foreignLetter = new Regex($@"[\p{{L}}-[{language.Alphabet}{TextLanguage.Latin}]]");
        var ownLetter = new Regex($"[{language.Alphabet}]");
        foreach (var entry in texts[language].Entries.Where(it => !it.IsAlias && it.Key != TextTable.CultureKey))
        {
            string words = Placeholder().Replace(entry.Text, "");
            words = Color().Replace(words, "").Replace("</c>", "");
            if (missing.Any(words.Contains))
                continue;

            if (HasTodoMark(words))
                texts[language].Report(entry, $"{entry.Key}: this text is unfinished");
            else if (foreignLetter.Match(words) is { Success: true } letter)
                texts[language].Report(entry, $"{entry.Key}: \"{letter}\" is not a letter of {language.Name}");
            else if (LatinWord().IsMatch(words) && !ownLetter.IsMatch(words))
                texts[language].Report(entry, $"{entry.Key}: this text is not in {language.Name}");
        }
    }

    /// <summary>Whether a text contains a marker such as TODO.</summary>
    public static bool HasTodoMark(string text) => TodoMark().IsMatch(text);

    /// <summary>Reports names that are used twice for the same kind of thing, in any language.</summary>
    /// <param name="keys">keys of names; the part before the last dot is the kind</param>
    public void CheckDuplicates(IReadOnlySet<string> keys)
    {
        foreach (var source in TextLanguage.All.Select(it => texts[it]))
        {
            var names = source.Entries.Where(entry => keys.Contains(entry.Key) && entry is { IsAlias: false, Text: not "" });
            foreach (var same in names.GroupBy(it => (Kind: it.Key[..it.Key.LastIndexOf('.')], Name: it.Text.ToUpperInvariant())))
            {
                foreach (var duplicate in same.Skip(1))
                    source.Report(duplicate, $"{duplicate.Key}: duplicate name \"{duplicate.Text}\", also used by {same.First().Key}");
            }
        }
    }

    public string? FindEnglish(string key) => texts.FindEnglish(key)?.Text;

    /// <summary>Returns a language's own text; null if it is missing.</summary>
    public string? Find(string code, string key) => texts[GetLanguage(code)].Entries.Find(entry => entry.Key == key)?.Text;

    public IEnumerable<string> EnglishKeys => texts[TextLanguage.English].Entries.Select(it => it.Key);

    /// <summary>Reports a missing English text in the file with the most similar key.</summary>
    public void ReportMissing(string key, string reason)
    {
        var mostSimilar = texts[TextLanguage.English].Entries.MaxBy(entry => CountCommonLetters(entry.Key, key));
        sources.Faults.Add(mostSimilar?.File ?? $"texts/{TextLanguage.English.Code}", reason);
    }

    /// <summary>Returns how many letters at their start are the same in both keys.</summary>
    static int CountCommonLetters(string key, string other) => key.Zip(other).TakeWhile(it => it.First == it.Second).Count();

    /// <summary>Reports a fault that was found by running the game.</summary>
    /// <param name="key">null if the source of the words is unknown</param>
    public void Report(string code, string? key, string reason)
    {
        var own = texts[GetLanguage(code)];
        if (own.Entries.Find(entry => entry.Key == key) is { } entry)
            own.Report(entry, $"{key}: {reason}");
        else
            sources.Faults.Add($"texts/{code}", reason);
    }

    static TextLanguage GetLanguage(string code) => TextLanguage.All.Single(it => it.Code == code);

    void CheckEnglish(TextSource english)
    {
        foreach (var entry in english.Entries.Where(it => it.Text == ""))
            english.Report(entry, $"{entry.Key}: the text is empty");

        ReportOutliers(english);
        ReportMissingInEnglish();
    }

    /// <summary>Reports English texts whose placeholders, colours or parts differ from those of every translation.</summary>
    void ReportOutliers(TextSource english)
    {
        var others = TextLanguage.All.Where(it => it != TextLanguage.English)
            .Select(it => texts[it].Entries.ToLookup(entry => entry.Key)).ToArray();
        foreach (var entry in english.Entries.Where(it => !it.IsAlias))
        {
            var translations = others.Select(language => language[entry.Key].FirstOrDefault()).OfType<TextSource.Entry>().ToArray();
            bool areEnough = translations.Length > others.Length / 2;
            if (areEnough && Array.TrueForAll(translations, other => FindDifference(entry.Text, other.Text) != null))
                english.Report(entry, $"{entry.Key}: the placeholders, colours or parts differ from all translations");
        }
    }

    void ReportMissingInEnglish()
    {
        var known = EnglishKeys.ToHashSet();
        var unknown = TextLanguage.All.SelectMany(language => texts[language].Entries).Where(entry => !known.Contains(entry.Key));
        foreach (var same in unknown.GroupBy(it => (File: Path.GetFileName(it.File), it.Key)))
        {
            var (file, key) = same.Key;
            int count = same.Count();
            if (count > TextLanguage.All.Length / 2)
                sources.Faults.Add($"texts/{TextLanguage.English.Code}/{file}", $"{key} is missing, and {count} other languages have it");
        }
    }

    internal static bool IsValidCulture(string name)
    {
        try
        {
            return CultureInfo.GetCultureInfo(name, predefinedOnly: true).Name == name;
        }
        catch (CultureNotFoundException)
        {
            return false;
        }
    }

    void Compare(TextLanguage language, TextSource english, TextSource own)
    {
        var englishByKey = english.Entries.GroupBy(entry => entry.Key).ToDictionary(same => same.Key, same => same.First());
        foreach (var entry in own.Entries)
        {
            if (!englishByKey.TryGetValue(entry.Key, out var original))
                own.Report(entry, $"{entry.Key} is not a key of the English texts");
            else if (original.IsAlias)
                own.Report(entry, $"{entry.Key} needs no translation, because it refers to {original.AliasedKey}");
            else if (FindDifference(original.Text, entry.Text) is { } difference)
                own.Report(entry, $"{entry.Key}: {difference}");
            else if (originals.IsOutdated(language, original, entry))
                own.Report(entry, $"{entry.Key} is outdated: the English text is now \"{original.Text.Replace("\n", "\\n")}\"");
            else
            {
                // a new or changed translation was made from the current English text
                originals.Update(language, original, entry);
            }
        }

        var translatedKeys = own.Entries.Select(entry => entry.Key).ToHashSet();
        var neededEntries = englishByKey.Values.Where(entry => !entry.IsAlias).ToArray();
        var missing = neededEntries.Where(entry => !translatedKeys.Contains(entry.Key)).ToArray();
        if (missing.Length > MaxListed)
        {
            sources.Faults.Add($"texts/{language.Code}", $"{missing.Length} of {neededEntries.Length} texts are missing");
            return;
        }

        foreach (var entry in missing)
            sources.Faults.Add(entry.File.Replace("/en/", $"/{language.Code}/"), $"{entry.Key} is missing");
    }

    /// <summary>Marks these translations as up to date, and returns their number.</summary>
    /// <param name="keys">empty for all texts</param>
    public int MarkUpToDate(IReadOnlyCollection<string> keys)
    {
        int count = 0;
        foreach (var language in TextLanguage.All.Where(it => it != TextLanguage.English))
        {
            foreach (var entry in texts[language].Entries.Where(it => keys.Count == 0 || keys.Contains(it.Key)))
            {
                if (texts[TextLanguage.English].Entries.Find(it => it.Key == entry.Key) is not { } original)
                    continue;

                originals.Update(language, original, entry);
                count++;
            }
        }

        return count;
    }

    /// <summary>Stores which English texts the translations were made from.</summary>
    public void SaveOriginals(string folder) =>
        File.WriteAllText(Path.Combine(folder, Originals.File), originals.Write(EnglishKeys.ToHashSet()));

    static string? FindDifference(string english, string own)
    {
        if (own == "")
            return "the text is empty";

        string placeholders = ListMatches(Placeholder(), own);
        string englishPlaceholders = ListMatches(Placeholder(), english);
        if (placeholders != englishPlaceholders)
            return $"the placeholders are {placeholders}, but {englishPlaceholders} in English";
        if (ListMatches(Color(), own) != ListMatches(Color(), english))
            return "the colours differ from the English text";
        if (own.Split(Separator).Length != english.Split(Separator).Length)
            return $"the number of {Separator} differs from the English text";

        return null;
    }

    static string ListMatches(Regex pattern, string text)
    {
        string[] matches = [.. pattern.Matches(text).Select(match => match.Value).Distinct().Order(StringComparer.Ordinal)];
        return matches.Length == 0 ? "nothing" : string.Join(' ', matches);
    }

    /// <summary>Also matches a single brace.</summary>
    [GeneratedRegex(@"\{[^{}]*\}|[{}]")]
    private static partial Regex Placeholder();

    [GeneratedRegex(@"\b(TODO|FIXME|TBD|XXX)\b|\?\?\?|[Ll]orem ipsum")]
    private static partial Regex TodoMark();

    /// <summary>Lowercase Latin letters. Uppercase ones may be an abbreviation, which many languages share.</summary>
    [GeneratedRegex("[a-z]{2}")]
    private static partial Regex LatinWord();

    [GeneratedRegex("<c=[0-9A-Fa-f]{6}>")]
    private static partial Regex Color();
}
