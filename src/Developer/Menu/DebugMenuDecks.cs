using Skelmoor.Services.KORVDex;

namespace Skelmoor.Debugging;

/// <summary>Requests the top decks of a mission, and sends an invented one.</summary>
sealed class DebugMenuDecks : DebugPanel
{
    const string Nick = "TestNick";

    int missionId = MissionsStorage.FirstMissionId;
    string status = "";

    protected override void Fill()
    {
        Rows.Text(static () => "DebugMenuDecks Mission");
        Rows.Input(() => $"{missionId}", typed => _ = int.TryParse(typed, out missionId));
        Rows.Button("GetDecks", GetDecks);
        Rows.Button("PutDeck", PutDeck);
        Rows.Text(() => status, cells: 4);
    }

    void GetDecks()
    {
        status = "GetDecks...";
        TopDecksManager.Instance.GetDecks(missionId, result => status = result.Error != null
            ? $"Error:<{result.Error}>"
            : $"Success, {result.TopDecks!.Decks.Count} decks");
    }

    void PutDeck()
    {
        status = "PutDeck...";
        TopDecksManager.Instance.PutDeck(missionId, MakeDeck(), result => status = result.Error != null
            ? $"Error:<{result.Error}>"
            : $"Success:<{result.Response.Data?.Length}>");
    }

    static TopDecks.Deck MakeDeck()
    {
        // the service rejects impossible decks
        int levels = BusManager.MaxLevel;
        var units = new TopDecks.Unit[]
        {
            new((byte)CreatureType.h_firefighter, DrawBelow(levels), 0),
            new((byte)CreatureType.h_charlotte, DrawBelow(levels), DrawBelow(2)),
            new((byte)CreatureType.h_austin, (byte)levels, 0),
        };
        var buffs = new SortedDictionary<byte, byte>();
        foreach (var type in BuffManager.All.Where(static _ => DrawBelow(2) == 0))
            buffs[(byte)type] = (byte)(1 + DrawBelow(19));
        return new TopDecks.Deck(Nick + Random.Shared.Next(10_000), DrawBelow(3), units, buffs, (TopDecks.StarsEnum)DrawBelow(3));
    }

    static byte DrawBelow(int end) => (byte)Random.Shared.Next(end);
}
