using System.Diagnostics;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// The root of the application. It outlives every scene, raises events when the program is paused, resumed or closed, and knows whether
/// saving is still allowed.
/// </summary>
public sealed partial class Game : Component, IFrameHandler
{
    public enum QuitReason { None, AppRequest, TerminationBySystem, EditorPlayModeChanged }

    static QuitReason quitReason;

    SceneController? sceneController;

    /// <summary>
    /// The only instance; null until the root object is created. Code that may run earlier, or while all objects are destroyed, checks
    /// whether it exists.
    /// </summary>
    public static Game Instance { get; private set; } = null!;

    /// <summary>The frame number. It also advances without a window.</summary>
    public static int Ticks => Clock.Frame;

    public static double SecondsSinceStart => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    public static bool IsQuitting => quitReason != QuitReason.None;

    /// <summary>Whether the game's window is hidden or another one has the focus.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>
    /// Whether there was an unexpected exception. After one, nothing is saved, and the game quits when the player returns to it.
    /// </summary>
    public bool IsCrashed { get; set; }

    /// <summary>Raised in every frame.</summary>
    public event Action Updated = delegate { };
    public event Action ApplicationPaused = delegate { };
    public event Action ApplicationResumed = delegate { };

    /// <summary>Raised before the game saves and quits, so that listeners can finish what they are doing.</summary>
    public event Action BeforeLastSave = delegate { };

    /// <summary>Raised when the game quits, after the last save.</summary>
    public event Action ApplicationQuitting = delegate { };
    public event Action ScreenResizing = delegate { };
    public event Action ScreenResizeCompleted = delegate { };
    public event Action<SceneController?> SceneControllerChanged = delegate { };

    public Plugins.IOSMyAppController IOSMyAppController { get; } = new();
    public Plugins.IOSBackgroundTasks IOSBackgroundTasks { get; } = new();
    public Plugins.IOSNotifications IOSNotifications { get; } = new();
    public RuntimeAssetUtils RuntimeAssetUtils { get; }

    public Game() => RuntimeAssetUtils = new RuntimeAssetUtils(this);

    public static FontsController FontsController => FontsController.Instance;
    public static RewardResources RewardResources { get; } = new();
    public static LightsStorage LightsStorage { get; } = new();
    public static FlyingRewardAnimator FlyingRewardAnimator { get; } = new();

    public SceneController? SceneController
    {
        get => sceneController;
        set
        {
            if (sceneController == value)
                return;

            sceneController = value;
            Log.SafeInvoke(SceneControllerChanged, value);
        }
    }

    protected override void OnCreate()
    {
        Instance = this;
        quitReason = QuitReason.None;
        Object.Persistent = true;
    }

    public void OnFrame() => Log.SafeInvoke(Updated);

    /// <summary>Pauses or resumes the game. It is paused while the window is hidden or doesn't have the focus.</summary>
    public void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;

        IsPaused = paused;

        if (paused)
            RaisePausedAndSave();
        else if (IsCrashed)
            Quit();
        else
            Log.SafeInvoke(ApplicationResumed);
    }

    void RaisePausedAndSave()
    {
        Log.SafeInvoke(ApplicationPaused);
        if (!IsCrashed)
            Preferences.Save();
    }

    /// <summary>Tells all listeners that the window size has changed.</summary>
    public void OnScreenResized()
    {
        Log.SafeInvoke(ScreenResizing);
        Log.SafeInvoke(ScreenResizeCompleted);
    }

    public static void Quit()
    {
        Log.Info("Game.Quit");
        DoQuit(QuitReason.AppRequest);
    }

    /// <summary>Quits as if the game had crashed, so that nothing is saved.</summary>
    public static void QuitWithoutSaving()
    {
        Log.Info("Game.QuitWithoutSaving");
        if (Instance.Exists())
            Instance.IsCrashed = true;

        DoQuit(QuitReason.AppRequest);
    }

    /// <summary>Quits because the system ends the program, for example at a logout.</summary>
    public static void OnApplicationWillTerminate()
    {
        Log.Info("Game.OnApplicationWillTerminate");
        DoQuit(QuitReason.TerminationBySystem);
    }

    /// <summary>Quits the game. All other ways to quit call this.</summary>
    public static void DoQuit(QuitReason reason)
    {
        if (IsQuitting)
            return;

        quitReason = reason;
        Log.Info($"Game.DoQuit reason:{reason}");

        // Do this first, so that a failing handler can't stop the game from closing. The window stays open until the end of the frame.
        Window.Close();
        if (Instance.Exists())
            Instance.SaveAndRaiseQuitting();
    }

    // Raises a pause even if the game is already paused, because listeners save on a pause and the state may have changed since.
    void SaveAndRaiseQuitting()
    {
        Log.Info("Game.ApplicationQuitting begin");
        IsPaused = true;

        if (!IsCrashed)
        {
            Log.SafeInvoke(BeforeLastSave);
            RaisePausedAndSave();
        }

        Log.SafeInvoke(ApplicationQuitting);
        Log.Info("Game.ApplicationQuitting end");
        // Everything is saved, so an exception in the rest of the last frame is no crash that the next start should mention.
        CrashHandler.Instance.Dispose();
    }
}
