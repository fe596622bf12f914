using Skelmoor.Services;

namespace Skelmoor;

/// <summary>From the first line to the exit code. The developers' program runs the same one, with its tools.</summary>
static class GameProgram
{
    /// <param name="play">once the data folder is ours and a window open</param>
    public static int Run(string[] args, Action play)
    {
        string link = args.WordAfter("--link") ?? "";
        if (SecondStart.TryHandOver(link))
            return 0;
        if (ContentList.FindFault(Assets.Folder) is { } broken)
        {
            Console.Error.WriteLine($"{broken} isn't as it should be.");
            Window.Run("Skelmoor", static () => Window.Close(CrashHandler.BrokenInstallation));
            return 1;
        }
        if (StartNote.FindObstacle(out var claim) is { } obstacle)
        {
            Window.Run("Skelmoor", () => Launch.Refuse(obstacle));
            return 1;
        }

        // For runs that a script plays, where the window never gets the focus.
        Window.IgnoresFocus = args.Contains("--unwatched");
        Launch.PrintsEveryLine |= args.Contains("--log");
        ServicesFolder.UseOwnFolder();

        WindowMemory.Recall();
        IDisposable? ear = null;
        int code = Window.Run("Skelmoor", () =>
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

    static void TakeLink(string link)
    {
        if (link != "")
            DeeplinkManager.Instance.OnLinkReceived(link);
    }

    public static string? WordAfter(this string[] args, string option) => args.SkipWhile(word => word != option).ElementAtOrDefault(1);
}
