namespace Skelmoor;

/// <summary>Asks for the player's room, and notes what has changed in it until the player has been shown that.</summary>
public sealed partial class PVPManager
{
    /// <param name="room">null if the arena didn't answer</param>
    /// <param name="deck">a copy of the active one</param>
    /// <param name="statusCode">one of those that <see cref="StatusData"/> names</param>
    public delegate void GetStatusCallback(Room? room, List<ServerUnit> deck, int statusCode, StatusData? statusData);

    const int ResultsKept = 30;

    static readonly TimeSpan cacheLife = TimeSpan.FromSeconds(10);

    readonly List<PromotedUser> promotedUsers = [];
    readonly List<string> newUsers = [], dogTagsToMe = [], dogTagsFromMe = [];
    DateTime roomCacheDateTime;

    /// <summary>The league from which a series promoted the player, until that is paid.</summary>
    int raisedFromLeague;

    /// <summary>The number of the last result that was paid. The service repeats any other.</summary>
    public int PaidResult { get; private set; }

    /// <summary>
    /// The numbers of the last results that were paid, the newest at the end. Each machine's arena only knows what was paid there.
    /// </summary>
    List<int> paidResults = [];

    public event Action RoomCacheChanged = delegate { };

    public Room? RoomCache { get; set; }

    /// <summary>The last room if it is only seconds old and its period goes on; otherwise null.</summary>
    Room? FreshRoom
    {
        get
        {
            var now = ConfigAndDateLoader.TrustedDate;
            bool isFresh = (now - roomCacheDateTime).Duration() < cacheLife && TimeUtils.ConvertToDateTime(RoomCache?.Ends ?? 0) > now;
            return isFresh ? RoomCache : null;
        }
    }

    /// <param name="force">asks the arena even if the last room is only seconds old</param>
    public void GetStatus(bool force, GetStatusCallback callback)
    {
        PVPScheduler.Instance.NeedShowNotification = false;
        AfterReport(() => AskStatus(force, callback));
    }

    void AskStatus(bool force, GetStatusCallback callback)
    {
        if (!force && !NeedSendDeck && FreshRoom is { } cached)
        {
            HandOut(cached, StatusData.Nothing, null, callback);
            return;
        }
        int told = PaidResult;
        PVPServer.Instance.GetStatus(response =>
        {
            int result = response.StatusDataObject?.Number ?? 0;
            bool isPaid = result != 0 && paidResults.Contains(result);
            if (isPaid && result != told)
            {
                // The arena goes on to the next result once it has heard that this one is paid.
                PaidResult = result;
                AskStatus(force: true, callback);
                return;
            }
            if (response.RoomObject is { } room)
                TakeRoom(room);
            if (response.Error == null && !isDeckMarked && ReadOwnDeck(response.Deck, response.Skins) is { } deck)
                Decks[ActiveDeckIndex] = deck;
            if (response.Error == null && !isPaid)
                HandOut(response.RoomObject, response.Status, response.StatusDataObject, callback);
            else
                HandOut(response.RoomObject, StatusData.Nothing, null, callback);
        });
    }

    /// <summary>Notes that a result is paid, so that it isn't told again. The caller has given the prize, and saves afterwards.</summary>
    public void NotePaid(int statusCode, StatusData details)
    {
        if (details.Number != 0)
        {
            PaidResult = details.Number;
            paidResults = [.. paidResults.TakeLast(ResultsKept - 1), PaidResult];
        }
        else if (statusCode == StatusData.PromotedAtOnce)
            raisedFromLeague = 0;
    }

    /// <summary>
    /// Moves the noted changes into the room, and calls back with it. If the service has no news, adds a promotion that the player hasn't
    /// been told of yet.
    /// </summary>
    void HandOut(Room? room, int statusCode, StatusData? statusData, GetStatusCallback callback)
    {
        if (room != null && statusCode == StatusData.Nothing && raisedFromLeague > 0)
        {
            statusCode = StatusData.PromotedAtOnce;
            statusData = new StatusData { OldLeague = raisedFromLeague, NewLeague = raisedFromLeague + 1 };
        }
        if (room != null)
            ApplyChanges(room, isNewRoom: statusCode > StatusData.NeedsDeck);
        callback(room, [.. ActiveDeck], statusCode, statusData);
    }

    /// <summary>Moves the noted changes into this room, which shows them. In a new room no member counts as having come or gone.</summary>
    void ApplyChanges(Room room, bool isNewRoom)
    {
        if (isNewRoom)
            UsersWithDroppedItems.Clear();
        room.PromotedUsers = isNewRoom ? [] : [.. promotedUsers];
        room.NewUsers = isNewRoom ? [] : room.PlacesOf(newUsers.Distinct());
        room.DogTagsToMe = room.PlacesOf(dogTagsToMe.Distinct());
        room.DogTagsFromMe = room.PlacesOf(dogTagsFromMe.Distinct());
        promotedUsers.Clear();
        newUsers.Clear();
        dogTagsToMe.Clear();
        dogTagsFromMe.Clear();
    }

    /// <summary>Notes how this room differs from the last one, and keeps it.</summary>
    void TakeRoom(Room room)
    {
        dogTagsFromMe.AddRange(room.IdsAt(room.CurUserLostTo).Except(RoomCache?.IdsAt(RoomCache.CurUserLostTo) ?? []));
        promotedUsers.AddRange(room.GetDisappearedUsers(RoomCache, Room.UsersGetOption.Nick));
        newUsers.AddRange(room.GetAppearedUsers(RoomCache, Room.UsersGetOption.UserId));
        PVPScheduler.Instance.LeagueEndsAt = TimeUtils.ConvertToDateTime(room.Ends);
        SetRoomCache(room);
    }

    public void SetRoomCache(Room room)
    {
        RoomCache = room;
        roomCacheDateTime = ConfigAndDateLoader.TrustedDate;
        LastKnownLeague = room.League;
        LastKnownRank = room.CurUserRank;
        Log.Guard(RoomCacheChanged);
    }
}
