using Skelmoor.Bake;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Bakes all content from nothing into a folder that is thrown away, lets the game read its configuration and shows every screen in
/// every language: all that is wrong, at once.
/// </summary>
static class Check
{
    public static int? Run(string[] words)
    {
        if (words is [var code] && Translations.Codes.Contains(code))
            return RunLanguage(code);
        if (words.Length > 0)
            return null;
        var folder = Directory.CreateTempSubdirectory("skelmoor-check");
        try
        {
            var sources = Bake(folder.FullName);
            if (ConfigCheck.Run(sources))
                SetCheck.Run(sources);
            return CheckTexts(sources, [.. Translations.Codes]);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>For a translator. Only what changed is baked, for it is the folder of the build.</summary>
    static int RunLanguage(string code) => CheckTexts(Bake(Path.Combine(ContentFolder, "../src/Game/obj/bake/Release")), code);

    static Sources Bake(string folder)
    {
        string baked = Path.Combine(folder, "content");
        var baker = new Baker(ContentFolder, baked, Path.Combine(folder, "cache"));
        if (baker.Bake())
        {
            Assets.Load(baked);
            FreshStart.Reset();
        }
        return new Sources(ContentFolder, baker.Faults);
    }

    static int CheckTexts(Sources sources, params string[] codes)
    {
        bool isPlayable = sources.Faults.IsEmpty;
        var translations = new Translations(sources);
        foreach (string code in codes)
            translations.Check(code);
        if (isPlayable)
            new LayoutCheck(translations).Run(codes);
        foreach (var (file, reason) in sources.Faults.Sorted)
            Console.WriteLine($"content/{file}: {reason}");
        Console.WriteLine(sources.Faults.IsEmpty ? "All content is good." : $"{sources.Faults.Sorted.Count()} faults.");
        return sources.Faults.IsEmpty ? 0 : 1;
    }

    /// <summary>The sources, which lie in the repository above the program.</summary>
    public static string ContentFolder
    {
        get
        {
            var at = new DirectoryInfo(AppContext.BaseDirectory);
            while (at != null && !File.Exists(Path.Combine(at.FullName, "Skelmoor.slnx")))
                at = at.Parent;
            return Path.Combine(at?.FullName ?? throw new DirectoryNotFoundException("The workbench runs from a checkout."), "content");
        }
    }
}
