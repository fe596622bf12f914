namespace Skelmoor;

/// <summary>Comes tomorrow, at the time of day of the last spin.</summary>
public sealed class NotificationRoulette() : Notification(NotificationType.Roulette, incrementsBadgeNumber: true, cancelOnGameResume: true)
{
    protected override string TextKey => "notification.roulette";

    protected override TimeSpan? Delay
    {
        get
        {
            var now = TimeManager.Instance.LocalDate;
            return RouletteManager.Instance.LastLaunchDate is { } last && last < now ? now.Date.AddDays(1) + last.TimeOfDay - now : null;
        }
    }
}
