/*
 * Holds no state: requests are dropped and queries return constants, so a scheduled notification
 * never appears in the list of active ones.
 */
namespace Skelmoor.Plugins;

/// <summary>On a phone, schedules notifications and opens other programs. Does nothing here.</summary>
public sealed class IOSUIApplication
{
    public static IOSUIApplication Instance { get; } = new();

    /// <summary>
    /// True even for a malformed address, so it doesn't prove that OpenUrl opens anything.
    /// </summary>
    public bool CanOpenUrl(string url) => true;

    public void OpenUrl(string url) { }

    public void OpenSettings() { }

    /// <summary>
    /// Ignores its arguments, so invalid JSON or a negative delay raises no error.
    /// </summary>
    public void ScheduleLocalNotification(string userInfoJson, string alertBody, double afterSeconds, int applicationIconBadgeNumber) { }

    public void CancelLocalNotification(string userInfoKey, string userInfoValue) { }

    public void CancelAllLocalNotifications() { }

    public void PrintLocalNotifications() { }

    /// <summary>Returns a JSON list.</summary>
    public string GetActiveLocalNotificationsUserInfoValues(string userInfoKey) => "[]";

    public void SetApplicationIconBadgeNumber(int n) { }

    public bool IsApplicationStateInactive() => false;
}
