using System.Text.Json.Nodes;
using static Skelmoor.Services.LeagueRoom;
using static Skelmoor.Services.ServiceJson;

namespace Skelmoor.Services;

/// <summary>Updates the room and handles one request of the player. This part contains the periods and seasons.</summary>
sealed partial class ArenaHandler
{
    /// <summary>The status codes in responses, with the numbers that the game expects.</summary>
    enum Status { Nothing = -1, NeedsDeck, Promoted, Stayed, PromotedAtOnce, WonTopLeague }

    const int Day = 24 * Hour, Season = 28 * Day, ShownPlaces = 3;

    /// <summary>The most seconds by which one absence delays the season's end: enough for a player who comes once a week.</summary>
    const int MaxDelaySeconds = 5 * Day;

    readonly ArenaState state;
    readonly ArenaService.Rules rules;
    readonly int now, secondsAheadOfPlayer;
    LeagueRoom room;

    /// <param name="secondsAheadOfPlayer">seconds by which the service's clock is ahead of the player's</param>
    public ArenaHandler(ArenaState state, ArenaService.Rules rules, int now, int secondsAheadOfPlayer)
    {
        this.state = state;
        this.rules = rules;
        this.now = now;
        this.secondsAheadOfPlayer = secondsAheadOfPlayer;

        if (state.Room == null)
        {
            state.SeasonEnds = now + Season;
            room = OpenRoom(league: 1);
        }
        else
        {
            room = new LeagueRoom(state.Room, rules.Roster);
        }

        room.SimulateUntil(now, state.Defence);
    }

    int League => room.State.League;
    bool IsPeriodFinished => now >= room.State.Ends;

    /// <summary>Stores the player's deck, ends the period if it is over, and describes his result and the room.</summary>
    /// <param name="isNew">whether the player is new to the arena</param>
    /// <param name="defence">null keeps the last deck</param>
    /// <param name="paidResultNumber">the last result for which the game has paid the reward; any other is sent again</param>
    public JsonObject GetStatus(bool isNew, GridDeck? defence, int paidResultNumber)
    {
        if (isNew || state.Result?.Number == paidResultNumber)
            state.Result = null;

        var rosterWithoutPrices = rules.Roster with { Water = int.MaxValue };
        bool followsRules = defence == null || defence.IsAllowed(rosterWithoutPrices);
        ServiceException.ThrowUnless(followsRules, "The deck is against the rules.");

        // Prices may have risen since the player sent this deck. An error here would prevent him from ever changing it.
        bool isTooExpensive = defence != null && !defence.IsAllowed(rules.Roster);
        if (!isTooExpensive)
            state.Defence = defence ?? state.Defence;

        var response = new JsonObject();
        var status = Status.Nothing;
        if (isNew || state.Defence == null)
        {
            status = Status.NeedsDeck;
        }
        else if (state.Result != null || IsPeriodFinished)
        {
            state.Result ??= EndPeriod();
            status = (Status)state.Result.Status;
            response["StatusData"] = state.Result.Details.DeepClone();
        }
        else if (isTooExpensive)
        {
            status = Status.NeedsDeck;
        }

        // A new player has no result in a finished room. If that room stayed, the game would keep asking.
        if (IsPeriodFinished && state.Result == null)
            RenewRoom();

        response["Status"] = (int)status;
        response["Room"] = DescribeRoom();

        // Without these, the game keeps its own deck. If that is too expensive, it can show which units have to go.
        if (state.Defence is { } storedDeck && !isTooExpensive)
        {
            response["Deck"] = ToNode(storedDeck.GetUnits().SelectMany(it => new[] { it.Type, it.Cell }));
            response["Skins"] = ToNode(storedDeck.Skins);
        }

        return response;
    }

    void RenewRoom()
    {
        StartSeasonIfDue();
        room = OpenRoom(League);
    }

