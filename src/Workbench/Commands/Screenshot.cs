using System.Globalization;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>Takes screenshots of the gallery's pages.</summary>
static class Screenshot
{
    /// <summary>How many frames before a screenshot drawing begins, because smoke and snow only move in drawn frames.</summary>
    public const int DrawnFrames = 120;

    public const int FramesBetweenDraws = 3;

    const string LanguageOption = "--language";

    /// <returns>the exit code; null if the arguments are invalid</returns>
    public static int? Run(string[] args)
    {
        var language = LanguageCode.en;
        if (args is [.. var others, LanguageOption, var code])
        {
            if (!EnumUtils.TryParse(code, out language))
                return null;

            args = others;
        }

        if (args.Length is 1 or > 4)
            return null;
        if (ReadSize(args.ElementAtOrDefault(2) ?? "1280x720") is not { } size)
            return null;

        double? seconds = null;
        if (args.Length == 4)
        {
            seconds = ReadSeconds(args[3]);
            if (seconds == null)
                return null;
        }

        bool takesAll = args.Length > 0 && args[0].EndsWith('*');
        string output = "";
        if (args.Length > 0)
            output = takesAll ? OutputPath.CreateFolder(args[1]) : OutputPath.GetFile(args[1]);

        if (!StartInWindow(size.Width, size.Height))
            return 1;

        LocalizationManager.Instance.CurrentLanguage = (Language)language;

        if (args.Length == 0)
        {
            Console.WriteLine(string.Join('\n', Gallery.PageNames));
            return 0;
        }

        string[] pages = FindPages(args[0]);
        if (pages.Length == 0)
        {
            Console.Error.WriteLine($"The gallery has no page \"{args[0]}\"; \"./workbench shot\" lists them.");
            return 2;
        }

        if (takesAll)
            TakeAll(pages, output, size, (Language)language, seconds);
        else
            Take(args[0], output, seconds);

        return 0;
    }

    /// <summary>Starts the game in a hidden window.</summary>
    /// <returns>false if there is no screen</returns>
    public static bool StartInWindow(int width, int height)
    {
        // must come first, or a restart would find all managers already initialised
        FreshStart.Reset();
        if (!Window.Open("Skelmoor workbench", hidden: true, width, height))
            return false;

        Launch.InitManagers();
        return true;
    }

    /// <summary>Restarts the game, so that one screenshot doesn't affect the next.</summary>
    public static void Restart(int width, int height)
    {
        // the reset would forget the textures without freeing their memory
        Assets.ReleaseTextures();
        FreshStart.Reset();
        Screen.Fit(width, height);
        Launch.InitManagers();
    }

    /// <summary>Returns the page with this name, or all pages that match it if it ends with "*".</summary>
    static string[] FindPages(string name)
    {
        if (!name.EndsWith('*'))
            return [.. Gallery.PageNames.Where(it => it == name)];

        string prefix = name[..^1];
        // There are hundreds of figures, so the prefix has to ask for them.
        bool includesFigures = Gallery.IsFigurePage(prefix);
        return [.. Gallery.PageNames.Where(it => it.StartsWith(prefix) && (includesFigures || !Gallery.IsFigurePage(it)))];
    }

    static void TakeAll(string[] pages, string folder, (int Width, int Height) size, Language language, double? seconds)
    {
        foreach (string page in pages)
        {
            Restart(size.Width, size.Height);
            LocalizationManager.Instance.CurrentLanguage = language;
            Take(page, Path.Combine(folder, page.Replace(':', '-') + ".png"), seconds);
        }
    }

    static void Take(string page, string file, double? seconds)
    {
        var gallery = Gallery.Start(page, isBarHidden: true);
        int frames = 1 + (int)((seconds ?? gallery.Page.ScreenshotDelaySeconds) / Clock.StepLength);
        for (int framesLeft = frames; framesLeft > 0; framesLeft--)
        {
            Frame.Run(Clock.StepLength);
            if (framesLeft <= DrawnFrames && framesLeft % FramesBetweenDraws == 0)
                // only to draw the frame
                SceneRenderer.TakeScreenshot();
        }

        SceneRenderer.Save(file);
    }

    public static double? ReadSeconds(string text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out double seconds) ? seconds : null;

    /// <summary>Reads a size such as "1280x720"; null if it is invalid.</summary>
    public static (int Width, int Height)? ReadSize(string text)
    {
        if (text.Split('x') is not [var first, var second])
            return null;
        if (!int.TryParse(first, out int width) || !int.TryParse(second, out int height))
            return null;

        return width > 0 && height > 0 ? (width, height) : null;
    }
}
