using System.Text.Json.Nodes;
using Skelmoor.Crypt;
using Skelmoor.Services;

namespace Skelmoor.SaveGame;

/// <summary>Collects items in a JSON object, for the local save file or the player's profile.</summary>
public sealed class SaveGameJsonSaver : ISaver
{
    /// <summary>The version written into every save.</summary>
    public const int Version = 32300;

    public static string Filename => GetFileName(Version);

    JsonCursor cursor = new([]);

    public static uint XorKey => SettingsFile.GetUInt("keys.save");

    public JsonObject JsonObject => cursor.Root;

    public int SaverVersion => Version;

    public static string GetFileName(int version) => $"{version}.sav";

    public void Store(string itemName, JsonNode? value) => cursor.Current[itemName] = value;

    public void EnterSubtree(string? itemName, int arrayElement = -1) => cursor.Enter(itemName, arrayElement, create: true);

    public void LeaveSubtree() => cursor.Leave();

    /// <exception cref="IOException">the file can't be written; the old one is unchanged</exception>
    public void SaveToStorage()
    {
        byte[] content = CryptUtils.Encrypt(JsonObject.ToJsonString(), XorKey);
        var file = new FileInfo(Path.Combine(DataFolder.Path, Filename));
        string change = file.Exists ? $"Overwriting file {Filename} ({file.Length} bytes)." : $"Creating new file {Filename}.";
        AtomicFile.Write(file.FullName, content);
        Log.Info($"{change} Written file {Filename} ({content.Length} bytes)");
        cursor = new JsonCursor([]);
    }
}
