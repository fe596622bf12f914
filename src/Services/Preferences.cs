using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Engine;

namespace Skelmoor.Services;

/// <summary>
/// A few small values by key that are saved separately from the game, in "preferences.json" in the data folder. Changes take effect
/// immediately and are written by <see cref="Save"/>.
/// </summary>
public static class Preferences
{
    public const string FileName = "preferences.json";

    static JsonObject? values;

    static string File => Path.Combine(DataFolder.Path, FileName);

    static JsonObject Values => values ??= Read();

    public static bool Has(string key) => Values.ContainsKey(key);

    public static int GetInt(string key, int defaultValue = 0) => Get(key, defaultValue);

    public static float GetFloat(string key, float defaultValue = 0) => Get(key, defaultValue);

    public static string GetString(string key, string defaultValue = "") => Get(key, defaultValue);

    public static void Set(string key, int value) => Values[key] = value;

    public static void Set(string key, float value) => Values[key] = value;

    public static void Set(string key, string value) => Values[key] = value;

    public static void Delete(string key) => Values.Remove(key);

    public static void DeleteAll() => Values.Clear();

    public static void Save()
    {
        if (values == null)
            return;

        try
        {
            AtomicFile.Write(File, JsonSerializer.SerializeToUtf8Bytes<JsonNode>(values));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences could not be written: {error.Message}");
        }
    }

    /// <summary>Clears the values in memory, so that the file is read again on next use.</summary>
    public static void Reload() => values = null;

    static T Get<T>(string key, T defaultValue) => Values[key] is JsonValue value && value.TryGetValue(out T? item) ? item : defaultValue;

    static JsonObject Read()
    {
        try
        {
            if (System.IO.File.Exists(File))
                return LenientJson.Parse(BusyFile.Retry(() => System.IO.File.ReadAllBytes(File))) as JsonObject ?? [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"The preferences could not be read: {error.Message}");
        }

        return [];
    }
}
