/*
 * Looks up saved items through a cursor over a JSON tree. A loader for a local file starts with an
 * empty tree and finds nothing until LoadFromStorage has decrypted and parsed the file, while one
 * for a profile gets its tree at construction. Lookups depend on the subtree last entered.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Crypt;
using Skelmoor.Services;

namespace Skelmoor.SaveGame;

/// <summary>Loads items from a JSON object: a local save file or the player's profile.</summary>
public sealed class SaveGameJsonLoader : ILoader
{
    readonly string? fileName;
    JsonCursor cursor = new([]);

    /// <param name="version">the version in the file's name</param>
    public SaveGameJsonLoader(int version, string fileName)
    {
        LoadedVersion = version;
        this.fileName = fileName;
    }

    SaveGameJsonLoader(JsonObject profile)
    {
        // Must precede the version, which is looked up through this cursor. A profile without that
        // item counts as the current version, so it isn't rejected as newer.
        cursor = new JsonCursor(profile);
        LoadedVersion = this.LoadItem(SaveGameService.SaverVersionKey, SaveGameJsonSaver.Version);
    }

    public int LoaderVersion => SaveGameJsonSaver.Version;
    public int LoadedVersion { get; }

    public static SaveGameJsonLoader FromServerJsonObject(JsonObject profile) => new(profile);

    /// <summary>
    /// An item stored as JSON null counts as found, with a null value.
    /// </summary>
    public bool TryGetItem(string itemName, out JsonNode? value) => cursor.Current.TryGetPropertyValue(itemName, out value);

    public void EnterSubtree(string? itemName, int arrayElement = -1) => cursor.Enter(itemName, arrayElement, create: false);

    public void LeaveSubtree() => cursor.Leave();

    /// <summary>Reads the file. Returns false if it is missing or can't be read.</summary>
    public bool LoadFromStorage()
    {
        // Without a file name this is the data folder itself, for which File.Exists returns false.
        string path = Path.Combine(DataFolder.Path, fileName ?? "");
        if (!File.Exists(path))
            return false;

        try
        {
            byte[] content = BusyFile.Retry(() => File.ReadAllBytes(path));
            string json = CryptUtils.Decrypt(content, SaveGameJsonSaver.XorKey);
            // Replaced only after parsing succeeds, so a failed read keeps the previous tree.
            cursor = new JsonCursor(SavedJson.Parse(json) ?? throw new InvalidDataException("The file contains no JSON object."));
            Log.Info($"LoadFromStorage, opened crypted save file {fileName} ({content.Length} bytes), load ok");
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException or JsonException)
        {
            Log.Error($"FAILED to read crypted file {fileName}\n{error.Message}");
            return false;
        }
    }
}
