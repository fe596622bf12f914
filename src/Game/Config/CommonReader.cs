using System.Globalization;

namespace Skelmoor;

/// <summary>
/// Reads the part of the configuration that belongs to one subject. When a new table is loaded, the reader clears its old values.
/// Developers' games prefer keys that end with their own suffix.
/// </summary>
public abstract class CommonReader(string itemPrefix)
{
    // In the table, keys with these endings replace the plain ones in builds for developers and for testers.
    public const string KeySuffixDev = "@dev";
    public const string KeySuffixProdTest = "@prodtest";

    internal static string? CurrentKeySuffix => Game.IsProduction ? null : KeySuffixDev;

    /// <summary>The prefix of the reader's keys; empty if they have several.</summary>
    public string ItemPrefix { get; } = itemPrefix;

    /// <summary>Returns null if the row can't be parsed.</summary>
    public delegate T? DelegateParseWithIndex<T>(int rowIndex, ConfigValues rowValues);

    /// <summary>
    /// Reads values from the whole table. Returns false to receive the keys one by one in <see cref="LoadItem"/> instead.
    /// </summary>
    public virtual bool LoadItems(ConfigValues dict) => false;

    /// <summary>
    /// Called after all readers have loaded, so that they can use each other. Only called on readers that took the whole table.
    /// </summary>
    public virtual void PostLoadItems() { }

    /// <summary>Reads one key with the reader's prefix. Returns false if that fails. By default, the key is ignored.</summary>
    /// <param name="unparsedKey">as in the table, with its prefix and any suffix</param>
    /// <param name="value">a row, or a single value</param>
    public virtual bool LoadItem(string unparsedKey, object? value) => true;

    public abstract void ClearLoadedItems();

    /// <summary>Finds a value by its plain key. If the table also has the key with this build's suffix, that value is preferred.</summary>
    public static bool TryGetDictionaryValue(ConfigValues dict, string keyWithoutSuffix, out object? value) =>
        dict.TryGetValue(keyWithoutSuffix, out value);

    /// <summary>Returns a row or a single value.</summary>
    /// <param name="warn">whether to report a missing key as a fault</param>
    public static object? GetValue(ConfigValues dict, string key, object? defaultValue, bool warn)
    {
        if (dict.TryGetValue(key, out object? value))
            return value;

        if (warn)
            dict.ReportFault(key, ConfigFault.Missing, isFatal: false);

        return defaultValue;
    }

    /// <summary>Returns a row; null if it is missing.</summary>
    /// <param name="warn">whether to report a missing row as a fault</param>
    public static ConfigValues? GetValues(ConfigValues dict, string key, bool warn) =>
        (ConfigValues?)GetValue(dict, key, defaultValue: null, warn);

    protected object? GetPrefixedValue(ConfigValues dict, string keyToPrefix, object? defaultValue, bool warn) =>
        GetValue(dict, ItemPrefix + keyToPrefix, defaultValue, warn);

    protected int GetPrefixedIntValue(ConfigValues dict, string keyToPrefix, int defaultValue, bool warn) =>
        Convert.ToInt32(GetPrefixedValue(dict, keyToPrefix, defaultValue, warn), CultureInfo.InvariantCulture);

    /// <summary>Reads whole numbers separated by spaces. No prefix is added to the key, so that it can also be a field of a row.</summary>
    protected int[] GetPrefixedIntArray(ConfigValues dict, string key, int[] defaultValue, bool warn)
    {
        if (GetValue(dict, key, defaultValue: null, warn) is not { } value)
            return defaultValue;

        string text = Convert.ToString(value, CultureInfo.InvariantCulture)!;
        var numbers = new List<int>();
        foreach (string token in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (ContentNumber.TryParseInt(token, out int number))
            {
                numbers.Add(number);
                continue;
            }

            if (warn)
                dict.ReportFault(key, $"Failed to parse token as int key={ConfigFault.NamePlaceholder}; str={text}", isFatal: false);

            return defaultValue;
        }

        return [.. numbers];
    }

    /// <summary>
    /// Returns the rows whose keys are the reader's prefix and a number, up to the first gap. The content check reports duplicate rows.
    /// </summary>
    protected IEnumerable<(int Number, ConfigValues Row)> GetValuesByIncrement(ConfigValues dict, int startValue)
    {
        var known = new Dictionary<string, int>();
        for (int number = startValue; GetValues(dict, ItemPrefix + number, warn: false) is { } row; number++)
        {
            if (dict.Report.IsContentCheck && !known.TryAdd(row.ToString(), number))
                dict.ReportFault(row.Key, $"duplicate of {ItemPrefix}{known[row.ToString()]}", isFatal: false);

            yield return (number, row);
        }
    }

    /// <summary>
    /// Parses the rows numbered from 0, and passes each to the callback. Returns false at the first that can't be parsed.
    /// </summary>
    protected bool ParseIncrementValues<T>(ConfigValues configDict, DelegateParseWithIndex<T> parser, Action<T> rowParsedAction)
    {
        foreach (var (number, row) in GetValuesByIncrement(configDict, startValue: 0))
        {
            if (parser(number, row) is not { } parsedRow)
            {
                Log.Error($"Failed parse {ItemPrefix} row {number}");
                return false;
            }

            rowParsedAction(parsedRow);
        }

        return true;
    }
}
