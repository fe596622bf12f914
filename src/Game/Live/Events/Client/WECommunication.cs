using System.Text.Json.Nodes;
using Skelmoor.Leaderboards;
using Skelmoor.Services;
using static Skelmoor.WeeklyEvent;
using static Skelmoor.WeeklyEventManager;

namespace Skelmoor;

/// <summary>The client of the event service. "start" authenticates the player, and returns a token for the rest of that attempt.</summary>
public sealed partial class WECommunication(WeeklyEventManager manager) : IWeeklyEventCommunication
{
    sealed record StartResponse(string Token, int Attempt, JsonNode? XMasDeck = null);

    /// <param name="LegacyFail">whether the player has no score in that event, and so no prize</param>
    sealed record RewardResponse(bool LegacyFail = false, int Position = 0,
        int? Score = null, int? Users = null, Neighbour[]? Neighbors = null);

    sealed record DeckResponse(string Nick, int PVPRank, JsonNode Deck, int Wave, JsonNode Skins, uint SpecPowers);

    const int NoAttempt = -1;

    // the current attempt: the service's token for it, the player who began it, and its number
    string authenticationToken = "", startLocalPlayerId = "";
    int attempt = NoAttempt;

    public string CurrentAttemptNickname { get; private set; } = "";

    WECommunicationEvents Events => manager.CommunicationEvents;
    WeeklyEventCommunicationHelper Helper => manager.CommuncationHelper;
    JsonObject AttemptAuth => new() { ["id"] = startLocalPlayerId, ["token"] = authenticationToken };

    /// <summary>Returns the player's identity proof with lower-case keys, as this service expects them.</summary>
    static JsonObject GetSignatureJson(Auth auth)
    {
        var signature = auth.GameCenterSignature!.ToJson();
        return new(signature.Select(it => KeyValuePair.Create(it.Key.ToLowerInvariant(), it.Value?.DeepClone())));
    }

    /// <returns>null if a required value is missing</returns>
    internal static T? TryRead<T>(JsonNode? json) where T : class
    {
        try
        {
            return ServiceJson.Read<T>(json);
        }
        catch (ServiceException)
        {
            return null;
        }
    }

    /// <summary>Creates a handler that parses the response first. An unreadable response counts as a failure.</summary>
    /// <param name="error">the failure's message</param>
    static Action<JsonObject> CreateHandler<T>(
        Action<T> onSuccess, Action<Failure> onFailure, string error = "The response is incomplete.") where T : class => response =>
    {
        if (TryRead<T>(response) is { } record)
            onSuccess(record);
        else
            onFailure(new Failure(Code: 0, error, IsNetworkError: false));
    };

    static Action<Failure> WithAlert(Action raise, bool isUserActionRequest = true) => failure =>
    {
        ShowErrorNativeAlert(failure.Code, isUserActionRequest, failure.Message);
        raise();
    };

    public void RequestState(bool isLightRequest, bool isUserActionRequest) =>
        SendUnsentScoreThen(() => SendStateRequest(isLightRequest, isUserActionRequest));

    void SendStateRequest(bool isLightRequest, bool isUserActionRequest)
    {
        bool isLight = isLightRequest || Helper.IsOnlyLightRequestAvailable;
        if (!Helper.NeedRequestServerState(isLight))
            return;

        var data = new JsonObject { ["eventInfoOnly"] = isLight };
        if (LeaderboardService.Instance.IsAuthenticated)
            data["id"] = LeaderboardService.Instance.PlayerId;

        var fail = WithAlert(Events.RaiseRequestStateFail, isUserActionRequest);
        var handle = CreateHandler<EventServerState>(state =>
        {
            manager.SetServerState(state, isLight);
            Events.RaiseRequestStateSucess();
        }, fail);

        var command = isLight ? ClientCommandID.StateLight : ClientCommandID.StateHeavy;
        Execute(command, auth: null, data, response =>
        {
            ConvertEventTypes(response);
            handle(response);
        }, fail);
    }

    /// <summary>
    /// Converts the names of event types to numbers. Unknown types become None, so that the rest of the response can still be read.
    /// </summary>
    static void ConvertEventTypes(JsonObject response)
    {
        foreach (var info in response.Select(it => it.Value).OfType<JsonObject>())
        {
            var (key, type) = info.FirstOrDefault(it =>
                it.Key.Equals(nameof(EventInfo.EventType), StringComparison.OrdinalIgnoreCase));
            if (key == null)
            {
                Log.Warning("Get weekly event type token failed");
                continue;
            }

            var parsed = ParseType(type?.ToString());
            if (parsed == EventTypes.None)
                Log.Warning($"EventType replaced to None (Parse failed: '{type}')");

            info[key] = (int)parsed;
        }
    }

    public void RequestStart()
    {
        if (!Helper.CanRequestStartBattle)
            return;

        RequestAuth("RequestStart, IdentityVerificationSignature error: ", Events.RaiseStartFail, auth =>
        {
            CurrentAttemptNickname = auth.UserName;
            startLocalPlayerId = auth.UserId;
            var onSuccess = CreateHandler<StartResponse>(
                OnStarted, OnStartFailed, "RequestStart_VerificationSignatureGenerated missing parameter");
            Execute(ClientCommandID.Start, GetSignatureJson(auth), data: null, onSuccess, OnStartFailed);
        });
    }

