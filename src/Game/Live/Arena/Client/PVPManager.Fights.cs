using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using static Skelmoor.PVPServer;
using static Skelmoor.ServerUnitsSerializer;

namespace Skelmoor;

/// <summary>Starts and ends fights. The arena's data about rivals is untrusted, so anything that a battle can't use is dropped.</summary>
public sealed partial class PVPManager
{
    /// <summary>A fight whose prize hasn't been paid yet.</summary>
    /// <param name="Defeated">ids of the beaten rivals</param>
    /// <param name="Tags">ids of the rivals whose tags are new</param>
    /// <param name="League">the league that pays for the tags; 0 for no payment</param>
    sealed record UnpaidFight(bool IsSeries, string[] Defeated, string[] Tags, int League);

    UnpaidFight? unpaidFight;

    /// <summary>Whether the next visit to the arena pays for a won fight or a promotion, because the game was killed after it.</summary>
    bool IsPrizePending => unpaidFight is { League: > 0, Tags.Length: > 0 } || promotedFromLeague > 0;

    /// <summary>Raised when the rivals are known and the map should load the battle.</summary>
    public event Action<PVPBattleSettings> BattleRequested = delegate { };

    /// <summary>Starts a fight against a single rival.</summary>
    /// <param name="callback">called only if no battle starts, with an updated room if the rival has left it</param>
    public void BeginFightUser(string rivalId, string nick, Action<Room?> callback)
    {
        ReportThenBegin(Begin, onFailure: () => callback(null));

        void Begin() => PVPServer.Instance.BeginFightUser(rivalId, response => OnBeginFightResponse(rivalId, nick, response, callback));
    }