    /// <summary>
    /// Determines the player's result and opens the next room. However long he was away, this ends one period and at most one season.
    /// </summary>
    ArenaState.PeriodResult EndPeriod()
    {
        var standings = room.Standings;
        int place = standings.IndexOf(PlayerSeat);
        var status = Status.Stayed;
        if (place < PromotedPlaces)
            status = League == TopLeague ? Status.WonTopLeague : Status.Promoted;

        int league = status == Status.Promoted ? League + 1 : League;

        // Show the player between his neighbours, or at an end of the list.
        int topPlace = Math.Clamp(place - 1, 0, standings.Count - ShownPlaces);
        var shown = standings.GetRange(topPlace, ShownPlaces);
        var details = ToNode(new
        {
            Number = now,
            PlayerIndex = place - topPlace,
            TopPlace = topPlace + 1,
            Nicks = shown.Select(GetNick),
            Medals = shown.Select(room.CountWins),
            OldLeague = League,
            NewLeague = league,
        });

        if (StartSeasonIfDue())
        {
            var (leagueAfterSeason, seasonEndData) = EndSeason(league);
            details["SeasonEndData"] = seasonEndData;
            league = leagueAfterSeason;
        }

        room = OpenRoom(league);
        return new ArenaState.PeriodResult(now, (int)status, details.AsObject());
    }

    /// <summary>Returns the player's first league in the new season, and a description for the game.</summary>
    (int League, JsonNode Description) EndSeason(int league)
    {
        bool isRankRaised = league == TopLeague && state.Rank < TopRank;
        if (isRankRaised)
            state.Rank++;

        int next = Math.Clamp(rules.LeagueAfterSeason(league), 1, league);
        return (next, ToNode(new { OldLeague = league, NewLeague = next, RankIncremented = isRankRaised }));
    }

    /// <summary>
    /// Starts a new season if the last one is over, and returns whether it did. Absences of more than a day extend a season first: each new
    /// one lowers the player's league, and with four visits a season he could never climb back.
    /// </summary>
    bool StartSeasonIfDue()
    {
        state.SeasonEnds += Math.Clamp(now - room.State.Ends - Day, 0, MaxDelaySeconds);
        if (now < state.SeasonEnds)
            return false;

        state.SeasonEnds = now + Season;
        return true;
    }

    /// <summary>Opens a room for a new period, which ends no later than the season.</summary>
    LeagueRoom OpenRoom(int league)
    {
        int ends = Math.Min(now + Period, state.SeasonEnds);
        state.Fight = null;
        state.Room = new RoomState { Seed = ServiceDice.Seeds.Next(), League = league, Starts = now, PlayedUntil = now, Ends = ends };
        ChooseRiser(state.Room);
        return new LeagueRoom(state.Room, rules.Roster);
    }

    string GetNick(int seat) => seat == PlayerSeat ? rules.PlayerNick : room[seat].Nick;

    JsonNode DescribeRoom()
    {
        var seats = room.Standings;
        return ToNode(new
        {
            SeasonEnds = state.SeasonEnds - secondsAheadOfPlayer,
            League,
            Ends = room.State.Ends - secondsAheadOfPlayer,
            UserIds = seats.Select(seat => seat == PlayerSeat ? LocalPlayer.Instance.Id : room[seat].Id),
            Nicks = seats.Select(GetNick),
            Ranks = seats.Select(seat => seat == PlayerSeat ? state.Rank : room[seat].Rank),
            Medals = seats.Select(room.CountWins),
            CurUserIdx = seats.IndexOf(PlayerSeat),
            CurUserMedals = GetIndices(seats, seat => room.HasBeaten(PlayerSeat, seat)),
            CurUserLostTo = GetIndices(seats, seat => room.HasBeaten(seat, PlayerSeat)),
            Chances = state.Defence == null ? [] : seats.Select(seat => GetWinChance(seat, state.Defence)),
            Champions = seats.Select(seat => seat == PlayerSeat ? 0 : GetChampion(room[seat].Deck)),
            CurUserRank = state.Rank,
            Size,
            MinPromotePlace = PromotedPlaces,
            MaxLeague = TopLeague,
        });
    }

    /// <summary>Returns the player's chance to beat this seat, in percent; 0 for his own seat.</summary>
    int GetWinChance(int seat, GridDeck deck) => seat == PlayerSeat ? 0 : room.GetWinChance(seat, deck);

    /// <summary>Returns the type of the most expensive unit; 0 for an empty deck.</summary>
    int GetChampion(GridDeck deck)
    {
        var champion = deck.GetUnits().MaxBy(it => rules.Roster.Find(it.Type)?.Cost);
        return champion?.Type ?? 0;
    }

    static IEnumerable<int> GetIndices(List<int> seats, Func<int, bool> predicate) =>
        seats.Where(predicate).Select(seat => seats.IndexOf(seat));
}
