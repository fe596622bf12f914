using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Skelmoor.Services;

namespace Skelmoor.SaveGame;

/// <summary>Reads JSON that was saved by any version of the game.</summary>
static partial class SavedJson
{
    /// <returns>null if it isn't an object</returns>
    /// <exception cref="JsonException">it isn't valid JSON</exception>
    public static JsonObject? Parse(string json) => LenientJson.Parse(LocalizedMinus().Replace(json, "-")) as JsonObject;

    /// <summary>
    /// Finds localised minus signs. Earlier versions wrote numbers in texts ("-3:2" for a tile) in the player's culture: Swedish has a
    /// longer minus, and Arabic adds invisible marks.
    /// </summary>
    [GeneratedRegex(@"(\\u(061C|200E|200F))*(-|\\u2212)(\\u200E)*(?=[0-9])", RegexOptions.IgnoreCase)]
    private static partial Regex LocalizedMinus();
}
