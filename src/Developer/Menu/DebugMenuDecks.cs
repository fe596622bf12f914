using Skelmoor.Services.KORVDex;

namespace Skelmoor.Debugging;

/// <summary>Requests the top decks of a mission, and sends an invented one.</summary>
sealed class DebugMenuDecks : DebugPanel
{
    /// <summary>A very long name, to see how the list of decks copes with it.</summary>
    const string Nick = "TestNicksrklviyhweirubyhmsribyhkswghsriulghsohhlqq";

    int missionId = MissionsStorage.FirstMissionId;
    string status = "";

    protected override void AddEntries()
    {
        Rows.Text(() => "DebugMenuDecks Mission");
        Rows.InputField(() => $"{missionId}", typed => _ = int.TryParse(typed, out missionId));
        Rows.Button("GetDecks", GetDecks);
        Rows.Button("PutDeck", PutDeck);
        Rows.Text(() => status, cells: 4);
    }

    void GetDecks()
    {
        status = "GetDecks...";
        TopDecksManager.Instance.GetDecks(missionId, result => status = result.Error != null
            ? $"Error:<{result.Error}>"
            : $"Success, {result.TopDecks!.Decks.Count} decks, <{result.Response?.Data?.Length}>");
    }

    void PutDeck()
    {
        status = "PutDeck...";
        TopDecksManager.Instance.PutDeck(missionId, CreateDeck(), result => status = result.Error != null
            ? $"Error:<{result.Error}>"
            : $"Success:<{result.Response.Data?.Length}>");
    }

    static TopDecks.Deck CreateDeck()
    {
        // the service rejects decks with impossible levels
        int maxLevel = BusManager.MaxLevel;
        var units = new TopDecks.Unit[]
        {
            new((byte)CreatureType.h_firefighter, GetRandomByte(maxLevel), 0),
            new((byte)CreatureType.h_charlotte, GetRandomByte(maxLevel), GetRandomByte(2)),
            new((byte)CreatureType.h_austin, (byte)maxLevel, 0),
        };

        var buffs = new SortedDictionary<byte, byte>();
        foreach (var type in BuffManager.All.Where(_ => GetRandomByte(2) == 0))
            buffs[(byte)type] = (byte)(1 + GetRandomByte(19));

        return new TopDecks.Deck(Nick + Random.Shared.Next(10_000), GetRandomByte(3), units, buffs, (TopDecks.StarsEnum)GetRandomByte(3));
    }

    static byte GetRandomByte(int end) => (byte)Random.Shared.Next(end);
}
