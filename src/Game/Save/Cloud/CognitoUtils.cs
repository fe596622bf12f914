using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.Crypt;
using Skelmoor.SaveGame;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Turns a player's profile into a record of his dataset, and back.</summary>
public static class CognitoUtils
{
    /// <summary>Stands for the identity of a player who has none yet.</summary>
    public const string UnassignedIdentityId = "unknown";

    static uint RecordKey => SettingsFile.GetNumber("keys.profile");

    public static string ConvertToNonNullIdentityId(string? identityId) =>
        string.IsNullOrEmpty(identityId) ? UnassignedIdentityId : identityId;

    /// <summary>Returns the record of a profile, which is readable text in a developer's game.</summary>
    public static string ConvertJsonToRecordValue(JsonObject json, bool isProduction)
    {
        string text = json.ToJsonString();
        return isProduction ? CryptUtils.EncryptString(text, RecordKey) : text;
    }

    /// <summary>Reads a profile from its record; an empty one if there is no record.</summary>
    /// <exception cref="InvalidOperationException">with a text for the player: this profile can't be read</exception>
    public static JsonObject GetJObject(string? recordValue, bool isProduction)
    {
        string text = recordValue ?? "";
        if (text == "")
            return [];
        if (isProduction || text[0] != '{')
            text = Decode(text);
        return GetJObjectFromJsonString(text);
    }

    public static JsonObject GetJObjectFromJsonString(string json)
    {
        try
        {
            return json == "" ? [] : SavedJson.Parse(json) ?? throw new JsonException("no object");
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
            return CryptUtils.DecryptString(recordValue, RecordKey);
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            throw new InvalidOperationException("Save data is incompatible. Reinstall the game. " + error.Message, error);
        }
    }
}
