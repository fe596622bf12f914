using System.Diagnostics;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// The root of the application: it outlives every scene, tells its listeners when the program is paused, resumed or quits,
/// and knows whether anything may still be saved.
/// </summary>
public sealed partial class Game : Component, IFrame
{
    public enum QuitReason { None, AppRequest, TerminationBySystem, EditorPlayModeChanged }

    static QuitReason quitReason;

    SceneController? sceneController;

    /// <summary>Missing until the root object is made; handlers that may run earlier ask whether it exists.</summary>
    public static Game Instance { get; private set; } = null!;

    /// <summary>Number of the frame; rises without a window too.</summary>
    public static int Ticks => Clock.Frame;

    /// <summary>How long the player has waited, for the log.</summary>
    public static double SecondsSinceStart => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    public static bool IsQuitting => quitReason != QuitReason.None;

    /// <summary>The window rests: it is hidden or another window has the focus.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>
    /// Something went wrong that nobody expected. From then on nothing is saved, and the next return to the window quits.
    /// </summary>
    public bool IsCrashed { get; set; }

    /// <summary>Every frame.</summary>
    public event Action Updated = delegate { };
    public event Action ApplicationPaused = delegate { };
    public event Action ApplicationResumed = delegate { };

    /// <summary>What is under way may still come to its end: it is saved afterwards.</summary>
    public event Action ApplicationClosing = delegate { };

    /// <summary>All is saved.</summary>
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

    /// <summary>Hiding the window and working in another one are told apart by the system, but count as one pause.</summary>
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

    /// <summary>The picture has another size: everything that hangs on it is measured anew.</summary>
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

    public static void QuitWithoutSaving()
    {
        Log.Line("Game.QuitWithoutSaving");
        if (Instance.Exists())
            Instance.IsCrashed = true;
        DoQuit(QuitReason.AppRequest);
    }

    /// <summary>The one way out.</summary>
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

    /// <summary>Listeners save on a pause. One that began earlier isn't enough: the game went on since then.</summary>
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
