using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>What a sync needs of the player and of the scenes.</summary>
public interface ISyncScreens
{
    /// <summary>Whether another progress shall take the place of the one that is being played.</summary>
    /// <param name="isConflict">both are the same player's, and one of them will be gone</param>
    /// <param name="answer">true takes the other one, false keeps this one, and none leaves the question open; given once</param>
    void AskToTake(JsonObject profile, bool isConflict, string nick, Action<bool?> answer);

    /// <summary>Leaves the scene for the map. The other progress is loaded in between, when nothing shows the old one.</summary>
    void ReloadMap(Action load);
}
