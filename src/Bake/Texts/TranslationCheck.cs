/*
 * Compares translations with the English texts and reports differences as faults, without changing
 * any text. Run loads all texts into a TextTable, lets Compare match one language after another
 * with English by key, and then reports letters that the fonts lack. Compare looks in both
 * directions: at entries that English doesn't have or has otherwise, and at English entries
 * without a translation.
 */
using System.Text.RegularExpressions;

namespace Skelmoor.Bake;

/// <summary>
/// Holds the texts of other languages against the English ones. The baker lets all this pass, so that a changed English text
/// doesn't keep anybody from playing: what is missing speaks English.
/// </summary>
public static partial class TranslationCheck
{
    const string Separator = "###";

    /// <summary>Above that a language is still being written, and its keys are counted instead of named.</summary>
    const int MostNamed = 40;

    public static IEnumerable<string> Codes => TextLanguage.All.Select(language => language.Code);

    /// <param name="code">one language; none checks all</param>
    public static void Run(Sources sources, string? code = null)
    {
        // This reads the files of all languages and reports their own faults, even if a code is
        // given. The code only narrows the comparisons below.
        var texts = new TextTable(sources);
        // Without a code, each language equals itself and passes. With "en" nothing is compared
        // here, but the letters are still checked below.
        foreach (var language in TextLanguage.All.Where(it => it != TextLanguage.English && (code ?? it.Code) == it.Code))
            Compare(sources.Faults, language, texts[TextLanguage.English], texts[language]);
        // Languages may share a script; Distinct keeps its missing letters from being reported
        // repeatedly.
        foreach (var script in TextLanguage.All.Where(it => (code ?? it.Code) == it.Code).Select(it => it.Script).Distinct())
        {
            foreach (char letter in FontFolder.Lacking(texts, script))
                texts.NoteMissing(script, letter);
        }
    }

    static void Compare(Faults faults, TextLanguage language, TextSource english, TextSource own)
    {
        // ToDictionary would throw on a duplicate key, so the first entry counts. TextSource has
        // already reported the others.
        var originals = english.Entries.GroupBy(entry => entry.Key).ToDictionary(same => same.Key, same => same.First());
        foreach (var entry in own.Entries)
        {
            // The order matters: an alias must be ruled out before the texts are compared, since
            // its text is only "$" and a key.
            if (!originals.TryGetValue(entry.Key, out var original))
                own.Note(entry, $"{entry.Key} is no key of the English texts");
            else if (original.IsAlias)
                own.Note(entry, $"{entry.Key} takes the text of {original.Text[1..]}, so it needs none");
            else if (DifferenceBetween(original.Text, entry.Text) is { } difference)
                own.Note(entry, $"{entry.Key}: {difference}");
        }
        // A key with an empty text counts as written, so it is reported as empty above and not as
        // missing too.
        var written = own.Entries.Select(entry => entry.Key).ToHashSet();
        var needed = originals.Values.Where(entry => !entry.IsAlias).ToArray();
        var missing = needed.Where(entry => !written.Contains(entry.Key)).ToArray();
        // With 40 missing texts each is named, in the file that matches the English one:
        // "texts/en/gui.txt" becomes "texts/de/gui.txt". With 41 there is a single fault for the
        // folder.
        if (missing.Length > MostNamed)
            faults.Add($"texts/{language.Code}", $"{missing.Length} of {needed.Length} texts are missing");
        else
            foreach (var entry in missing)
                faults.Add(entry.File.Replace("/en/", $"/{language.Code}/"), $"{entry.Key} is missing");
    }

    static string? DifferenceBetween(string english, string own)
    {
        if (own == "")
            return "the text is empty";
        // Both patterns always match and merely name the lists; the inequality decides. Order and
        // repetition don't count: "{1} {0}" and "{0} {1} {0}" both give "{0} {1}".
        if (ListOf(Gap(), own) is var gaps && ListOf(Gap(), english) is var wanted && gaps != wanted)
            return $"the English text fills in {(wanted == "" ? "nothing" : wanted)}, this one {(gaps == "" ? "nothing" : gaps)}";
        if (ListOf(Color(), own) != ListOf(Color(), english))
            return "the English text has other colours";
        // Only the number of parts is compared: "a###b" has two.
        return own.Split(Separator).Length == english.Split(Separator).Length ? null : $"the English text has another number of {Separator}";
    }

    /// <summary>
    /// Removing duplicates and sorting makes two lists comparable as plain strings. Without matches
    /// the result is "".
    /// </summary>
    static string ListOf(Regex pattern, string text) =>
        string.Join(' ', pattern.Matches(text).Select(match => match.Value).Distinct().Order(StringComparer.Ordinal));

    /// <summary>A brace that stands alone is found too.</summary>
    [GeneratedRegex(@"\{[^{}]*\}|[{}]")]
    private static partial Regex Gap();

    /// <summary>
    /// Opening tags suffice here, as TextSource checks that they are closed.
    /// </summary>
    [GeneratedRegex("<c=[0-9A-Fa-f]{6}>")]
    private static partial Regex Color();
}
