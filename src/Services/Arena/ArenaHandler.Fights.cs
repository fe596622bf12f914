using System.Net;
using System.Text.Json.Nodes;
using static Skelmoor.Services.LeagueRoom;
using static Skelmoor.Services.ServiceJson;

namespace Skelmoor.Services;

/// <summary>
/// Begins and ends fights. Each can only end once, and is forgotten when the next begins. If the game is killed before it pays the reward,
/// it reports the result again and gets the same answer.
/// </summary>
sealed partial class ArenaHandler
{
    /// <summary>How many wins in one series promote the player at once: all rivals.</summary>
    const int InstantPromotionWins = Size - 1;

    /// <summary>
    /// Begins a fight and returns the rival's deck and bus, or the room if the period is over or the rival is gone or beaten.
    /// </summary>
    public JsonObject BeginFightUser(string rivalId)
    {
        if (IsPeriodFinished || room.FindSeat(rivalId) is not { } seat || room.HasBeaten(PlayerSeat, seat))
            return new JsonObject { ["Room"] = DescribeRoom() };

        BeginFight(isSeries: false, [seat]);
        var response = ToNode(room[seat].Deck).AsObject();
        response["Bus"] = ToNode(room[seat].Bus);
        return response;
    }

    void BeginFight(bool isSeries, int[] seats)
    {
        state.Fight = new ArenaState.OpenFight(isSeries, seats);
        state.LastFight = null;
    }

    public JsonObject EndFightUser(string rivalId)
    {
        if (FindReportedFight(isSeries: false, [rivalId]) == null)
            EndFight(isSeries: false, [rivalId], Status.Nothing);

        return new JsonObject { ["Room"] = DescribeRoom() };
    }

    /// <summary>Begins a series of fights against the whole room, starting with the weakest rival.</summary>
    public JsonObject BeginFightRoom()
    {
        ServiceException.ThrowUnless(!IsPeriodFinished, "The league has ended.", HttpStatusCode.Conflict);

        List<int> seats = [.. room.RivalSeats.OrderBy(seat => room[seat].Strength)];
        BeginFight(isSeries: true, [.. seats]);

        var rivals = seats.ConvertAll(seat => room[seat]);
        return ToNode(new
        {
            UserIds = rivals.Select(it => it.Id),
            Nicks = rivals.Select(it => it.Nick),
            Decks = rivals.Select(it => it.Deck.Deck),
            Buses = rivals.Select(it => it.Bus),
            Skins = rivals.Select(it => it.Deck.Skins),
            SpecPowers = rivals.Select(it => it.Deck.SpecPowers),
            Defeated = GetIndices(seats, seat => room.HasBeaten(PlayerSeat, seat)),
            // -1 means that it isn't possible.
            InstaPromoteWins = League == TopLeague ? -1 : InstantPromotionWins,
        }).AsObject();
    }

    public JsonObject EndFightRoom(string[] defeated)
    {
        if (FindReportedFight(isSeries: true, defeated) is { } known)
            return new JsonObject { ["Room"] = DescribeRoom(), ["Status"] = known.Status };

        // Once the period is over, promotions depend on the final place, and the season may have to end first.
        bool isPromoted = defeated.Length >= InstantPromotionWins && League < TopLeague && !IsPeriodFinished;
        var status = isPromoted ? Status.PromotedAtOnce : Status.Nothing;
        EndFight(isSeries: true, defeated, status);

        if (isPromoted)
            room = OpenRoom(League + 1);

        return new JsonObject { ["Room"] = DescribeRoom(), ["Status"] = (int)status };
    }

    /// <summary>Returns the last fight if it had this result, so that the game is reporting it again; else null.</summary>
    ArenaState.EndedFight? FindReportedFight(bool isSeries, string[] beatenIds)
    {
        var last = state.LastFight;
        bool isSame = last != null && last.IsSeries == isSeries && last.Beaten.SequenceEqual(beatenIds);
        return isSame ? last : null;
    }

    /// <summary>Counts the wins of the open fight, even if the period has ended since it began.</summary>
    void EndFight(bool isSeries, string[] beatenIds, Status status)
    {
        var fight = state.Fight;
        ServiceException.ThrowUnless(fight != null && fight.IsSeries == isSeries,
            "There is no open fight of this kind.", HttpStatusCode.Conflict);

        int[] beatenSeats = [.. fight.Rivals.Where(seat => beatenIds.Contains(room[seat].Id))];
        ServiceException.ThrowUnless(beatenSeats.Length == beatenIds.Length, "A beaten rival wasn't in this fight.");

        foreach (int seat in beatenSeats)
            room.AddWin(PlayerSeat, seat);

        state.Fight = null;
        state.LastFight = new ArenaState.EndedFight(isSeries, beatenIds, (int)status);
    }
}
