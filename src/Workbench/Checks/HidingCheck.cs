namespace Skelmoor.Workbench;

/// <summary>
/// Finds texts that lie under a button, or under rewards that flew before their window opened, and balloons that hide a text, an icon, a
/// face or a button.
/// </summary>
static class HidingCheck
{
    /// <summary>Units by which things may touch: pictures have rims, and letters stand in boxes with some air.</summary>
    const float Slack = 3;

    public static IEnumerable<(string Words, string Complaint)> Run(PageTexts page) =>
        FindCoveredTexts(page).Concat(FindBalloonsThatHide(page));

    static IEnumerable<(string Words, string Complaint)> FindCoveredTexts(PageTexts page)
    {
        // behind a window nobody sees how the bars of the map lie
        int front = page.Texts.Values.Select(static it => it.Curtains).DefaultIfEmpty().Max();
        var covers = page.Buttons.Concat(page.Panels).Concat(page.Tiles.Where(it => it.Curtains == front)).ToList();
        foreach (var (path, text) in page.Texts.Where(it => !IsWrittenAgain(it.Value)))
        {
            foreach (var button in covers.Where(it => it.Order > text.Order
                && Hides(it, text.Letters, text.Curtains) && !IsPartOf(path, it.Path)))
                yield return (text.Words, $"lies under \"{button.Name}\"");
            // over the map they may pass anywhere, and behind a window they go on to their counters
            if (text is { Curtains: > 0, IsOnRoad: false } && text.Curtains == front
                && page.Flying.Find(it => it.Order > text.Order && Hides(it, text.Letters, text.Curtains)) is { } piece)
                yield return (text.Words, $"lies under a reward that flies, \"{piece.Name}\"");
            if (page.Arrows.Exists(it => it.Order > text.Order
                && Hides(it, text.Letters, text.Curtains) && !IsPartOf(path, ParentOf(it.Path))))
                yield return (text.Words, "lies under the arrow of a balloon");
        }

        // as on the load screen, where a light uncovers brighter words
        bool IsWrittenAgain(PageTexts.Text text) =>
            page.Texts.Values.Any(it => it.Order > text.Order && it.Words == text.Words && it.Letters == text.Letters);
    }

    static IEnumerable<(string Words, string Complaint)> FindBalloonsThatHide(PageTexts page)
    {
        // a card or window that reacts as a whole is only the ground for those on it
        var all = page.Buttons.Concat(page.Tiles).ToList();
        var buttons = all.Where(it => !all.Exists(other => IsPartOf(other.Path, it.Path))).ToList();
        foreach (var balloon in page.Balloons)
        {
            string words = page.Texts.FirstOrDefault(it => IsPartOf(it.Key, balloon.Path)).Value?.Words ?? "";
            // it may reach over the rim of what it is about
            var arrow = page.Arrows.Find(it => ParentOf(it.Path) == ParentOf(balloon.Path))?.Place ?? default;
            var texts = page.Texts
                .Where(it => !IsPartOf(it.Key, balloon.Path) && !page.IsBeside(it.Key)
                    && Hides(balloon, it.Value.Letters, it.Value.Curtains))
                .Select(static it => $"the text \"{it.Value.Words}\"");
            var hiddenButtons = buttons
                .Where(it => it.Path != balloon.Path && !page.IsBeside(it.Path)
                    && !Meet(it.Place, arrow) && Hides(balloon, it.Place, it.Curtains))
                .Select(static it => $"the button \"{it.Name}\"");
            var icons = page.Icons
                .Where(it => !IsPartOf(it.Path, balloon.Path) && !page.IsBeside(it.Path) && Hides(balloon, it.Place, it.Curtains)
                    && !all.Exists(source => Meet(source.Place, arrow) && IsPartOf(it.Path, source.Path)))
                .Select(static it => $"the icon \"{it.Name}\"");
            var faces = page.Faces.Where(it => Hides(balloon, it.Place, it.Curtains)).Select(static it => $"the face of \"{it.Name}\"");
            foreach (string what in texts.Concat(hiddenButtons).Concat(icons).Concat(faces))
                yield return (words, $"is in a balloon that hides {what}");
        }
    }

    static bool Hides(PageTexts.Thing upper, Area lower, int curtains) =>
        upper.Curtains == curtains && Meet(upper.Place, lower);

    static bool Meet(Area a, Area b) => a.Within(b) is { Width: > Slack, Height: > Slack };

    static string ParentOf(string path) => path[..path.LastIndexOf('.')];

    static bool IsPartOf(string path, string whole) => path.StartsWith(whole + '.', StringComparison.Ordinal);
}
