using System.Collections;
using System.Text.Json;

namespace Skelmoor;

/// <summary>
/// Values of the configuration by name: the whole table, or one of its rows. A value is a whole number (long), a number (double),
/// a text, a switch (bool), nothing, a row, or a list as the JSON reader gives it. The other part turns them into fields.
/// </summary>
public sealed partial class ConfigValues : IEnumerable<KeyValuePair<string, object?>>
{
    const char VariantMark = '@';

    readonly OrderedDictionary<string, object?> values;

    /// <summary>What is put before every key that is asked for.</summary>
    string beginning = "";

    bool hasVariants;

    /// <summary>The key of the row; empty for the whole table.</summary>
    public string Key { get; }

    /// <summary>What the readers found wrong in the table, and what they asked for.</summary>
    public ConfigReport Report { get; }

    /// <summary>Whether every value should be there. A missing one gets its default, but is reported.</summary>
    public bool IsExpected { get; private init; }

    ConfigValues(string key, ConfigReport report, OrderedDictionary<string, object?> values)
    {
        this.values = values;
        Key = key;
        Report = report;
    }

    /// <summary>A table without rows: all fields have their defaults.</summary>
    public static ConfigValues Empty => new("", new ConfigReport(), []);

    /// <summary>Reads a table. Throws what the JSON reader throws if the bytes hold none.</summary>
    public static ConfigValues Read(ReadOnlySpan<byte> json, ConfigReport report)
    {
        var reader = new Utf8JsonReader(json);
        reader.Read();
        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException($"{reader.TokenType} where a table should begin");
        var table = new ConfigValues("", report, []);
        table.ReadMembers(ref reader);
        return table;
    }

    /// <summary>Reads up to the end of the object. Only the table has rows: what lies deeper stays JSON.</summary>
    void ReadMembers(ref Utf8JsonReader reader)
    {
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string name = reader.GetString()!;
            hasVariants |= name.Contains(VariantMark);
            reader.Read();
            if (Key == "" && reader.TokenType == JsonTokenType.StartObject)
            {
                var row = new ConfigValues(name, Report, []);
                row.ReadMembers(ref reader);
                values[name] = row;
            }
            else
                values[name] = ReadValue(ref reader);
        }
    }

    static object? ReadValue(ref Utf8JsonReader reader) => reader.TokenType switch
    {
        JsonTokenType.String => reader.GetString(),
        JsonTokenType.Number => reader.TryGetInt64(out long whole) ? whole : reader.GetDouble(),
        JsonTokenType.True => true,
        JsonTokenType.False => false,
        JsonTokenType.Null => null,
        _ => JsonElement.ParseValue(ref reader),
    };

    /// <summary>Returns the single values whose keys begin like this, by the rest of their keys. A missing one is reported.</summary>
    public ConfigValues Family(string beginning) =>
        new(Key, Report, values) { beginning = beginning, hasVariants = hasVariants, IsExpected = true };

    /// <summary>The same values, but a missing one isn't reported.</summary>
    public ConfigValues Optional => new(Key, Report, values) { beginning = beginning, hasVariants = hasVariants };

    /// <summary>Finds a value. Developers' and testers' builds first look for one of their own, under the key with their suffix.</summary>
    public bool TryFind(string name, out object? value)
    {
        string key = beginning + name;
        Report.Ask(Key, key);
        if (hasVariants && Report.Suffix != null && values.TryGetValue(key + Report.Suffix, out value))
            return true;
        return values.TryGetValue(key, out value);
    }

    public bool Has(string name) => TryFind(name, out _);

    /// <summary>Reports what is wrong with a value. After a fatal fault the whole table can't be used.</summary>
    public void Note(string name, string reason, bool isFatal = true) =>
        Report.Add(Key == "" ? new ConfigFault(beginning + name, "", reason, isFatal) : new ConfigFault(Key, name, reason, isFatal));

    public override string ToString() => string.Join(", ", values.Select(static it => $"{it.Key}: {it.Value}"));

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
