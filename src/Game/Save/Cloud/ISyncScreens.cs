using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>What a sync needs of the player and of the scenes.</summary>
public interface ISyncScreens
{
    /// <summary>Whether there is something in this profile that the player could lose.</summary>
    bool HasBegun(JsonObject profile);

    /// <summary>
    /// Asks the player whether he wants to go on with this profile in place of the one that is being played. To be called if both have
    /// begun.
    /// </summary>
    /// <param name="answer">called once: true takes this profile, false keeps the one that is being played, null leaves it open</param>
    void AskToTake(JsonObject profile, Action<bool?> answer);

    /// <summary>Leaves the scene for the map.</summary>
    /// <param name="load">loads the other progress; called in between, when nothing shows the old one</param>
    void ReloadMap(Action load);
}
