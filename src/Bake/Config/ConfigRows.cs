using System.Text;

namespace Skelmoor.Bake;

/// <summary>Fields by name, in the order in which they were written.</summary>
/// <param name="Place">where the row stands first</param>
sealed record ConfigRow(ConfigPlace Place)
{
    public OrderedDictionary<string, ConfigCell> Fields { get; } = [];
}

/// <summary>What all files say together. A row may be written in several tables: each adds fields.</summary>
sealed class ConfigRows
{
    static readonly ConfigPlace nowhere = new("config", 0);

    readonly OrderedDictionary<string, ConfigRow> rows = [];

    /// <summary>Fields that rows share, by how their keys begin.</summary>
    readonly Dictionary<string, ConfigRow> commons = [];

    /// <summary>The first file with a table, by how the keys of its rows begin.</summary>
    readonly Dictionary<string, string> tables = [];

    /// <summary>Values that are no rows, by their whole keys.</summary>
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
            foreach (var (_, row) in rows.Where(row => row.Key.StartsWith(beginning, StringComparison.Ordinal)))
            {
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
        if (tables.Keys.Where(it => key.StartsWith(it, StringComparison.Ordinal)).MaxBy(static it => it.Length) is { } table)
            return new ConfigPlace(tables[table], 0);
        string family = key[..(key.IndexOf('_') + 1)];
        string? neighbour = Singles.Fields.Keys.Concat(rows.Keys).FirstOrDefault(it => it.StartsWith(family, StringComparison.Ordinal));
        return neighbour == null ? nowhere : Find(neighbour, "")! with { Line = 0 };
    }

    /// <summary>Returns one JSON object with the single values and the rows by their keys, a line each.</summary>
    public byte[] Join()
    {
        var objects = rows.Select(row => (row.Key, Json: ObjectOf(MembersOf(row.Value), " ")));
        return Encoding.UTF8.GetBytes(ObjectOf(MembersOf(Singles).Concat(objects), "\n") + "\n");
    }

    static IEnumerable<(string Key, string Json)> MembersOf(ConfigRow row) => row.Fields.Select(static it => (it.Key, it.Value.Json));

    static string ObjectOf(IEnumerable<(string Key, string Json)> members, string blank) =>
        $"{{{blank}{string.Join("," + blank, members.Select(it => $"{ConfigCell.Text(it.Key)}: {it.Json}"))}{blank}}}";
}
