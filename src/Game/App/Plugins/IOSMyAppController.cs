namespace Skelmoor.Plugins;

/// <summary>
/// What a telephone's system tells its programs. A desktop has other ways, which <see cref="Game"/> knows, so nothing of this ever
/// happens and nobody who listens needs to be remembered.
/// </summary>
public sealed class IOSMyAppController : IDisposable
{
    public enum Edge { Left, Top, Right, Bottom }

    public event Action ApplicationDidRegisterUserNotificationSettings { add { } remove { } }
    public event Action ApplicationDidEnterBackground { add { } remove { } }
    public event Action ApplicationDidBecomeActive { add { } remove { } }
    public event Action ApplicationWillTerminate { add { } remove { } }

    /// <summary>The earlier game of the house sent the player here.</summary>
    public event Action ApplicationOpenedFromBV { add { } remove { } }
    public event Action<string> OnApplicationDidRegisterForRemoteNotificationsWithDeviceToken { add { } remove { } }

    public void SubscribeToLocalNotifications(Action<string> listener) { }

    public string? GetLaunchLocalNotificationUserInfo() => null;

    public string? GetLaunchRemoteNotificationUserInfo() => null;

    public string? GetOpenUrlSourceApplication() => null;

    /// <summary>Pixels that the system keeps for itself at an edge of the screen.</summary>
    public int GetSafeAreaInset(Edge edge) => 0;

    public void Dispose() => Log.Line("IOSMyAppController.Dispose done");
}
