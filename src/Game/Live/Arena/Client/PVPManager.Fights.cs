using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using static Skelmoor.PVPServer;
using static Skelmoor.ServerUnitsSerializer;

namespace Skelmoor;

/// <summary>
/// Begins and ends fights. What the arena says of a rival comes from outside, so all that a battle couldn't use is left out.
/// </summary>
public sealed partial class PVPManager
{
    /// <summary>A fight whose prize the arena hasn't paid yet.</summary>
    /// <param name="Defeated">the rivals who were beaten, by their ids</param>
    /// <param name="Tags">those of them whose tags are new</param>
    /// <param name="League">the league that pays for the tags; 0 if none does</param>
    sealed record UnpaidFight(bool IsSeries, string[] Defeated, string[] Tags, int League);

    UnpaidFight? unpaidFight;

    /// <summary>Raised when the rivals are known, and the map is to load the battle.</summary>
    public event Action<PVPBattleSettings> BattleReady = delegate { };

    /// <param name="callback">called only if no battle starts; with a fresh room if the rival has left it</param>
    public void BeginFightUser(string rivalGcid, string nick, Action<Room?> callback) => BeforeFight(
        () => PVPServer.Instance.BeginFightUser(rivalGcid, response => OnBegun(rivalGcid, nick, response, callback)),
        () => callback(null));

    void OnBegun(string rivalGcid, string nick, BeginFightUserResponse response, Action<Room?> callback)
    {
        if (response.RoomObject is { } room)
        {
            Log.Line("User wasn't found");
            TakeRoom(room);
            ApplyChanges(room, isNewRoom: false);
            callback(room);
        }
        else if (response.Error == null
            && ReadRival(rivalGcid, nick, response.Deck, response.Skins, response.SpecPowers, response.Bus) is { } rival)
        {
            StartBattle(PVPBattleSettings.BattleMode.User, [rival], instaPromoteWins: -1);
        }
        else
        {
            Log.Warning("Empty response.");
            callback(null);
        }
    }

    /// <summary>
    /// Notes and saves whom the player has beaten, as soon as a battle is decided. The profile keeps this until <see cref="ReportFight"/>
    /// has brought the prize, even if the game is killed.
    /// </summary>
    /// <param name="isOver">false for a series that is broken off: its wins count, too, but pay nothing</param>
    public void NoteFight(PVPBattleSettings fight, IReadOnlyCollection<string> defeated, bool isOver)
    {
        if (defeated.Count > 0)
        {
            string[] tags = [.. defeated.Except(fight.PrevDefeatedUserIds)];
            bool isSeries = fight.CurrentMode == PVPBattleSettings.BattleMode.Room;
            unpaidFight = new UnpaidFight(isSeries, [.. defeated], tags, isOver ? fight.CurrentLeague : 0);
        }
        SaveGameService.Instance.SaveUserData("Arena fight");
    }

    /// <summary>Reports a fight that is still unpaid, and takes its prize.</summary>
    /// <param name="callback">gets what was paid; null if the arena didn't answer, or knows nothing of such a fight</param>
    public void ReportFight(Action<QuestReward?>? callback = null)
    {
        if (unpaidFight is not { } fight)
            callback?.Invoke(null);
        else if (fight.IsSeries)
            PVPServer.Instance.EndFightRoom(fight.Defeated, Take);
        else
            PVPServer.Instance.EndFightUser(fight.Defeated[0], Take);

        void Take(RoomResponse response)
        {
            var reward = TakeEnd(fight, response);
            callback?.Invoke(reward);
        }
    }

    /// <summary>Gives the prize and forgets the fight, both in one save. Does nothing if the arena hasn't answered.</summary>
    QuestReward? TakeEnd(UnpaidFight fight, RoomResponse response)
    {
        // With 400 or 409 the arena says that there was no such fight.
        bool isSettled = response.Error == null || response.HttpCode is 400 or 409;
        if (!isSettled || unpaidFight != fight)
            return null;
        unpaidFight = null;
        QuestReward? reward = null;
        if (response.RoomObject is { } room)
        {
            dogTagsToMe.AddRange(fight.Tags);
            TakeRoom(room);
            if (response.Status == StatusData.PromotedAtOnce)
            {
                PayPromotionNotYetTold();
                raisedFromLeague = room.League - 1;
            }
            var rewardForTag = PVPRewards.Instance.GetReward(PVPRewards.RewardType.EndBattleReward, fight.League);
            reward = (rewardForTag * fight.Tags.Length).Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
        }
        SaveGameService.Instance.SaveUserData("Arena fight paid");
        return reward;
    }

