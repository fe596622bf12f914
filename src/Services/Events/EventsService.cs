/*
 * Turns each JSON request for the weekly events into one call of an EventsHandler built for that
 * request. Handle runs while the store updates the state, so a ServiceException at any step
 * discards the changes, including those that the handler's constructor makes to the calendar. The
 * player proves his identity to start an attempt, and the token he gets back then identifies it
 * for the score and the Xmas decks.
 */
using System.Net;
using System.Text.Json.Nodes;
using static Skelmoor.Services.ServiceJson;

namespace Skelmoor.Services;

/// <summary>
/// The weekly events for this machine's only player: the calendar, his attempts, and his place among simulated players. Never answers with
/// 403, because the game would then drop an unclaimed prize.
/// </summary>
/// <param name="getRules">called for each request</param>
public sealed class EventsService(Func<EventsService.Rules> getRules) : LocalService<EventsState>(Host)
{
    /// <param name="IsForDevelopers">allows requests to shift the clock and to simulate errors</param>
    public sealed record Rules(Roster Roster, Func<EventTypes, int> ScoreForLootBox, bool IsForDevelopers);

    /// <summary>Proves who sends a command: a token, or an id with its signature and salt.</summary>
    sealed record Credentials(string? Token = null, string? Id = null, string? Sig = null, string? Slt = null);

    sealed record Command(
        string Cmd, Credentials? Auth = null, JsonObject? Data = null, int TimeOffset = 0,
        int? FakeError = null, string? FakeErrorMessage = null);

    sealed record StateRequest(bool EventInfoOnly);

    sealed record RewardRequest(int EventId);

    sealed record DeckRequest(int Wave);

    public const string Host = "events";

    const int MaxOffsetSeconds = 366 * EventCalendar.Day;

    protected override JsonNode Handle(JsonObject request, EventsState state, int now)
    {
        var command = Read<Command>(request);
        var current = getRules();
        if (current.IsForDevelopers && command.FakeError is { } code)
            throw new ServiceException((HttpStatusCode)code, command.FakeErrorMessage ?? "");

        // The constructor already moves the stored calendar on to the event at this shifted time,
        // so a new offset from ShiftClock counts only from the next request.
        var handler = new EventsHandler(state, current, now + state.TimeOffset, Store.SecondsAheadOfPlayer);
        var auth = command.Auth ?? new Credentials();
        if (command.Cmd is "start" or "reward")
            LocalPlayer.Check(auth.Id, auth.Sig, auth.Slt);

        return command.Cmd switch
        {
            "state" => handler.Describe(isInfoOnly: Read<StateRequest>(command.Data).EventInfoOnly),
            "start" => handler.Start(),
            "post" => handler.Post(FindAttempt(), Read<EventsHandler.Result>(command.Data)),
            "reward" => handler.GetFinalPlace(Read<RewardRequest>(command.Data).EventId),
            "sendXmasDeck" => handler.CheckXmasDeck(FindAttempt(), Read<GridDeck>(command.Data)),
            "receiveXmasDeck" => handler.CreateXmasDeck(FindAttempt(), Read<DeckRequest>(command.Data).Wave),
            "changeTimeOffset" when current.IsForDevelopers => ShiftClock(state, command.TimeOffset),
            _ => throw new ServiceException(HttpStatusCode.BadRequest, "The command is unknown."),
        };

        // The state holds only hashes of tokens, and Start keeps the last eight attempts, so the
        // token of an older one gets 401 too.
        EventsState.Attempt FindAttempt()
        {
            string hash = Secrets.Hash(auth.Token ?? "");
            var attempt = state.Attempts.Find(it => it.TokenHash == hash);
            return attempt ?? throw new ServiceException(HttpStatusCode.Unauthorized, "The token is wrong.");
        }
    }

    static JsonObject ShiftClock(EventsState state, int offset)
    {
        // The stored first day is that of the current event, so the calendar can't go back: with
        // first day 100 and today 98, -2 days have elapsed, and an event that hasn't begun would
        // be current.
        ServiceException.ThrowUnless(offset >= state.TimeOffset && offset <= MaxOffsetSeconds,
            "The offset can only increase, up to a year.");
        state.TimeOffset = offset;
        return [];
    }

    /// <summary>
    /// JSON can contain null where the types forbid it, and FindAttempt or Rank would then fail
    /// with something other than a ServiceException.
    /// </summary>
    protected override bool IsValid(EventsState state) => !state.Attempts.Contains(null!) && !state.Results.ContainsValue(null!);
}
