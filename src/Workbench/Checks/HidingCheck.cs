namespace Skelmoor.Workbench;

/// <summary>Finds texts that are covered, and balloons that hide a text, a button, an icon or a face.</summary>
static class HidingCheck
{
    /// <summary>Units by which things may overlap, since pictures have rims, and text boxes some padding.</summary>
    const float Slack = 3;

    public static IEnumerable<(string Words, string Complaint)> Run(PageTexts page) =>
        FindCoveredTexts(page).Concat(FindBalloonsThatHide(page));

    static IEnumerable<(string Words, string Complaint)> FindCoveredTexts(PageTexts page)
    {
        int front = page.Texts.Values.Select(static it => it.Curtains).DefaultIfEmpty().Max();
        // behind a window the layout of the map's bars doesn't matter
        var frontTiles = page.Tiles.Where(it => it.Curtains == front);
        var covers = page.Buttons.Concat(page.Panels).Concat(frontTiles).ToList();
        foreach (var (path, text) in page.Texts)
        {
            if (IsWrittenAgain(page, text))
                continue;
            foreach (var cover in covers.Where(it => Covers(it, text) && !IsPartOf(path, it.Path)))
                yield return (text.Words, $"lies under \"{cover.Name}\"");
            // Rewards may fly anywhere over the map, and behind a window they fly on to their bars.
            bool isInFrontWindow = text is { Curtains: > 0, IsOnRoad: false } && text.Curtains == front;
            if (isInFrontWindow && page.Flying.Find(it => Covers(it, text)) is { } reward)
                yield return (text.Words, $"lies under a reward that flies, \"{reward.Name}\"");
            if (page.Arrows.Exists(it => Covers(it, text) && !IsPartOf(path, ParentOf(it.Path))))
                yield return (text.Words, "lies under the arrow of a balloon");
        }
    }

    /// <summary>Whether the same words are drawn again on top, as on the load screen.</summary>
    static bool IsWrittenAgain(PageTexts page, PageTexts.Text text) =>
        page.Texts.Values.Any(it => it.Order > text.Order && it.Words == text.Words && it.Letters == text.Letters);

    static IEnumerable<(string Words, string Complaint)> FindBalloonsThatHide(PageTexts page)
    {
        foreach (var balloon in page.Balloons)
        {
            string words = page.Texts.FirstOrDefault(it => IsPartOf(it.Key, balloon.Path)).Value?.Words ?? "";
            foreach (string hidden in FindHidden(page, balloon))
                yield return (words, $"is in a balloon that hides {hidden}");
        }
    }

    static IEnumerable<string> FindHidden(PageTexts page, PageTexts.Thing balloon)
    {
        // A balloon may cover the edge of the thing that its arrow points at.
        var arrow = page.Arrows.Find(it => ParentOf(it.Path) == ParentOf(balloon.Path))?.Place ?? default;
        var buttons = page.Buttons.Concat(page.Tiles).ToList();

        foreach (var (path, text) in page.Texts)
        {
            if (MayNotHide(path) && Hides(balloon, text.Letters, text.Curtains))
                yield return $"the text \"{text.Words}\"";
        }
        foreach (var button in buttons)
        {
            if (button.Path == balloon.Path || page.IsBeside(button.Path) || Meet(button.Place, arrow) || !Hides(balloon, button))
                continue;
            // a clickable card or window is only the background of the buttons on it
            bool isGround = buttons.Exists(it => IsPartOf(it.Path, button.Path));
            if (!isGround)
                yield return $"the button \"{button.Name}\"";
        }
        foreach (var icon in page.Icons)
        {
            if (!MayNotHide(icon.Path) || !Hides(balloon, icon))
                continue;
            bool isOfItsButton = buttons.Exists(it => Meet(it.Place, arrow) && IsPartOf(icon.Path, it.Path));
            if (!isOfItsButton)
                yield return $"the icon \"{icon.Name}\"";
        }
        foreach (var face in page.Faces)
        {
            if (Hides(balloon, face))
                yield return $"the face of \"{face.Name}\"";
        }

        bool MayNotHide(string path) => !IsPartOf(path, balloon.Path) && !page.IsBeside(path);
    }

    static bool Covers(PageTexts.Thing upper, PageTexts.Text text) =>
        upper.Order > text.Order && Hides(upper, text.Letters, text.Curtains);

    static bool Hides(PageTexts.Thing upper, PageTexts.Thing lower) => Hides(upper, lower.Place, lower.Curtains);

    static bool Hides(PageTexts.Thing upper, Area lower, int curtains) =>
        upper.Curtains == curtains && Meet(upper.Place, lower);

    static bool Meet(Area a, Area b) => a.Within(b) is { Width: > Slack, Height: > Slack };

    static string ParentOf(string path) => path[..path.LastIndexOf('.')];

    static bool IsPartOf(string path, string whole) => path.StartsWith(whole + '.', StringComparison.Ordinal);
}
