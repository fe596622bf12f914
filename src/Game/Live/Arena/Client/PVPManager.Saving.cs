using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.ServerUnitsSerializer;

namespace Skelmoor;

/// <summary>Saves the player's state in the profile, and the room as last seen on this machine.</summary>
public sealed partial class PVPManager : ISaveable
{
    const string Prefix = "PVPManager.";

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(Prefix + "loseCount", LoseCount);
        saverServer.SaveItem(Prefix + "editDeckBalloonState", (int)EditDeckBalloonState.CurrentState);
        saverServer.SaveItem(Prefix + "leaguesMenuBalloonState", (int)LeaguesMenuBalloonState.CurrentState);
        saverServer.SaveItem(Prefix + "needSendDeck", isDeckDirty);
        saverServer.SaveItem(Prefix + "sentDefence", sentDefence);
        saverLocal.SaveItem(Prefix + "sentDefence", sentDefence);
        saverServer.SaveItem(Prefix + "pvpStudied", PVPStudied);
        saverServer.SaveItem(Prefix + "pvpAvailableMenuShowed", PVPAvailableMenuShowed);
        saverServer.SaveItem(Prefix + "pvpFightMenuShowed", PVPFightMenuShowed);
        saverServer.SaveItem(Prefix + "lastKnownLeague", LastKnownLeague);
        saverServer.SaveItem(Prefix + "lastKnownRank", LastKnownRank);
        saverServer.SaveItem(Prefix + "raisedFromLeague", promotedFromLeague);
        saverServer.SaveItem(Prefix + "paidResult", LastPaidResult);
        saverServer.Store(Prefix + "paidResults", ServiceJson.ToNode(paidResults));

        if (unpaidFight != null)
            saverServer.SaveItem(Prefix + "unpaidFight", ServiceJson.ToNode(unpaidFight).AsObject());

        saverServer.Store(Prefix + "usersWithDroppedItems", ServiceJson.ToNode(UsersWithDroppedItems));

        var decks = new JsonObject();
        foreach (var (index, deck) in Decks.Index())
        {
            decks[$"{index}"] = SerializeCommon(deck, ServerUnitsSerializerOptions.OnlyPositions);
            decks[$"{index}_s"] = SerializeSkins(deck);
        }

        saverServer.SaveItem(Prefix + "pvpDecks", decks);
        saverServer.SaveItem(Prefix + "activeDeckIndex", ActiveDeckIndex);

        if (RoomCache != null)
            saverLocal.SaveItem(Prefix + "roomCache", new JsonObject { ["room"] = RoomCache.ToJson(), ["date"] = roomCacheDateTime });
    }

    public void CleanupBeforeOnLoad()
    {
        Decks = CreateStarterDecks();
        RoomCache = null;
        roomCacheDateTime = DateTime.MinValue;
        ForgetChanges();
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        LoseCount = loaderServer.LoadItem(Prefix + "loseCount", 0);
        EditDeckBalloonState = new((BalloonState.State)loaderServer.LoadItem(Prefix + "editDeckBalloonState", 0));
        LeaguesMenuBalloonState = new((BalloonState.State)loaderServer.LoadItem(Prefix + "leaguesMenuBalloonState", 0));
        isDeckDirty = loaderServer.LoadItem(Prefix + "needSendDeck", false);

        // Each machine has its own arena, which may have another defence than the one that the profile's last machine has sent.
        string? sentByLastMachine = loaderServer.LoadItem(Prefix + "sentDefence", "");
        sentDefence = loaderLocal.LoadItem(Prefix + "sentDefence", sentByLastMachine) ?? "";

        PVPStudied = loaderServer.LoadItem(Prefix + "pvpStudied", false);

        var userIds = loaderServer.LoadItem(Prefix + "usersWithDroppedItems", new JsonArray()) ?? [];
        UsersWithDroppedItems = [.. userIds.Select(id => $"{id}")];
        ActiveDeckIndex = Math.Clamp(loaderServer.LoadItem(Prefix + "activeDeckIndex", 0), 0, DeckCount - 1);

        var decks = loaderServer.LoadItem(Prefix + "pvpDecks", new JsonObject());
        for (int index = 0; index < DeckCount; index++)
            Decks[index] = ReadOwnDeck(decks?[$"{index}"], decks?[$"{index}_s"]) ?? CreateStarterDeck();

        var cache = loaderLocal.LoadItem(Prefix + "roomCache", new JsonObject());
        RoomCache = Room.FromJson(cache?["room"] as JsonObject);
        if (cache?["date"] is JsonValue date)
            date.TryGetValue(out roomCacheDateTime);

        LastKnownLeague = loaderServer.LoadItem(Prefix + "lastKnownLeague", 0);
        LastKnownRank = loaderServer.LoadItem(Prefix + "lastKnownRank", 0);
        LastPaidResult = loaderServer.LoadItem(Prefix + "paidResult", 0);

        var savedResults = loaderServer.LoadItem(Prefix + "paidResults", new JsonArray())?.OfType<JsonValue>() ?? [];
        var numbers = savedResults.Select(it => it.TryGetValue(out int number) ? number : 0);
        // Older games only saved the last paid result.
        paidResults = [.. numbers.Append(LastPaidResult).Distinct()];

        var fight = Room.Read<UnpaidFight>(loaderServer.LoadItem(Prefix + "unpaidFight", (JsonObject?)null));
        bool hasWins = fight is { Defeated.Length: > 0 };
        unpaidFight = hasWins ? fight : null;
        promotedFromLeague = Math.Clamp(loaderServer.LoadItem(Prefix + "raisedFromLeague", 0), 0, TotalLeaguesCount - 1);

        // A player who has been in a league has already seen this screen.
        PVPAvailableMenuShowed = loaderServer.LoadItem(Prefix + "pvpAvailableMenuShowed", LastKnownLeague != 0);
        PVPFightMenuShowed = loaderServer.LoadItem(Prefix + "pvpFightMenuShowed", LastKnownLeague != 0);
    }

    /// <summary>Reads a saved deck; null if it is empty.</summary>
    List<ServerUnit>? ReadOwnDeck(JsonNode? numbers, JsonNode? skins)
    {
        var deck = Deserialize(ToBytes(numbers) ?? [], ServerUnitsSerializerOptions.OnlyPositions, ToBytes(skins));
        ValidateDeck(deck);
        return deck.Count > 0 ? deck : null;
    }
}
