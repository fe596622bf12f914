using System.Text.RegularExpressions;
using Skelmoor.Bake;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Checks the texts on the gallery's pages, in every language and two window sizes. Nothing may hide a text (<see cref="HidingCheck"/>). A
/// translation must fit into its box, be large enough, and touch nothing that the English text doesn't touch.
/// </summary>
static partial class LayoutCheck
{
    /// <summary>
    /// Makes a child process check a share of the pages. Followed by the content folder, the share, the number of shares and the languages.
    /// </summary>
    public const string ShareOption = "--pages";

    /// <summary>Units by which the edge of a letter may stick out of its box.</summary>
    const float Slack = 2;

    /// <summary>Height in units of an accent or the tail of a Q, which may reach into another line.</summary>
    const float AccentHeight = 5, TitleAccentHeight = 8;

    /// <summary>The smallest readable letter size, in units.</summary>
    const float MinTextSize = 6;

    const int StepsPerFrame = 3;

    /// <summary>Fixed, so that a fault can be reproduced on the same pages.</summary>
    const int Seed = 1;

    static readonly (int Width, int Height)[] sizes = [(1280, 720), (944, 590)];

    /// <param name="Key">key of the text; null if none matches</param>
    public sealed record Fault(string Code, string? Key, string Text, string Reason);

    /// <summary>Reports the faults in these languages, once per text, since many pages show the same button.</summary>
    public static void Run(Translations translations, IEnumerable<string> codes)
    {
        int childCount = Environment.ProcessorCount;
        string[] others = [.. codes.Where(code => code != LocalizationManager.EnglishCodeString)];
        var shares = Enumerable.Range(0, childCount)
            .Select(share => Task.Factory.StartNew(() => AskChild(share), TaskCreationOptions.LongRunning));
        var faults = Task.WhenAll(shares).Result.SelectMany(it => it);
        foreach (var fault in faults.DistinctBy(it => (it.Code, it.Key ?? it.Text)))
            translations.Report(fault.Code, fault.Key, fault.Reason.Replace('\n', ' '));

        Fault[] AskChild(int share) =>
            ChildProcess.GetResult<Fault[]>(["check", ShareOption, Assets.Folder, $"{share}", $"{childCount}", .. others]);
    }

    /// <summary>Returns the faults on a share of the pages. Runs in a child process.</summary>
    public static Fault[] FindFaults(int shareIndex, int shareCount, string[] codes)
    {
        var allPages = Gallery.PageNames.Where(it => !Gallery.IsFigurePage(it));
        string[] pages = [.. allPages.Where((_, number) => number % shareCount == shareIndex)];
        var faults = new List<Fault>();
        foreach (var size in sizes)
        {
            var english = Show(pages, LanguageCode.en, size);
            foreach (var (name, page) in english)
            {
                var errors = page.Errors.Select(it => (it, "is an error"));
                AddFaults(LocalizationManager.EnglishCodeString, name, HidingCheck.Run(page).Concat(errors));
            }

            foreach (string code in codes)
            {
                foreach (var (name, page) in Show(pages, EnumUtils.Parse<LanguageCode>(code), size))
                    AddFaults(code, name, Compare(english[name], page).Concat(HidingCheck.Run(page)));
            }

            void AddFaults(string code, string page, IEnumerable<(string Text, string Problem)> problems)
            {
                foreach (var (text, problem) in problems)
                {
                    string reason = $"\"{text}\" {problem} on page {page} at {size.Width}x{size.Height}";
                    faults.Add(new Fault(code, FindKey(text), text, reason));
                }
            }
        }

        return [.. faults];
    }

    static Dictionary<string, PageLayout> Show(string[] pages, LanguageCode language, (int Width, int Height) size)
    {
        FreshStart.Reset();
        FreshStart.LoadContent();
        LocalizationManager.Instance.CurrentLanguage = (Language)language;
        LocalizationManager.Instance.LoadLanguage((Language)language, LocalizationManager.AssetLocation.Resources);

        var restoreState = FreshStart.CaptureState();
        return pages.ToDictionary(name => name, name =>
        {
            restoreState();
            Screen.Fit(size.Width, size.Height);
            return Show(name);
        });
    }

    static PageLayout Show(string page)
    {
        Replay.Begin(Seed);
        new SceneObject(nameof(Game)).Add<Game>();

        var errors = new List<string>();
        Log.Received += OnLog;
        var gallery = Gallery.Start(page, isBarHidden: true);
        const double frame = StepsPerFrame * Clock.StepLength;
        for (double seconds = 0; seconds <= gallery.Page.ScreenshotDelaySeconds; seconds += frame)
            Frame.Run(frame);

        Log.Received -= OnLog;
        var layout = PageLayout.Read();
        layout.Errors.AddRange(errors);
        return layout;

        void OnLog(LogType type, string text, Exception? error)
        {
            if (type is LogType.Error or LogType.Exception)
                errors.Add(error?.Message ?? text);
        }
    }

