using System.Globalization;
using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Takes the items of all managers, each under a name that no other uses, and stores them together.</summary>
public interface ISaver
{
    int SaverVersion { get; }

    /// <summary>Takes an item in its stored form. Managers call one of the <see cref="SaveItems"/>.</summary>
    void Store(string itemName, JsonNode? value);

    /// <summary>Writes what was collected and starts anew.</summary>
    void SaveToStorage();

    /// <summary>From now on stores items within this item, or within an element of it.</summary>
    void EnterSubtree(string? itemName, int arrayElement = -1);
    void LeaveSubtree();
}

/// <summary>The kinds of items that can be saved, and how each is stored. <see cref="LoadItems"/> is the way back.</summary>
public static class SaveItems
{
    public static void SaveItem(this ISaver saver, string itemName, int value) => saver.Store(itemName, value);

    /// <summary>Saves a date as ticks and kind in one number. A local one comes back as that of the machine that reads it.</summary>
    public static void SaveItem(this ISaver saver, string itemName, DateTime value) => saver.Store(itemName, value.ToBinary());

    public static void SaveItem(this ISaver saver, string itemName, TimeSpan value) => saver.Store(itemName, value.Ticks);

    /// <summary>
    /// Saves infinity and "not a number" as text: JSON has no form for them, and they must not stop the save of everything else.
    /// </summary>
    public static void SaveItem(this ISaver saver, string itemName, float value) =>
        saver.Store(itemName, float.IsFinite(value) ? value : value.ToString(CultureInfo.InvariantCulture));

    public static void SaveItem(this ISaver saver, string itemName, bool value) => saver.Store(itemName, value);

    public static void SaveItem(this ISaver saver, string itemName, long value) => saver.Store(itemName, value);

    public static void SaveItem(this ISaver saver, string itemName, ulong value) => saver.Store(itemName, value);

    public static void SaveItem(this ISaver saver, string itemName, string? value) => saver.Store(itemName, value);

    /// <summary>Stores a copy: the manager may go on changing its own.</summary>
    public static void SaveItem(this ISaver saver, string itemName, JsonObject? value) => saver.Store(itemName, value?.DeepClone());

    public static void SaveItem(this ISaver saver, string itemName, JsonArray? value) => saver.Store(itemName, value?.DeepClone());
}
