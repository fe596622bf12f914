using Skelmoor;
using Skelmoor.Debugging;
using Skelmoor.Services;

DeveloperTools.Install();
// Not in Install, because tests also call that and choose their own folders.
DataFolder.Path = DataFolder.GetDefaultPath("skelmoor-developer");
Launch.IsVerbose = true;
if (args.GetOption("--hours-ahead") is { } hours)
    SettingsFile.Set("time.hoursAhead", hours);

return GameProgram.Run(args, () =>
{
    LogCollector.Init();
    Launch.Play();
    // "--gallery", or "--gallery text" to open one of its pages.
    if (args.Contains("--gallery"))
        Gallery.OpenScene(args.GetOption("--gallery"));
});
