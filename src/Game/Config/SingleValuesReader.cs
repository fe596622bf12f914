namespace Skelmoor;

/// <summary>Reads the single values that begin with one prefix into an object, which is made anew from every table.</summary>
/// <param name="read">makes the object, and reads its fields meanwhile</param>
public sealed class SingleValuesReader<T>(string itemPrefix, Func<ConfigValues, T> read) : CommonReader(itemPrefix) where T : class
{
    T? values;

    /// <summary>The object from the last table. Before the first one all its values are defaults.</summary>
    public T Values => values ??= read(ConfigValues.Empty);

    public override bool LoadItems(ConfigValues dict)
    {
        values = read(dict.Family(ItemPrefix));
        return true;
    }

    /// <summary>Does nothing: the old values are used until the new ones are read.</summary>
    public override void ClearLoadedItems() { }
}
