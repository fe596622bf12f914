using Skelmoor.Leaderboards;

namespace Skelmoor;

/// <summary>Decides which commands of the event service may be sent now.</summary>
public sealed class WeeklyEventCommunicationHelper(WeeklyEventManager events)
{
    static bool IsSignedIn => LeaderboardService.Instance.IsAuthenticated;

    public int? EventForRewardByTop => events.EventIdForGiveRewardByTop;

    /// <summary>Whether a prize is due for an event that is closed for play.</summary>
    public bool CanClaimRewardByTop => IsSignedIn && EventForRewardByTop is { } id && events.ActiveEvent?.ID != id;

    public bool CanRequestStartBattle => IsSignedIn && events.ActiveEvent != null;

    /// <summary>
    /// Whether only the schedule can be requested, because the player isn't signed in, or the current event is closed for play.
    /// </summary>
    public bool IsOnlyLightRequestAvailable => !IsSignedIn || events is { CurrentEvent: not null, ActiveEvent: null };

    public bool CanReceiveXmasDeck => events.IsActiveEventWithXmasDeck;

    public bool NeedRequestServerState(bool isLightRequest)
    {
        bool canUseCachedState = events.Config.UseServerStateCache && events.IsServerStateFresh;
        bool isNeeded = !isLightRequest || !canUseCachedState;
        return isNeeded && events.IsFeatureAvailable;
    }

    public bool CanSendXMasDeck(WEXmasDeck? deck) => IsSignedIn && events.IsActiveEventWithXmasDeck && deck is { IsEmpty: false };
}
