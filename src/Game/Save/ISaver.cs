using System.Globalization;
using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Collects the items of all managers, under unique names, and stores them together.</summary>
public interface ISaver
{
    int SaverVersion { get; }

    /// <summary>Stores an item in its stored form. Managers call <see cref="SaveItems"/> instead.</summary>
    void Store(string itemName, JsonNode? value);

    /// <summary>Writes the collected items and starts over.</summary>
    void SaveToStorage();

    /// <summary>Makes later calls store inside this item, or inside an element of it.</summary>
    void EnterSubtree(string? itemName, int arrayElement = -1);
    void LeaveSubtree();
}

/// <summary>Saves items of each supported type. <see cref="ILoaderExtensions"/> reads them back.</summary>
public static class SaveItems
{
    public static void SaveItem(this ISaver saver, string itemName, int value) => saver.Store(itemName, value);

    /// <summary>
    /// Saves a date's ticks and kind in one number. A local date is loaded in the time zone of the machine that reads it.
    /// </summary>
    public static void SaveItem(this ISaver saver, string itemName, DateTime value) => saver.Store(itemName, value.ToBinary());

    public static void SaveItem(this ISaver saver, string itemName, TimeSpan value) => saver.Store(itemName, value.Ticks);

    /// <summary>Saves infinity and NaN as text: JSON has no numbers for them, and they mustn't make the whole save fail.</summary>
    public static void SaveItem(this ISaver saver, string itemName, float value) =>
        saver.Store(itemName, float.IsFinite(value) ? value : value.ToString(CultureInfo.InvariantCulture));

    public static void SaveItem(this ISaver saver, string itemName, bool value) => saver.Store(itemName, value);

    public static void SaveItem(this ISaver saver, string itemName, long value) => saver.Store(itemName, value);

    public static void SaveItem(this ISaver saver, string itemName, ulong value) => saver.Store(itemName, value);

    public static void SaveItem(this ISaver saver, string itemName, string? value) => saver.Store(itemName, value);

    /// <summary>Stores a copy, so the manager can keep changing the original.</summary>
    public static void SaveItem(this ISaver saver, string itemName, JsonObject? value) => saver.Store(itemName, value?.DeepClone());

    public static void SaveItem(this ISaver saver, string itemName, JsonArray? value) => saver.Store(itemName, value?.DeepClone());
}
