using System.Diagnostics;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// The root of the application. It outlives every scene, raises events when the program is paused, resumed or quits, and knows whether
/// anything may still be saved.
/// </summary>
public sealed partial class Game : Component, IFrame
{
    public enum QuitReason { None, AppRequest, TerminationBySystem, EditorPlayModeChanged }

    static QuitReason quitReason;

    SceneController? sceneController;

    /// <summary>The only one; null until the root object is made. Handlers that may run earlier ask whether it exists.</summary>
    public static Game Instance { get; private set; } = null!;

    /// <summary>The number of the frame. It rises without a window, too.</summary>
    public static int Ticks => Clock.Frame;

    public static double SecondsSinceStart => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    public static bool IsQuitting => quitReason != QuitReason.None;

    /// <summary>Whether the game's window is hidden or another one has the focus.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>
    /// Whether there was an unexpected exception. From then on nothing is saved, and the game quits when the player returns to it.
    /// </summary>
    public bool IsCrashed { get; set; }

    /// <summary>Raised in every frame.</summary>
    public event Action Updated = delegate { };
    public event Action ApplicationPaused = delegate { };
    public event Action ApplicationResumed = delegate { };

    /// <summary>Raised when the game is about to quit, before it saves, so that listeners can still finish what they do.</summary>
    public event Action ApplicationClosing = delegate { };

    /// <summary>Raised when the game quits, after it has saved.</summary>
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

    /// <summary>The controller of the scene that is shown now.</summary>
    public SceneController? SceneController
    {
        get => sceneController;
        set
        {
            if (sceneController == value)
                return;
            sceneController = value;
            Log.Guard(SceneControllerChanged, value);
        }
    }

    protected override void OnCreate()
    {
        Instance = this;
        quitReason = QuitReason.None;
        Object.Persistent = true;
    }

    public void OnFrame() => Log.Guard(Updated);

    /// <summary>Pauses or resumes the game. A hidden window and one without the focus count as the same pause.</summary>
    public void SetPaused(bool paused)
    {
        if (IsPaused == paused)
            return;
        IsPaused = paused;
        if (paused)
            RaisePaused();
        else if (IsCrashed)
            Quit();
        else
            Log.Guard(ApplicationResumed);
    }

    void RaisePaused()
    {
        Log.Guard(ApplicationPaused);
        if (!IsCrashed)
            Preferences.Save();
    }

    /// <summary>Tells all listeners that the window has another size.</summary>
    public void OnScreenResized()
    {
        Log.Guard(ScreenResizing);
        Log.Guard(ScreenResizeCompleted);
    }

    public static void Quit()
    {
        Log.Line("Game.Quit");
        DoQuit(QuitReason.AppRequest);
    }

    /// <summary>Quits, and counts as crashed, so that nothing is saved any more.</summary>
    public static void QuitWithoutSaving()
    {
        Log.Line("Game.QuitWithoutSaving");
        if (Instance.Exists())
            Instance.IsCrashed = true;
        DoQuit(QuitReason.AppRequest);
    }

    /// <summary>Quits the game. All other ways to quit lead here.</summary>
    public static void DoQuit(QuitReason reason)
    {
        if (IsQuitting)
            return;
        quitReason = reason;
        Log.Line($"Game.DoQuit reason:{reason}");
        // First of all, so that no failing handler can keep the player in: the window stays until the frame is over.
        Window.Close();
        if (Instance.Exists())
            Instance.RaiseQuitting();
    }

    // Listeners save on a pause, so one is raised, even if the game is paused already: it has gone on since then.
    void RaiseQuitting()
    {
        IsPaused = true;
        if (!IsCrashed)
        {
            Log.Guard(ApplicationClosing);
            RaisePaused();
        }
        Log.Guard(ApplicationQuitting);
    }
}
