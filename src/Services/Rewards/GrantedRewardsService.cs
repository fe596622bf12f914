using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>
/// Provides rewards granted outside the game, such as compensation, and adds a small gift every few days. Claims aren't tracked: the game
/// asks for ids above the highest that it knows.
/// </summary>
public sealed class GrantedRewardsService() : LocalService<GrantedRewardsService.Grants>(Host)
{
    public const string Host = "userdata";

    /// <param name="Message">the message shown with the reward, or the key of a text in the game</param>
    public sealed record Entry(int Id, string UserId, string Reward, string Message);

    public sealed record Gift(string Reward, string Message);

    /// <param name="NextAt">the earliest time of the next gift</param>
    /// <param name="Given">the number of gifts received so far</param>
    public sealed record GiftPlan(int NextAt, int Given);

    public sealed class Grants
    {
        public List<Entry> Entries { get; set; } = [];

        /// <summary>The next gift of each player.</summary>
        public Dictionary<string, GiftPlan> GiftPlans { get; set; } = [];
    }

    const int Day = 24 * 3600, FirstGiftDelayDays = 1, GiftIntervalDays = 4;

    sealed record Query(string UserId, string Command, int LastIndex);

    /// <summary>The gifts that each player gets in turn, over and over. Set by the game.</summary>
    public static IReadOnlyList<Gift> Gifts { get; set; } = [];

    /// <summary>Gives a player a reward. Its id is based on the time, so ids keep rising even if the file is lost.</summary>
    /// <param name="userId">a cloud identity</param>
    public void Grant(string userId, string reward, string message) => Store.Update((grants, now) =>
        Add(grants, now, userId, reward, message));

    static int Add(Grants grants, int now, string userId, string reward, string message)
    {
        int nextId = grants.Entries.Select(it => it.Id + 1).DefaultIfEmpty().Max();
        int id = Math.Max(now, nextId);
        grants.Entries.Add(new Entry(id, userId, reward, message));
        return id;
    }

    protected override bool RunsOnWorker => true;

    protected override bool IsValid(Grants state) =>
        state.Entries.TrueForAll(it => it != null) && !state.GiftPlans.ContainsValue(null!);

    protected override JsonNode Handle(JsonObject request, Grants state, int now)
    {
        var query = ServiceJson.Read<Query>(request);
        ServiceException.ThrowUnless(query.Command == "GetRewards", "The command is unknown.");
        AddDueGift(state, query, now);
        return ServiceJson.ToNode(GetPending(query, state).OrderBy(it => it.Id)
            .Select(it => new { it.Id, it.Reward, it.Message }));
    }

    static IEnumerable<Entry> GetPending(Query query, Grants state) =>
        state.Entries.Where(it => it.UserId == query.UserId && it.Id > query.LastIndex);

    /// <summary>
    /// Adds the player's next gift if it is due. While one is waiting, the delay starts over, so that gifts don't pile up.
    /// </summary>
    static void AddDueGift(Grants state, Query query, int now)
    {
        if (Gifts is not { Count: > 0 } gifts)
            return;

        if (!state.GiftPlans.TryGetValue(query.UserId, out var plan))
        {
            state.GiftPlans[query.UserId] = new GiftPlan(now + FirstGiftDelayDays * Day, Given: 0);
            return;
        }

        int nextAt = now + GiftIntervalDays * Day;
        if (GetPending(query, state).Any())
        {
            state.GiftPlans[query.UserId] = plan with { NextAt = nextAt };
            return;
        }

        if (now < plan.NextAt)
            return;

        var gift = gifts[plan.Given % gifts.Count];
        Add(state, now, query.UserId, gift.Reward, gift.Message);

        // If the game already knows a higher id, it won't get this gift. The next request then adds it again.
        if (GetPending(query, state).Any())
            state.GiftPlans[query.UserId] = new GiftPlan(nextAt, plan.Given + 1);
    }
}
