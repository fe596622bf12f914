using Skelmoor;
using Skelmoor.Debugging;
using Skelmoor.Services;

// Here and not in the launch, which tools share: they choose folders of their own.
if (!Game.IsProduction)
    DataFolder.Path = DataFolder.Usual("skelmoor-developer");

if (StartNote.FindObstacle(out var claim) is { } obstacle)
{
    Window.Run("Skelmoor", () => Launch.Refuse(obstacle));
    return 1;
}

// For runs that a script plays, where nobody gives the window the focus.
Window.IgnoresFocus = args.Contains("--unwatched");
Launch.PrintsEveryLine |= args.Contains("--log");
if (!Game.IsProduction && WordAfter("--hours-ahead") is { } hours)
    SettingsFile.Set("time.hoursAhead", hours);

ServicesFolder.KeepApart();
using var logs = LogCollector.Init();

int code = Window.Run("Skelmoor", () =>
{
    Launch.Play();
    // The system starts the program with the link that was clicked.
    if (WordAfter("--link") is { } link)
        DeeplinkManager.Instance.OnLinkReceived(link);
    // "--gallery", or "--gallery text" for one of its pages.
    if (args.Contains("--gallery") && !Game.IsProduction)
        GameScenes.OpenGallery(WordAfter("--gallery"));
});
claim?.Dispose();
return CrashHandler.Instance.HasCrashed ? 1 : code;

string? WordAfter(string option) => args.SkipWhile(word => word != option).ElementAtOrDefault(1);