    void OnBeginFightResponse(string rivalId, string nick, BeginFightUserResponse response, Action<Room?> callback)
    {
        if (response.RoomObject is { } room)
        {
            Log.Info("User wasn't found");
            OnRoomReceived(room);
            ApplyChanges(room, isNewRoom: false);
            callback(room);
        }
        else if (response.Error == null
            && ReadRival(rivalId, nick, response.Deck, response.Skins, response.SpecPowers, response.Bus) is { } rival)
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
    /// Saves which rivals the player has beaten, as soon as a battle is decided. The profile keeps them until <see cref="ReportFight"/>
    /// has brought the prize, even if the game is killed.
    /// </summary>
    /// <param name="isCompleted">false for an abandoned series: its wins count, but pay nothing</param>
    public void SaveFightResult(PVPBattleSettings settings, IReadOnlyCollection<string> defeated, bool isCompleted)
    {
        if (defeated.Count > 0)
        {
            string[] tags = [.. defeated.Except(settings.PrevDefeatedUserIds)];
            bool isSeries = settings.CurrentMode == PVPBattleSettings.BattleMode.Room;
            unpaidFight = new UnpaidFight(isSeries, [.. defeated], tags, isCompleted ? settings.CurrentLeague : 0);
        }

        SaveGameService.Instance.SaveUserData("Arena fight");
    }

    /// <summary>Reports an unpaid fight, if there is one, and gives its prize.</summary>
    /// <param name="callback">receives the prize; null if there is nothing to pay, or the arena didn't answer</param>
    public void ReportFight(Action<QuestReward?>? callback = null)
    {
        if (unpaidFight is not { } fight)
            callback?.Invoke(null);
        else if (fight.IsSeries)
            PVPServer.Instance.EndFightRoom(fight.Defeated, OnResponse);
        else
            PVPServer.Instance.EndFightUser(fight.Defeated[0], OnResponse);

        void OnResponse(RoomResponse response)
        {
            var reward = SettleFight(fight, response);
            callback?.Invoke(reward);
        }
    }

    /// <summary>Gives the prize and clears the fight in a single save. Does nothing if the arena hasn't answered.</summary>
    QuestReward? SettleFight(UnpaidFight fight, RoomResponse response)
    {
        // 400 and 409 mean that the arena knows no such fight.
        bool isSettled = response.Error == null || response.HttpCode is 400 or 409;
        if (!isSettled || unpaidFight != fight)
            return null;

        unpaidFight = null;

        QuestReward? reward = null;
        if (response.RoomObject is { } room)
        {
            dogTagsToMe.AddRange(fight.Tags);
            OnRoomReceived(room);

            if (response.Status == StatusData.PromotedInstantly)
            {
                PayUnseenPromotion();
                promotedFromLeague = room.League - 1;
            }

            var rewardForTag = PVPRewards.Instance.GetReward(PVPRewards.RewardType.EndBattleReward, fight.League);
            var rewardForAll = rewardForTag * fight.Tags.Length;
            reward = rewardForAll.GiveAndGetResult(animate: false, DropManager.RandomSeed.Common);
        }

        SaveGameService.Instance.SaveUserData("Arena fight paid");
        return reward;
    }

    /// <summary>Pays for a promotion that the player hasn't seen yet, because the new one is about to overwrite it.</summary>
    void PayUnseenPromotion()
    {
        if (promotedFromLeague > 0)
            PVPRewards.Instance.GetReward(PVPRewards.RewardType.CoolReward, promotedFromLeague)
                .Give(animate: false, markAsGiven: true, DropManager.RandomSeed.Common);
    }

    /// <summary>Reports an unpaid fight, if there is one, then calls <paramref name="next"/> in any case.</summary>
    void ReportFightThen(Action next)
    {
        // Without a password, which only a status request brings, the report has to wait.
        if (unpaidFight == null || !HasPassword)
            next();
        else
            ReportFight(_ => next());
    }

    /// <summary>Reports the last fight, then begins this one. If there is no password, requests a status first to get one.</summary>
    void ReportThenBegin(Action begin, Action onFailure)
    {
        if (HasPassword)
            ReportFightThen(BeginOrGetPassword);
        else
            GetPasswordAndBegin();

        // The arena may have refused the password with the report.
        void BeginOrGetPassword()
        {
            if (HasPassword)
                begin();
            else
                GetPasswordAndBegin();
        }

        void GetPasswordAndBegin() => PVPServer.Instance.GetStatus(response =>
        {
            // The player may be in another league by now, which decides what the fight pays.
            if (response.RoomObject is { } room)
                OnRoomReceived(room);

            if (response.Error == null)
                ReportFightThen(begin);
            else
                onFailure();
        });
    }

    /// <summary>Starts a series of fights against the whole room.</summary>
    /// <param name="callback">called only if no battle starts</param>
    public void BeginFightRoom(Action callback)
    {
        ReportThenBegin(() => PVPServer.Instance.BeginFightRoom(OnResponse), onFailure: callback);

        void OnResponse(BeginFightRoomResponse response)
        {
            var rivals = ReadRivals(response);
            if (rivals == null || rivals.Count == 0)
            {
                Log.Warning(response.Error ?? "BeginFightRoom Invalid server response");
                callback();
                return;
            }

            StartBattle(PVPBattleSettings.BattleMode.Room, rivals, response.InstaPromoteWins);
        }
    }

    void StartBattle(PVPBattleSettings.BattleMode mode, List<PVPEnemy> rivals, int instaPromoteWins)
    {
        int league = RoomCache?.League ?? LastKnownLeague;
        Log.SafeInvoke(BattleRequested, new PVPBattleSettings(mode, [.. ActiveDeck], rivals, instaPromoteWins, league));
    }

    /// <summary>Reads the rivals of a series; null if any of them is incomplete.</summary>
    static List<PVPEnemy>? ReadRivals(BeginFightRoomResponse response)
    {
        if (response is not
            {
                Error: null, UserIds: { } ids, Nicks: { } nicks, Decks: { } decks, Buses: { } buses, Skins: { } skins,
                SpecPowers: { } powers, Defeated: { } defeated,
            })
            return null;

        int[] lengths = [nicks.Count, decks.Count, buses.Count, skins.Count, powers.Count];
        bool areIndicesValid = defeated.TrueForAll(index => index >= 0 && index < ids.Count);
        if (lengths.Min() < ids.Count || !areIndicesValid)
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

    /// <summary>Reads a rival; null if the bus or all units are missing.</summary>
    /// <param name="busList">the paint, then pairs of a part and its position</param>
    static PVPEnemy? ReadRival(string id, string nick, JsonNode? deckList, JsonNode? skins, uint powers, JsonNode? busList)
    {
        var deck = Deserialize(
            ToBytes(deckList) ?? [], ServerUnitsSerializerOptions.WithUpgradeRates,
            ToBytes(skins), powers, IsValidCreatureTypeXmas, validatePos: true);
        if (deck.Count == 0 || ToBytes(busList) is not { } bus)
            return null;

        int paint = bus.FirstOrDefault();
        if (paint >= PaintManager.TotalPaintsNumber)
            paint = 0;

        // An incomplete pair means a corrupt list, so all parts are dropped.
        byte[] partsAndPlaces = bus.Length % 2 == 1 ? bus[1..] : [];
        var parts = partsAndPlaces.Chunk(2)
            .Select(pair => new OwnedPart(CarPartsPacker.UnpackCarPartIdFromByte(pair[0]), pair[1]))
            .Where(part => part.Info != null && CarPartPositionsStorage.Positions.ContainsKey(part.PositionID!.Value));

        // The highest level of the bus is also that of people.
        var people = deck.Select(unit => unit with { UnitLevel = Math.Min(unit.UnitLevel, BusManager.MaxLevel) });
        return new PVPEnemy(id, nick, [.. people], (PaintManager.Paint)paint, [.. parts], AlreadyDefeated: false);
    }
}
