using System.Collections;
using System.Text.Json;

namespace Skelmoor;

/// <summary>
/// Values of the configuration by name: the whole table, or one of its rows. A value is a whole number (long), a number (double),
/// a text, a switch (bool), nothing, a row, or a list as the JSON reader gives it. The other part turns them into fields.
/// </summary>
public sealed partial class ConfigValues : IEnumerable<KeyValuePair<string, object?>>
{
    readonly OrderedDictionary<string, object?> values;
    readonly string beginning;

    /// <summary>The key of the row; empty for the whole table.</summary>
    public string Key { get; }

    /// <summary>What the readers found wrong in the table, and what they asked for.</summary>
    public ConfigReport Report { get; }

    /// <summary>Every value is expected to be there: a missing one gets its default, but is reported.</summary>
    public bool IsExpected { get; }

    ConfigValues(string key, ConfigReport report, OrderedDictionary<string, object?>? values = null, string beginning = "", bool isExpected = false)
    {
        this.values = values ?? [];
        this.beginning = beginning;
        Key = key;
        Report = report;
        IsExpected = isExpected;
    }

    /// <summary>A table without rows: all fields have their defaults.</summary>
    public static ConfigValues Empty => new("", new ConfigReport());

    /// <summary>Throws what the JSON reader throws if this is no table.</summary>
    public static ConfigValues Read(ReadOnlySpan<byte> json, ConfigReport report)
    {
        var root = JsonSerializer.Deserialize<JsonElement>(json);
        var table = new ConfigValues("", report);
        foreach (var member in root.EnumerateObject())
            table.values[member.Name] = member.Value.ValueKind == JsonValueKind.Object ? ReadRow(member, report) : ValueOf(member.Value);
        return table;
    }

    static ConfigValues ReadRow(JsonProperty member, ConfigReport report)
    {
        var row = new ConfigValues(member.Name, report);
        foreach (var field in member.Value.EnumerateObject())
            row.values[field.Name] = ValueOf(field.Value);
        return row;
    }

    static object? ValueOf(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number => value.TryGetInt64(out long whole) ? whole : value.GetDouble(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        JsonValueKind.Null => null,
        _ => value,
    };

    /// <summary>The single values whose keys begin so, by the rest of their keys. They are all expected.</summary>
    public ConfigValues Family(string beginning) => new(Key, Report, values, beginning, isExpected: true);

    /// <summary>The value of this build: a key may have others for developers and testers, which go before it.</summary>
    public bool TryFind(string name, out object? value)
    {
        string key = beginning + name;
        Report.Ask(Key, key);
        return Report.Suffix != null && values.TryGetValue(key + Report.Suffix, out value) || values.TryGetValue(key, out value);
    }

    public bool Has(string name) => TryFind(name, out _);

    /// <summary>Says what is wrong with a value. A fatal fault spoils the whole table.</summary>
    public void Note(string name, string reason, bool isFatal = true) =>
        Report.Add(Key == "" ? new ConfigFault(beginning + name, "", reason, isFatal) : new ConfigFault(Key, name, reason, isFatal));

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => values.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
