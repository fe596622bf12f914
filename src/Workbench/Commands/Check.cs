using System.Globalization;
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
        if (words is [LayoutCheck.ShareOption, var baked, var share, var shares, .. var codes])
        {
            Assets.Load(baked);
            ChildProcess.Answer(
                LayoutCheck.FindOn(int.Parse(share, CultureInfo.InvariantCulture), int.Parse(shares, CultureInfo.InvariantCulture), codes));
            return 0;
        }
        if (words.Length > 0)
            return null;
        var folder = Directory.CreateTempSubdirectory("skelmoor-check");
        try
        {
            return CheckTexts(Read(ContentFolder, folder.FullName), [.. Translations.Codes]);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Checks one language for a translator. Only what changed is baked, for this uses the folder of the build.</summary>
    static int RunLanguage(string code) =>
        CheckTexts(Bake(ContentFolder, Path.Combine(ContentFolder, "../src/Game/obj/bake/Release")), code);

    /// <summary>Bakes the content and checks all that can be checked without showing a screen.</summary>
    /// <param name="folder">takes what is baked</param>
    public static Sources Read(string content, string folder) => ReadTables(Bake(content, folder));

    /// <summary>Checks all for which nothing needs to be drawn.</summary>
    /// <param name="orders">in how many orders each map is played through</param>
    public static Sources ReadTables(Sources sources, int orders = SetCheck.Orders)
    {
        SettingsCheck.Run(sources);
        var texts = new Translations(sources);
        bool isRead = ConfigCheck.Run(sources);
        WordsCheck.Run(sources, texts);
        if (isRead)
        {
            SetCheck.Run(sources, orders);
            CodeCheck.Run(sources, texts);
            ServicesCheck.Run(sources);
        }
        PaintCheck.Run(sources);
        VersionCheck.Run(sources);
        NewsCheck.Run(sources);
        TableCheck.Run(sources);
        return sources;
    }

    static Sources Bake(string content, string folder)
    {
        string baked = Path.Combine(folder, "content");
        var baker = new Baker(content, baked, Path.Combine(folder, "cache"));
        if (baker.Bake())
        {
            Assets.Load(baked);
            FreshStart.Reset();
        }
        return new Sources(content, baker.Faults);
    }

    static int CheckTexts(Sources sources, params string[] codes)
    {
        bool isPlayable = sources.Faults.IsEmpty;
        var translations = new Translations(sources);
        foreach (string code in codes)
            translations.Check(code);
        translations.RememberOriginals(ContentFolder);
        if (isPlayable)
            LayoutCheck.Run(translations, codes);
        foreach (var (file, reason) in sources.Faults.Sorted)
            Console.WriteLine($"content/{file}: {reason}");
        Console.WriteLine(sources.Faults.IsEmpty ? "All content is good." : $"{sources.Faults.Sorted.Count()} faults.");
        return sources.Faults.IsEmpty ? 0 : 1;
    }

    /// <summary>The folder of the content's sources, in the repository above the program.</summary>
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
