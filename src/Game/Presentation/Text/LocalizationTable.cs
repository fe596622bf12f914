using System.Diagnostics.CodeAnalysis;
using System.Text.Json;

namespace Skelmoor;

/// <summary>
/// The texts of all languages by key, as stored in a file. Instead of an English text, there may be "$" and another key to use.
/// </summary>
sealed class LocalizationTable
{
    const char AliasPrefix = '$';
    const string NameKey = "language.name";

    readonly OrderedDictionary<string, JsonElement> entries = [];

    /// <exception cref="JsonException">the file isn't a valid table</exception>
    public LocalizationTable(ReadOnlySpan<byte> json)
    {
        var root = JsonSerializer.Deserialize<JsonElement>(json);
        if (root.ValueKind != JsonValueKind.Object)
            throw new JsonException("the texts aren't a JSON object");

        foreach (var entry in root.EnumerateObject())
            entries[entry.Name] = entry.Value;
    }

    public bool Has(string key) => entries.ContainsKey(key);

    /// <summary>Returns all keys in file order, each with its text in this language, or "#key#" if that is missing.</summary>
    public OrderedDictionary<string, string> GetTexts(LanguageCode language)
    {
        var texts = new OrderedDictionary<string, string>(entries.Count);
        foreach (string key in entries.Keys)
            texts.Add(key, Resolve(key, language));

        return texts;
    }

    string Resolve(string key, LanguageCode language)
    {
        string? english = GetText(key, LanguageCode.en);
        // The limit also ends circular references.
        for (int steps = 0; IsAlias(english) && steps < entries.Count; steps++)
        {
            key = english[1..];
            english = GetText(key, LanguageCode.en);
        }

        string? text = language == LanguageCode.en ? english : GetText(key, language);
        bool isCircular = IsAlias(english);
        if (!isCircular && !string.IsNullOrEmpty(text))
            return text;

        Log.Warning($"Missing {language} translation, key <{key}>");
        return $"#{key}#";
    }

    static bool IsAlias([NotNullWhen(true)] string? text) => text != null && text.StartsWith(AliasPrefix);

    string? GetText(string key, LanguageCode language)
    {
        if (!entries.TryGetValue(key, out var entry) || entry.ValueKind != JsonValueKind.Object)
            return null;

        bool hasText = entry.TryGetProperty(language.ToString(), out var text) && text.ValueKind == JsonValueKind.String;
        return hasText ? text.GetString() : null;
    }

    /// <summary>Returns each language's own name for itself, indexed by language code.</summary>
    public string?[] GetLanguageNames() =>
        [.. Enumerable.Range(0, (int)LanguageCode.Count).Select(code => GetText(NameKey, (LanguageCode)code))];
}
