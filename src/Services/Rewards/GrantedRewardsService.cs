using System.Text.Json.Nodes;

namespace Skelmoor.Services;

/// <summary>
/// Serves what a player was given outside the game, to make up for trouble. It never learns what he took: his profile knows the
/// highest id, and he asks for those above it.
/// </summary>
public sealed class GrantedRewardsService() : LocalService<GrantedRewardsService.Grants>(Host)
{
    public const string Host = "userdata";

    public sealed record Entry(int Id, string UserId, string Reward, string Message);

    public sealed class Grants
    {
        public List<Entry> Entries { get; set; } = [];
    }

    sealed record Query(string UserId, string Command, int LastIndex);

    /// <summary>Its id is the time, so that ids go on rising if the file is lost.</summary>
    /// <param name="userId">a cloud identity</param>
    public void Grant(string userId, string reward, string message) => Store.Change((grants, now) =>
    {
        int id = Math.Max(now, grants.Entries.Select(static it => it.Id + 1).DefaultIfEmpty().Max());
        grants.Entries.Add(new Entry(id, userId, reward, message));
        return id;
    });

    protected override bool WorksAside => true;

    protected override bool IsSound(Grants state) => state.Entries.TrueForAll(static it => it != null);

    protected override JsonNode Answer(JsonObject request, Grants state, int now)
    {
        var query = ServiceJson.Read<Query>(request);
        Refusal.Unless(query.Command == "GetRewards", "The command is unknown.");
        var waiting = state.Entries.Where(it => it.UserId == query.UserId && it.Id > query.LastIndex).OrderBy(static it => it.Id);
        return ServiceJson.ToNode(waiting.Select(static it => new { it.Id, it.Reward, it.Message }));
    }
}
