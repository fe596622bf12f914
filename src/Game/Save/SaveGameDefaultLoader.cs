using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>What a player without any stored game reads: defaults all over.</summary>
public sealed class SaveGameDefaultLoader : ILoader
{
    /// <summary>Written into every save of this build.</summary>
    public const int Version = 32300;

    public int LoaderVersion => Version;
    public int LoadedVersion => Version;

    public bool LoadItem(string itemName, out int value, int defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out DateTime value, DateTime defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out TimeSpan value, TimeSpan defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out float value, float defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out bool value, bool defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out long value, long defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out ulong value, ulong defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out string? value, string? defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out JsonObject? value, JsonObject? defaultValue) => Default(out value, defaultValue);
    public bool LoadItem(string itemName, out JsonArray? value, JsonArray? defaultValue) => Default(out value, defaultValue);

    public bool LoadFromStorage() => true;

    public void EnterSubtree(string? itemName, int arrayElement = -1) { }

    public void LeaveSubtree() { }

    static bool Default<T>(out T value, T defaultValue)
    {
        value = defaultValue;
        return false;
    }
}

/// <summary>Readers that need no file.</summary>
public static class SaveGameLoaders
{
    public static ILoader Default { get; } = new SaveGameDefaultLoader();
}
