using System.Text;

namespace Skelmoor.Bake;

/// <summary>A row's fields by name, in the order in which they were written.</summary>
/// <param name="Place">where the row stands first</param>
sealed record ConfigRow(ConfigPlace Place)
{
    public OrderedDictionary<string, ConfigCell> Fields { get; } = [];
}

/// <summary>All files together. A row may stand in several tables, each of which adds fields.</summary>
sealed class ConfigRows
{
    static readonly ConfigPlace nowhere = new("config", 0);

    readonly OrderedDictionary<string, ConfigRow> rows = [];

    /// <summary>Fields that rows share, by the beginning of their keys.</summary>
    readonly Dictionary<string, ConfigRow> commons = [];

    /// <summary>The first file with a table, by the beginning of its rows' keys.</summary>
    readonly Dictionary<string, string> tables = [];

    /// <summary>Values outside of rows, by their whole keys.</summary>
    public ConfigRow Singles { get; } = new(nowhere);

    /// <summary>Keys that are rows and single values at once.</summary>
    public IEnumerable<(string Key, ConfigPlace Place)> Twins =>
        Singles.Fields.Where(single => rows.ContainsKey(single.Key)).Select(single => (single.Key, single.Value.Place));

    /// <summary>Returns the row of this key, which is new if no table had it before.</summary>
    public ConfigRow Row(string key, ConfigPlace place)
    {
        if (!rows.TryGetValue(key, out var row))
        {
            row = new ConfigRow(place);
            rows.Add(key, row);
        }
        return row;
    }

    /// <summary>Returns the fields that all rows with this beginning share.</summary>
    public ConfigRow Common(string beginning)
    {
        if (!commons.TryGetValue(beginning, out var row))
        {
            row = new ConfigRow(nowhere);
            commons.Add(beginning, row);
        }
        return row;
    }

    /// <summary>Gives the rows their common fields. Of two beginnings that fit a row the longer one goes first.</summary>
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

    /// <summary>Returns where a value stands; null if it stands nowhere.</summary>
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

    /// <summary>Returns the file in which this key's table is, or else the one with other keys of its family.</summary>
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

    /// <summary>Returns one JSON object with the single values and the rows by their keys, a line each.</summary>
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
