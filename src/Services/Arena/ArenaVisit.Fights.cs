using System.Net;
using System.Text.Json.Nodes;
using static Skelmoor.Services.LeagueRoom;
using static Skelmoor.Services.ServiceJson;

namespace Skelmoor.Services;

/// <summary>
/// The game pays for every end of a fight that isn't refused. So an end needs its beginning and uses it up. A beginning that never
/// ends gives way to the next.
/// </summary>
sealed partial class ArenaVisit
{
    const int WinsToRiseAtOnce = Size - 1;

    /// <summary>If there is no tag to win from that rival, the answer is the room as it is now.</summary>
    public JsonObject BeginFightUser(string rivalId)
    {
        if (IsOver || room.FindSeat(rivalId) is not { } seat || room.HasBeaten(PlayerSeat, seat))
            return new JsonObject { ["Room"] = DescribeRoom() };
        state.Fight = new ArenaState.OpenFight(IsSeries: false, [seat]);
        var answer = ToNode(room[seat].Deck).AsObject();
        answer["Bus"] = ToNode(room[seat].Bus);
        return answer;
    }

    public JsonObject EndFightUser(string rivalId)
    {
        EndFight(isSeries: false, [rivalId]);
        return new JsonObject { ["Room"] = DescribeRoom() };
    }

    /// <summary>The weakest comes first.</summary>
    public JsonObject BeginFightRoom()
    {
        Refusal.Unless(!IsOver, "The league has ended.", HttpStatusCode.Conflict);
        List<int> seats = [.. room.RivalSeats.OrderBy(seat => room[seat].Strength)];
        state.Fight = new ArenaState.OpenFight(IsSeries: true, [.. seats]);
        var rivals = seats.ConvertAll(seat => room[seat]);
        return ToNode(new
        {
            UserIds = rivals.Select(static it => it.Id),
            Nicks = rivals.Select(static it => it.Nick),
            Decks = rivals.Select(static it => it.Deck.Deck),
            Buses = rivals.Select(static it => it.Bus),
            Skins = rivals.Select(static it => it.Deck.Skins),
            SpecPowers = rivals.Select(static it => it.Deck.SpecPowers),
            Defeated = PlacesOf(seats, seat => room.HasBeaten(PlayerSeat, seat)),
            InstaPromoteWins = League == TopLeague ? -1 : WinsToRiseAtOnce,
        }).AsObject();
    }

    public JsonObject EndFightRoom(string[] defeated)
    {
        EndFight(isSeries: true, defeated);
        // After the period's end he rises by his place, and the season may have to end first.
        bool rises = defeated.Length >= WinsToRiseAtOnce && League < TopLeague && !IsOver;
        if (rises)
            room = OpenRoom(League + 1);
        return new JsonObject { ["Room"] = DescribeRoom(), ["Status"] = (int)(rises ? Status.PromotedAtOnce : Status.Nothing) };
    }

    /// <summary>A fight that began in time counts, even if the period has ended meanwhile.</summary>
    void EndFight(bool isSeries, string[] beatenIds)
    {
        var fight = state.Fight;
        Refusal.Unless(fight != null && fight.IsSeries == isSeries, "No such fight has begun.", HttpStatusCode.Conflict);
        int[] beaten = [.. fight.Rivals.Where(seat => beatenIds.Contains(room[seat].Id))];
        Refusal.Unless(beaten.Length == beatenIds.Length, "Somebody named wasn't in this fight.");
        foreach (int seat in beaten)
            room.AddWin(PlayerSeat, seat);
        state.Fight = null;
    }
}
