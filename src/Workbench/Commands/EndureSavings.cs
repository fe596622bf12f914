using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor.Workbench;

/// <summary>
/// Somebody who owns as much as a player of many months, and notices when parts of different saves were mixed: all numbers of
/// his pile follow from their count.
/// </summary>
sealed class Savings : ISaveable
{
    const int PileSize = 8000;

    int localCount;
    JsonArray? localPile, pile;

    public int Count { get; private set; }

    /// <summary>The profile is written before the local file, so sudden ends may leave that one behind.</summary>
    public bool AreWhole => localCount <= Count && IsPileOf(localCount, localPile) && IsPileOf(Count, pile);

    public void Earn() => Count++;

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverLocal.SaveItem("Savings.Count", Count);
        saverLocal.SaveItem("Savings.Pile", PileOf(Count));
        saverServer.SaveItem("Savings.Count", Count);
        saverServer.SaveItem("Savings.Pile", PileOf(Count));
    }

    public void CleanupBeforeOnLoad() => Count = 0;

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        localCount = loaderLocal.LoadItem("Savings.Count", 0);
        localPile = loaderLocal.LoadItem("Savings.Pile", (JsonArray?)null);
        Count = loaderServer.LoadItem("Savings.Count", 0);
        pile = loaderServer.LoadItem("Savings.Pile", (JsonArray?)null);
    }

    static bool IsPileOf(int count, JsonArray? pile) => count == 0 || JsonNode.DeepEquals(pile, PileOf(count));

    static JsonArray PileOf(int count)
    {
        var random = new Random(count);
        return [.. Enumerable.Range(0, PileSize).Select(_ => JsonValue.Create(random.Next()))];
    }
}
