namespace Skelmoor.Plugins;

/// <summary>
/// The events of a phone's system. On a desktop, <see cref="Game"/> has its own, so these are never raised and keep no listeners.
/// </summary>
public sealed class IOSMyAppController : IDisposable
{
    public enum Edge { Left, Top, Right, Bottom }

    public event Action ApplicationDidRegisterUserNotificationSettings { add { } remove { } }
    public event Action ApplicationDidEnterBackground { add { } remove { } }
    public event Action ApplicationDidBecomeActive { add { } remove { } }
    public event Action ApplicationWillTerminate { add { } remove { } }

    /// <summary>Would be raised if the publisher's earlier game had opened this one.</summary>
    public event Action ApplicationOpenedFromBV { add { } remove { } }
    public event Action<string> OnApplicationDidRegisterForRemoteNotificationsWithDeviceToken { add { } remove { } }

    public void SubscribeToLocalNotifications(Action<string> listener) { }

    public string? GetLaunchLocalNotificationUserInfo() => null;

    public string? GetLaunchRemoteNotificationUserInfo() => null;

    public string? GetOpenUrlSourceApplication() => null;

    /// <summary>Returns how many pixels the system reserves at an edge of the screen.</summary>
    public int GetSafeAreaInset(Edge edge) => 0;

    public void Dispose() => Log.Info("IOSMyAppController.Dispose done");
}
