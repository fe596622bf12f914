namespace Skelmoor;

/// <summary>Reads the single values that begin with one prefix into an object, which is made anew from every table.</summary>
/// <param name="read">its fields declare themselves while it is made</param>
public sealed class SingleValuesReader<T>(string itemPrefix, Func<ConfigValues, T> read) : CommonReader(itemPrefix) where T : class
{
    T? values;

    /// <summary>Before the first table everything has its default.</summary>
    public T Values => values ??= read(ConfigValues.Empty);

    public override bool LoadItems(ConfigValues dict)
    {
        values = read(dict.Family(ItemPrefix));
        return true;
    }

    /// <summary>The old values serve until the new ones are read.</summary>
    public override void ClearLoadedItems() { }
}
