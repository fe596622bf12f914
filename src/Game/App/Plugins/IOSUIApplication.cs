namespace Skelmoor.Plugins;

/// <summary>Would let a phone's system show notices later, and open other programs. Nothing happens here.</summary>
public sealed class IOSUIApplication
{
    public static IOSUIApplication Instance { get; } = new();

    public bool CanOpenUrl(string url) => true;

    public void OpenUrl(string url) { }

    public void OpenSettings() { }

    public void ScheduleLocalNotification(string userInfoJson, string alertBody, double afterSeconds, int applicationIconBadgeNumber) { }

    public void CancelLocalNotification(string userInfoKey, string userInfoValue) { }

    public void CancelAllLocalNotifications() { }

    public void PrintLocalNotifications() { }

    /// <summary>Returns a list in JSON.</summary>
    public string GetActiveLocalNotificationsUserInfoValues(string userInfoKey) => "[]";

    public void SetApplicationIconBadgeNumber(int n) { }

    public bool IsApplicationStateInactive() => false;
}
