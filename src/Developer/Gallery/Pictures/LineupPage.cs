namespace Skelmoor.Debugging;

/// <summary>Idle figures side by side, with their names: people and zombies, or things and effects. A click opens one.</summary>
sealed class LineupPage(Func<Figure, bool> belongs) : GalleryPage
{
    const float Column = 66;
    const float Row = 100;
    const float LabelHeight = 22, GiantHeight = 90;
    const int Sets = 8;

    readonly List<(Area Area, string Name)> places = [];

    public static IEnumerable<NamedPage> Pages =>
    [
        new("lineup", () => new LineupPage(figure => figure.HasShadow)),
        new("looks", () => new LineupPage(IsZombieOfSeveralLooks)),
        new("things", () => new LineupPage(figure => !figure.HasShadow)),
        .. Family("enemies", Enumerable.Range(1, Sets), set => new LineupPage(IsMetIn(set))),
    ];

    /// <summary>Whether this zombie has several looks, whose numbers follow those of the skins for sale.</summary>
    static bool IsZombieOfSeveralLooks(Figure figure) =>
        figure.Name.StartsWith("z_") && Figures.TryGet($"{figure.Name.Split('#')[0]}#{UnitSkinsManager.MaxSkinId + 1}", out _);

    /// <summary>Returns a filter for the figures in the waves of this set.</summary>
    static Func<Figure, bool> IsMetIn(int set)
    {
        ReadConfig();
        var names = MissionsStorage.Instance.Missions.Values.Where(mission => mission.SetId == set)
            .SelectMany(mission => $"{mission.ZombieStartWave} {mission.ZombieMainWave} {mission.ZombieFinalWave}".Split(' '))
            .Where(token => token != "")
            .Select(token => DeckItem.FromString(token, out _)?.CreatureType.ToString())
            .ToHashSet();
        return figure => names.Contains(figure.Name);
    }

    public override void LayOut()
    {
        Root.DestroyChildren();
        places.Clear();
        Figure[] figures = [.. Gallery.FigureNames.Select(Figures.Get).Where(belongs).OrderBy(figure => RoomOf(figure).Y)];
        float area = figures.Select(RoomOf).Sum(room => room.X * room.Y);
        float width = MathF.Sqrt(area * Screen.Width / Screen.Height) + Column;
        float top = 0;
        foreach (var row in InRows(figures, width))
        {
            float height = row.Max(figure => RoomOf(figure).Y);
            float left = (width - row.Sum(figure => RoomOf(figure).X)) / 2;
            foreach (var figure in row)
            {
                float right = left + RoomOf(figure).X;
                Put(figure, new Area(left, top - height, right, top));
                left = right;
            }
            top -= height;
        }
        Subject = new Area(0, top, width, 0);
    }

    /// <summary>
    /// Returns the space that a figure needs. A giant is about as wide as it is tall, and can be entirely behind its position.
    /// </summary>
    static Vector2 RoomOf(Figure figure) =>
        figure.BarHeight > GiantHeight
            ? new Vector2(2.4f * figure.BarHeight, figure.BarHeight + 2 * LabelHeight)
            : new Vector2(Column, Row);

    static IEnumerable<List<Figure>> InRows(Figure[] figures, float width)
    {
        var row = new List<Figure>();
        foreach (var figure in figures)
        {
            if (row.Count > 0 && row.Append(figure).Sum(it => RoomOf(it).X) > width)
            {
                yield return row;
                row = [];
            }
            row.Add(figure);
        }
        if (row.Count > 0)
            yield return row;
    }

    void Put(Figure figure, Area place)
    {
        float ground = place.Bottom + LabelHeight;
        var animator = AddFigure(figure.Name, place.Middle.X, ground, depth: ground);
        animator.Object.Add(new Repeater { Animator = animator });
        places.Add((place, figure.Name));
        AddLabel(figure.Name, place.Middle.X, ground - 16, place.Width - 4, isCentred: true);
    }

    public override void Press(Vector2 at)
    {
        if (places.Find(place => place.Area.Contains(at)).Name is { } name)
            Gallery.Open("figure:" + name);
    }
}
