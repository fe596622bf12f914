using System.Text;

namespace Skelmoor.Bake;

/// <summary>A row's fields by name, in written order.</summary>
/// <param name="Place">where the row first appears</param>
sealed record ConfigRow(ConfigPlace Place)
{
    public OrderedDictionary<string, ConfigCell> Fields { get; } = [];
}

/// <summary>The rows of all files. Several tables may add fields to the same row.</summary>
sealed class ConfigRows
{
    static readonly ConfigPlace nowhere = new("config", 0);

    readonly OrderedDictionary<string, ConfigRow> rows = [];

    /// <summary>Shared fields, by key prefix.</summary>
    readonly Dictionary<string, ConfigRow> commons = [];

    /// <summary>The first file with a table for each key prefix.</summary>
    readonly Dictionary<string, string> tables = [];

    /// <summary>Values outside rows, by key.</summary>
    public ConfigRow Singles { get; } = new(nowhere);

    /// <summary>Keys that are used both for a row and for a single value.</summary>
    public IEnumerable<(string Key, ConfigPlace Place)> Twins =>
        Singles.Fields.Where(single => rows.ContainsKey(single.Key)).Select(single => (single.Key, single.Value.Place));

    /// <summary>Returns the row with this key, and adds it if it is new.</summary>
    public ConfigRow Row(string key, ConfigPlace place)
    {
        if (!rows.TryGetValue(key, out var row))
        {
            row = new ConfigRow(place);
            rows.Add(key, row);
        }
        return row;
    }

    /// <summary>Returns the fields that all rows with this key prefix share.</summary>
    public ConfigRow Common(string beginning)
    {
        if (!commons.TryGetValue(beginning, out var row))
        {
            row = new ConfigRow(nowhere);
            commons.Add(beginning, row);
        }
        return row;
    }

    /// <summary>Adds the shared fields to the rows. If two prefixes match a row, the longer one takes precedence.</summary>
    public void Complete()
    {
        foreach (var (beginning, common) in commons.OrderByDescending(common => common.Key.Length))
        {
            foreach (var (key, row) in rows)
            {
                if (!key.StartsWith(beginning, StringComparison.Ordinal))
                    continue;
                foreach (var (name, cell) in common.Fields)
                    row.Fields.TryAdd(name, cell);
            }
        }
    }

    /// <summary>Returns where a value is written; null if it isn't.</summary>
    /// <param name="field">empty for a whole row or a single value</param>
    public ConfigPlace? Find(string key, string field)
    {
        if (Singles.Fields.TryGetValue(key, out var single))
            return single.Place;
        if (!rows.TryGetValue(key, out var row))
            return null;
        return field == "" ? row.Place : row.Fields.GetValueOrDefault(field)?.Place;
    }

    public void NoteTable(string beginning, string file) => tables.TryAdd(beginning, file);

    /// <summary>Returns the file with this key's table, or else a file with similar keys.</summary>
    public ConfigPlace Near(string key)
    {
        string? table = tables.Keys.Where(beginning => key.StartsWith(beginning, StringComparison.Ordinal))
            .MaxBy(static beginning => beginning.Length);
        if (table != null)
            return new ConfigPlace(tables[table], 0);
        string family = key[..(key.IndexOf('_') + 1)];
        string? neighbour = Singles.Fields.Keys.Concat(rows.Keys).FirstOrDefault(it => it.StartsWith(family, StringComparison.Ordinal));
        return neighbour == null ? nowhere : Find(neighbour, "")! with { Line = 0 };
    }

    /// <summary>Returns one JSON object with all single values and rows, one per line.</summary>
    public byte[] Join()
    {
        var singles = MembersOf(Singles);
        var objects = rows.Select(row => (row.Key, Json: ObjectOf(MembersOf(row.Value), " ")));
        return Encoding.UTF8.GetBytes(ObjectOf(singles.Concat(objects), "\n") + "\n");
    }

    static IEnumerable<(string Key, string Json)> MembersOf(ConfigRow row) => row.Fields.Select(static it => (it.Key, it.Value.Json));

    static string ObjectOf(IEnumerable<(string Key, string Json)> members, string separator)
    {
        var written = members.Select(it => $"{ConfigCell.Text(it.Key)}: {it.Json}");
        return "{" + separator + string.Join("," + separator, written) + separator + "}";
    }
}
