namespace Skelmoor;

/// <summary>Tells the player that his room in the arena will end soon, or has ended.</summary>
/// <param name="warning">how long before the end of the room the reminder is due</param>
public abstract class NotificationLeagueEnd(NotificationType type, bool incrementsBadgeNumber, bool cancelOnGameResume, TimeSpan warning)
    : Notification(type, incrementsBadgeNumber, cancelOnGameResume)
{
    protected override TimeSpan? Delay => PVPManager.Instance.PVPAvailabilityState == PVPManager.PVPAvailability.FightAvailable
        ? NullIfPast(PVPScheduler.Instance.LeagueEndsAt - Now - warning)
        : null;
}

public sealed class NotificationPVPLeagueEnded : NotificationLeagueEnd
{
    public NotificationPVPLeagueEnded() : base(NotificationType.PVPLeagueEnded,
        incrementsBadgeNumber: true, cancelOnGameResume: false, TimeSpan.Zero) =>
        PVPScheduler.Instance.NeedShowNotificationChanged += RaisePossibleActionCompleted;

    public override bool CanCompleteAction => PVPScheduler.Instance.NeedShowNotification;

    protected override string TextKey => "notification.pvpLeagueEnded";
}

public sealed class NotificationPVPLeagueEndedSoon()
    : NotificationLeagueEnd(NotificationType.PVPLeagueEndedSoon,
        incrementsBadgeNumber: false, cancelOnGameResume: true, TimeSpan.FromHours(1))
{
    protected override string TextKey => "notification.pvpLeagueEndedSoon";
}
