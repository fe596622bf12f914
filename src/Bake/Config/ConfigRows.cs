using System.Text;

namespace Skelmoor.Bake;

/// <summary>A row's fields by name, in written order.</summary>
/// <param name="Location">where the row first appears</param>
sealed record ConfigRow(SourceLocation Location)
{
    public OrderedDictionary<string, ConfigCell> Fields { get; } = [];
}

/// <summary>The rows of all files. Several tables may add fields to the same row.</summary>
sealed class ConfigRows
{
    static readonly SourceLocation unknownLocation = new("config", Line: 0);

    readonly OrderedDictionary<string, ConfigRow> rows = [];

    /// <summary>Shared fields, by key prefix.</summary>
    readonly Dictionary<string, ConfigRow> sharedRows = [];

    /// <summary>The first file with a table for each key prefix.</summary>
    readonly Dictionary<string, string> tableFiles = [];

    /// <summary>Values outside rows, by key.</summary>
    public ConfigRow SingleValues { get; } = new(unknownLocation);

    /// <summary>Keys that are used both for a row and for a single value.</summary>
    public IEnumerable<(string Key, SourceLocation Location)> Duplicates =>
        SingleValues.Fields.Where(single => rows.ContainsKey(single.Key)).Select(single => (single.Key, single.Value.Location));

    /// <summary>Returns the row with this key, and adds it if it is new.</summary>
    public ConfigRow GetOrAddRow(string key, SourceLocation location)
    {
        if (!rows.TryGetValue(key, out var row))
        {
            row = new ConfigRow(location);
            rows.Add(key, row);
        }

        return row;
    }

    /// <summary>Returns the fields that all rows with this key prefix share.</summary>
    public ConfigRow GetOrAddSharedRow(string prefix)
    {
        if (!sharedRows.TryGetValue(prefix, out var row))
        {
            row = new ConfigRow(unknownLocation);
            sharedRows.Add(prefix, row);
        }

        return row;
    }

    /// <summary>Adds the shared fields to the rows. If two prefixes match a row, the longer one takes precedence.</summary>
    public void ApplySharedFields()
    {
        foreach (var (prefix, common) in sharedRows.OrderByDescending(common => common.Key.Length))
        {
            foreach (var (key, row) in rows)
            {
                if (!key.StartsWith(prefix, StringComparison.Ordinal))
                    continue;

                foreach (var (name, cell) in common.Fields)
                    row.Fields.TryAdd(name, cell);
            }
        }
    }

    /// <summary>Returns where a value is written; null if it isn't.</summary>
    /// <param name="field">empty for a whole row or a single value</param>
    public SourceLocation? Find(string key, string field)
    {
        if (SingleValues.Fields.TryGetValue(key, out var single))
            return single.Location;
        if (!rows.TryGetValue(key, out var row))
            return null;

        return field == "" ? row.Location : row.Fields.GetValueOrDefault(field)?.Location;
    }

    public void RegisterTable(string prefix, string file) => tableFiles.TryAdd(prefix, file);

    /// <summary>Returns the file with this key's table, or else a file with similar keys.</summary>
    public SourceLocation GuessLocation(string key)
    {
        string? table = tableFiles.Keys.Where(prefix => key.StartsWith(prefix, StringComparison.Ordinal))
            .MaxBy(prefix => prefix.Length);
        if (table != null)
            return new SourceLocation(tableFiles[table], Line: 0);

        string family = key[..(key.IndexOf('_') + 1)];
        string? neighbour = SingleValues.Fields.Keys.Concat(rows.Keys)
            .FirstOrDefault(it => it.StartsWith(family, StringComparison.Ordinal));
        if (neighbour == null)
            return unknownLocation;

        // the same file, but not the neighbour's line
        return Find(neighbour, "")! with { Line = 0 };
    }

    /// <summary>Returns one JSON object with all single values and rows, one per line.</summary>
    public byte[] ToJson()
    {
        var singles = GetMembers(SingleValues);
        var objects = rows.Select(row => (row.Key, Json: FormatObject(GetMembers(row.Value), " ")));
        string json = FormatObject(singles.Concat(objects), "\n") + "\n";
        return Encoding.UTF8.GetBytes(json);
    }

    static IEnumerable<(string Key, string Json)> GetMembers(ConfigRow row) => row.Fields.Select(it => (it.Key, it.Value.Json));

    static string FormatObject(IEnumerable<(string Key, string Json)> members, string separator)
    {
        var pairs = members.Select(it => $"{ConfigCell.Text(it.Key)}: {it.Json}");
        return "{" + separator + string.Join("," + separator, pairs) + separator + "}";
    }
}
