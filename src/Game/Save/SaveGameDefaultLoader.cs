using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Finds no items, so that a player without a saved game starts with defaults.</summary>
public sealed class SaveGameDefaultLoader : ILoader
{
    public int LoaderVersion => SaveGameJsonSaver.Version;
    public int LoadedVersion => SaveGameJsonSaver.Version;

    public bool TryGetItem(string itemName, out JsonNode? value)
    {
        value = null;
        return false;
    }

    public bool LoadFromStorage() => true;

    public void EnterSubtree(string? itemName, int arrayElement = -1) { }

    public void LeaveSubtree() { }
}

public static class SaveGameLoaders
{
    /// <summary>Finds nothing, so that everything loads as its default.</summary>
    public static ILoader Default { get; } = new SaveGameDefaultLoader();
}
