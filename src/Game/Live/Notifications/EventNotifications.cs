namespace Skelmoor;

public abstract class NotificationWeeklyEvent(NotificationType type)
    : Notification(type, incrementsBadgeNumber: true, cancelOnGameResume: true)
{
    protected static WeeklyEventManager Events => WeeklyEventManager.Instance;

    protected override TimeSpan? Delay => Events.IsFeatureAvailable && DueTime is { } dueTime ? NullIfPast(dueTime - Now) : null;

    protected abstract DateTime? DueTime { get; }
}

public sealed class NotificationEventStarted() : NotificationWeeklyEvent(NotificationType.EventStarted)
{
    protected override string TextKey => "notification.WeeklyEventStarted";

    protected override DateTime? DueTime => Events.NextEvent is { } next ? TimeUtils.ConvertToDateTime(next.Start) : null;
}

/// <summary>Tells the player that an event in which he has scored has closed for play.</summary>
public sealed class NotificationEventFinished() : NotificationWeeklyEvent(NotificationType.EventFinished)
{
    protected override string TextKey => "notification.WeeklyEventFinished";

    protected override DateTime? DueTime
    {
        get
        {
            bool hasScored = Events.IsScoreActual(Events.PersonalScore) && Events.PersonalScore.Score > 0;
            return hasScored && Events.ActiveEvent is { Inactive: int closingTime } ? TimeUtils.ConvertToDateTime(closingTime) : null;
        }
    }
}

/// <summary>Reminds the player of an event some hours before it closes, even if he has tried it.</summary>
public sealed class NotificationNoOneEventTry() : NotificationWeeklyEvent(NotificationType.NoOneEventTry)
{
    // The player has no score in the event yet.
    public override bool CanCompleteAction => !Events.IsScoreActual(Events.PersonalScore);

    protected override string TextKey => "notification.WeeklyEventLeftTwelveHours";

    protected override DateTime? DueTime
    {
        get
        {
            var currentOrNext = Events.CurrentEvent ?? Events.NextEvent;
            if (currentOrNext == null)
                return null;

            return TimeUtils.ConvertToDateTime(currentOrNext.Inactive) - WebConfigParams.Instance.WeeklyEventSoonToBeCompleted;
        }
    }
}
