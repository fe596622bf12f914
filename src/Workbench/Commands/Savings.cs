using System.Text.Json.Nodes;
using Skelmoor.SaveGame;

namespace Skelmoor.Workbench;

/// <summary>A player's earnings: a count, and a list of numbers derived from it, which reveals mixed-up saves.</summary>
sealed class Savings : ISaveable
{
    /// <summary>
    /// Fills several pages of the database, but is small enough for a save to spend most of its time writing, which is when a kill does
    /// harm.
    /// </summary>
    const int PayloadSize = 1500;

    JsonArray? localPayload, payload;

    public int Count { get; private set; }

    /// <summary>The count in the local file.</summary>
    public int LocalCount { get; private set; }

    /// <summary>Whether each payload matches its count. The local file may be older than the profile, which is written first.</summary>
    public bool IsConsistent => LocalCount <= Count && IsValidPayload(LocalCount, localPayload) && IsValidPayload(Count, payload);

    public void Earn() => Count++;

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverLocal.SaveItem("Savings.Count", Count);
        saverLocal.SaveItem("Savings.Payload", CreatePayload(Count));
        saverServer.SaveItem("Savings.Count", Count);
        saverServer.SaveItem("Savings.Payload", CreatePayload(Count));
    }

    public void CleanupBeforeOnLoad() => Count = 0;

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        LocalCount = loaderLocal.LoadItem("Savings.Count", 0);
        localPayload = loaderLocal.LoadItem("Savings.Payload", (JsonArray?)null);
        Count = loaderServer.LoadItem("Savings.Count", 0);
        payload = loaderServer.LoadItem("Savings.Payload", (JsonArray?)null);
    }

    static bool IsValidPayload(int count, JsonArray? payload) => count == 0 || JsonNode.DeepEquals(payload, CreatePayload(count));

    static JsonArray CreatePayload(int count)
    {
        var random = new Random(count);
        return [.. Enumerable.Range(0, PayloadSize).Select(_ => JsonValue.Create(random.Next()))];
    }
}
