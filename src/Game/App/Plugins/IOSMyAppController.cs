namespace Skelmoor.Plugins;

/// <summary>
/// What a phone's system tells its programs. A desktop has other ways, which <see cref="Game"/> knows, so none of these events is ever
/// raised, and no listener is kept.
/// </summary>
public sealed class IOSMyAppController : IDisposable
{
    public enum Edge { Left, Top, Right, Bottom }

    public event Action ApplicationDidRegisterUserNotificationSettings { add { } remove { } }
    public event Action ApplicationDidEnterBackground { add { } remove { } }
    public event Action ApplicationDidBecomeActive { add { } remove { } }
    public event Action ApplicationWillTerminate { add { } remove { } }

    /// <summary>Would be raised if the maker's earlier game had opened this one.</summary>
    public event Action ApplicationOpenedFromBV { add { } remove { } }
    public event Action<string> OnApplicationDidRegisterForRemoteNotificationsWithDeviceToken { add { } remove { } }

    public void SubscribeToLocalNotifications(Action<string> listener) { }

    public string? GetLaunchLocalNotificationUserInfo() => null;

    public string? GetLaunchRemoteNotificationUserInfo() => null;

    public string? GetOpenUrlSourceApplication() => null;

    /// <summary>Returns how many pixels the system keeps for itself at an edge of the screen.</summary>
    public int GetSafeAreaInset(Edge edge) => 0;

    public void Dispose() => Log.Line("IOSMyAppController.Dispose done");
}
