using System.Runtime.ExceptionServices;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>
/// Ends the game after an unexpected exception. Nothing is saved after that, since the state may be broken. Only the first exception is
/// reported, because later ones are usually its consequences.
/// </summary>
public sealed class CrashHandler
{
    /// <summary>The message if files are missing. It is hardcoded in English, because the translations may be missing, too.</summary>
    public const string BrokenInstallationMessage =
        "Some files of Skelmoor are missing or damaged. Please unpack the whole archive once more, into a new folder. "
        + "Your progress is stored elsewhere.";

    const string ExceptionFilename = "LastLaunchException.txt";

    /// <summary>
    /// A file that exists while the game runs. One that is left over means that the last run was killed or crashed in native code, which
    /// leaves no exception.
    /// </summary>
    const string NotClosedFilename = "not-closed";

    readonly Lock handleExceptionLock = new();
    bool isInited;
    bool hasCrashedInLastSession;
    bool hasCrashed;

    public static CrashHandler Instance { get; internal set; } = new();

    /// <summary>Shows a message for this many seconds; null until there is a screen for it.</summary>
    public static Action<string, float>? ShowMessage { get; set; }

    /// <summary>Whether there was an unexpected exception in this run.</summary>
    public bool HasCrashed => hasCrashed;

    static string ExceptionFilePath => GetPath(ExceptionFilename);

    static string GetPath(string filename) => Path.Combine(DataFolder.Path, filename);

    /// <summary>Starts watching the log. From now on, every logged exception ends the game.</summary>
    public void Init()
    {
        if (isInited)
            return;

        isInited = true;
        Log.Received += OnHandleLogCallback;
        hasCrashedInLastSession = File.Exists(GetPath(NotClosedFilename));
        WriteFile(NotClosedFilename, "");
    }

    /// <summary>Logs unhandled exceptions of other threads, which would otherwise end the process. Call this once.</summary>
    public void CatchThreadErrors() => ExceptionHandling.SetUnhandledExceptionHandler(error =>
    {
        Log.Exception(error);
        return true;
    });

    /// <summary>Stops watching the log. If the process ends without this, the next start counts that as a crash.</summary>
    public void Dispose()
    {
        if (!isInited)
            return;

        Log.Received -= OnHandleLogCallback;
        DeleteFile(NotClosedFilename);
    }

    public bool HasCrashedInLastSession() => isInited && hasCrashedInLastSession;

    void OnHandleLogCallback(LogType type, string text, Exception? error)
    {
        if (type == LogType.Exception)
            HandleException(error?.ToString() ?? text, IsCausedByDamagedFile(error));
    }

    /// <summary>Whether the exception or one of its causes is a <see cref="DamagedFileException"/>.</summary>
    static bool IsCausedByDamagedFile(Exception? error)
    {
        for (var cause = error; cause != null; cause = cause.InnerException)
        {
            if (cause is DamagedFileException)
                return true;
        }

        return false;
    }

    /// <summary>Ends the game because of an error. Can be called from any thread.</summary>
    /// <param name="hasDamagedFile">whether the game's own files are damaged, which the player can repair</param>
    public void HandleException(string message, bool hasDamagedFile = false)
    {
        lock (handleExceptionLock)
        {
            if (hasCrashed || Game.Instance is { IsCrashed: true })
                return;

            hasCrashed = true;
            if (Game.Instance.Exists())
                Game.Instance.IsCrashed = true;
        }

        WriteFile(ExceptionFilename, message);

        // Without fonts, only the window itself can show a message.
        var queue = MainThreadQueue.Instance;
        if (queue == null || FontsController.Instance == null)
        {
            QuitForDamagedFiles();
            return;
        }

        // A stack trace is no use to players, and is in the log and the file anyway.
        string details = Game.IsProduction ? Texts.Get("alert.crashed") : message;
        string text = $"GAME CRASHED{DescribeVersion()}:{Environment.NewLine}{details}";
        // Let the queue show it, because the current frame may be half drawn.
        if (hasDamagedFile)
            queue.InvokeLater(QuitForDamagedFiles);
        else
            queue.InvokeLater(() => NativeAlert.Instance.Show(text, _ => Game.QuitWithoutSaving(), "Exit"));
    }

    static void QuitForDamagedFiles()
    {
        // Set the message first: this may be another thread, and the window shows the message as soon as it closes.
        Window.Close(BrokenInstallationMessage);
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

    /// <summary>Reports an error that the game can survive: players see a message, a developer's game throws.</summary>
    public static void DevCrash(string msg, string stackTrace)
    {
        const float seconds = 10;
        if (Game.IsProduction)
        {
            ShowMessage?.Invoke(msg, seconds);
            return;
        }

        ShowMessage?.Invoke(msg + Environment.NewLine + LimitStacktrace(stackTrace), seconds);
        throw new InvalidOperationException(msg);
    }

    /// <summary>Returns the start of a stack trace, without the first line, which is always the same.</summary>
    internal static string LimitStacktrace(string stackTrace)
    {
        const int maxLines = 10;
        string[] lines = stackTrace.Split(["\r\n", "\r", "\n"], StringSplitOptions.None);
        return lines.Length < 2 ? stackTrace : string.Join(Environment.NewLine, lines.Skip(1).Take(maxLines));
    }

    static void WriteFile(string filename, string text)
    {
        try
        {
            File.WriteAllText(GetPath(filename), text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{filename} could not be written: {error.Message}");
        }
    }

    /// <summary>Continues the start. After a crash, developers first see the last run's exception and can choose to quit.</summary>
    public void OnSplashSceneLoaded(Action onSuccess)
    {
        if (!File.Exists(ExceptionFilePath))
        {
            onSuccess();
            return;
        }

        hasCrashedInLastSession = true;
        Log.Info("Found last launch exception file " + ExceptionFilePath);

        if (Game.IsProduction)
        {
            DeleteFile(ExceptionFilename);
            onSuccess();
            return;
        }

        NativeAlert.Instance.Show("Last launch exception: " + ReadExceptionFile(), isNegative =>
        {
            if (isNegative)
            {
                Game.QuitWithoutSaving();
                return;
            }

            DeleteFile(ExceptionFilename);
            onSuccess();
        }, "Continue", "Exit");
    }

    static string ReadExceptionFile()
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

    static void DeleteFile(string filename)
    {
        try
        {
            File.Delete(GetPath(filename));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{filename} could not be deleted: {error.Message}");
        }
    }
}
