using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Skelmoor.Services;

namespace Skelmoor.SaveGame;

/// <summary>Reads what a player's game has stored, whichever version of it did.</summary>
static partial class SavedJson
{
    /// <returns>null if it is no object</returns>
    /// <exception cref="JsonException">it is no JSON at all</exception>
    public static JsonObject? Parse(string json) => ForgivingJson.Parse(ForeignMinus().Replace(json, "-")) as JsonObject;

    /// <summary>
    /// Earlier versions wrote the minus within texts ("-3:2" for a tile) as the player's country does: Swedes have a longer one, and Arabs
    /// put marks around theirs that nobody sees.
    /// </summary>
    [GeneratedRegex(@"(\\u(061C|200E|200F))*(-|\\u2212)(\\u200E)*(?=[0-9])", RegexOptions.IgnoreCase)]
    private static partial Regex ForeignMinus();
}
