using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Gives stored items back. An item that is missing or of another kind is its default, and the answer is false.</summary>
public interface ILoader
{
    /// <summary>The version that this reader understands.</summary>
    int LoaderVersion { get; }

    /// <summary>The version of what was read.</summary>
    int LoadedVersion { get; }

    bool LoadItem(string itemName, out int value, int defaultValue);
    bool LoadItem(string itemName, out DateTime value, DateTime defaultValue);
    bool LoadItem(string itemName, out TimeSpan value, TimeSpan defaultValue);
    bool LoadItem(string itemName, out float value, float defaultValue);
    bool LoadItem(string itemName, out bool value, bool defaultValue);
    bool LoadItem(string itemName, out long value, long defaultValue);
    bool LoadItem(string itemName, out ulong value, ulong defaultValue);
    bool LoadItem(string itemName, out string? value, string? defaultValue);
    bool LoadItem(string itemName, out JsonObject? value, JsonObject? defaultValue);
    bool LoadItem(string itemName, out JsonArray? value, JsonArray? defaultValue);

    bool LoadFromStorage();

    void EnterSubtree(string? itemName, int arrayElement = -1);
    void LeaveSubtree();
}

/// <summary>The usual way to read an item: its value, or the default.</summary>
public static class ILoaderExtensions
{
    public static int LoadItem(this ILoader loader, string itemName, int defaultValue)
    {
        loader.LoadItem(itemName, out int value, defaultValue);
        return value;
    }

    public static DateTime LoadItem(this ILoader loader, string itemName, DateTime defaultValue)
    {
        loader.LoadItem(itemName, out DateTime value, defaultValue);
        return value;
    }

    public static TimeSpan LoadItem(this ILoader loader, string itemName, TimeSpan defaultValue)
    {
        loader.LoadItem(itemName, out TimeSpan value, defaultValue);
        return value;
    }

    public static float LoadItem(this ILoader loader, string itemName, float defaultValue)
    {
        loader.LoadItem(itemName, out float value, defaultValue);
        return value;
    }

    public static bool LoadItem(this ILoader loader, string itemName, bool defaultValue)
    {
        loader.LoadItem(itemName, out bool value, defaultValue);
        return value;
    }

    public static long LoadItem(this ILoader loader, string itemName, long defaultValue)
    {
        loader.LoadItem(itemName, out long value, defaultValue);
        return value;
    }

    public static ulong LoadItem(this ILoader loader, string itemName, ulong defaultValue)
    {
        loader.LoadItem(itemName, out ulong value, defaultValue);
        return value;
    }

    public static string? LoadItem(this ILoader loader, string itemName, string? defaultValue)
    {
        loader.LoadItem(itemName, out string? value, defaultValue);
        return value;
    }

    public static JsonObject? LoadItem(this ILoader loader, string itemName, JsonObject? defaultValue)
    {
        loader.LoadItem(itemName, out JsonObject? value, defaultValue);
        return value;
    }

    public static JsonArray? LoadItem(this ILoader loader, string itemName, JsonArray? defaultValue)
    {
        loader.LoadItem(itemName, out JsonArray? value, defaultValue);
        return value;
    }
}
