using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>
/// A manager of things that a player can gain or lose. Only these decide whether two profiles differ, since other saved items also change
/// with the date or the version, or when the player looks at something.
/// </summary>
public interface IPlayerProgress : ISaveable
{
    /// <summary>The items that change without a gain or loss by the player, for example when he looks at something.</summary>
    IEnumerable<string> IgnoredKeys => [];

    /// <summary>Returns a saved item without the parts of it that only record what the player has looked at.</summary>
    JsonNode? RemoveSeen(JsonNode? item) => item;
}
