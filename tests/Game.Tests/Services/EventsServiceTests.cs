using System.Text.Json.Nodes;
using Skelmoor.Services;

namespace Skelmoor.Tests;

public sealed class EventsServiceTests : SaveTest
{
    const int LootBoxScore = 200;

    readonly EventsService service =
        new(() => new EventsService.Rules(RivalServices.CreateRoster(), _ => LootBoxScore, IsForDevelopers: false));
    DateTime now = new(2030, 1, 1, 9, 0, 0);
    int code;

    static object Proof => new { id = LocalPlayer.Instance.Id, sig = LocalPlayer.Instance.Signature, slt = LocalPlayer.Instance.Salt };

    public EventsServiceTests()
    {
        ServiceClock.Source = () => now;
        ServiceDice.Seeds = new Random(7);
    }

    JsonNode? Ask(string cmd, object? auth = null, object? data = null)
    {
        using var request = new ServiceRequest("POST", "https://events/");
        request.SetJson(ServiceJson.ToNode(new { cmd, auth, data }).ToJsonString());

        var response = service.Handle(request);
        code = response.Code;
        return code == 200 ? JsonNode.Parse(response.Body) : null;
    }

    JsonNode State(double afterHours = 0)
    {
        now = now.AddHours(afterHours);
        return Ask("state", data: new { eventInfoOnly = false })!;
    }

    int CurrentId => (int)State()["Current"]!["ID"]!;

    int Post(JsonNode start, int eventId, int score)
    {
        Ask("post", new { token = (string)start["token"]! },
            new { nick = "Me", seq = (int)start["attempt"]!, score, eventId, deck = new[] { 5 } });
        return code;
    }

    [Fact]
    public void Events_follow_each_other_without_a_gap_and_with_rising_ids()
    {
        const int firstDay = 20_000;
        var calendar = new EventCalendar(firstDay);
        List<EventRecord> records = [calendar.GetEvent(firstDay * EventCalendar.Day + 5)];
        while (records[^1].EventType != EventTypes.CornFarm || records.Count == 1)
            records.Add(calendar.GetEvent(records[^1].End));

        // the type, its day if it is daily, and for how many hours it is open
        Assert.StartsWith(
            "CornFarm0:164 WallMart0:164 Halloween1:23 Halloween2:23 Halloween3:23 Halloween4:23 Xmas1:23 Xmas2:23 Xmas3:23 Rage0:164 ",
            string.Join(' ', records.Select(it => $"{it.EventType}{it.Day}:{(it.Inactive - it.Start) / EventCalendar.Hour}")));
        Assert.All(records.Zip(records[1..]), it => Assert.True(it.First.End == it.Second.Start && it.First.ID < it.Second.ID));
    }

    [Fact]
    public void The_scores_of_rivals_only_rise_and_end_at_their_final_values()
    {
        Dictionary<string, int> scores = [];
        JsonArray top = [];
        for (int step = 0; step < 13; step++)
        {
            top = State(afterHours: step == 0 ? 0 : 13)["Top"]!.AsArray();
            foreach (var (nick, score) in top.Select(it => ((string)it!["nick"]!, (int)it["score"]!)))
            {
                Assert.True(score >= scores.GetValueOrDefault(nick));
                scores[nick] = score;
            }
        }

        // the first, tenth and 150th place reach the score of this many boxes
        Assert.Equal([15, 8, 1], new[] { 0, 9, 149 }.Select(index => Math.Round((double)top[index]!["score"]! / LootBoxScore)));
    }