    /// <summary>
    /// Pays for a promotion that the player hasn't been told of. Another one, just won, takes its place and would leave it unpaid.
    /// </summary>
    void PayPromotionNotYetTold()
    {
        if (raisedFromLeague > 0)
            PVPRewards.Instance.GetReward(PVPRewards.RewardType.CoolReward, raisedFromLeague)
                .Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
    }

    /// <summary>Reports a fight that is still unpaid, and then goes on in any case.</summary>
    void AfterReport(Action next)
    {
        // Without the password, which only a status brings, the report has to wait.
        if (unpaidFight == null || !HasPassword)
            next();
        else
            ReportFight(_ => next());
    }

    /// <summary>Reports the last fight and begins this one. Without a password a status is asked for first, which brings one.</summary>
    void BeforeFight(Action begin, Action giveUp)
    {
        if (HasPassword)
            AfterReport(BeginOrAskAgain);
        else
            AskAgain();

        void BeginOrAskAgain()
        {
            if (HasPassword)
                begin();
            else
                AskAgain();
        }

        void AskAgain() => PVPServer.Instance.GetStatus(response =>
        {
            if (response.Error == null)
                AfterReport(begin);
            else
                giveUp();
        });
    }

    /// <param name="callback">called only if no battle starts</param>
    public void BeginFightRoom(Action callback) => BeforeFight(() => PVPServer.Instance.BeginFightRoom(response =>
    {
        if (ReadRivals(response) is not [_, ..] rivals)
        {
            Log.Warning(response.Error ?? "BeginFightRoom Invalid server response");
            callback();
            return;
        }
        StartBattle(PVPBattleSettings.BattleMode.Room, rivals, response.InstaPromoteWins);
    }), callback);

    void StartBattle(PVPBattleSettings.BattleMode mode, List<PVPEnemy> rivals, int instaPromoteWins) =>
        Log.Guard(BattleReady,
            new PVPBattleSettings(mode, [.. ActiveDeck], rivals, instaPromoteWins, RoomCache?.League ?? LastKnownLeague));

    /// <summary>Reads the rivals of a series; null if any of them isn't complete.</summary>
    static List<PVPEnemy>? ReadRivals(BeginFightRoomResponse response)
    {
        if (response is not { Error: null, UserIds: { } ids, Nicks: { } nicks, Decks: { } decks, Buses: { } buses, Skins: { } skins }
            || response is not { SpecPowers: { } powers, Defeated: { } defeated })
            return null;
        int shortestList = ((int[])[nicks.Count, decks.Count, buses.Count, skins.Count, powers.Count]).Min();
        if (shortestList < ids.Count || defeated.Exists(place => place < 0 || place >= ids.Count))
            return null;
        List<PVPEnemy> rivals = [];
        for (int i = 0; i < ids.Count; i++)
        {
            if (ReadRival(ids[i], nicks[i], decks[i], skins[i], powers[i], buses[i]) is not { } rival)
                return null;
            rivals.Add(rival with { AlreadyDefeated = defeated.Contains(i) });
        }
        return rivals;
    }

    /// <summary>Reads a rival; null without a bus or without anybody to fight.</summary>
    /// <param name="busList">the paint, then each part and its place</param>
    static PVPEnemy? ReadRival(string id, string nick, JsonNode? deckList, JsonNode? skins, uint powers, JsonNode? busList)
    {
        var deck = Deserialize(
            ToBytes(deckList) ?? [], ServerUnitsSerializerOptions.WithUpgradeRates,
            ToBytes(skins), powers, IsValidCreatureTypeXmas, validatePos: true);
        if (deck.Count == 0 || ToBytes(busList) is not { } bus)
            return null;
        var paint = (PaintManager.Paint)(bus is [var first, ..] && first < PaintManager.TotalPaintsNumber ? first : 0);
        // With half a pair at its end, the list is broken: the bus has no parts then.
        byte[] partsAndPlaces = bus.Length % 2 == 1 ? bus[1..] : [];
        var parts = partsAndPlaces.Chunk(2)
            .Select(static pair => new OwnedPart(CarPartsPacker.UnpackCarPartIdFromByte(pair[0]), pair[1]))
            .Where(static part => part.Info != null && CarPartPositionsStorage.Positions.ContainsKey(part.PositionID!.Value));
        var people = deck.Select(static unit => unit with { UnitLevel = Math.Min(unit.UnitLevel, BusManager.MaxLevel) });
        return new PVPEnemy(id, nick, [.. people], paint, [.. parts], AlreadyDefeated: false);
    }
}
