using System.Text.Json;

namespace Skelmoor;

/// <summary>Texts of all languages by key, as they come from a file. English texts may lead to another key: "$" and its name.</summary>
sealed class LocalizationTable
{
    const char Alias = '$';
    const string OwnName = "language.name";

    readonly OrderedDictionary<string, JsonElement> entries = [];

    /// <exception cref="JsonException">the file is no table</exception>
    public LocalizationTable(ReadOnlySpan<byte> json)
    {
        var root = JsonSerializer.Deserialize<JsonElement>(json);
        if (root.ValueKind != JsonValueKind.Object)
            throw new JsonException("the texts are no table");
        foreach (var entry in root.EnumerateObject())
            entries[entry.Name] = entry.Value;
    }

    public bool Has(string key) => entries.ContainsKey(key);

    /// <summary>All keys in the order of the file, with the text that the player reads.</summary>
    public OrderedDictionary<string, string> In(LanguageCode language)
    {
        var texts = new OrderedDictionary<string, string>(entries.Count);
        foreach (string key in entries.Keys)
            texts.Add(key, Resolve(key, language));
        return texts;
    }

    string Resolve(string key, LanguageCode language)
    {
        string? english = Text(key, LanguageCode.en);
        // a table that leads round in a circle ends here too
        for (int steps = 0; english is [Alias, ..] && steps < entries.Count; steps++)
        {
            key = english[1..];
            english = Text(key, LanguageCode.en);
        }
        string? text = language == LanguageCode.en ? english : Text(key, language);
        bool leadsNowhere = english is [Alias, ..];
        if (!leadsNowhere && !string.IsNullOrEmpty(text))
            return text;
        Log.Warning($"Missing {language} translation, key <{key}>");
        return $"#{key}#";
    }

    string? Text(string key, LanguageCode language) =>
        entries.TryGetValue(key, out var entry) && entry.ValueKind == JsonValueKind.Object
            && entry.TryGetProperty(language.ToString(), out var text) && text.ValueKind == JsonValueKind.String ? text.GetString() : null;

    /// <summary>What each language calls itself, in the order of their codes.</summary>
    public string?[] LanguageNames() =>
        [.. Enumerable.Range(0, (int)LanguageCode.Count).Select(code => Text(OwnName, (LanguageCode)code))];
}
