using System.Globalization;
using Skelmoor.Bake;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Lists all faults of the content: bakes it into a temporary folder, reads it, and shows every screen in every language.
/// </summary>
static class Check
{
    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        if (args is [var code] && Translations.LanguageCodes.Contains(code))
            return RunLanguage(code);

        if (args is [LayoutCheck.ShareOption, var bakedFolder, var share, var shares, .. var codes])
        {
            Assets.Load(bakedFolder);
            int number = int.Parse(share, CultureInfo.InvariantCulture);
            int count = int.Parse(shares, CultureInfo.InvariantCulture);
            ChildProcess.SendResult(LayoutCheck.FindFaults(number, count, codes));
            return 0;
        }

        if (args is [var unknown])
            throw new ToolException($"There is no language \"{unknown}\", only {string.Join(", ", Translations.LanguageCodes)}.");

        return args.Length == 0 ? RunAll() : null;
    }

    static int RunAll()
    {
        var folder = Directory.CreateTempSubdirectory("skelmoor-check");
        try
        {
            return CheckTextsAndPrint(Read(ContentFolder, folder.FullName), [.. Translations.LanguageCodes]);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>Checks one language for a translator. Bakes into the build's folder, so that only changed files are baked.</summary>
    static int RunLanguage(string code)
    {
        string buildFolder = Path.Combine(ContentFolder, "../src/Game/obj/bake/Release");
        var sources = Bake(ContentFolder, buildFolder);
        // Without a faultless configuration, no screen can be shown.
        ConfigCheck.Run(sources);
        return CheckTextsAndPrint(sources, code);
    }

    /// <summary>Bakes the content, and checks everything that doesn't need a screen.</summary>
    public static Sources Read(string content, string folder) => CheckWithoutPictures(Bake(content, folder));

    /// <summary>Checks everything that doesn't need pictures.</summary>
    /// <param name="orderCount">in how many orders each map is played through</param>
    public static Sources CheckWithoutPictures(Sources sources, int orderCount = SetCheck.OrdersToTry)
    {
        SettingsCheck.Run(sources);

        var texts = new Translations(sources);
        bool isRead = ConfigCheck.Run(sources);
        DisplayNameCheck.Run(sources, texts);

        if (isRead)
        {
            SetCheck.Run(sources, orderCount);
            CodeCheck.Run(sources, texts);
            ServicesCheck.Run(sources);
        }

        PaintCheck.Run(sources);
        StartFilesCheck.Run(sources);
        NewsCheck.Run(sources);
        TableCheck.Run(sources);

        return sources;
    }

    static Sources Bake(string content, string folder)
    {
        string bakedFolder = Path.Combine(folder, "content");
        var baker = new Baker(content, bakedFolder, Path.Combine(folder, "cache"));
        if (baker.Bake())
        {
            Assets.Load(bakedFolder);
            FreshStart.Reset();
        }

        return new Sources(content, baker.Faults);
    }

    static int CheckTextsAndPrint(Sources sources, params string[] codes)
    {
        // before the texts are checked, because their faults don't keep the screens from being shown
        bool isPlayable = sources.Faults.IsEmpty;
        var translations = new Translations(sources);
        foreach (string code in codes)
            translations.Check(code);

        translations.SaveOriginals(ContentFolder);
        if (isPlayable)
        {
            FreshStart.LoadConfig();
            ReadingCheck.Run(translations, codes);
            LayoutCheck.Run(translations, codes);
        }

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
            var folder = new DirectoryInfo(AppContext.BaseDirectory);
            while (folder != null && !File.Exists(Path.Combine(folder.FullName, "Skelmoor.slnx")))
                folder = folder.Parent;

            if (folder == null)
                throw new DirectoryNotFoundException("The workbench runs from a checkout.");

            return Path.Combine(folder.FullName, "content");
        }
    }
}
