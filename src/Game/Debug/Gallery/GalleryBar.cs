/*
 * Lays out, draws and answers the gallery's buttons. Refresh turns the list of pages and the open
 * page's Rows into areas with choices, wrapping rows that are too wide, and notes how many pixels
 * they cover for Gallery.LayOut. OnFrame handles presses and keys against the same list that Draw
 * paints. A press that hits no button is handed to the open page.
 */
namespace Skelmoor.Debugging;

/// <summary>The gallery's buttons: pages along the upper edge, what the open page offers along the lower one.</summary>
sealed class GalleryBar : Renderer, IFrame
{
    /// <summary>
    /// These sizes are in units of the bar's own camera; its zoom turns them into pixels.
    /// </summary>
    const float ButtonHeight = 18;
    const float Gap = 3;
    const float Padding = 7;

    static readonly Color ink = Color.FromHex("1d1720");
    static readonly Color cream = Color.FromHex("fff7e6");

    /// <summary>
    /// Filled only by Refresh, with areas in the world of the bar's camera. Where two choices share
    /// a key, the earlier in the list wins, and the page buttons are laid before the page's own.
    /// </summary>
    readonly List<(Area Area, Choice Choice)> buttons = [];
    Camera camera = null!;

    public required Gallery Gallery { get; init; }

    /// <summary>Pixels that the buttons cover.</summary>
    public float TakenAbove { get; private set; }
    public float TakenBelow { get; private set; }

    protected override void OnCreate()
    {
        Object.Layer = SceneLayers.Interface;
        // Has no background and an order of its own, so that the page stays visible behind the
        // buttons.
        camera = Object.Add(new Camera { Background = null, Layers = 1 << SceneLayers.Interface, Order = 2 });
    }

    IReadOnlyList<Choice> Pages
    {
        // Made anew at each reading, because some labels and targets follow the gallery's
        // FigureName.
        get
        {
            string figure = Gallery.FigureName;
            return
            [
                Page("Crowd", "crowd", Key.D1),
                Page("Everybody", "lineup", Key.D2),
                Page("Things", "things", Key.D3),
                Page("Touch", "touch", Key.D6),
                Page("Motion", "motion", Key.D7),
                new Choice("<", () => Gallery.OpenNextFigure(-1), Key: Key.Left),
                Page(figure, "figure:" + figure, Key.D4),
                new Choice(">", () => Gallery.OpenNextFigure(1), Key: Key.Right),
                Page("Sheet", "sheet:" + figure, Key.D5),
                .. Gallery.KitFolders.Select(folder => Page(folder, "kit:" + folder, null)),
            ];
        }
    }

    Choice Page(string label, string name, Key? key) => new(label, () => Gallery.Open(name), () => Gallery.PageName == name, key);

    /// <summary>Lays the buttons out anew, after another page was opened or the window changed.</summary>
    public void Refresh()
    {
        // The zoom has to be set first, since Lay wraps and places by what the camera sees.
        camera.Zoom = ScreenUtils.GetZoomForHUD();
        buttons.Clear();
        int above = Lay(Pages, fromTop: true, line: 0);
        int below = 0;
        // Works upward from the lower edge, so the last row is laid first and each next one starts
        // above the lines already taken. On the screen the rows then stand in their given order.
        foreach (var row in Gallery.Page.Rows.Reverse())
            below += Lay(row, fromTop: false, below);
        // Two lines at zoom 3 cover 2 * 21 * 3 = 126 pixels.
        const float line = ButtonHeight + Gap;
        (TakenAbove, TakenBelow) = (above * line * camera.Zoom, below * line * camera.Zoom);
    }

    /// <summary>Returns how many lines the row took.</summary>
    int Lay(IReadOnlyList<Choice> row, bool fromTop, int line)
    {
        var seen = camera.Seen;
        var lines = new List<List<(Choice Choice, float Width)>> { new() };
        float x = 0;
        foreach (var choice in row)
        {
            // Never narrower than high: a label 2 units wide would give 16 and gets 18, while one
            // of 20 gives 34.
            float width = MathF.Max(ButtonHeight, Lettering.WidthOf(choice.Label) + 2 * Padding);
            if (x + width > seen.Width - 2 * Gap)
            {
                lines.Add([]);
                x = 0;
            }
            lines[^1].Add((choice, width));
            x += width + Gap;
        }
        for (int i = 0; i < lines.Count; i++)
        {
            // Counts lines from the edge in question. At the bottom the order is turned round, so
            // that wrapped text still reads downward: two lines starting at 1 get places 2 and 1.
            int fromEdge = fromTop ? line + i : line + lines.Count - 1 - i;
            // The top line's lower edge is 21 units below the upper edge of the view, which leaves
            // a gap of 3 above a button 18 high.
            float bottom = fromTop ? seen.Top - (fromEdge + 1) * (ButtonHeight + Gap) : seen.Bottom + Gap + fromEdge * (ButtonHeight + Gap);
            x = seen.Left + Gap;
            foreach (var (choice, width) in lines[i])
            {
                buttons.Add((new Area(x, bottom, x + width, bottom + ButtonHeight), choice));
                x += width + Gap;
            }
        }
        return lines.Count;
    }

    public void OnFrame()
    {
        foreach (var change in Input.Changes)
        {
            if (change.IsPress)
                Press(change.At);
        }
        // When nothing matches, Find returns an empty pair whose Choice is null, and the pattern
        // fails. At most one choice is picked by key in a frame.
        if (buttons.Find(button => button.Choice.Key is { } key && Input.IsPressed(key)).Choice is { } chosen)
            chosen.Pick();
    }

    void Press(Vector2 at)
    {
        var point = camera.ToWorld(at);
        // Buttons come first, so a press on one never reaches the page beneath. The page gets the
        // point in the world of the gallery's camera, not of the bar's.
        if (buttons.Find(button => button.Area.Contains(point)).Choice is { } chosen)
            chosen.Pick();
        else
            Gallery.Page.Press(Gallery.Camera.ToWorld(at));
    }

    protected override void Draw(SpriteBatch batch)
    {
        foreach (var (area, choice) in buttons)
        {
            // Asked at each drawing, so the mark follows the state without a Refresh; a choice
            // with no test is never marked.
            bool isChosen = choice.IsChosen?.Invoke() ?? false;
            if (Assets.GetSprite(isChosen ? "ui/bar-fill-star" : "ui/price-tag") is { } plate)
                batch.DrawStretched(plate, area.Size, Matrix3x2.CreateTranslation(area.Left, area.Bottom));
            float x = area.Middle.X - Lettering.WidthOf(choice.Label) / 2;
            Lettering.Draw(batch, choice.Label, Matrix3x2.CreateTranslation(x, area.Bottom + 6), isChosen ? ink : cream);
        }
    }
}
