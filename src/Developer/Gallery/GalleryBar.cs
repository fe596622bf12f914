namespace Skelmoor.Debugging;

/// <summary>The gallery's buttons: the pages at the top, the open page's choices at the bottom.</summary>
sealed class GalleryBar : Component, IFrameHandler
{
    const float Gap = 3;
    const float LineHeight = ChoiceButton.Height + Gap;

    readonly List<Choice> choices = [];
    Camera camera = null!;
    SceneObject buttons = null!;

    public required Gallery Gallery { get; init; }

    /// <summary>How many pixels the buttons cover at the top.</summary>
    public float TopHeight { get; private set; }
    public float BottomHeight { get; private set; }

    protected override void OnCreate()
    {
        Object.Layer = SceneLayers.Splash;
        camera = Object.Add(new Camera { Background = null, Layers = 1 << SceneLayers.Splash, Order = SceneLayers.Splash });
        buttons = new SceneObject("buttons", Object) { Layer = SceneLayers.Splash };
        buttons.Add(new Canvas { Camera = camera });
        buttons.Add<CanvasHUDScaler>();
    }

    IReadOnlyList<Choice> Pages
    {
        get
        {
            string figure = Gallery.FigureName;
            return
            [
                new Choice("Back", () => Gallery.OpenNextPage(-1), Key: Key.PageUp),
                new Choice("Next page", () => Gallery.OpenNextPage(1), Key: Key.PageDown),
                Page("Fight", "fight", Key.D1),
                Page("Everybody", "lineup", Key.D2),
                Page("Things", "things", Key.D3),
                Page("Touch", "touch", Key.D6),
                Page("Motion", "motion", Key.D7),
                Page("Widgets", "widgets:buttons", Key.D8),
                new Choice("<", () => Gallery.OpenNextFigure(-1), Key: Key.Left),
                Page(figure, "figure:" + figure, Key.D4),
                new Choice(">", () => Gallery.OpenNextFigure(1), Key: Key.Right),
                Page("Sheet", "sheet:" + figure, Key.D5),
                .. KitPage.Folders.Select(folder => Page(folder, "kit:" + folder, key: null)),
            ];
        }
    }

    Choice Page(string label, string name, Key? key) => new(label, () => Gallery.Open(name), () => Gallery.PageName == name, key);

    /// <summary>Rebuilds the buttons after the page or the window size has changed.</summary>
    public void Refresh()
    {
        buttons.DestroyChildren();
        choices.Clear();

        int topLineCount = AddRow(Pages, isAbove: true, lineOffset: 0);
        int bottomLineCount = 0;
        foreach (var row in Gallery.Page.Rows.Reverse())
            bottomLineCount += AddRow(row, isAbove: false, bottomLineCount);

        float zoom = ScreenUtils.GetZoomForHUD();
        TopHeight = topLineCount * LineHeight * zoom;
        BottomHeight = bottomLineCount * LineHeight * zoom;
    }

    /// <summary>Adds the buttons of a row, and returns how many lines they need.</summary>
    /// <param name="lineOffset">the number of lines between the row and the edge</param>
    int AddRow(IReadOnlyList<Choice> row, bool isAbove, int lineOffset)
    {
        float width = ScreenUtils.GetHUDWidth() - Gap;
        var lines = new List<List<Rect>> { new() };
        float x = Gap;
        choices.AddRange(row);

        foreach (var button in row.Select(choice => ChoiceButton.Add(buttons, choice)))
        {
            if (x + button.SizeDelta.X > width)
            {
                lines.Add([]);
                x = Gap;
            }

            lines[^1].Add(button);

            // the distance from the edge follows below, once the number of lines is known
            button.AnchoredPosition = new Vector2(x, 0);
            x += button.SizeDelta.X + Gap;
        }

        for (int i = 0; i < lines.Count; i++)
        {
            // at the bottom of the screen, the last line is nearest to the edge
            int linesToEdge = isAbove ? lineOffset + i : lineOffset + lines.Count - 1 - i;
            float fromEdge = linesToEdge * LineHeight + Gap;
            foreach (var button in lines[i])
            {
                float left = button.AnchoredPosition.X;
                if (isAbove)
                    button.AnchorTo(TextAnchor.UpperLeft, left, -fromEdge);
                else
                    button.AnchorTo(TextAnchor.LowerLeft, left, fromEdge);
            }
        }

        return lines.Count;
    }

    public void OnFrame()
    {
        foreach (var change in Input.PointerChanges)
        {
            // Clicks outside the buttons go to the page.
            if (change.IsPress && PointerHit.At(change.Position).Object == null)
                Gallery.Page.OnPress(Gallery.Camera.ToWorld(change.Position));
        }

        var chosen = choices.Find(it => it.Key != null && Input.IsPressed(it.Key.Value));
        chosen?.Pick();
    }
}
