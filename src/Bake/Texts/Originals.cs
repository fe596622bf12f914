using System.Security.Cryptography;
using System.Text;

namespace Skelmoor.Bake;

/// <summary>
/// Stores which English text each translation was made from, to find outdated translations. A line of the file contains a key and short
/// hashes of the English text and its translations: "gui.btn.yes 85a3 br:6f1c de:0a77".
/// </summary>
/// <remarks>After a merge a key may have two lines. Both are valid.</remarks>
sealed class Originals
{
    public const string File = "texts/originals.txt";

    /// <summary>For each translation, the hashes of the English text and of its own at that time.</summary>
    readonly Dictionary<(string Language, string Key), HashSet<(string English, string Own)>> known = [];

    public Originals(Sources sources)
    {
        string text = sources.Has(File) ? sources.ReadText(File) : "";
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            if (line.Split(' ') is not [var key, var english, .. var translations])
                continue;

            foreach (string[] translation in translations.Select(it => it.Split(':')))
            {
                string language = translation[0];
                string own = translation[^1];
                if (!known.TryGetValue((language, key), out var pairs))
                {
                    pairs = [];
                    known.Add((language, key), pairs);
                }

                pairs.Add((english, own));
            }
        }
    }

    /// <summary>
    /// Whether the English text has changed since it was translated. A translation that has also changed counts as up to date.
    /// </summary>
    public bool IsOutdated(TextLanguage language, TextSource.Entry english, TextSource.Entry own)
    {
        if (!known.TryGetValue((language.Code, own.Key), out var pairs))
            return false;

        string englishHash = GetHash(english);
        string ownHash = GetHash(own);
        bool isUnchanged = pairs.Any(pair => pair.Own == ownHash);
        return isUnchanged && !pairs.Contains((englishHash, ownHash));
    }

    /// <summary>Records that the translation matches the current English text.</summary>
    public void Update(TextLanguage language, TextSource.Entry english, TextSource.Entry own) =>
        known[(language.Code, own.Key)] = [(GetHash(english), GetHash(own))];

    /// <summary>Returns the new content of the file.</summary>
    /// <param name="keys">all other keys are omitted</param>
    public string Write(IReadOnlySet<string> keys)
    {
        var translations = new Dictionary<string, List<string>>();
        foreach (var ((language, key), pairs) in known)
        {
            if (!keys.Contains(key))
                continue;

            foreach (var (english, own) in pairs)
            {
                string lineStart = $"{key} {english}";
                translations.TryAdd(lineStart, []);
                translations[lineStart].Add($"{language}:{own}");
            }
        }

        var lines = translations.Select(it => $"{it.Key} {string.Join(' ', it.Value.Order(StringComparer.Ordinal))}\n");
        return string.Concat(lines.Order(StringComparer.Ordinal));
    }

    static string GetHash(TextSource.Entry entry)
    {
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(entry.Text));
        return Convert.ToHexStringLower(hash)[..4];
    }
}
