using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>A player who has left the room for a higher league.</summary>
public sealed record PromotedUser(string Nick, int Rank);

/// <summary>
/// The players of one league who take each other's tags until the room ends. A member's place is his index in the lists, from 0.
/// </summary>
public sealed class Room
{
    public enum UsersGetOption { Nick, UserId }

    /// <summary>The end of the season, in seconds since 1970 like <see cref="Ends"/>.</summary>
    public int SeasonEnds { get; set; }
    public int League { get; set; }

    /// <summary>When the room ends, in seconds since 1970.</summary>
    public int Ends { get; set; }

    // One entry per member, the best first. Medals are the tags that a member has won.
    public List<string> UserIds { get; set; } = [];
    public List<string> Nicks { get; set; } = [];
    public List<int> Ranks { get; set; } = [];
    public List<int> Medals { get; set; } = [];

    public int CurUserIdx { get; set; }

    /// <summary>The indices of the members whom the player has beaten.</summary>
    public List<int> CurUserMedals { get; set; } = [];

    /// <summary>The indices of the members who have beaten the player.</summary>
    public List<int> CurUserLostTo { get; set; } = [];

    /// <summary>For each member, the player's chance to win, in percent. Empty if the service doesn't know the player's defence.</summary>
    public List<int> Chances { get; set; } = [];

    /// <summary>For each member, the unit shown on the podium. Empty if the service doesn't send it.</summary>
    public List<int> Champions { get; set; } = [];

    /// <summary>The player's rank in the arena, which rises after each season that he ends in the top league.</summary>
    public int CurUserRank { get; set; }

    /// <summary>How many members a full room has. Until then others may still join.</summary>
    public int Size { get; set; }

    /// <summary>How many members are promoted at the end, from the top.</summary>
    public int MinPromotePlace { get; set; }

    /// <summary>The top league of the arena, not of this room.</summary>
    public int MaxLeague { get; set; }

    // What has changed since the player last looked, to be shown once: the members whose tags he has won, those who have won his, and who
    // has joined or left. PVPManager fills these lists.
    [JsonIgnore] public List<int> DogTagsToMe { get; set; } = [];
    [JsonIgnore] public List<int> DogTagsFromMe { get; set; } = [];
    [JsonIgnore] public List<int> NewUsers { get; set; } = [];
    [JsonIgnore] public List<PromotedUser> PromotedUsers { get; set; } = [];

    bool IsValid
    {
        get
        {
            int count = UserIds.Count;
            bool areListsComplete = Nicks.Count == count && Ranks.Count == count && Medals.Count == count;
            return areListsComplete && CurUserMedals.Concat(CurUserLostTo).All(index => index >= 0 && index < count);
        }
    }

    /// <summary>Reads a room; null if it is missing, or its lists don't match.</summary>
    public static Room? FromJson(JsonObject? json)
    {
        var room = Read<Room>(json);
        // The service may leave out the ranks.
        if (room is { Ranks.Count: 0 })
            room.Ranks = [.. room.UserIds.Select(_ => 0)];

        return room is { IsValid: true } ? room : null;
    }

    internal static T? Read<T>(JsonObject? json) where T : class
    {
        try
        {
            return json == null ? null : ServiceJson.Read<T>(json);
        }
        catch (ServiceException)
        {
            Log.Warning($"Failed to deserialize {typeof(T).Name}");
            return null;
        }
    }

    public JsonObject ToJson() => (JsonObject)JsonSerializer.SerializeToNode(this)!;

    public IEnumerable<string> GetIds(IEnumerable<int> places) => places.Select(place => UserIds[place]);

    /// <summary>Returns the members' indices. Unknown ids are left out.</summary>
    public List<int> GetIndices(IEnumerable<string> ids) => [.. ids.Select(id => UserIds.IndexOf(id)).Where(place => place >= 0)];

    /// <summary>Returns the nicks or ids of players who have joined since the previous room; none if a new period has begun.</summary>
    public List<string> GetAppearedUsers(Room? previousRoom, UsersGetOption option)
    {
        if (previousRoom?.Ends != Ends)
            return [];

        return [.. GetMembersNotIn(previousRoom).Select(place => GetNickOrId(place, option))];
    }

    /// <summary>Returns the players who have left since the previous room, with nicks or ids; none if a new period has begun.</summary>
    public List<PromotedUser> GetDisappearedUsers(Room? previousRoom, UsersGetOption option)
    {
        if (previousRoom?.Ends != Ends)
            return [];

        var left = previousRoom.GetMembersNotIn(this);
        return [.. left.Select(place => new PromotedUser(previousRoom.GetNickOrId(place, option), previousRoom.Ranks[place]))];
    }

    List<int> GetMembersNotIn(Room other) => GetIndices(UserIds.Except(other.UserIds));

    string GetNickOrId(int place, UsersGetOption option) => option == UsersGetOption.Nick ? Nicks[place] : UserIds[place];
}

/// <summary>The result of a period: the player among his neighbours in the room, and his new league.</summary>
public sealed class StatusData
{
    /// <summary>
    /// The codes for <see cref="PVPServer.RoomResponse.Status"/>: how the player's last period ended, or that the arena needs his deck.
    /// </summary>
    public const int None = -1, NeedsDeck = 0, Promoted = 1, NotPromoted = 2, PromotedInstantly = 3, WonTopLeague = 4;

    public sealed class SeasonEndData
    {
        public int OldLeague { get; set; }
        public int NewLeague { get; set; }
        public bool RankIncremented { get; set; }
    }

    /// <summary>The arena repeats a result until the client reports this number as paid; 0 if it isn't repeated.</summary>
    public int Number { get; set; }

    /// <summary>The player's index in <see cref="Nicks"/>.</summary>
    public int PlayerIndex { get; set; }

    /// <summary>The place in the room of the first of <see cref="Nicks"/>, from 1.</summary>
    public int TopPlace { get; set; }
    public List<string> Nicks { get; set; } = [];

    /// <summary>How many tags each of <see cref="Nicks"/> has won.</summary>
    public List<int> Medals { get; set; } = [];
    public int OldLeague { get; set; }
    public int NewLeague { get; set; }

    // Its name in JSON is also that of the nested class, so the property needs another one.
    [JsonPropertyName(nameof(SeasonEndData))]
    public SeasonEndData? SeasonEndedData { get; set; }

    public static StatusData? FromJson(JsonObject? statusData) => Room.Read<StatusData>(statusData);
}
