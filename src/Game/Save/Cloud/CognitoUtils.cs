using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Crypt;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Converts between a player's profile and its dataset record.</summary>
public static class CognitoUtils
{
    /// <summary>The placeholder id of players who have none yet.</summary>
    public const string UnassignedIdentityId = "unknown";

    static uint XorKey => SettingsFile.GetUInt("keys.profile");

    public static string ConvertToNonNullIdentityId(string? identityId) =>
        string.IsNullOrEmpty(identityId) ? UnassignedIdentityId : identityId;

    /// <summary>Converts a profile to the text of its record: encrypted for players, plain JSON for developers.</summary>
    public static string ConvertJsonToRecordValue(JsonObject json, bool isProduction)
    {
        string text = json.ToJsonString();
        return isProduction ? CryptUtils.EncryptString(text, XorKey) : text;
    }

    /// <summary>Reads a profile from its record; an empty one if there is no record.</summary>
    /// <exception cref="InvalidOperationException">the profile can't be read; the message is for the player</exception>
    public static JsonObject GetJObject(string? recordValue, bool isProduction)
    {
        string text = recordValue ?? "";
        if (text == "")
            return [];

        // Developers may have records in plain JSON.
        if (isProduction || text[0] != '{')
            text = Decode(text);

        return GetJObjectFromJsonString(text);
    }

    public static JsonObject GetJObjectFromJsonString(string json)
    {
        if (json == "")
            return [];

        try
        {
            return SavedJson.Parse(json) ?? throw new JsonException("no object");
        }
        catch (JsonException error)
        {
            throw new InvalidOperationException("Save data is corrupted", error);
        }
    }

    static string Decode(string recordValue)
    {
        try
        {
            return CryptUtils.DecryptString(recordValue, XorKey);
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            throw new InvalidOperationException("Save data is incompatible. Reinstall the game. " + error.Message, error);
        }
    }
}
