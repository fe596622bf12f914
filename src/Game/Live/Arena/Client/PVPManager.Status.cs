namespace Skelmoor;

/// <summary>Requests the player's room, and collects its changes until the player has seen them.</summary>
public sealed partial class PVPManager
{
    /// <param name="room">null if the arena didn't answer</param>
    /// <param name="deck">a copy of the active deck</param>
    /// <param name="statusCode">one of the constants in <see cref="StatusData"/></param>
    public delegate void GetStatusCallback(Room? room, List<ServerUnit> deck, int statusCode, StatusData? statusData);

    const int MaxKeptResults = 30;

    static readonly TimeSpan cacheLifetime = TimeSpan.FromSeconds(10);

    readonly List<PromotedUser> promotedUsers = [];
    readonly List<string> newUsers = [], dogTagsToMe = [], dogTagsFromMe = [];
    DateTime roomCacheDateTime;

    /// <summary>The league from which a series promoted the player; 0 once the promotion is paid.</summary>
    int promotedFromLeague;

    /// <summary>The number of the last paid result. The service repeats any other result.</summary>
    public int LastPaidResult { get; private set; }

    /// <summary>
    /// The numbers of recently paid results, newest last. Each machine's arena only knows what was paid on that machine.
    /// </summary>
    List<int> paidResults = [];

    public event Action RoomCacheChanged = delegate { };

    /// <summary>The player's room as the arena last described it, however long ago.</summary>
    public Room? RoomCache { get; set; }

    /// <summary>The time from when the arena last described the room until the room's end; zero without a room.</summary>
    public TimeSpan RoomDuration =>
        RoomCache == null ? TimeSpan.Zero : TimeUtils.ConvertToDateTime(RoomCache.Ends) - roomCacheDateTime;

    /// <summary>The cached room; null if it is more than a few seconds old or its period has ended.</summary>
    Room? FreshRoom
    {
        get
        {
            var now = ConfigAndDateLoader.BestKnownDate;
            bool isFresh = (now - roomCacheDateTime).Duration() < cacheLifetime;
            bool hasEnded = TimeUtils.ConvertToDateTime(RoomCache?.Ends ?? 0) <= now;
            return isFresh && !hasEnded ? RoomCache : null;
        }
    }

    /// <param name="force">bypasses the cached room</param>
    public void GetStatus(bool force, GetStatusCallback callback)
    {
        // The player is looking at the arena now.
        PVPScheduler.Instance.NeedShowNotification = false;
        ReportFightThen(() => RequestStatus(force, callback));
    }

    void RequestStatus(bool force, GetStatusCallback callback)
    {
        if (!force && !NeedSendDeck && FreshRoom is { } cached)
        {
            DeliverStatus(cached, StatusData.None, statusData: null, callback);
            return;
        }

        int reportedResult = LastPaidResult;
        PVPServer.Instance.GetStatus(response =>
        {
            int result = response.StatusDataObject?.Number ?? 0;
            bool isPaid = result != 0 && paidResults.Contains(result);
            if (isPaid && result != reportedResult)
            {
                // The arena sends the next result once it knows that this one is paid.
                LastPaidResult = result;
                RequestStatus(force: true, callback);
                return;
            }

            if (response.RoomObject is { } room)
                OnRoomReceived(room);
            if (response.Error == null && !isDeckDirty && ReadOwnDeck(response.Deck, response.Skins) is { } deck)
                Decks[ActiveDeckIndex] = deck;

            if (response.Error == null && !isPaid)
                DeliverStatus(response.RoomObject, response.Status, response.StatusDataObject, callback);
            else
                DeliverStatus(response.RoomObject, StatusData.None, statusData: null, callback);
        });
    }

    /// <summary>Marks a result as paid, so that it isn't shown again. The caller has given the prize, and saves afterwards.</summary>
    public void MarkAsPaid(int statusCode, StatusData statusData)
    {
        if (statusData.Number != 0)
        {
            LastPaidResult = statusData.Number;
            paidResults = [.. paidResults.TakeLast(MaxKeptResults - 1), LastPaidResult];
        }
        else if (statusCode == StatusData.PromotedInstantly)
            promotedFromLeague = 0;
    }

    /// <summary>
    /// Moves the collected changes into the room, and passes it to the callback. If the service has no news, adds a promotion that the
    /// player hasn't seen yet.
    /// </summary>
    void DeliverStatus(Room? room, int statusCode, StatusData? statusData, GetStatusCallback callback)
    {
        if (room != null && statusCode == StatusData.None && promotedFromLeague > 0)
        {
            statusCode = StatusData.PromotedInstantly;
            statusData = new StatusData { OldLeague = promotedFromLeague, NewLeague = promotedFromLeague + 1 };
        }

        // The codes above NeedsDeck are results of a period, after which the player is in a new room.
        bool isNewRoom = statusCode > StatusData.NeedsDeck;
        if (room != null)
            ApplyChanges(room, isNewRoom);

        callback(room, [.. ActiveDeck], statusCode, statusData);
    }

    /// <summary>Moves the collected changes into this room to be shown. In a new room no member counts as having joined or left.</summary>
    void ApplyChanges(Room room, bool isNewRoom)
    {
        if (isNewRoom)
            UsersWithDroppedItems.Clear();

        room.PromotedUsers = isNewRoom ? [] : [.. promotedUsers];
        room.NewUsers = isNewRoom ? [] : room.GetIndices(newUsers.Distinct());
        room.DogTagsToMe = room.GetIndices(dogTagsToMe.Distinct());
        room.DogTagsFromMe = room.GetIndices(dogTagsFromMe.Distinct());
        ForgetChanges();
    }

    /// <summary>Forgets the changes that the player hasn't seen yet.</summary>
    void ForgetChanges()
    {
        promotedUsers.Clear();
        newUsers.Clear();
        dogTagsToMe.Clear();
        dogTagsFromMe.Clear();
    }

    /// <summary>Collects how this room differs from the last one, and caches it.</summary>
    void OnRoomReceived(Room room)
    {
        var knownWinners = RoomCache?.GetIds(RoomCache.CurUserLostTo) ?? [];
        dogTagsFromMe.AddRange(room.GetIds(room.CurUserLostTo).Except(knownWinners));
        promotedUsers.AddRange(room.GetDisappearedUsers(RoomCache, Room.UsersGetOption.Nick));
        newUsers.AddRange(room.GetAppearedUsers(RoomCache, Room.UsersGetOption.UserId));
        PVPScheduler.Instance.LeagueEndsAt = TimeUtils.ConvertToDateTime(room.Ends);
        SetRoomCache(room);
    }

    public void SetRoomCache(Room room)
    {
        RoomCache = room;
        roomCacheDateTime = ConfigAndDateLoader.BestKnownDate;
        LastKnownLeague = room.League;
        LastKnownRank = room.CurUserRank;
        Log.SafeInvoke(RoomCacheChanged);
    }
}
