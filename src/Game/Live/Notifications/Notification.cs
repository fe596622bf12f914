namespace Skelmoor;

public enum NotificationType
{
    None = -1, StaminaFull, ClaimTimeBox, EventStarted, EventFinished, NoOneEventTry, Roulette, PVPLeagueEnded, PVPLeagueEndedSoon,
    ShopBundleEnd, ValuePackEnd, SupportRemote,
}

/// <summary>
/// A reminder for a player who has left the game: whether and when it is due, and its text. On this platform reminders aren't shown.
/// </summary>
/// <param name="cancelOnGameResume">whether to cancel the reminder when the player returns</param>
public abstract class Notification(NotificationType type, bool incrementsBadgeNumber, bool cancelOnGameResume)
{
    /// <summary>Raised when the player has done what the reminder is about.</summary>
    public event Action<Notification> PossibleActionCompleted = delegate { };

    public NotificationType Type => type;
    public bool IncrementsBadgeNumber => incrementsBadgeNumber;
    public bool CancelOnGameResume => cancelOnGameResume;

    // As of the last Setup.
    public bool WillSchedule { get; private set; }
    public TimeSpan FireAfter { get; private set; }
    public string AlertBody { get; private set; } = "";

    /// <summary>Whether the player can still do what the reminder is about. False by default.</summary>
    public virtual bool CanCompleteAction => false;

    protected static DateTime Now => ConfigAndDateLoader.BestKnownDate;

    /// <summary>Time until the reminder; null for no reminder.</summary>
    protected abstract TimeSpan? Delay { get; }

    protected abstract string TextKey { get; }

    public void Setup()
    {
        var delay = Delay;
        WillSchedule = delay != null;
        if (delay == null)
            return;

        FireAfter = delay.Value;
        AlertBody = Texts.Get(TextKey);
    }

    protected static TimeSpan? NullIfPast(TimeSpan delay) => delay > TimeSpan.Zero ? delay : null;

    /// <summary>Raises <see cref="PossibleActionCompleted"/>, but only if there is nothing left to do.</summary>
    protected void RaisePossibleActionCompleted()
    {
        if (!CanCompleteAction)
            PossibleActionCompleted(this);
    }

    public static NotificationType ParseType(string text)
    {
        if (EnumUtils.TryParseStored(text, out NotificationType parsedType))
            return parsedType;

        Log.Warning("Parse notification type exception: " + text);
        return NotificationType.None;
    }
}

/// <summary>
/// Asks whether the player wants reminders. Only the developers' gallery shows this window, so both answers just close it.
/// </summary>
public class NotificationMenu : YesNoMenu
{
    protected override void SetTexts()
    {
        Title.Text = Texts.GetUpper("notification.title");
        Description.Text = Texts.Get("notification.menu");
    }

    // The close button has already closed the window.
    protected override void OnClickClose() { }

    protected override void OnClickYes() => RaiseMenuClosed();

    protected override void OnClickNo() => RaiseMenuClosed();
}
