namespace Skelmoor.Workbench;

/// <summary>Finds texts that are covered or cut off, and balloons that hide a text, a button, an icon or a face.</summary>
static class HidingCheck
{
    /// <summary>How far elements may overlap, in units, since pictures have rims, and text boxes some padding.</summary>
    const float Slack = 3;

    public static IEnumerable<(string Text, string Problem)> Run(PageLayout page) =>
        FindCoveredTexts(page).Concat(FindCutTexts(page)).Concat(FindHidingBalloons(page));

    static IEnumerable<(string Text, string Problem)> FindCoveredTexts(PageLayout page)
    {
        int front = page.Texts.Values.Select(it => it.Layer).DefaultIfEmpty().Max();
        // behind a window the layout of the map's bars doesn't matter
        var frontTiles = page.Tiles.Where(it => it.Layer == front);
        var coveringElements = page.Buttons.Concat(page.Panels).Concat(frontTiles).ToList();
        foreach (var (path, text) in page.Texts)
        {
            if (IsRedrawnOnTop(page, text))
                continue;

            foreach (var cover in coveringElements.Where(it => Covers(it, text) && !IsPartOf(path, it.Path)))
                yield return (text.Content, $"is covered by \"{cover.Name}\"");

            // Rewards may fly anywhere over the map, and behind a window they fly on to their bars.
            bool isInFrontWindow = text.Layer > 0 && text.Layer == front && !text.IsOnRoad;
            if (isInFrontWindow && page.FlyingRewards.Find(it => Covers(it, text)) is { } reward)
                yield return (text.Content, $"is covered by a flying reward, \"{reward.Name}\"");

            // an arrow belongs to a balloon, whose own text it may touch
            if (page.Arrows.Exists(it => Covers(it, text) && !IsPartOf(path, GetParent(it.Path))))
                yield return (text.Content, "is covered by the arrow of a balloon");
        }
    }

    /// <summary>Finds texts that reach beyond the edge of the screen. Those on the road and on the next page come into view.</summary>
    static IEnumerable<(string Text, string Problem)> FindCutTexts(PageLayout page)
    {
        var screen = new Bounds(0, 0, ScreenUtils.GetHUDWidth(), ScreenUtils.GetHUDHeight());
        return page.Texts
            .Where(it => !it.Value.IsOnRoad && !page.IsAdjacent(it.Key) && it.Value.Bounds.Intersect(screen) != it.Value.Bounds)
            .Select(it => (it.Value.Content, "is cut off by the edge of the screen"));
    }

    /// <summary>Whether the same text is drawn again on top, as on the load screen.</summary>
    static bool IsRedrawnOnTop(PageLayout page, PageLayout.Text text) =>
        page.Texts.Values.Any(it => it.Order > text.Order && it.Content == text.Content && it.Bounds == text.Bounds);

    static IEnumerable<(string Text, string Problem)> FindHidingBalloons(PageLayout page)
    {
        foreach (var balloon in page.Balloons)
        {
            string content = page.Texts.FirstOrDefault(it => IsPartOf(it.Key, balloon.Path)).Value?.Content ?? "";
            foreach (string hidden in FindHidden(page, balloon))
                yield return (content, $"is in a balloon that hides {hidden}");
        }
    }

    static IEnumerable<string> FindHidden(PageLayout page, PageLayout.Element balloon)
    {
        // A balloon may cover the edge of the element that its arrow points at.
        var arrow = page.Arrows.Find(it => GetParent(it.Path) == GetParent(balloon.Path))?.Bounds ?? default;
        var buttons = page.Buttons.Concat(page.Tiles).ToList();

        foreach (var (path, text) in page.Texts)
        {
            if (MustStayVisible(path) && Hides(balloon, text.Bounds, text.Layer))
                yield return $"the text \"{text.Content}\"";
        }

        foreach (var button in buttons)
        {
            bool mayBeHidden = button.Path == balloon.Path || page.IsAdjacent(button.Path) || Overlaps(button.Bounds, arrow);
            if (mayBeHidden || !Hides(balloon, button))
                continue;

            // a clickable card or window is only the background of the buttons on it
            bool isBackground = buttons.Exists(it => IsPartOf(it.Path, button.Path));
            if (!isBackground)
                yield return $"the button \"{button.Name}\"";
        }

        foreach (var icon in page.Icons)
        {
            if (!MustStayVisible(icon.Path) || !Hides(balloon, icon))
                continue;

            bool isOnExplainedButton = buttons.Exists(it => Overlaps(it.Bounds, arrow) && IsPartOf(icon.Path, it.Path));
            if (!isOnExplainedButton)
                yield return $"the icon \"{icon.Name}\"";
        }

        foreach (var face in page.Faces)
        {
            if (Hides(balloon, face))
                yield return $"the face of \"{face.Name}\"";
        }

        bool MustStayVisible(string path) => !IsPartOf(path, balloon.Path) && !page.IsAdjacent(path);
    }

    static bool Covers(PageLayout.Element upper, PageLayout.Text text) =>
        upper.Order > text.Order && Hides(upper, text.Bounds, text.Layer);

    static bool Hides(PageLayout.Element upper, PageLayout.Element lower) => Hides(upper, lower.Bounds, lower.Layer);

    static bool Hides(PageLayout.Element upper, Bounds lower, int layer) =>
        upper.Layer == layer && Overlaps(upper.Bounds, lower);

    static bool Overlaps(Bounds a, Bounds b) => a.Intersect(b) is { Width: > Slack, Height: > Slack };

    static string GetParent(string path) => path[..path.LastIndexOf('.')];

    static bool IsPartOf(string path, string whole) => path.StartsWith(whole + '.', StringComparison.Ordinal);
}