    [Fact]
    public void An_attempt_counts_once_and_only_with_its_own_token_while_the_event_is_open()
    {
        int id = CurrentId;
        Ask("start", new { id = "somebody", sig = "x", slt = "y" });
        Assert.Equal(401, code);

        var first = Ask("start", Proof)!;
        var second = Ask("start", Proof)!;
        var lateAttempt = Ask("start", Proof)!;
        Assert.Equal(401, Post(new JsonObject { ["token"] = "guess", ["attempt"] = 1 }, id, 50));
        Assert.Equal(400, Post(first, id, score: -1));
        Assert.Equal(400, Post(first, eventId: id + 1, score: 50));
        Assert.Equal(200, Post(first, id, score: 50));
        Assert.Equal(200, Post(first, id, score: 50));
        Assert.Equal(200, Post(second, id, score: 20));
        Assert.Null(Ask("reward", Proof, new { eventId = id }));

        // the event began at midnight, 9 hours before the first request, and is open for 164 hours
        State(afterHours: 156);
        Assert.Equal(400, Post(lateAttempt, id, score: 50));
        Assert.Equal(200, Post(second, id, score: 20));
        Assert.Null(Ask("start", Proof));
        Assert.Equal(400, code);
        // both attempts, once each
        Assert.Equal(70, (int)Ask("reward", Proof, new { eventId = id })!["score"]!);
    }

    [Fact]
    public void The_player_is_overtaken_while_he_is_away_and_his_final_place_is_stored()
    {
        int id = CurrentId;
        Post(Ask("start", Proof)!, id, 2 * LootBoxScore);

        int place = (int)State()["UserPositionInTop"]!;
        Assert.True((int)State(afterHours: 72)["UserPositionInTop"]! > place);
        place = (int)State(afterHours: 84)["UserPositionInTop"]!;
        now = now.AddDays(70);
        Assert.Equal(place, (int)Ask("reward", Proof, new { eventId = id })!["position"]!);

        // an event in which he has no score
        Assert.True((bool)Ask("reward", Proof, new { eventId = id + 71 })!["legacyFail"]!);
    }

    [Fact]
    public void A_new_order_of_events_doesnt_change_those_that_have_begun()
    {
        List<(int Id, int Place)> endedEvents = [];
        for (int i = 0; i < EventKind.All.Count; i++)
        {
            int id = CurrentId;
            Post(Ask("start", Proof)!, id, 2 * LootBoxScore);
            State(afterHours: 7 * 24);
            endedEvents.Add((id, Place(id)));
        }

        int last = CurrentId;
        // As in a save of an earlier version, with events on other days.
        service.Store.Update((state, _) => (state.FirstDay, state.FirstType) = (state.FirstDay - 10, EventTypes.CornFarm));
        Assert.NotEqual(last, CurrentId);
        Assert.Equal(endedEvents, endedEvents.Select(it => (it.Id, Place(it.Id))));

        // An event that has begun keeps its days, regardless of the events before it.
        service.Store.Update((state, now) => (state.FirstDay, state.FirstType) = (now / EventCalendar.Day - 2, EventTypes.Halloween));

        var current = State()["Current"]!;
        Assert.Equal((EventTypes.Halloween, 3, 4), ((EventTypes)(int)current["EventType"]!, (int)current["Day"]!, (int)current["MaxDay"]!));

        int Place(int id) => (int)Ask("reward", Proof, new { eventId = id })!["position"]!;
    }

    [Fact]
    public void Xmas_decks_grow_with_the_wave()
    {
        // the calendar begins with the first request, and reaches the Xmas event after 18 days
        State();
        State(afterHours: 18 * 24);

        var start = Ask("start", Proof)!;
        var auth = new { token = (string)start["token"]! };
        var laterDecks = new[] { 6, 20, 1000 }.Select(wave => Ask("receiveXmasDeck", auth, new { wave })!);
        JsonNode[] answers = [start["xMasDeck"]!, .. laterDecks];
        var decks = Array.ConvertAll(answers, ServiceJson.Read<GridDeck>);
        Assert.All(decks, deck => Assert.True(deck.IsWellFormed()));
        Assert.Equal(decks, decks.OrderBy(deck => deck.GetUnits().Sum(it => it.Level)));
    }
}
