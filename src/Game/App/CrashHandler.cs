using System.Runtime.ExceptionServices;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// Ends the game after an unexpected exception. Nothing is saved any more, since the state may be broken, and the player is told once. Only
/// the first exception counts; those after it are mostly its consequences.
/// </summary>
public sealed class CrashHandler
{
    /// <summary>What the player is told if files are missing. The game's texts may be among them, so it stands here, in English.</summary>
    public const string BrokenInstallation =
        "Some files of Skelmoor are missing or damaged. Please unpack the whole archive once more, into a new folder. Your progress lies elsewhere.";

    const string ExceptionFilename = "LastLaunchException.txt";

    readonly Lock handleExceptionLock = new();
    bool isInited;
    bool hasCrashedInLastSession;
    bool hasHandled;

    public static CrashHandler Instance { get; internal set; } = new();

    /// <summary>Shows a remark for this many seconds; null before there is a screen for it.</summary>
    public static Action<string, float>? ShowRemark { get; set; }

    /// <summary>Whether there was an unexpected exception in this run.</summary>
    public bool HasCrashed => hasHandled;

    static string ExceptionFilePath => Path.Combine(DataFolder.Path, ExceptionFilename);

    /// <summary>Begins to watch the log. From now on every exception that gets there ends the game.</summary>
    public void Init()
    {
        if (isInited)
            return;
        isInited = true;
        Log.Received += OnHandleLogCallback;
    }

    /// <summary>Logs exceptions of other threads, which would otherwise end the process. Call this once.</summary>
    public void GuardThreads() => ExceptionHandling.SetUnhandledExceptionHandler(error =>
    {
        Log.Exception(error);
        return true;
    });

    public void Dispose()
    {
        if (isInited)
            Log.Received -= OnHandleLogCallback;
    }

    public bool HasCrashedInLastSession() => isInited && hasCrashedInLastSession;

    void OnHandleLogCallback(LogType type, string text, Exception? error)
    {
        if (type == LogType.Exception)
            HandleException(error?.ToString() ?? text, IsDamage(error));
    }

    static bool IsDamage(Exception? error) => error is DamagedFileException || error is { InnerException: { } cause } && IsDamage(cause);

    /// <summary>Ends the game because of an error; may be called from any thread.</summary>
    /// <param name="isDamage">whether the game's own files are damaged, which the player can repair</param>
    public void HandleException(string message, bool isDamage = false)
    {
        lock (handleExceptionLock)
        {
            if (hasHandled || Game.Instance is { IsCrashed: true })
                return;
            hasHandled = true;
            if (Game.Instance.Exists())
                Game.Instance.IsCrashed = true;
        }
        WriteFile(message);
        // Before the fonts are loaded only the window itself can tell the player.
        if (MainThreadQueue.Instance is not { } queue || FontsController.Instance == null)
        {
            EndOverFiles();
            return;
        }
        // A stack trace tells a player nothing; the log and the file have it.
        string what = Game.IsProduction ? Texts.Get("alert.crashed") : message;
        string text = $"GAME CRASHED{DescribeVersion()}:{Environment.NewLine}{what}";
        // Not at once: the picture may be half drawn.
        queue.InvokeInNextFrame(isDamage ? EndOverFiles : () => NativeAlert.Instance.Show(text, _ => Game.QuitWithoutSaving(), "Exit"));
    }

    static void EndOverFiles()
    {
        // The message comes first: this may be another thread, and the window shows what there is as soon as it must close.
        Window.Close(BrokenInstallation);
        Game.QuitWithoutSaving();
    }

    /// <summary>Returns the version in brackets; empty if the version's file can't be read.</summary>
    static string DescribeVersion()
    {
        try
        {
            return $" ({Game.ApplicationVersionLong})";
        }
        catch (Exception)
        {
            return "";
        }
    }

    /// <summary>Reports an error after which the game can go on: players see a remark, a developer's game throws.</summary>
    public static void DevCrash(string msg, string stackTrace)
    {
        const float seconds = 10;
        if (Game.IsProduction)
        {
            ShowRemark?.Invoke(msg, seconds);
            return;
        }
        ShowRemark?.Invoke(msg + Environment.NewLine + LimitStacktrace(stackTrace), seconds);
        throw new InvalidOperationException(msg);
    }

    /// <summary>Returns the first lines of a stack trace, without the very first, which is always the same.</summary>
    internal static string LimitStacktrace(string stackTrace)
    {
        const int most = 10;
        string[] lines = stackTrace.Split(["\r\n", "\r", "\n"], StringSplitOptions.None);
        return lines.Length < 2 ? stackTrace : string.Join(Environment.NewLine, lines.Skip(1).Take(most));
    }

    static void WriteFile(string message)
    {
        try
        {
            File.WriteAllText(ExceptionFilePath, message);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{ExceptionFilename} could not be written: {error.Message}");
        }
    }

    /// <summary>Continues the start. After a crash, developers first see the last run's exception, and may quit.</summary>
    public void OnSplashSceneLoaded(Action onSuccess)
    {
        hasCrashedInLastSession = File.Exists(ExceptionFilePath);
        if (!hasCrashedInLastSession)
        {
            onSuccess();
            return;
        }
        Log.Line("Found last launch exception file " + ExceptionFilePath);
        if (Game.IsProduction)
        {
            Forget();
            onSuccess();
            return;
        }
        NativeAlert.Instance.Show("Last launch exception: " + ReadFile(), isNegative =>
        {
            if (isNegative)
            {
                Game.QuitWithoutSaving();
                return;
            }
            Forget();
            onSuccess();
        }, "Continue", "Exit");
    }

    static string ReadFile()
    {
        try
        {
            return File.ReadAllText(ExceptionFilePath);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.Message;
        }
    }

    static void Forget()
    {
        try
        {
            File.Delete(ExceptionFilePath);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{ExceptionFilename} could not be deleted: {error.Message}");
        }
    }
}
