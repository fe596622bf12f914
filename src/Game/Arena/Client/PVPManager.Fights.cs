/*
 * Sends the beginning and end of fights to PVPServer and turns its answers into battles or room
 * updates. Both Begin methods pass rival data through ReadRival, which checks and trims it, and
 * then raise BattleReady through StartBattle. The End methods take over the room from the answer
 * and record dog tags. BeginFightRoom also remembers who was already defeated, which EndFightRoom
 * needs later, so the two belong together in that order.
 */
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using static Skelmoor.PVPServer;
using static Skelmoor.ServerUnitsSerializer;

namespace Skelmoor;

/// <summary>Begins and ends fights. What the arena says of a rival comes from outside: whatever a battle couldn't bear is left out.</summary>
public sealed partial class PVPManager
{
    /// <summary>
    /// Ids of the rivals already defeated when the current series began, so that EndFightRoom
    /// doesn't count them again.
    /// </summary>
    List<string> onBeginFightRoomDefeated = [];

    /// <summary>The rivals are known, and the map may load the battle.</summary>
    public event Action<PVPBattleSettings> BattleReady = delegate { };

    /// <param name="callback">only if no battle starts; with a fresh room if the rival has left it</param>
    public void BeginFightUser(string rivalGcid, string nick, Action<Room?> callback) => PVPServer.Instance.BeginFightUser(rivalGcid, response =>
    {
        if (response.RoomObject is { } room)
        {
            Log.Line("User wasn't found");
            TakeRoom(room);
            callback(room);
        }
        else if (response.Error == null && ReadRival(rivalGcid, nick, response.Deck, response.Skins, response.SpecPowers, response.Bus) is { } rival)
        {
            StartBattle(PVPBattleSettings.BattleMode.User, [rival], instaPromoteWins: -1);
        }
        else
        {
            Log.Warning("Empty response.");
            callback(null);
        }
    });

    /// <summary>After a win only.</summary>
    public void EndFightUser(string rivalGcid, Action<EndFightUserResponse> callback) => PVPServer.Instance.EndFightUser(rivalGcid, response =>
    {
        if (response.RoomObject is { } room)
        {
            dogTagsToMe.Add(rivalGcid);
            TakeRoom(room);
        }
        callback(response);
    });

    /// <param name="callback">only if no battle starts</param>
    public void BeginFightRoom(Action callback) => PVPServer.Instance.BeginFightRoom(response =>
    {
        // The pattern rejects an empty list as well as null, so a battle has at least one rival.
        if (ReadRivals(response) is not [_, ..] rivals)
        {
            Log.Warning(response.Error ?? "BeginFightRoom Invalid server response");
            callback();
            return;
        }
        onBeginFightRoomDefeated = [.. rivals.Where(static rival => rival.AlreadyDefeated).Select(static rival => rival.UserId)];
        StartBattle(PVPBattleSettings.BattleMode.Room, rivals, response.InstaPromoteWins);
    });

    /// <param name="defeated">in this series</param>
    public void EndFightRoom(IEnumerable<string> defeated, Action<EndFightRoomResponse>? callback) => PVPServer.Instance.EndFightRoom(defeated, response =>
    {
        if (response.RoomObject is { } room)
        {
            // Only new wins add dog tags. If IdsAt returns A, B and C, and A was defeated before
            // the series, B and C are added.
            dogTagsToMe.AddRange(room.IdsAt(room.CurUserMedals).Except(onBeginFightRoomDefeated));
            TakeRoom(room);
            if (response.Status == StatusData.PromotedAtOnce)
            {
                // The new room already has the higher league, so a player now in league 5 was
                // raised from 4.
                raisedFromLeague = room.League - 1;
                SaveGameService.Instance.SaveUserData("Promoted at once");
            }
        }
        callback?.Invoke(response);
    });

    /// <summary>
    /// The deck is copied into a new list, so adding or removing units later doesn't alter this
    /// battle. Without a cached room, the last known league is used.
    /// </summary>
    void StartBattle(PVPBattleSettings.BattleMode mode, List<PVPEnemy> rivals, int instaPromoteWins) =>
        Log.Guard(BattleReady, new PVPBattleSettings(mode, [.. ActiveDeck], rivals, instaPromoteWins, RoomCache?.League ?? LastKnownLeague));

    /// <summary>None unless all of them are whole.</summary>
    static List<PVPEnemy>? ReadRivals(BeginFightRoomResponse response)
    {
        // The lists run parallel to ids. Longer ones are accepted, but a shorter one would fail in
        // the loop below: with 3 ids, 2 nicks reject the answer. Defeated holds indexes into ids,
        // here 0 to 2.
        if (response is not { Error: null, UserIds: { } ids, Nicks: { } nicks, Decks: { } decks, Buses: { } buses, Skins: { } skins }
            || response is not { SpecPowers: { } powers, Defeated: { } defeated }
            || ((int[])[nicks.Count, decks.Count, buses.Count, skins.Count, powers.Count]).Min() < ids.Count
            || defeated.Exists(place => place < 0 || place >= ids.Count))
            return null;
        List<PVPEnemy> rivals = [];
        for (int i = 0; i < ids.Count; i++)
        {
            // One unreadable rival rejects the whole room, since skipping it would shift the list
            // against the server's indexes.
            if (ReadRival(ids[i], nicks[i], decks[i], skins[i], powers[i], buses[i]) is not { } rival)
                return null;
            rivals.Add(rival with { AlreadyDefeated = defeated.Contains(i) });
        }
        return rivals;
    }

    /// <summary>None without a bus or without anybody to fight.</summary>
    /// <param name="busList">the paint, then each part and its place</param>
    static PVPEnemy? ReadRival(string id, string nick, JsonNode? deckList, JsonNode? skins, uint powers, JsonNode? busList)
    {
        var deck = Deserialize(
            ToBytes(deckList) ?? [], ServerUnitsSerializerOptions.WithUpgradeRates, ToBytes(skins), powers, IsValidCreatureTypeXmas, validatePos: true);
        // A missing bus rejects the rival, but an empty one passes and gets paint 0 and no parts.
        if (deck.Count == 0 || ToBytes(busList) is not { } bus)
            return null;
        // A paint number outside the known range becomes 0 instead of rejecting the rival.
        var paint = (PaintManager.Paint)(bus is [var first, ..] && first < PaintManager.TotalPaintsNumber ? first : 0);
        // One paint byte plus pairs makes an odd length: 5 bytes are the paint and two parts. With
        // an even length everything is skipped, so no parts remain, though the first byte still
        // sets the paint. Each chunk thus has both bytes. Unknown parts and places are dropped one
        // by one.
        var parts = bus.Skip(bus.Length % 2 == 1 ? 1 : bus.Length).Chunk(2)
            .Select(static pair => new OwnedPart(CarPartsPacker.UnpackCarPartIdFromByte(pair[0]), pair[1]))
            .Where(static part => part.Info != null && CarPartPositionsStorage.Positions.ContainsKey(part.PositionID!.Value));
        // Levels above the maximum are lowered to it, and the unit stays in the deck.
        var people = deck.Select(static unit => unit with { UnitLevel = Math.Min(unit.UnitLevel, BusManager.MaxLevel) });
        return new PVPEnemy(id, nick, [.. people], paint, [.. parts], AlreadyDefeated: false);
    }
}
