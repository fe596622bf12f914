namespace Skelmoor;

/// <summary>Reads all single values with one prefix into an object, which is recreated for every table.</summary>
/// <param name="read">creates the object and reads its fields</param>
public sealed class SingleValuesReader<T>(string itemPrefix, Func<ConfigValues, T> read) : CommonReader(itemPrefix) where T : class
{
    T? values;

    /// <summary>The object from the last table. Until the first one is loaded, all values are defaults.</summary>
    public T Values => values ??= read(ConfigValues.Empty);

    public override bool LoadItems(ConfigValues dict)
    {
        values = read(dict.WithPrefix(ItemPrefix));
        return true;
    }

    /// <summary>Does nothing, because the old values are used until new ones have been read.</summary>
    public override void ClearLoadedItems() { }
}
