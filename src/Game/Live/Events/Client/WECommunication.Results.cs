using System.Text.Json.Nodes;
using Skelmoor.SaveGame;
using Skelmoor.Services;
using static Skelmoor.WeeklyEventManager;

namespace Skelmoor;

/// <summary>
/// Sends the score of an attempt. Until the service has received it, the score is saved in the profile, and the attempt with its token on
/// this machine. So the score survives a killed game and is sent at the next visit; the service counts each attempt once.
/// </summary>
public sealed partial class WECommunication
{
    sealed record UnsentScore(int Attempt, int Score);

    sealed record SavedAttempt(int Number, string Token, string PlayerId, string Nick);

    const string ScoreKey = "WECommunication.unsentScore", AttemptKey = "WECommunication.attempt";

    /// <summary>A score that the service hasn't received yet; null if there is none.</summary>
    UnsentScore? unsentScore;

    public void SaveResults(int currentBattleScore) =>
        unsentScore = attempt == NoAttempt ? null : new UnsentScore(attempt, currentBattleScore);

    public void SendResults(int currentBattleScore)
    {
        if (!manager.TrySaveRewardByTop())
            return;

        Post(currentBattleScore, Events.RaiseSendResultsSuccess, failure =>
        {
            if (!failure.IsNetworkError)
                ShowErrorNativeAlert(failure.Code, isUserActionRequest: true, failure.Message);

            Events.RaiseSendResultsFail(failure.IsNetworkError);
        });
    }

    /// <summary>Sends a score that is still unsent, then calls <paramref name="next"/> in any case.</summary>
    void SendUnsentScoreThen(Action next)
    {
        // The service doesn't accept scores for a closed event.
        bool isEventOpen = manager.IsScoreActual(manager.PersonalScore);
        bool canPost = isEventOpen && !activeCommands.ContainsKey(ClientCommandID.Post);
        if (unsentScore is not { } scoreToSend || !canPost || !manager.TrySaveRewardByTop())
        {
            next();
            return;
        }

        Post(scoreToSend.Score, next, failure =>
        {
            // the service would refuse it again
            if (failure.Code is >= 400 and < 500)
                ForgetAttempt(scoreToSend.Attempt);

            next();
        });
    }

    void Post(int score, Action onSuccess, Action<Failure> onFailure)
    {
        bool hasDeck = IsEventUseUnitsDeckInMenu(manager.ActiveEvent!.EventType);
        var (deck, skins) = GetBattleDeckInfo(hasDeck);
        int number = attempt;
        var data = new JsonObject
        {
            ["nick"] = CurrentAttemptNickname,
            ["seq"] = number,
            ["score"] = score,
            ["eventId"] = manager.ActiveEvent.ID,
            ["pvpRank"] = PVPManager.Instance.LastKnownRank,
            ["deck"] = ServiceJson.ToNode(deck),
        };
        if (skins != null)
            data["deckSkins"] = ServiceJson.ToNode(skins);
        if (!Game.IsProduction)
            data["dontBan"] = true;

        Execute(ClientCommandID.Post, AttemptAuth, data, _ =>
        {
            ForgetAttempt(number);
            onSuccess();
        }, onFailure);
    }

    /// <summary>Forgets this attempt, unless the next one has begun meanwhile.</summary>
    void ForgetAttempt(int number)
    {
        if (attempt == number)
            ForgetAttempt();
    }

    void ForgetAttempt()
    {
        CurrentAttemptNickname = "";
        attempt = NoAttempt;
        authenticationToken = "";
        unsentScore = null;
    }

    public void OnSave(ISaver saverLocal, ISaver saverServer)
    {
        // The profile is synced to other machines, where the token isn't valid.
        if (attempt != NoAttempt)
            saverLocal.Store(AttemptKey, ServiceJson.ToNode(
                new SavedAttempt(attempt, authenticationToken, startLocalPlayerId, CurrentAttemptNickname)));

        if (unsentScore != null)
            saverServer.Store(ScoreKey, ServiceJson.ToNode(unsentScore));
    }

    public void OnLoad(ILoader loaderLocal, ILoader loaderServer)
    {
        var score = TryRead<UnsentScore>(loaderServer.LoadItem(ScoreKey, (JsonObject?)null));
        var savedAttempt = TryRead<SavedAttempt>(loaderLocal.LoadItem(AttemptKey, (JsonObject?)null));
        // An attempt that was aborted has no score, and can't be resumed.
        if (score == null || savedAttempt == null || savedAttempt.Number != score.Attempt)
            return;

        unsentScore = score;
        attempt = savedAttempt.Number;
        authenticationToken = savedAttempt.Token;
        startLocalPlayerId = savedAttempt.PlayerId;
        CurrentAttemptNickname = savedAttempt.Nick;
    }
}
