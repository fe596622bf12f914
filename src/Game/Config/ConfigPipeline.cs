namespace Skelmoor;

/// <summary>
/// Passes a table to all readers, ordered so that later ones can depend on earlier ones. Continues after errors, to report them all.
/// A reader either takes the whole table or gets its keys one by one. Only the first kind has a second step, PostLoadItems.
/// </summary>
public sealed class ConfigPipeline(params CommonReader[] readers)
{
    public IReadOnlyList<CommonReader> All => readers;

    /// <summary>
    /// Loads the table into all readers. Returns false if it can't be used; the readers then keep what they have read so far.
    /// </summary>
    public bool Apply(ConfigValues table)
    {
        foreach (var reader in readers)
            reader.ClearLoadedItems();

        var wholeTableReaders = new List<CommonReader>();
        var keyByKeyReaders = new List<CommonReader>();
        foreach (var reader in readers)
        {
            bool? tookWholeTable = TryLoad(table, reader.ItemPrefix, GetErrorPrefix("LoadItems"), () => reader.LoadItems(table));
            // After an exception this is null, and the reader gets nothing more.
            if (tookWholeTable == true)
                wholeTableReaders.Add(reader);
            else if (tookWholeTable == false)
                keyByKeyReaders.Add(reader);
        }

        foreach (var (key, value) in table)
            LoadItem(table, key, value, keyByKeyReaders);

        if (table.Report.HasFatalFault)
        {
            table.Report.IsIncomplete = true;
            return false;
        }

        foreach (var reader in wholeTableReaders)
        {
            TryLoad(table, reader.ItemPrefix, $"PostLoadItems exception in {reader.GetType().Name}: ", () =>
            {
                reader.PostLoadItems();
                return true;
            });
        }

        return !table.Report.HasFatalFault;
    }

    /// <summary>Passes a key to the first reader whose prefix matches the key up to its first "_".</summary>
    static void LoadItem(ConfigValues table, string key, object? value, List<CommonReader> readers)
    {
        string prefix = key[..(key.IndexOf('_') + 1)];
        var reader = readers.Find(it => prefix.Equals(it.ItemPrefix, StringComparison.OrdinalIgnoreCase));
        if (reader == null)
            return;

        table.Report.MarkRead(row: "", key);

        bool? isLoaded = TryLoad(table, key, GetErrorPrefix("LoadItem"), () => reader.LoadItem(key, value));
        // An exception, for which this is null, has already been reported.
        if (isLoaded == false)
            table.Report.Add(new ConfigFault(key, Field: "", $"did not load {ConfigFault.NamePlaceholder}", IsFatal: true));
    }

    static string GetErrorPrefix(string operation) => $"ParseConfigFromJson, reader.{operation} exception: ";

    /// <summary>Calls a reader and returns its result; null if it threw an exception, which is reported.</summary>
    static bool? TryLoad(ConfigValues table, string key, string errorPrefix, Func<bool> load)
    {
        try
        {
            return load();
        }
        catch (Exception error)
        {
            table.Report.Add(new ConfigFault(key, Field: "", errorPrefix + error.Message, IsFatal: true));
            table.Report.IsIncomplete = true;
            return null;
        }
    }
}
