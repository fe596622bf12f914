using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// Remembers which English text each translation was made from, so that those that a change has left behind can be named. A line of its
/// file is a key, the mark of the English text and those of the translations: "gui.btn.yes 85a3 br:6f1c de:0a77".
/// </summary>
/// <remarks>After a merge the lines of both sides stand there, and all hold.</remarks>
sealed class Originals
{
    public const string File = "texts/originals.txt";

    readonly Dictionary<(string Language, string Key), HashSet<(string English, string Own)>> known = [];

    public Originals(Sources sources)
    {
        string text = sources.Has(File) ? sources.Text(File) : "";
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.Split(' ') is not [var key, var english, .. var translations])
                continue;
            foreach (string[] translation in translations.Select(static it => it.Split(':')))
            {
                var place = (translation[0], key);
                if (!known.TryGetValue(place, out var pairs))
                {
                    pairs = [];
                    known.Add(place, pairs);
                }
                pairs.Add((english, translation[^1]));
            }
        }
    }

    /// <summary>
    /// Whether the English text has changed since it was translated. A translation that has changed, too, is taken for one of the new text.
    /// </summary>
    public bool IsOutdated(TextLanguage language, TextSource.Entry english, TextSource.Entry own)
    {
        string original = MarkOf(english);
        string translation = MarkOf(own);
        return known.TryGetValue((language.Code, own.Key), out var pairs)
            && !pairs.Contains((original, translation)) && pairs.Any(it => it.Own == translation);
    }

    /// <summary>Notes that the translation was made from the present English text.</summary>
    public void Renew(TextLanguage language, TextSource.Entry english, TextSource.Entry own) =>
        known[(language.Code, own.Key)] = [(MarkOf(english), MarkOf(own))];

    /// <summary>Returns the new content of the file.</summary>
    /// <param name="keys">others are gone, and forgotten</param>
    public string Write(IReadOnlySet<string> keys)
    {
        var lines = known.Where(it => keys.Contains(it.Key.Key))
            .SelectMany(static it => it.Value, static (it, pair) => (it.Key.Key, pair.English, Own: $"{it.Key.Language}:{pair.Own}"))
            .GroupBy(static it => $"{it.Key} {it.English} ", static it => it.Own)
            .Select(static it => it.Key + string.Join(' ', it.Order(StringComparer.Ordinal)) + '\n');
        return string.Concat(lines.Order(StringComparer.Ordinal));
    }

    static string MarkOf(TextSource.Entry entry) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(entry.Text)))[..4];
}
