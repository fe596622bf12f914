using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>
/// Bakes all content from nothing into a folder that is thrown away, and lets the game read its configuration: all that is wrong,
/// at once.
/// </summary>
static class Check
{
    public static int? Run(string[] words)
    {
        if (words is [var code] && TranslationCheck.Codes.Contains(code))
            return RunLanguage(code);
        if (words.Length > 0)
            return null;
        var folder = Directory.CreateTempSubdirectory("skelmoor-check");
        try
        {
            string baked = Path.Combine(folder.FullName, "content");
            var baker = new Baker(ContentFolder, baked, Path.Combine(folder.FullName, "cache"));
            if (baker.Bake())
                Assets.Load(baked);
            var sources = new Sources(ContentFolder, baker.Faults);
            if (ConfigCheck.Run(sources))
                SetCheck.Run(sources);
            TranslationCheck.Run(sources);
            return Tell(baker.Faults);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>For a translator: only his texts.</summary>
    static int RunLanguage(string code)
    {
        var sources = new Sources(ContentFolder, new Faults());
        TranslationCheck.Run(sources, code);
        return Tell(sources.Faults);
    }

    static int Tell(Faults faults)
    {
        foreach (var (file, reason) in faults.Sorted)
            Console.WriteLine($"content/{file}: {reason}");
        Console.WriteLine(faults.IsEmpty ? "All content is good." : $"{faults.Sorted.Count()} faults.");
        return faults.IsEmpty ? 0 : 1;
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
