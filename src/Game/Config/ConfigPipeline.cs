namespace Skelmoor;

/// <summary>
/// Gives a table to all readers in their order: later ones rely on earlier ones. A faulty value doesn't stop it, so that all
/// faults are found at once.
/// </summary>
public sealed class ConfigPipeline(params CommonReader[] readers)
{
    public IReadOnlyList<CommonReader> All => readers;

    /// <summary>False if the table can't be used. The readers then keep whatever they reached.</summary>
    public bool Apply(ConfigValues table)
    {
        foreach (var reader in readers)
            reader.ClearLoadedItems();
        var wholeTable = new List<CommonReader>();
        var keyByKey = new List<CommonReader>();
        foreach (var reader in readers)
        {
            bool? isDone = Guard(table, reader.ItemPrefix, ReadingFailed("LoadItems"), () => reader.LoadItems(table));
            if (isDone != null)
                (isDone.Value ? wholeTable : keyByKey).Add(reader);
        }
        foreach (var (key, value) in table)
            LoadItem(table, key, value, keyByKey);
        if (table.Report.IsFatal)
        {
            table.Report.IsBrokenOff = true;
            return false;
        }
        foreach (var reader in wholeTable)
        {
            Guard(table, reader.ItemPrefix, $"PostLoadItems exception in {reader.GetType().Name}: ", () =>
            {
                reader.PostLoadItems();
                return true;
            });
        }
        return !table.Report.IsFatal;
    }

    /// <summary>A key belongs to the first reader whose prefix is its beginning up to the first "_".</summary>
    static void LoadItem(ConfigValues table, string key, object? value, List<CommonReader> readers)
    {
        string prefix = key[..(key.IndexOf('_') + 1)];
        var reader = readers.Find(reader => prefix.Equals(reader.ItemPrefix, StringComparison.OrdinalIgnoreCase));
        if (reader == null)
            return;
        table.Report.Ask("", key);
        if (Guard(table, key, ReadingFailed("LoadItem"), () => reader.LoadItem(key, value)) == false)
            table.Report.Add(new ConfigFault(key, "", $"did not load {ConfigFault.OwnName}", IsFatal: true));
    }

    static string ReadingFailed(string operation) => $"ParseConfigFromJson, reader.{operation} exception: ";

    /// <summary>None if the reader threw.</summary>
    static bool? Guard(ConfigValues table, string key, string what, Func<bool> load)
    {
        try
        {
            return load();
        }
        catch (Exception error)
        {
            table.Report.Add(new ConfigFault(key, "", what + error.Message, IsFatal: true));
            table.Report.IsBrokenOff = true;
            return null;
        }
    }
}
