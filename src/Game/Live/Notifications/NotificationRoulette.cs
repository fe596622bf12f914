namespace Skelmoor;

/// <summary>Reminds the player of the daily wheel tomorrow, at the time of the last spin.</summary>
public sealed class NotificationRoulette() : Notification(NotificationType.Roulette, incrementsBadgeNumber: true, cancelOnGameResume: true)
{
    protected override string TextKey => "notification.roulette";

    protected override TimeSpan? Delay
    {
        get
        {
            var now = TimeManager.Instance.LocalDate;
            // The last spin is only in the future if the date has been set back.
            if (RouletteManager.Instance.LastLaunchDate is not { } last || last >= now)
                return null;

            return now.Date.AddDays(1) + last.TimeOfDay - now;
        }
    }
}
