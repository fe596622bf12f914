/*
 * Answers deck requests from memory when it can and otherwise asks a cloud function, with one
 * running download per mission. GetDecks rejects an unknown mission, then tries the cache, then
 * either joins a running request or starts one through Send. The answer goes through
 * StoreDecksInCache, which unpacks and stamps it before the waiting callback gets the result.
 * PutDeck uses the same Send, and drops the mission's cached decks once the upload has succeeded.
 */
using System.Text.Json.Nodes;
using Skelmoor.Services;
using Skelmoor.Services.KORVDex;

namespace Skelmoor;

/// <summary>Requests decks with which others won a mission, and caches each answer for a few minutes.</summary>
public sealed class TopDecksManager
{
    /// <summary>
    /// The member's name is sent as text in "Cmd", so renaming one changes the request.
    /// </summary>
    public enum Command { GetDecks, PutDeck }

    /// <param name="Error">null on success</param>
    /// <param name="Response">null without a request</param>
    public sealed record GetDecksResult(string? Error, AWSLambdaUtils.BinaryResponse? Response = null, TopDecks? TopDecks = null);

    public sealed record PutDeckResult(string? Error, AWSLambdaUtils.BinaryResponse Response);

    const string KeyId = "Id", KeyDeck = "Deck";

    /// <summary>A revision of the request's format within one version of the game.</summary>
    const int VersionRevision = 0;

    public static readonly TimeSpan TTL = TimeSpan.FromMinutes(5);

    sealed record DecksForMission(TopDecks TopDecks, DateTime UpdatedAt)
    {
        /// <summary>
        /// Duration() drops the sign, so an entry also expires if the clock has moved back: stored
        /// at 12:00, it is fresh at 12:04, but stale at 12:05 and at 11:54.
        /// </summary>
        public bool IsFresh(DateTime now) => (now - UpdatedAt).Duration() < TTL;
    }

    readonly Dictionary<int, DecksForMission> cache = [];
    /// <summary>
    /// Holds the callback to run for each mission whose download is still running; the key's
    /// presence is what prevents a second download.
    /// </summary>
    readonly Dictionary<int, Action<GetDecksResult>> activeRequests = [];
    readonly CloudFunctionClient client = new();

    public static TopDecksManager Instance { get; } = new();

    /// <summary>The trusted date, which here also advances while the game is loading.</summary>
    static DateTime Now =>
        ConfigAndDateLoader.Instance.IsDateLoadedOnce
            ? ConfigAndDateLoader.Instance.NTPBasedDateNotPausable
            : ConfigAndDateLoader.BestKnownDate;

    /// <param name="cb">called immediately if no request is needed; never if the same mission is requested again before the answer</param>
    public void GetDecks(int missionId, Action<GetDecksResult> cb)
    {
        if (!MissionsStorage.Instance.Missions.ContainsKey(missionId))
        {
            cb(new GetDecksResult($"Invalid missionId {missionId}"));
            return;
        }

        if (cache.TryGetValue(missionId, out var cachedDecks) && cachedDecks.IsFresh(Now))
        {
            Log.Info($"TopDecksManager.GetDecks {missionId}, from cache");
            cb(new GetDecksResult(Error: null, TopDecks: cachedDecks.TopDecks));
            return;
        }

        Log.Info($"TopDecksManager.GetDecks {missionId}");

        bool isRunning = activeRequests.ContainsKey(missionId);
        // Replaces the callback even while a request is running, so the single answer goes to the
        // latest caller.
        activeRequests[missionId] = cb;
        if (isRunning)
            return;

        // This setting redirects only downloads; PutDeck goes by Game.IsProduction alone.
        bool isProd = Game.IsProduction || Settings.Instance.LocalSave.ForceGetTopDecksFromProd;
        Send(Command.GetDecks, new JsonObject { [KeyId] = missionId }, isProd, response =>
        {
            // Removed before the callback runs, so that the callback can itself start a new
            // request for this mission.
            activeRequests.Remove(missionId, out var latestCallback);
            var result = response.Error == null ? StoreDecksInCache(missionId, response) : new GetDecksResult(response.Error, response);
            latestCallback!(result);
        });
    }

    GetDecksResult StoreDecksInCache(int missionId, AWSLambdaUtils.BinaryResponse response)
    {
        const string error = "Invalid response";
        // An answer that can't be unpacked isn't cached, so the next GetDecks sends a new request.
        if (!TopDecks.TryUnpack(response.Data!, out var decks))
        {
            Log.Warning("StoreDecksInCache failed: " + error);
            return new GetDecksResult(error, response);
        }

        Log.Info($"TopDecksManager.StoreDecksInCache got {decks.Decks.Count} decks");
        cache[missionId] = new DecksForMission(decks, Now);
        return new GetDecksResult(Error: null, response, decks);
    }

    public void PutDeck(int missionId, TopDecks.Deck deck, Action<PutDeckResult> cb) =>
        Send(Command.PutDeck, new JsonObject { [KeyId] = missionId, [KeyDeck] = deck.ToBase64String() }, Game.IsProduction, response =>
        {
            if (response.Error == null)
                cache.Remove(missionId);

            cb(new PutDeckResult(response.Error, response));
        });

    /// <summary>
    /// Doesn't cancel running requests; their answers still enter the cache afterwards.
    /// </summary>
    public void ClearCache() => cache.Clear();

    void Send(Command command, JsonObject data, bool isProd, Action<AWSLambdaUtils.BinaryResponse> cb)
    {
        // The last two digits are the revision: application version 123 with revision 0 gives
        // 12300. A revision of 100 or more would collide with the next version.
        var request =
            new JsonObject { ["Ver"] = Game.ApplicationVersionInt * 100 + VersionRevision, ["Cmd"] = $"{command}", ["Data"] = data };
        AWSLambdaUtils.SendRequest(nameof(TopDecksManager), client, TopDecksFunction.Name, isProd ? "Prod" : "Test", request, cb);
    }
}
