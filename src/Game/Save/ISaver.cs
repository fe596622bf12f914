using System.Text.Json.Nodes;

namespace Skelmoor.SaveGame;

/// <summary>Takes the items of all managers, each under a name that no other uses, and stores them together.</summary>
public interface ISaver
{
    int SaverVersion { get; }

    void SaveItem(string itemName, int value);
    void SaveItem(string itemName, DateTime value);
    void SaveItem(string itemName, TimeSpan value);
    void SaveItem(string itemName, float value);
    void SaveItem(string itemName, bool value);
    void SaveItem(string itemName, long value);
    void SaveItem(string itemName, ulong value);
    void SaveItem(string itemName, string? value);
    void SaveItem(string itemName, JsonObject? value);
    void SaveItem(string itemName, JsonArray? value);

    /// <summary>Writes what was collected and starts anew.</summary>
    void SaveToStorage();

    void EnterSubtree(string? itemName, int arrayElement = -1);
    void LeaveSubtree();
}
