using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Skelmoor.Services;

namespace Skelmoor.SaveGame;

/// <summary>Reads the JSON that any version of the game has saved.</summary>
static partial class SavedJson
{
    /// <returns>null if it is no object</returns>
    /// <exception cref="JsonException">it is no JSON at all</exception>
    public static JsonObject? Parse(string json) => ForgivingJson.Parse(ForeignMinus().Replace(json, "-")) as JsonObject;

    /// <summary>
    /// Finds minus signs of other countries. Earlier versions wrote numbers within texts ("-3:2" for a tile) by the player's region:
    /// Swedish has a longer minus, Arabic invisible marks around it.
    /// </summary>
    [GeneratedRegex(@"(\\u(061C|200E|200F))*(-|\\u2212)(\\u200E)*(?=[0-9])", RegexOptions.IgnoreCase)]
    private static partial Regex ForeignMinus();
}
