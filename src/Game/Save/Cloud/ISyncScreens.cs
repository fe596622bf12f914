using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>What a sync needs of the player and of the scenes.</summary>
public interface ISyncScreens
{
    /// <summary>There is something in it to lose.</summary>
    bool HasBegun(JsonObject profile);

    /// <summary>Both have begun, and only one of them can be played on.</summary>
    /// <param name="answer">true takes the other one, false keeps the one that is being played, and none leaves the question open; given
    /// once</param>
    void AskToTake(JsonObject profile, Action<bool?> answer);

    /// <summary>Leaves the scene for the map. The other progress is loaded in between, when nothing shows the old one.</summary>
    void ReloadMap(Action load);
}
