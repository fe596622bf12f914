using System.Globalization;
using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Finds saved items by name. Managers load their state from two of these: the local save and the player's profile.</summary>
public interface ILoader
{
    /// <summary>The version that this reader understands.</summary>
    int LoaderVersion { get; }

    /// <summary>The version of the saved data.</summary>
    int LoadedVersion { get; }

    /// <summary>Finds an item in its stored form. Managers call <see cref="ILoaderExtensions"/> instead.</summary>
    bool TryGetItem(string itemName, out JsonNode? value);

    /// <summary>Reads the storage. Returns false if there is none, or if it can't be read.</summary>
    bool LoadFromStorage();

    /// <summary>Makes later calls search inside this item, or inside an element of it. Does nothing if it doesn't exist.</summary>
    void EnterSubtree(string? itemName, int arrayElement = -1);
    void LeaveSubtree();
}

/// <summary>
/// Loads items of each supported type. An item that is missing or has another type loads as its default. The overloads that return a bool
/// tell whether it was read.
/// </summary>
public static class ILoaderExtensions
{
    /// <summary>Later dates are rejected, because adding a day near the maximum date would throw.</summary>
    const int MaxYear = 9000;

    delegate bool ItemReader<T>(JsonNode? node, out T value);

    public static int LoadItem(this ILoader loader, string itemName, int defaultValue) =>
        loader.LoadItem(itemName, out int value, defaultValue) ? value : defaultValue;

    public static DateTime LoadItem(this ILoader loader, string itemName, DateTime defaultValue) =>
        loader.LoadItem(itemName, out DateTime value, defaultValue) ? value : defaultValue;

    public static TimeSpan LoadItem(this ILoader loader, string itemName, TimeSpan defaultValue) =>
        loader.LoadItem(itemName, out TimeSpan value, defaultValue) ? value : defaultValue;

    public static float LoadItem(this ILoader loader, string itemName, float defaultValue) =>
        loader.LoadItem(itemName, out float value, defaultValue) ? value : defaultValue;

    public static bool LoadItem(this ILoader loader, string itemName, bool defaultValue) =>
        loader.LoadItem(itemName, out bool value, defaultValue) ? value : defaultValue;

    public static long LoadItem(this ILoader loader, string itemName, long defaultValue) =>
        loader.LoadItem(itemName, out long value, defaultValue) ? value : defaultValue;

    public static ulong LoadItem(this ILoader loader, string itemName, ulong defaultValue) =>
        loader.LoadItem(itemName, out ulong value, defaultValue) ? value : defaultValue;

    public static string? LoadItem(this ILoader loader, string itemName, string? defaultValue) =>
        loader.LoadItem(itemName, out string? value, defaultValue) ? value : defaultValue;

    public static JsonObject? LoadItem(this ILoader loader, string itemName, JsonObject? defaultValue) =>
        loader.LoadItem(itemName, out JsonObject? value, defaultValue) ? value : defaultValue;

    public static JsonArray? LoadItem(this ILoader loader, string itemName, JsonArray? defaultValue) =>
        loader.LoadItem(itemName, out JsonArray? value, defaultValue) ? value : defaultValue;

    public static bool LoadItem(this ILoader loader, string itemName, out int value, int defaultValue) =>
        Load(loader, itemName, ReadNumber, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out DateTime value, DateTime defaultValue) =>
        Load(loader, itemName, ReadDate, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out TimeSpan value, TimeSpan defaultValue) =>
        Load(loader, itemName, ReadSpan, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out float value, float defaultValue) =>
        Load(loader, itemName, ReadNumber, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out bool value, bool defaultValue) =>
        Load(loader, itemName, ReadBool, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out long value, long defaultValue) =>
        Load(loader, itemName, ReadNumber, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out ulong value, ulong defaultValue) =>
        Load(loader, itemName, ReadNumber, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out string? value, string? defaultValue) =>
        Load(loader, itemName, ReadText, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out JsonObject? value, JsonObject? defaultValue) =>
        Load(loader, itemName, ReadTree, out value, defaultValue);

    public static bool LoadItem(this ILoader loader, string itemName, out JsonArray? value, JsonArray? defaultValue) =>
        Load(loader, itemName, ReadTree, out value, defaultValue);

    static bool Load<T>(ILoader loader, string itemName, ItemReader<T> read, out T value, T defaultValue)
    {
        if (loader.TryGetItem(itemName, out var node) && read(node, out value))
            return true;

        value = defaultValue;
        return false;
    }

    /// <summary>Parses the number's text, because a new node and a node from a file store different types.</summary>
    static bool ReadNumber<T>(JsonNode? node, out T value) where T : struct, INumber<T>
    {
        value = default;
        return node is JsonValue && T.TryParse(node.ToString(), NumberStyles.Float, CultureInfo.InvariantCulture, out value);
    }

    static bool ReadDate(JsonNode? node, out DateTime value)
    {
        value = default;
        if (!ReadNumber(node, out long binary))
            return false;

        try
        {
            value = DateTime.FromBinary(binary);
            return value.Year <= MaxYear;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    static bool ReadSpan(JsonNode? node, out TimeSpan value)
    {
        bool isRead = ReadNumber(node, out long ticks);
        value = new TimeSpan(ticks);
        return isRead;
    }

    static bool ReadBool(JsonNode? node, out bool value)
    {
        value = false;
        return node is JsonValue jsonValue && jsonValue.TryGetValue(out value);
    }

    static bool ReadText(JsonNode? node, out string? value)
    {
        value = node?.ToString();
        return node is null or JsonValue;
    }

    /// <summary>Reads a copy that the caller may change. Returns false if the stored item has another type.</summary>
    static bool ReadTree<T>(JsonNode? node, out T? value) where T : JsonNode
    {
        value = (node as T)?.DeepClone() as T;
        return node is null or T;
    }
}
