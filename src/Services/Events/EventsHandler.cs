using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>Handles one request to the <see cref="EventsService"/> after authentication.</summary>
sealed class EventsHandler
{
    /// <param name="Seq">the number of the attempt</param>
    /// <param name="Score">this attempt's score</param>
    public sealed record Result(string Nick, int Seq, int Score, int EventId, int[] Deck, int PvpRank = 0, int[]? DeckSkins = null);

    const int TopPlaces = 200, MaxAttempts = 8;

    readonly EventsState state;
    readonly EventsService.Rules rules;
    readonly int now, secondsAheadOfPlayer;
    readonly EventCalendar calendar;
    readonly EventRecord current;

    /// <param name="secondsAheadOfPlayer">seconds by which the service's clock is ahead of the player's</param>
    public EventsHandler(EventsState state, EventsService.Rules rules, int now, int secondsAheadOfPlayer)
    {
        this.state = state;
        this.rules = rules;
        this.now = now;
        this.secondsAheadOfPlayer = secondsAheadOfPlayer;

        if (state.FirstDay == 0)
        {
            state.FirstDay = now / EventCalendar.Day;
            state.Seed = ServiceDice.Seeds.Next();
        }

        calendar = new EventCalendar(state.FirstDay, state.FirstType);
        current = calendar.GetEvent(now);

        // The next request's calendar starts with the current event, so that a version with a different order doesn't interrupt it.
        var (runningKind, firstDay) = calendar.GetRunningKind(now);
        state.FirstDay = firstDay;
        state.FirstType = runningKind.Type;
    }

    /// <summary>Describes the current and the next event, and lists the best players.</summary>
    /// <param name="isInfoOnly">leaves out the list</param>
    public JsonNode Describe(bool isInfoOnly)
    {
        var next = calendar.GetEvent(current.End);
        var response = ServiceJson.ToNode(new { Current = ToPlayerTime(current), Next = ToPlayerTime(next), state.TimeOffset });
        if (isInfoOnly)
            return response;

        var (list, place) = Rank(current);
        response["UsersCount"] = list.Count;
        response["UserPositionInTop"] = place <= TopPlaces ? place : 0;
        response["Top"] = ServiceJson.ToNode(list.Take(TopPlaces)
            .Select(it => new { score = it.Score, nick = it.Nick, deck = it.Deck, deckSkins = it.DeckSkins, pvpRank = it.PvpRank }));

        return response;
    }

    EventRecord ToPlayerTime(EventRecord record) =>
        record with
        {
            Start = record.Start - secondsAheadOfPlayer,
            Inactive = record.Inactive - secondsAheadOfPlayer,
            End = record.End - secondsAheadOfPlayer,
        };

    /// <returns>all players, best first, and the player's place from 1; 0 if he has no score</returns>
    (List<EventLeaderboard.Entry> List, int Place) Rank(EventRecord record)
    {
        int scoreForLootBox = rules.ScoreForLootBox(record.EventType);
        var list = new EventLeaderboard(record, state.Seed, scoreForLootBox, rules.Roster).GetEntries(now);
        if (!state.Results.TryGetValue(record.ID, out var own))
            return (list, 0);

        int aheadCount = list.Count(it => it.Score >= own.Score);
        list.Insert(aheadCount, own);
        return (list, aheadCount + 1);
    }

    /// <summary>Starts an attempt. Returns its token and number, and in the Xmas event the first rival's deck.</summary>
    public JsonNode Start()
    {
        ServiceException.ThrowUnless(current.IsOpenAt(now), "The event is closed.");

        string token = Secrets.Create();
        int lastNumber = state.Attempts.LastOrDefault()?.Number ?? 0;
        var attempt = new EventsState.Attempt(lastNumber + 1, current.ID, Secrets.Hash(token));
        state.Attempts = [.. state.Attempts.TakeLast(MaxAttempts - 1), attempt];

        var response = ServiceJson.ToNode(new { token, attempt = attempt.Number });
        if (current.EventType == EventTypes.Xmas)
            response["xMasDeck"] = CreateXmasDeck(attempt, wave: 0);

        return response;
    }

    /// <summary>Adds an attempt's score to the player's. Does nothing if the attempt has already been counted.</summary>
    public JsonNode Post(EventsState.Attempt attempt, Result result)
    {
        ServiceException.ThrowUnless(result.Seq == attempt.Number && result.EventId == attempt.EventId,
            "The token belongs to another attempt.");
        ServiceException.ThrowUnless(result.Score >= 0, "The score is negative.");

        if (attempt.IsCounted)
            return new JsonObject();

        RejectIfFinished(attempt);

        long previousScore = state.Results.GetValueOrDefault(attempt.EventId)?.Score ?? 0;
        long total = previousScore + result.Score;
        int score = (int)Math.Min(total, int.MaxValue);
        state.Results[attempt.EventId] =
            new EventLeaderboard.Entry(score, result.Nick, result.Deck, result.PvpRank, result.DeckSkins);
        attempt.IsCounted = true;

        return new JsonObject();
    }

    void RejectIfFinished(EventsState.Attempt attempt)
    {
        bool isRunning = !attempt.IsCounted && attempt.EventId == current.ID && current.IsOpenAt(now);
        ServiceException.ThrowUnless(isRunning, "The attempt is over.");
    }

    /// <summary>
    /// Returns the player's place and score in a finished event, and those of his neighbours; only "legacyFail" if he has no score there.
    /// </summary>
    public JsonNode GetFinalPlace(int eventId)
    {
        if (EventCalendar.Find(eventId) is not { } record || !state.Results.TryGetValue(eventId, out var own))
            return new JsonObject { ["legacyFail"] = true };

        bool isRunning = record.ID == current.ID && current.IsOpenAt(now);
        ServiceException.ThrowUnless(!isRunning, "The event isn't over yet.");

        var (list, place) = Rank(record);
        var neighbors = list.Select((it, index) => new { position = index + 1, score = it.Score, nick = it.Nick })
            .Where(it => Math.Abs(it.position - place) == 1);
        return ServiceJson.ToNode(new { position = place, score = own.Score, users = list.Count, neighbors });
    }

    /// <summary>Checks the deck but doesn't store it, because no other player on this machine would meet it.</summary>
    public JsonNode CheckXmasDeck(EventsState.Attempt attempt, GridDeck deck)
    {
        RejectIfFinished(attempt);
        ServiceException.ThrowUnless(deck.IsWellFormed(), "The deck is against the rules.");
        return new JsonObject();
    }

    public JsonNode CreateXmasDeck(EventsState.Attempt attempt, int wave)
    {
        RejectIfFinished(attempt);
        ServiceException.ThrowUnless(wave is >= 0 and <= XmasRival.LastWave, "Unknown wave.");

        // New each time, so that a player who lost a wave meets another rival in it.
        var dice = new Random(ServiceDice.Seeds.Next());
        var response = ServiceJson.ToNode(XmasRival.CreateDeck(rules.Roster, wave, dice));
        response["Nick"] = Nicknames.GetRandom(count: 1, seed: dice.Next())[0];
        // The rank is at most half as high as the rival's league.
        response["PVPRank"] = dice.Next(XmasRival.GetLeague(wave)) / 2;
        response["Wave"] = wave;

        return response;
    }
}
