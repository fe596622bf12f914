using Skelmoor;
using Skelmoor.Debugging;
using Skelmoor.Services;

// Here and not in the launch, which tools share: they choose folders of their own.
if (!Game.IsProduction)
    DataFolder.Path = DataFolder.Usual("skelmoor-developer");

int code = Window.Run("Skelmoor", () =>
{
    Launch.Play();
    // "--gallery", or "--gallery text" for one of its pages.
    int gallery = Array.IndexOf(args, "--gallery");
    if (gallery >= 0 && !Game.IsProduction)
        GameScenes.OpenGallery(args.ElementAtOrDefault(gallery + 1));
});
return CrashHandler.Instance.HasCrashed ? 1 : code;
