using System.Text.Json.Nodes;

namespace Skelmoor;

/// <summary>The questions and scene changes that a sync needs.</summary>
public interface ISyncScreens
{
    /// <summary>Whether this profile contains progress that the player could lose.</summary>
    bool HasProgress(JsonObject profile);

    /// <summary>Asks the player whether to replace the current profile with this one. Call this only if both contain progress.</summary>
    /// <param name="onAnswer">called once: true takes this profile, false keeps the current one, null postpones the choice</param>
    void AskToReplace(JsonObject profile, Action<bool?> onAnswer);

    /// <summary>Switches to the map.</summary>
    /// <param name="load">loads the other profile; called between the scenes, when nothing shows the old one</param>
    void ReloadMap(Action load);
}
