using System.Text.RegularExpressions;
using Skelmoor.Bake;
using Skelmoor.Debugging;

namespace Skelmoor.Workbench;

/// <summary>
/// Plays the gallery without a window in every language, at the smallest and the usual size of the window. Nothing may hide a text (<see
/// cref="HidingCheck"/>). A translation may not leave the picture in which the English text stands, run into a neighbour that this keeps
/// clear of, or shrink until nobody can read it.
/// </summary>
static partial class LayoutCheck
{
    /// <summary>
    /// The word before what a child process is told: the folder of the content, its share of the pages, and the languages.
    /// </summary>
    public const string ShareOption = "--pages";

    /// <summary>Units by which the rim of a letter may stick out.</summary>
    const float Slack = 2;

    /// <summary>Height of an accent, or of the tail of a Q, which may reach into another line.</summary>
    const float Accent = 5, TitleAccent = 8;

    /// <summary>The smallest letters that can be read, in units.</summary>
    const float Smallest = 6;

    /// <summary>Seconds after which a fight that still goes on is played no further: it looks alike in all languages.</summary>
    const double MostOfFight = 7;
    const int StepsPerFrame = 3;

    /// <summary>Always the same, so that a fault can be looked for again on the same pages.</summary>
    const int Seed = 1;

    static readonly (int Width, int Height)[] sizes = [(1280, 720), (1024, 640)];

    /// <param name="Key">key of the text; null if none has such words</param>
    public sealed record Fault(string Code, string? Key, string Words, string Reason);

    /// <summary>Notes the faults of these languages, each text once: many pages show the same button.</summary>
    public static void Run(Translations translations, IEnumerable<string> codes)
    {
        int children = Environment.ProcessorCount;
        string[] others = [.. codes.Where(static code => code != LocalizationManager.EnglishCodeString)];
        var shares = Enumerable.Range(0, children).Select(share => Task.Factory.StartNew(
            () => ChildProcess.Ask<Fault[]>(["check", ShareOption, Assets.Folder, $"{share}", $"{children}", .. others]),
            TaskCreationOptions.LongRunning));
        var found = Task.WhenAll(shares).Result.SelectMany(static it => it);
        foreach (var same in found.GroupBy(static it => (it.Code, it.Key ?? it.Words)))
            translations.Note(same.Key.Code, same.First().Key, same.First().Reason.Replace('\n', ' '));
    }

    /// <summary>Returns the faults on one share of the pages. Runs in a child process.</summary>
    public static Fault[] FindOn(int share, int shares, string[] codes)
    {
        string[] pages =
            [.. Gallery.PageNames.Where(static it => !Gallery.IsOfOneFigure(it)).Where((_, number) => number % shares == share)];
        var faults = new List<Fault>();
        foreach (var size in sizes)
        {
            var english = Show(pages, LanguageCode.en, size);
            foreach (var (name, page) in english)
                Add(LocalizationManager.EnglishCodeString, name, HidingCheck.Run(page));
            foreach (string code in codes)
            {
                foreach (var (name, page) in Show(pages, EnumNames.Parse<LanguageCode>(code), size))
                    Add(code, name, Compare(english[name], page).Concat(HidingCheck.Run(page)));
            }

            void Add(string code, string page, IEnumerable<(string Words, string Complaint)> complaints) =>
                faults.AddRange(complaints.Select(
                it => new Fault(code, KeyOf(it.Words), it.Words,
                    $"\"{it.Words}\" {it.Complaint} on page {page} at {size.Width}x{size.Height}")));
        }
        return [.. faults];
    }

    static Dictionary<string, PageTexts> Show(string[] pages, LanguageCode language, (int Width, int Height) size)
    {
        FreshStart.Reset();
        FreshStart.LoadContent();
        LocalizationManager.Instance.CurrentLanguage = (Language)language;
        LocalizationManager.Instance.LoadLanguage((Language)language, LocalizationManager.AssetLocation.Resources);
        var startAnew = FreshStart.Remember();
        return pages.ToDictionary(static name => name, name =>
        {
            startAnew();
            Screen.Fit(size.Width, size.Height);
            return Show(name);
        });
    }

