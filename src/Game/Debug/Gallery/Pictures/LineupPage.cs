/*
 * Shows the figures that pass a given test in a grid, each with its name, and opens the one that
 * is clicked. LayOut rebuilds the grid for the shape of the window and notes each cell in places,
 * which Press searches. The test is set by whoever makes the page: with or without a shadow, or
 * met in the waves of one county.
 */
namespace Skelmoor.Debugging;

/// <summary>Figures side by side at rest, by name: people and zombies, or things and effects. A click opens one.</summary>
sealed class LineupPage(Func<Figure, bool> belongs) : GalleryPage
{
    const float Column = 66;
    const float Row = 100;
    const int Counties = 8;

    readonly List<(Area Area, string Name)> places = [];

    public static IEnumerable<NamedPage> Pages =>
    [
        new("lineup", () => new LineupPage(figure => figure.HasShadow)),
        new("things", () => new LineupPage(figure => !figure.HasShadow)),
        .. Family("enemies", Enumerable.Range(1, Counties), county => new LineupPage(IsMetIn(county))),
    ];

    /// <summary>Whoever stands in a wave of that county.</summary>
    static Func<Figure, bool> IsMetIn(int county)
    {
        // The missions read below come from the config, so it has to be loaded first.
        ReadConfig();
        var names = MissionsStorage.Instance.Missions.Values.Where(mission => mission.SetId == county)
            .SelectMany(mission => $"{mission.ZombieStartWave} {mission.ZombieMainWave} {mission.ZombieFinalWave}".Split(' '))
            .Where(token => token != "")
            .Select(token => DeckItem.FromString(token, out _)?.CreatureType.ToString())
            .ToHashSet();
        // Figures are matched by the name of their creature type; a token that gives no deck item
        // adds only a null, which matches no figure.
        return figure => names.Contains(figure.Name);
    }

    public override void LayOut()
    {
        // Runs again on each change of the window, so the earlier grid has to go first.
        Root.DestroyChildren();
        places.Clear();
        Figure[] figures = [.. Gallery.FigureNames.Select(Figures.Get).Where(belongs)];
        // Picks the columns so that the grid has about the shape of the screen: 20 figures at 1600
        // by 900 give a root of about 7.3, so 8 columns and (20 + 7) / 8 = 3 rows. At least one
        // column keeps the division below valid when no figure passes.
        int columns = Math.Max(1, (int)MathF.Ceiling(MathF.Sqrt(figures.Length * Row / Column * Screen.Width / Screen.Height)));
        int rows = (figures.Length + columns - 1) / columns;
        Subject = new Area(0, -rows * Row, columns * Column, 0);
        for (int i = 0; i < figures.Length; i++)
        {
            float middle = (i % columns + 0.5f) * Column;
            // Rows go down from zero, and the feet stand 22 units above the cell's lower edge to
            // leave room for the label: -78 in the first row.
            float ground = -(i / columns + 1) * Row + 22;
            var animator = AddFigure(figures[i].Name, middle, ground, depth: ground);
            animator.Object.Add(new Repeater { Animator = animator });
            places.Add((new Area(middle - Column / 2, ground - 22, middle + Column / 2, ground + Row - 22), figures[i].Name));
            AddLabel(figures[i].Name, middle, ground - 16, Column - 4, isCentred: true);
        }
    }

    public override void Press(Vector2 at)
    {
        // Between cells the name is null and the click does nothing.
        if (places.Find(place => place.Area.Contains(at)).Name is { } name)
            Gallery.Open("figure:" + name);
    }
}
