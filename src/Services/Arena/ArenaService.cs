using System.Net;
using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>The leagues for this machine's only player. Checks the login and passes commands to an <see cref="ArenaHandler"/>.</summary>
/// <param name="getRules">called for each request, because the tables and the player's name may change</param>
public sealed class ArenaService(Func<ArenaService.Rules> getRules) : LocalService<ArenaState>(Host)
{
    /// <param name="LeagueAfterSeason">
    /// takes the league in which a player ended a season, and returns his first league in the next one
    /// </param>
    public sealed record Rules(Roster Roster, string PlayerNick, Func<int, int> LeagueAfterSeason);

    /// <summary>Proves who sends a command: a password, or an id with its signature and salt.</summary>
    sealed record Credentials(string? Pass = null, string? Id = null, string? Sig = null, string? Slt = null);

    sealed record Command(string Cmd, Credentials Auth, JsonObject? Data = null);

    sealed record StatusRequest(bool Newbie = false, JsonNode? Deck = null, int Paid = 0);

    sealed record UserRequest(string UserId);

    sealed record SeriesResult(string[] Defeated);

    public const string Host = "arena";

    const int MaxPasswords = 8;

    protected override JsonNode Handle(JsonObject request, ArenaState state, int now)
    {
        var command = ServiceJson.Read<Command>(request);
        string? newPassword = Authorize(command, state);
        var handler = new ArenaHandler(state, getRules(), now, Store.SecondsAheadOfPlayer);
        var response = command.Cmd switch
        {
            "GetStatus" => GetStatus(handler, command.Data),
            "BeginFightUser" => handler.BeginFightUser(ServiceJson.Read<UserRequest>(command.Data).UserId),
            "EndFightUser" => handler.EndFightUser(ServiceJson.Read<UserRequest>(command.Data).UserId),
            "BeginFightRoom" => handler.BeginFightRoom(),
            "EndFightRoom" => handler.EndFightRoom(ServiceJson.Read<SeriesResult>(command.Data).Defeated),
            _ => throw new ServiceException(HttpStatusCode.BadRequest, "The command is unknown."),
        };
        if (newPassword != null)
            response["Pass"] = newPassword;

        return response;
    }

    static JsonObject GetStatus(ArenaHandler handler, JsonObject? data)
    {
        var request = ServiceJson.Read<StatusRequest>(data);
        // A deck has three members, beside those of the request: Deck, Skins and SpecPowers.
        var deck = request.Deck == null ? null : ServiceJson.Read<GridDeck>(data);
        return handler.GetStatus(request.Newbie, deck, request.Paid);
    }

    /// <returns>a new password if the player sent an identity proof</returns>
    static string? Authorize(Command command, ArenaState state)
    {
        var auth = command.Auth;
        bool needsPassword = command.Cmd != "GetStatus";
        if (needsPassword || auth.Pass != null)
        {
            ServiceException.ThrowUnless(state.PasswordHashes.Contains(Secrets.Hash(auth.Pass ?? "")),
                "The password is wrong.", HttpStatusCode.Unauthorized);
            return null;
        }

        LocalPlayer.Check(auth.Id, auth.Sig, auth.Slt);

        string password = Secrets.Create();
        state.PasswordHashes = [.. state.PasswordHashes.TakeLast(MaxPasswords - 1), Secrets.Hash(password)];
        return password;
    }

    /// <summary>Returns only the message, because the game shows the body as it is.</summary>
    protected override string DescribeError(ServiceException error) => error.Message;

    protected override bool IsValid(ArenaState state) =>
        (state.Defence == null || state.Defence.IsWellFormed())
        && (state.Room == null || IsValid(state.Room))
        && (state.Fight == null || state.Fight.Rivals.All(seat => seat is > LeagueRoom.PlayerSeat and <= LeagueRoom.Size));

    static bool IsValid(RoomState room)
    {
        long period = (long)room.Ends - room.Starts;
        return room.League is >= 1 and <= LeagueRoom.TopLeague
            && period is > 0 and <= LeagueRoom.Period
            && !room.Wins.Contains(null!)
            // The spare seat is never the riser's, because it is only taken once he has left.
            && room.Riser is >= LeagueRoom.PlayerSeat and < LeagueRoom.Size;
    }
}
