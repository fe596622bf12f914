using System.Text.Json;
using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>
/// Checks twice a day whether the player was granted something outside the game. The rewards are claimed in the quest column.
/// </summary>
public sealed class UserDataServerManager : ISaveable
{
    /// <param name="Reward">in the format of <see cref="QuestReward.Parse"/></param>
    /// <param name="Message">a plain text, or the key of one; null if there is nothing to say</param>
    public sealed record RewardEntry(int Id, string Reward, string? Message = null)
    {
        public string Text => Message == null ? "" : Texts.GetLocalizationOrNull(Message) ?? Message;
    }

    public const string GetRewardsCommand = "GetRewards";
    public const int RewardsPollTimeoutHours = 12;

    const string LastRewardKey = "UserData.LastReward";

    static readonly DateTime longAgo = new(2000, 1, 1);

    readonly HashSet<string> activeCommands = [];
    DateTime lastRewardRequestTime = longAgo;

    /// <summary>The highest id of the rewards that the player has claimed.</summary>
    int lastRewardGot;

    /// <summary>The rewards from the last answer; null if there are none to claim.</summary>
    RewardEntry[]? cachedRewards;

    public static UserDataServerManager Instance { get; } = new();

    public static string UserDataServerURL => $"https://{GrantedRewardsService.Host}/{(Game.IsProduction ? "prod" : "test")}/a";

    /// <summary>Raised with true when rewards have arrived, and with false when none are left.</summary>
    public event Action<bool> RewardAvailable = delegate { };

    public bool IsRewardAvailable => cachedRewards != null;

    public bool IsWaitingForAnswer => activeCommands.Count > 0;

    /// <summary>The id of the player's cloud account; empty until the first sync.</summary>
    static string IdentityId => SyncManager.Instance.CurrentAccount?.IdentityIdOrEmpty ?? "";

    public void Init()
    {
        ConfigAndDateLoader.Instance.Loaded += QueryRewards;
        Game.Instance.ApplicationResumed += QueryRewards;
        SyncManager.Instance.SyncFinished += OnSyncFinished;
    }

    void OnSyncFinished(SyncManager.SyncState state)
    {
        var lastSync = SyncManager.Instance.LastSuccessContext;
        if (state == SyncManager.SyncState.Ok
            && lastSync is { SyncResult: SyncManager.SyncResult.Success, NeedReload: false, NeedRetrySync: false })
            QueryRewards();
    }

    /// <summary>Requests rewards, at most every 12 hours, and keeps them for <see cref="GetUnclaimedRewards"/>.</summary>
    public void QueryRewards()
    {
        var now = ConfigAndDateLoader.BestKnownDate;
        string requesterId = IdentityId;
        var nextRequestTime = StoredDate.CorrectFutureStart(ref lastRewardRequestTime, now).AddHours(RewardsPollTimeoutHours);
        if (now < nextRequestTime || requesterId == "")
            return;

        lastRewardRequestTime = now;

        var data = new JsonObject { ["LastIndex"] = lastRewardGot };
        var request = Request(GetRewardsCommand, data, reply => OnRewards(requesterId, reply), error => Log.Warning(error));
        Game.Instance.RunRoutineOnSceneObject(request, Segment.Realtime);
    }

    public void ResetCooldown() => lastRewardRequestTime = longAgo;

    void OnRewards(string requesterId, JsonNode? reply)
    {
        // Another account may have been loaded in the meantime.
        if (reply == null || requesterId != IdentityId)
            return;

        if (reply is not JsonArray list)
        {
            Log.Warning("UserDataServer - the response isn't a list of rewards");
            return;
        }

        var entries = list.Select(ReadEntry).OfType<RewardEntry>().ToArray();
        if (entries.Any(it => it.Id > lastRewardGot))
            SetCachedRewards(entries);
    }

    /// <summary>Returns null for a malformed entry, so that the player still gets the others.</summary>
    static RewardEntry? ReadEntry(JsonNode? entry)
    {
        try
        {
            return ServiceJson.Read<RewardEntry>(entry);
        }
        catch (ServiceException)
        {
            Log.Warning("UserDataServer - ignoring a malformed reward");
            return null;
        }
    }

    void SetCachedRewards(RewardEntry[]? rewards)
    {
        bool wasAvailable = IsRewardAvailable;
        cachedRewards = rewards;
        if (IsRewardAvailable != wasAvailable)
            Log.SafeInvoke(RewardAvailable, IsRewardAvailable);
    }

    /// <summary>Returns and clears the waiting rewards. Unclaimed ones are returned again by a later request.</summary>
    public List<RewardEntry> GetUnclaimedRewards()
    {
        List<RewardEntry> unclaimedRewards = [];
        foreach (var entry in cachedRewards ?? [])
        {
            if (entry.Id > lastRewardGot)
                unclaimedRewards.Add(entry);
            else
                Log.Warning($"UserDataServer - reward {entry.Id} was already taken by this user, ignoring");
        }

        SetCachedRewards(rewards: null);
        return unclaimedRewards;
    }

    /// <summary>
    /// Marks this reward and all with lower ids as claimed. Called just before it is given, so that both are in the same save.
    /// </summary>
    public void TakenReward(int rewardId) => lastRewardGot = Math.Max(lastRewardGot, rewardId);

    IEnumerator<float> Request(string command, JsonObject data, Action<JsonNode?> onSuccess, Action<string> onError)
    {
        if (!activeCommands.Add(command))
        {
            Log.Warning($"UserDataServer - UserData command {command} is already executing");
            yield break;
        }

        data["UserId"] = IdentityId;
        data["Command"] = command;

        string payload = data.ToJsonString();
        Log.Info($"UserDataServer - executing command {command} with payload {payload}");
        using var request = new ServiceRequest("POST", UserDataServerURL);
        request.SetJson(payload);
        request.Send();
        yield return Timing.WaitUntilDone(request);
        activeCommands.Remove(command);

        string? error = Read(request.Response, out var reply);
        if (error == null)
            onSuccess(reply);
        else
            onError("UserDataServer - " + error);
    }

    /// <returns>an error message, or null</returns>
    static string? Read(RawResponse response, out JsonNode? reply)
    {
        reply = null;
        if (response.Code == 0)
            return $"Request error: {response.Error}. ResponseCode: {response.Code}. ResponseText: {response.Text}";

        Log.Info("UserDataServer - successful response " + response.Text);

        try
        {
            reply = LenientJson.Parse(response.Body);
        }
        catch (JsonException error)
        {
            return $"Invalid JSON response. Response: {response.Text}; error: {error.Message}";
        }

        return response.Code == 200 ? null : $"Invalid HTTP response code. {response.Code}";
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer) => saverServer.SaveItem(LastRewardKey, lastRewardGot);

    public void CleanupBeforeOnLoad()
    {
        lastRewardGot = 0;
        ResetCooldown();
        // The waiting rewards belong to the old account.
        SetCachedRewards(rewards: null);
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer) => lastRewardGot = loaderServer.LoadItem(LastRewardKey, 0);
}
