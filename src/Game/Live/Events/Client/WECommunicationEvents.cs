namespace Skelmoor;

/// <summary>Events with the results of the event service's commands. Subscriptions survive when the client is replaced.</summary>
public sealed class WECommunicationEvents
{
    public event Action RequestStateSucess = delegate { };
    public event Action RequestStateFail = delegate { };
    public event WeeklyEvent.RewardSuccessDelegate RewardByTopSuccess = delegate { };
    public event Action RewardByTopFail = delegate { };
    public event Action StartSuccess = delegate { };
    public event Action StartFail = delegate { };
    public event Action SendResultsSuccess = delegate { };
    public event WeeklyEvent.RequestFailDelegate SendResultsFail = delegate { };

    /// <summary>Raised when the player has to wait for a response.</summary>
    public event Action StartWaitingIndicator = delegate { };

    /// <summary>Raised when the player no longer has to wait for any response.</summary>
    public event Action StopWaitingIndicator = delegate { };

    public event Action SendXmasDeckSuccess = delegate { };
    public event Action SendXmasDeckFail = delegate { };
    public event Action<WEXmasDeck> ReceiveXmasDeckSuccess = delegate { };
    public event WeeklyEvent.RequestFailDelegate ReceiveXmasDeckFail = delegate { };

    internal void RaiseRequestStateSucess() => RequestStateSucess();

    internal void RaiseRequestStateFail() => RequestStateFail();

    internal void RaiseRewardByTopSuccess(bool giveReward, int position,
        int? score, int? playersCount, WeeklyEvent.Neighbour[]? neighbors) =>
        RewardByTopSuccess(giveReward, position, score, playersCount, neighbors);

    internal void RaiseRewardByTopFail() => RewardByTopFail();

    internal void RaiseStartSuccess() => StartSuccess();

    internal void RaiseStartFail() => StartFail();

    internal void RaiseSendResultsSuccess() => SendResultsSuccess();

    internal void RaiseSendResultsFail(bool isNetworkError) => SendResultsFail(isNetworkError);

    internal void RaiseStartWaitingIndicator() => StartWaitingIndicator();

    internal void RaiseStopWaitingIndicator() => StopWaitingIndicator();

    internal void RaiseSendXmasDeckSuccess() => SendXmasDeckSuccess();

    internal void RaiseSendXmasDeckFail() => SendXmasDeckFail();

    internal void RaiseReceiveXmasDeckSuccess(WEXmasDeck deck) => ReceiveXmasDeckSuccess(deck);

    internal void RaiseReceiveXmasDeckFail(bool isNetworkError) => ReceiveXmasDeckFail(isNetworkError);
}
