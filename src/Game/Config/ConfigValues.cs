using System.Collections;
using System.Text.Json;

namespace Skelmoor;

/// <summary>
/// Configuration values by name: the whole table, or one of its rows. A value is a long, a double, a string, a bool, null, a row, or a
/// list as the JSON reader returns it. The other part converts values to fields.
/// </summary>
public sealed partial class ConfigValues : IEnumerable<KeyValuePair<string, object?>>
{
    const char SuffixMark = '@';

    readonly OrderedDictionary<string, object?> values;

    /// <summary>The prefix of every requested key.</summary>
    string prefix = "";

    /// <summary>Whether some keys have a suffix, for other builds than the players'.</summary>
    bool hasSuffixes;

    /// <summary>The key of the row; empty for the whole table.</summary>
    public string Key { get; }

    /// <summary>The faults that readers found in the table, and what they have read.</summary>
    public ConfigReport Report { get; }

    /// <summary>Whether missing values are reported even if they have a default.</summary>
    public bool ReportsMissing { get; private init; }

    ConfigValues(string key, ConfigReport report, OrderedDictionary<string, object?> values)
    {
        this.values = values;
        Key = key;
        Report = report;
    }

    /// <summary>An empty table, in which all fields have their defaults.</summary>
    public static ConfigValues Empty => new(key: "", new ConfigReport(), []);

    /// <summary>Reads a table. Throws a <see cref="JsonException"/> if the bytes don't contain one.</summary>
    public static ConfigValues Read(ReadOnlySpan<byte> json, ConfigReport report)
    {
        var reader = new Utf8JsonReader(json);
        reader.Read();

        if (reader.TokenType != JsonTokenType.StartObject)
            throw new JsonException($"expected an object, but found {reader.TokenType}");

        var table = new ConfigValues(key: "", report, []);
        table.ReadMembers(ref reader);
        return table;
    }

    /// <summary>Reads up to the end of the object. Only the table has rows; deeper objects stay JSON.</summary>
    void ReadMembers(ref Utf8JsonReader reader)
    {
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            string name = reader.GetString()!;
            hasSuffixes |= name.Contains(SuffixMark);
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

    /// <summary>Returns the single values whose keys have this prefix, by the rest of their keys. Missing ones are reported.</summary>
    public ConfigValues WithPrefix(string prefix) =>
        new(Key, Report, values) { prefix = prefix, hasSuffixes = hasSuffixes, ReportsMissing = true };

    /// <summary>The same values, but missing ones aren't reported.</summary>
    public ConfigValues Optional => new(Key, Report, values) { prefix = prefix, hasSuffixes = hasSuffixes };

    /// <summary>Finds a value. Builds for developers and testers prefer a key with their suffix.</summary>
    public bool TryGetValue(string name, out object? value)
    {
        string key = prefix + name;
        Report.MarkRead(Key, key);

        if (hasSuffixes && Report.Suffix != null && values.TryGetValue(key + Report.Suffix, out value))
            return true;

        return values.TryGetValue(key, out value);
    }

    public bool Has(string name) => TryGetValue(name, out _);

    /// <summary>Reports a problem with a value. After a fatal one, the whole table can't be used.</summary>
    public void ReportFault(string name, string reason, bool isFatal = true) =>
        Report.Add(Key == ""
            ? new ConfigFault(prefix + name, Field: "", reason, isFatal)
            : new ConfigFault(Key, Field: name, reason, isFatal));

    public override string ToString() => string.Join(", ", values.Select(it => $"{it.Key}: {it.Value}"));

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