    void OnStarted(StartResponse response)
    {
        authenticationToken = response.Token;
        attempt = response.Attempt;
        unsentScore = null;

        // In the Xmas event the response contains the first rival, whose deck is kept for the battle.
        bool isComplete = response.XMasDeck == null || TryStoreDeck(response.XMasDeck) != null;
        if (isComplete)
            Events.RaiseStartSuccess();
        else
            Events.RaiseStartFail();
    }

    void OnStartFailed(Failure failure)
    {
        // A player whom the service refuses has no claim to a prize, either.
        if (failure.Code == 403)
            manager.CleanRewardByTop();

        if (failure.Code == 400)
            Log.Warning("RequestStart_VerificationSignatureGenerated BadCallback 400 " + failure.Message);
        else
            ShowErrorNativeAlert(failure.Code, isUserActionRequest: true, failure.Message);

        Events.RaiseStartFail();
    }

    public void RequestRewardByTop()
    {
        if (!Helper.CanClaimRewardByTop || IsDuplicate(ClientCommandID.Reward))
            return;

        var fail = WithAlert(Events.RaiseRewardByTopFail);
        // If the authentication fails, the prize waits, and the event's screen stays open.
        RequestAuth("RequestRewardByTop, GetAuthForWeeklyEvent error: ", () => { }, auth =>
        {
            // The prize may have been claimed meanwhile.
            if (Helper.CanClaimRewardByTop)
                Execute(ClientCommandID.Reward, GetSignatureJson(auth), new() { ["eventId"] = Helper.EventForRewardByTop },
                    CreateHandler<RewardResponse>(OnReward, fail), fail);
            else
                Log.Warning("OnRewardVerificationSignatureGenerated: Failed to request WE reward by top. CanClaimRewardByTop == false");
        });
    }

    void OnReward(RewardResponse response)
    {
        if (!response.LegacyFail)
        {
            // The screen that shows the prize gives it, and clears the claim.
            Events.RaiseRewardByTopSuccess(giveReward: true, response.Position, response.Score, response.Users, response.Neighbors ?? []);
            return;
        }

        manager.CleanRewardByTop();
        Events.RaiseRewardByTopSuccess(giveReward: false, position: -1, score: null, playersCount: null, neighbors: null);
    }

    public void SendXmasDeck(WEXmasDeck deck)
    {
        if (!Helper.CanSendXMasDeck(deck))
        {
            Events.RaiseSendXmasDeckFail();
            return;
        }

        var data = new JsonObject
        {
            ["Nick"] = CurrentAttemptNickname,
            ["Wave"] = deck.Wave,
            ["PVPRank"] = PVPManager.Instance.LastKnownRank,
        };
        ServerUnitsSerializer.SerializeServerUnitsCurrentPlayer(data, deck.Deck);
        Execute(ClientCommandID.SendXmasDeck, AttemptAuth, data,
            _ => Events.RaiseSendXmasDeckSuccess(),
            failure =>
            {
                Log.Warning($"SendXmasDeck fail; responseCode: {failure.Code}; msg: {failure.Message}");
                Events.RaiseSendXmasDeckFail();
            });
    }

    public void ReceiveXmasDeck(int wave)
    {
        if (!Helper.CanReceiveXmasDeck)
        {
            Events.RaiseReceiveXmasDeckFail(isNetworkError: false);
            return;
        }

        Execute(ClientCommandID.ReceiveXmasDeck, AttemptAuth, new() { ["Wave"] = wave }, response =>
        {
            if (TryStoreDeck(response) is { } deck)
                Events.RaiseReceiveXmasDeckSuccess(deck);
            else
                Events.RaiseReceiveXmasDeckFail(isNetworkError: false);
        }, failure =>
        {
            Log.Warning($"ReceiveXmasDeck fail; responseCode: {failure.Code}; msg: {failure.Message}");
            Events.RaiseReceiveXmasDeckFail(failure.IsNetworkError);
        });
    }

    /// <summary>Reads a rival's deck, and stores it for the battle.</summary>
    /// <returns>null if the deck can't be read, or has no known units</returns>
    WEXmasDeck? TryStoreDeck(JsonNode json)
    {
        if (TryRead<DeckResponse>(json) is not { } response)
        {
            Log.Warning("ParseXmasDeckJObject parse fail: missing token detected");
            return null;
        }

        byte[]? deckBytes = ServerUnitsSerializer.ToBytes(response.Deck);
        byte[]? skins = ServerUnitsSerializer.ToBytes(response.Skins);
        if (deckBytes == null || skins == null)
        {
            Log.Warning("ParseXmasDeckJObject parse fail (JObject.ToObject): Deck or Skins contains invalid bytes");
            return null;
        }

        var units = ServerUnitsSerializer.Deserialize(
            deckBytes, ServerUnitsSerializer.ServerUnitsSerializerOptions.WithUpgradeRates, skins, response.SpecPowers,
            ServerUnitsSerializer.IsValidCreatureTypeXmas, validatePos: true);
        if (units.Count == 0)
        {
            Log.Warning("ParseXmasDeckJObject: Empty deck detected");
            return null;
        }

        var deck = new WEXmasDeck(response.Nick, response.PVPRank, units, response.Wave);
        manager.LastReceivedXMasDeck = deck;
        return deck;
    }

    public void RequestChangeTimeOffset(int timeOffset) => Execute(ClientCommandID.ChangeTimeOffset, auth: null, data: null,
        _ => Log.Info("RequestChangeTimeOffset success"), WithAlert(() => { }), timeOffset);
}
