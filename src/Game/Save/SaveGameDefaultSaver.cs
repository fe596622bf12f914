using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Stands in for the side that isn't saved this time, and forgets all that it gets.</summary>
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
    public static ISaver Default { get; } = new SaveGameDefaultSaver();
}
