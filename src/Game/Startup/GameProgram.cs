using System.Globalization;
using Skelmoor.Services;

namespace Skelmoor;

/// <summary>From the first line to the exit code. The developers' program runs the same one, with its tools.</summary>
static class GameProgram
{
    const string Name = "Skelmoor";

    /// <param name="play">once the data folder is ours and a window open</param>
    public static int Run(string[] args, Action play)
    {
        CarriedIcu.DoWithoutIfDamaged();
        // Files hold the same numbers everywhere: a Swedish minus is no "-". What a player reads asks for his language's own.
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

        // For runs that a script plays, where the window never gets the focus.
        Window.IgnoresFocus = args.Contains("--unwatched");
        Launch.PrintsEveryLine |= args.Contains("--log");
        ServicesFolder.UseOwnFolder();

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
        claim?.Dispose();
        return CrashHandler.Instance.HasCrashed ? 1 : code;
    }

    /// <param name="file">is missing or damaged</param>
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

    /// <summary>For the system's own windows, in the system's language.</summary>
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

    public static string? WordAfter(this string[] args, string option) => args.SkipWhile(word => word != option).ElementAtOrDefault(1);
}
