using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.ServerUnitsSerializer;

namespace Skelmoor;

/// <summary>Saves the player's state in the profile, and the room as last seen on this machine.</summary>
public sealed partial class PVPManager : ISaveable
{
    const string Item = "PVPManager.";

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        saverServer.SaveItem(Item + "loseCount", LoseCount);
        saverServer.SaveItem(Item + "editDeckBalloonState", (int)EditDeckBalloonState.CurrentState);
        saverServer.SaveItem(Item + "leaguesMenuBalloonState", (int)LeaguesMenuBalloonState.CurrentState);
        saverServer.SaveItem(Item + "needSendDeck", isDeckDirty);
        saverServer.SaveItem(Item + "sentDefence", sentDefence);
        saverServer.SaveItem(Item + "pvpStudied", PVPStudied);
        saverServer.SaveItem(Item + "pvpAvailableMenuShowed", PVPAvailableMenuShowed);
        saverServer.SaveItem(Item + "pvpFightMenuShowed", PVPFightMenuShowed);
        saverServer.SaveItem(Item + "lastKnownLeague", LastKnownLeague);
        saverServer.SaveItem(Item + "lastKnownRank", LastKnownRank);
        saverServer.SaveItem(Item + "raisedFromLeague", promotedFromLeague);
        saverServer.SaveItem(Item + "paidResult", LastPaidResult);
        saverServer.Store(Item + "paidResults", ServiceJson.ToNode(paidResults));
        if (unpaidFight != null)
            saverServer.SaveItem(Item + "unpaidFight", ServiceJson.ToNode(unpaidFight).AsObject());
        saverServer.Store(Item + "usersWithDroppedItems", ServiceJson.ToNode(UsersWithDroppedItems));
        var decks = new JsonObject();
        foreach (var (index, deck) in Decks.Index())
        {
            decks[$"{index}"] = SerializeCommon(deck, ServerUnitsSerializerOptions.OnlyPositions);
            decks[$"{index}_s"] = SerializeSkins(deck);
        }
        saverServer.SaveItem(Item + "pvpDecks", decks);
        saverServer.SaveItem(Item + "activeDeckIndex", ActiveDeckIndex);
        if (RoomCache != null)
            saverLocal.SaveItem(Item + "roomCache", new JsonObject { ["room"] = RoomCache.ToJson(), ["date"] = roomCacheDateTime });
    }

    public void CleanupBeforeOnLoad()
    {
        Decks = CreateStarterDecks();
        RoomCache = null;
        roomCacheDateTime = DateTime.MinValue;
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        LoseCount = loaderServer.LoadItem(Item + "loseCount", 0);
        EditDeckBalloonState = new((BalloonState.State)loaderServer.LoadItem(Item + "editDeckBalloonState", 0));
        LeaguesMenuBalloonState = new((BalloonState.State)loaderServer.LoadItem(Item + "leaguesMenuBalloonState", 0));
        isDeckDirty = loaderServer.LoadItem(Item + "needSendDeck", false);
        sentDefence = loaderServer.LoadItem(Item + "sentDefence", "") ?? "";
        PVPStudied = loaderServer.LoadItem(Item + "pvpStudied", false);
        UsersWithDroppedItems =
            [.. loaderServer.LoadItem(Item + "usersWithDroppedItems", new JsonArray())?.Select(static id => $"{id}") ?? []];
        ActiveDeckIndex = Math.Clamp(loaderServer.LoadItem(Item + "activeDeckIndex", 0), 0, DeckCount - 1);
        var decks = loaderServer.LoadItem(Item + "pvpDecks", new JsonObject());
        for (int index = 0; index < DeckCount; index++)
            Decks[index] = ReadOwnDeck(decks?[$"{index}"], decks?[$"{index}_s"]) ?? CreateStarterDeck();
        var cache = loaderLocal.LoadItem(Item + "roomCache", new JsonObject());
        RoomCache = Room.FromJson(cache?["room"] as JsonObject);
        if (cache?["date"] is JsonValue date)
            date.TryGetValue(out roomCacheDateTime);
        LastKnownLeague = loaderServer.LoadItem(Item + "lastKnownLeague", 0);
        LastKnownRank = loaderServer.LoadItem(Item + "lastKnownRank", 0);
        LastPaidResult = loaderServer.LoadItem(Item + "paidResult", 0);
        var paid = loaderServer.LoadItem(Item + "paidResults", new JsonArray())?.OfType<JsonValue>() ?? [];
        paidResults = [.. paid.Select(static it => it.TryGetValue(out int number) ? number : 0).Append(LastPaidResult).Distinct()];
        var fight = Room.Read<UnpaidFight>(loaderServer.LoadItem(Item + "unpaidFight", (JsonObject?)null));
        unpaidFight = fight is { Defeated: [_, ..] } ? fight : null;
        promotedFromLeague = Math.Clamp(loaderServer.LoadItem(Item + "raisedFromLeague", 0), 0, TotalLeaguesCount - 1);
        // A player who has been in a league has already seen this screen.
        PVPAvailableMenuShowed = loaderServer.LoadItem(Item + "pvpAvailableMenuShowed", LastKnownLeague != 0);
        PVPFightMenuShowed = loaderServer.LoadItem(Item + "pvpFightMenuShowed", LastKnownLeague != 0);
    }

    /// <summary>Reads a saved deck; null if it is empty.</summary>
    List<ServerUnit>? ReadOwnDeck(JsonNode? numbers, JsonNode? skins)
    {
        var deck = Deserialize(ToBytes(numbers) ?? [], ServerUnitsSerializerOptions.OnlyPositions, ToBytes(skins));
        ValidateDeck(deck);
        return deck.Count > 0 ? deck : null;
    }
}