    static IEnumerable<(string Text, string Problem)> Compare(PageLayout english, PageLayout translatedPage)
    {
        var boxPaths = english.Texts.ToDictionary(it => it.Key, it => FindBoxPath(english, it.Key, it.Value.Bounds));
        foreach (var (path, text) in translatedPage.Texts)
        {
            if (!english.Texts.TryGetValue(path, out var original) || original.Content == text.Content)
                continue;

            if (text.Size < MinTextSize && text.Size < original.Size - 0.1f)
                yield return (text.Content, $"shrinks to {text.Size:0.0} units");

            float overhang = GetTextOverhang(path);
            if (overhang > Slack)
                yield return (text.Content, $"sticks out of its box by {overhang:0} units");

            foreach (var panel in FindTouchedPanels(path))
                yield return (text.Content, $"runs into the picture \"{panel.Name}\"");

            foreach (var neighbour in FindTouchedTexts(path))
                yield return (text.Content, $"runs into \"{neighbour.Content}\"");
        }

        // returns 0 for a text without a box
        float GetTextOverhang(string path)
        {
            bool hasBox = translatedPage.Boxes.TryGetValue(boxPaths[path] ?? "", out var box);
            return hasBox ? GetAreaOverhang(translatedPage.Texts[path].Bounds, box) : 0;
        }

        IEnumerable<PageLayout.Element> FindTouchedPanels(string path)
        {
            // a balloon covers what is below it
            if (translatedPage.Balloons.Exists(it => path.StartsWith(it.Path + '.', StringComparison.Ordinal)))
                yield break;

            var text = translatedPage.Texts[path];
            foreach (var panel in translatedPage.Panels.Where(it => it.Layer == text.Layer && Overlaps(text.Bounds, it.Bounds)))
            {
                var englishPanel = english.Panels.Find(it => it.Path == panel.Path);
                if (englishPanel == null)
                    continue;

                bool touchInEnglish = english.Texts[path].Bounds.Intersect(englishPanel.Bounds) is { Width: > 0, Height: > 0 };
                if (!touchInEnglish)
                    yield return panel;
            }
        }

        IEnumerable<PageLayout.Text> FindTouchedTexts(string path)
        {
            var text = translatedPage.Texts[path];
            foreach (var (otherPath, other) in translatedPage.Texts)
            {
                if (otherPath == path || other.Layer != text.Layer || !english.Texts.TryGetValue(otherPath, out var englishOther))
                    continue;

                bool touchInEnglish = Overlaps(english.Texts[path].Bounds, englishOther.Bounds);
                if (boxPaths[otherPath] == boxPaths[path] && Overlaps(text.Bounds, other.Bounds) && !touchInEnglish)
                    yield return other;
            }
        }
    }

    /// <summary>
    /// Returns the path of the innermost picture that contains an English text; null if there is none. A window doesn't contain a title on
    /// its edge.
    /// </summary>
    static string? FindBoxPath(PageLayout page, string path, Bounds bounds) => page.Boxes
        .Where(box => path.StartsWith(box.Key + '.', StringComparison.Ordinal)
            && GetAreaOverhang(bounds, box.Value) <= Slack && bounds.Top - box.Value.Top <= Slack)
        .OrderByDescending(box => box.Key.Length).FirstOrDefault().Key;

    /// <summary>Returns by how many units a text sticks out. More than <see cref="Slack"/> is too much.</summary>
    static float GetAreaOverhang(Bounds inner, Bounds outer)
    {
        float sideOverhang = Math.Max(outer.Left - inner.Left, inner.Right - outer.Right);
        float verticalOverhang = Math.Max(outer.Bottom - inner.Bottom, inner.Top - outer.Top);
        // an accent may stick out by its whole height, of which the callers allow Slack
        return Math.Max(sideOverhang, verticalOverhang - (AccentHeight - Slack));
    }

    static bool Overlaps(Bounds a, Bounds b) => a.Intersect(b) is { Width: > Slack, Height: > TitleAccentHeight };

    /// <summary>
    /// Returns the key of a displayed text; null if there is none. Its placeholders may be filled in, and it may be in capitals or
    /// incomplete.
    /// </summary>
    static string? FindKey(string text)
    {
        string capitals = text.ToLocalUpper();
        string? best = null;
        int maxLetters = 0;
        foreach (string key in LocalizationManager.Instance.GetGroupKeys(""))
        {
            foreach (string part in LocalizationManager.Instance.GetSplit(key))
            {
                string pattern = part.Trim().ToLocalUpper();
                string letters = Placeholder().Replace(pattern, "");
                bool hasMoreLetters = letters.Length > maxLetters && letters.Any(char.IsLetter);
                if (hasMoreLetters && MatchesTemplate(pattern, capitals))
                {
                    best = key;
                    maxLetters = letters.Length;
                }
            }
        }

        return best;
    }

    static bool MatchesTemplate(string template, string text)
    {
        string anyFilling = string.Join(".*", Placeholder().Split(template).Select(Regex.Escape));
        return Regex.IsMatch(text, $"^{anyFilling}$", RegexOptions.Singleline);
    }

    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex Placeholder();
}
