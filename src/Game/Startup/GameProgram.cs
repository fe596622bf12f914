using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Runs the program from its start to the exit code. The developers' program also uses this, and adds its tools.</summary>
static class GameProgram
{
    const string Name = "Skelmoor";

    /// <summary>
    /// Starts the game, passes the link to one that is already running, or explains why it can't start. Returns the exit code.
    /// </summary>
    /// <param name="play">called when the data folder is locked and the window is open</param>
    public static int Run(string[] args, Action play)
    {
        BundledIcu.DisableIfDamaged();

        // Numbers in files have the same format everywhere: a Swedish minus isn't "-". Texts for players specify their language's culture.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        ClosableConsole.Use();

        string link = args.GetOption("--link") ?? "";
        if (SingleInstance.TrySendLink(link))
            return 0;
        if (NativeLibraries.FindDamaged() is { } library)
            return RefuseToStart(library, canOpenWindow: false);

        string? failedLibrary = NativeLibraries.FindLoadFailure();
        if (new ContentManifest(Assets.Folder).FindIncomplete() is { } file)
            return RefuseToStart(file, canOpenWindow: failedLibrary == null);

        if (failedLibrary != null)
        {
            MessageBox.Show(Name, Translate("alert.oldSystem", failedLibrary));
            return 1;
        }

        Window.FailureMessage = () => Translate("alert.oldDriver");
        var startupError = StartMessage.ClaimDataFolderOrFindError(out var claim);
        if (startupError is { IsAlreadyRunning: true })
        {
            if (SingleInstance.RetrySendLink(link))
                return 0;

            // A game that took long to close may have ended meanwhile.
            startupError = StartMessage.ClaimDataFolderOrFindError(out claim);
        }

        if (startupError != null)
            return ShowStartupError(startupError);

        // For scripted runs, in which the window never gets the focus.
        Window.RunsInBackground = args.Contains("--unwatched");
        Launch.IsVerbose |= args.Contains("--log");
        ServicesFolder.UseSeparateFolder();
        DataFolder.RemoveWriteProtection();

        int code = RunInWindow(play, link);
        claim?.Dispose();
        return CrashHandler.Instance.HasCrashed ? 1 : code;
    }

    /// <summary>Shows why the game can't start. Returns the exit code.</summary>
    static int ShowStartupError(StartMessage startupError)
    {
        if (startupError.IsAlreadyRunning)
            Console.Error.WriteLine("Skelmoor is running already.");

        Window.Run(Name, () => Launch.ShowStartupError(startupError));
        return 1;
    }

    static int RunInWindow(Action play, string link)
    {
        SavedWindowPlacement.Restore();

        IDisposable? listener = null;
        int code = Window.Run(Name, () =>
        {
            play();
            // After a logout, the system ends the program before the window closes. The progress is saved first, because play subscribes it.
            Window.Terminating += SavedWindowPlacement.Save;

            // The system starts the program with the clicked link.
            OpenLink(link);

            listener = ListenForOtherStarts();
            // Otherwise the rest of the last frame would answer a start that came while the game was saving.
            Game.Instance.ApplicationQuitting += listener.Dispose;
        });

        listener?.Dispose();
        SavedWindowPlacement.Save();
        return code;
    }

    /// <summary>
    /// Comes to the front and opens the link whenever the game is started again. Answers only when that has happened: a game that is already
    /// closing never does, so that the other start opens a new window.
    /// </summary>
    /// <returns>stops listening when disposed</returns>
    internal static IDisposable ListenForOtherStarts() =>
        SingleInstance.Listen(link => MainThreadQueue.Instance?.InvokeOnMainThread(() =>
        {
            Window.BringToFront();
            OpenLink(link);
        }));

    /// <param name="file">the missing or damaged file</param>
    static int RefuseToStart(string file, bool canOpenWindow)
    {
        Console.Error.WriteLine($"{file} is missing or damaged.");
        Window.FailureMessage = () => CrashHandler.BrokenInstallationMessage;

        if (canOpenWindow)
            Window.Run(Name, () => Window.Close(CrashHandler.BrokenInstallationMessage));
        else
            MessageBox.Show(Name, CrashHandler.BrokenInstallationMessage);

        return 1;
    }

    /// <summary>Returns a text in the system's language, for system dialogs.</summary>
    static string Translate(string key, params object[] parts)
    {
        LocalizationManager.Instance.LoadLanguage((Language)LocalizationManager.GetDefaultLanguage(),
            LocalizationManager.AssetLocation.Resources);
        return Texts.Format(key, parts);
    }

    static void OpenLink(string link)
    {
        if (link != "")
            DeeplinkManager.Instance.OnLinkReceived(link);
    }

    /// <summary>Returns the argument after this one; null if there is none, or if that is another option.</summary>
    public static string? GetOption(this string[] args, string option)
    {
        string? value = args.SkipWhile(word => word != option).ElementAtOrDefault(1);
        return value?.StartsWith("--") == true ? null : value;
    }
}
