using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Discards all items. Used for the side that isn't being saved.</summary>
public sealed class SaveGameDefaultSaver : ISaver
{
    public int SaverVersion => SaveGameJsonSaver.Version;

    public void Store(string itemName, JsonNode? value) { }

    public void SaveToStorage() { }

    public void EnterSubtree(string? itemName, int arrayElement = -1) { }

    public void LeaveSubtree() { }
}

public static class SaveGameSavers
{
    /// <summary>Discards all items.</summary>
    public static ISaver Default { get; } = new SaveGameDefaultSaver();
}
