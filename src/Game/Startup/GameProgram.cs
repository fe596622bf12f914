using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>Runs the program from its start to the exit code. The developers' program uses this, too, and adds its tools.</summary>
static class GameProgram
{
    const string Name = "Skelmoor";

    /// <summary>Starts the game, or hands over to one that runs already, or says why it can't start. Returns the exit code.</summary>
    /// <param name="play">called when the data folder is claimed and the window is open</param>
    public static int Run(string[] args, Action play)
    {
        CarriedIcu.DoWithoutIfDamaged();
        // Numbers in files are the same everywhere: a Swedish minus isn't "-". Texts for players name their language's culture.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        ClosableConsole.Use();
        string link = args.WordAfter("--link") ?? "";
        if (SecondStart.TryHandOver(link))
            return 0;
        if (NativeLibraries.FindDamage() is { } library)
            return RefuseToStart(library, hasWindow: false);
        string? refused = NativeLibraries.FindRefused();
        if (new ContentList(Assets.Folder).FindFault() is { } file)
            return RefuseToStart(file, hasWindow: refused == null);
        if (refused != null)
        {
            SystemMessage.Show(Name, Translate("alert.oldSystem", refused));
            return 1;
        }
        Window.Apology = static () => Translate("alert.oldDriver");
        if (StartNote.FindObstacle(out var claim) is { } obstacle)
            return GiveWay(obstacle, link);

        // For runs that a script plays, where the window never gets the focus.
        Window.IgnoresFocus = args.Contains("--unwatched");
        Launch.PrintsEveryLine |= args.Contains("--log");
        ServicesFolder.UseOwnFolder();
        int code = RunInWindow(play, link);
        claim?.Dispose();
        return CrashHandler.Instance.HasCrashed ? 1 : code;
    }

    /// <summary>Hands over to the game that runs already, or shows why this one can't start. Returns the exit code.</summary>
    static int GiveWay(StartNote obstacle, string link)
    {
        if (obstacle.IsOtherGame)
        {
            if (SecondStart.TryHandOverSoon(link))
                return 0;
            Console.Error.WriteLine("Skelmoor is running already.");
        }
        Window.Run(Name, () => Launch.Refuse(obstacle));
        return 1;
    }

    static int RunInWindow(Action play, string link)
    {
        WindowMemory.Recall();
        IDisposable? ear = null;
        int code = Window.Run(Name, () =>
        {
            play();
            // The system starts the program with the link that was clicked.
            TakeLink(link);
            ear = SecondStart.Listen(static link => MainThreadQueue.Instance?.BeginInvokeOnMainThread(() =>
            {
                Window.BringToFront();
                TakeLink(link);
            }));
        });
        ear?.Dispose();
        WindowMemory.Keep();
        return code;
    }

    /// <param name="file">the one that is missing or damaged</param>
    static int RefuseToStart(string file, bool hasWindow)
    {
        Console.Error.WriteLine($"{file} isn't as it should be.");
        Window.Apology = static () => CrashHandler.BrokenInstallation;
        if (hasWindow)
            Window.Run(Name, static () => Window.Close(CrashHandler.BrokenInstallation));
        else
            SystemMessage.Show(Name, CrashHandler.BrokenInstallation);
        return 1;
    }

    /// <summary>Returns a text in the system's language, for the system's own windows.</summary>
    static string Translate(string key, params object[] parts)
    {
        LocalizationManager.Instance.LoadLanguage((Language)LocalizationManager.GetDefaultLanguage(),
            LocalizationManager.AssetLocation.Resources);
        return Texts.Fill(key, parts);
    }

    static void TakeLink(string link)
    {
        if (link != "")
            DeeplinkManager.Instance.OnLinkReceived(link);
    }

    /// <summary>Returns the argument that follows this one; null if there is none.</summary>
    public static string? WordAfter(this string[] args, string option) => args.SkipWhile(word => word != option).ElementAtOrDefault(1);
}