    static PageTexts Show(string page)
    {
        Replay.Begin(Seed);
        new SceneObject(nameof(Game)).Add<Game>();
        var gallery = Gallery.Start(page, isBare: true);
        const double frame = StepsPerFrame * Clock.StepLength;
        for (double seconds = 0; seconds <= gallery.Page.SecondsBeforeShot && (seconds <= MostOfFight || !IsFighting); seconds += frame)
            Frame.Run(frame);
        return PageTexts.Read();
    }

    static bool IsFighting => GameController.Instance is { BattleState: GameController.BattleStateEnum.InProgress };

    static IEnumerable<(string Words, string Complaint)> Compare(PageTexts english, PageTexts own)
    {
        var boxes = english.Texts.ToDictionary(it => it.Key, it => BoxOf(english, it.Key, it.Value.Letters));
        var panels = english.Panels.ToDictionary(static it => it.Path);
        foreach (var (path, text) in own.Texts)
        {
            if (!english.Texts.TryGetValue(path, out var original) || original.Words == text.Words)
                continue;
            if (text.Size < Smallest && text.Size < original.Size - 0.1f)
                yield return (text.Words, $"shrinks to {text.Size:0.0} units");
            if (boxes[path] is { } box && own.Boxes.TryGetValue(box, out var room) && Overhang(text.Letters, room) is > Slack and var over)
                yield return (text.Words, $"leaves its box by {over:0} units");
            // a balloon covers what lies below it
            bool isInBalloon = own.Balloons.Exists(it => path.StartsWith(it.Path + '.', StringComparison.Ordinal));
            foreach (var panel in own.Panels.Where(it => !isInBalloon && it.Curtains == text.Curtains && Meet(text.Letters, it.Place)))
            {
                if (panels.TryGetValue(panel.Path, out var before)
                    && original.Letters.Within(before.Place) is not { Width: > 0, Height: > 0 })
                    yield return (text.Words, $"runs into the picture \"{panel.Name}\"");
            }
            foreach (var (neighbour, other) in own.Texts)
            {
                if (neighbour == path || other.Curtains != text.Curtains || !english.Texts.TryGetValue(neighbour, out var before))
                    continue;
                if (boxes[neighbour] == boxes[path] && Meet(text.Letters, other.Letters) && !Meet(original.Letters, before.Letters))
                    yield return (text.Words, $"runs into \"{other.Words}\"");
            }
        }
    }

    /// <summary>
    /// Returns the path of the nearest picture above an English text that holds all its letters; null if none does. A window doesn't hold a
    /// title that lies on its rim.
    /// </summary>
    static string? BoxOf(PageTexts page, string path, Area letters) => page.Boxes
        .Where(box => path.StartsWith(box.Key + '.', StringComparison.Ordinal)
            && Overhang(letters, box.Value) <= Slack && letters.Top - box.Value.Top <= Slack)
        .OrderByDescending(static box => box.Key.Length).FirstOrDefault().Key;

    static float Overhang(Area inner, Area outer) => Math.Max(
        Math.Max(outer.Left - inner.Left, inner.Right - outer.Right),
        Math.Max(outer.Bottom - inner.Bottom, inner.Top - outer.Top) + Slack - Accent);

    static bool Meet(Area a, Area b) => a.Within(b) is { Width: > Slack, Height: > TitleAccent };

    /// <summary>Returns the key of the text behind these words: with gaps filled, in capitals or in part; null if there is none.</summary>
    static string? KeyOf(string words)
    {
        var texts = LocalizationManager.Instance;
        string capitals = words.ToCapitals();
        return texts.GetGroupKeys("")
            .SelectMany(key => texts.GetSplit(key), static (key, part) => (key, part: part.Trim().ToCapitals()))
            .Where(static it => Gap().Replace(it.part, "").Any(char.IsLetter))
            .Where(it =>
                Regex.IsMatch(capitals, $"^{string.Join(".*", Gap().Split(it.part).Select(Regex.Escape))}$", RegexOptions.Singleline))
            .OrderByDescending(static it => Gap().Replace(it.part, "").Length).FirstOrDefault().key;
    }

    [GeneratedRegex(@"\{[^{}]*\}")]
    private static partial Regex Gap();
}
