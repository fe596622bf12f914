/*
 * Shows the figures that pass a filter in centred rows, the shortest at the top, each with its
 * name below. UpdateLayout rebuilds the page: it derives a width from the total space the figures
 * need, lets SplitIntoRows fill rows up to that width, and has Put add each figure and remember
 * its area. OnPress looks up those areas, so it depends on the latest layout.
 */
namespace Skelmoor.Debugging;

/// <summary>Idle figures side by side, with their names: people and zombies, or things and effects. A click opens one.</summary>
sealed class LineupPage(Func<Figure, bool> filter) : GalleryPage
{
    const float ColumnWidth = 66;
    const float RowHeight = 100;
    const float LabelHeight = 22, GiantHeight = 90;
    const int SetCount = 8;

    readonly List<(Bounds Area, string Name)> figureAreas = [];

    public static IEnumerable<NamedPage> Pages =>
    [
        new("lineup", () => new LineupPage(figure => figure.HasShadow)),
        new("looks", () => new LineupPage(IsZombieWithVariants)),
        new("things", () => new LineupPage(figure => !figure.HasShadow)),
        .. CreatePages("enemies", Enumerable.Range(1, SetCount), set => new LineupPage(CreateSetFilter(set))),
    ];

    /// <summary>Whether this zombie has several looks, whose numbers follow those of the skins for sale.</summary>
    static bool IsZombieWithVariants(Figure figure)
    {
        // The part before "#" names the type, so a base figure and its numbered looks get the same
        // answer and are shown together.
        string typeName = figure.Name.Split('#')[0];
        return typeName.StartsWith("z_") && Figures.TryGet($"{typeName}#{UnitSkinsManager.MaxSkinId + 1}", out _);
    }

    /// <summary>Returns a filter for the figures in the waves of this set.</summary>
    static Func<Figure, bool> CreateSetFilter(int set)
    {
        LoadConfig();
        // The names are collected once, when the filter is made, and the returned function only
        // looks them up. They are plain type names, so a look with "#" in its name doesn't match.
        var names = MissionsStorage.Instance.Missions.Values.Where(mission => mission.SetId == set)
            .SelectMany(mission => $"{mission.ZombieStartWave} {mission.ZombieMainWave} {mission.ZombieFinalWave}".Split(' '))
            .Where(token => token != "")
            .Select(token => DeckItem.FromString(token, out _)?.CreatureType.ToString())
            .ToHashSet();
        return figure => names.Contains(figure.Name);
    }

    public override void UpdateLayout()
    {
        Root.DestroyChildren();
        figureAreas.Clear();

        // Sorting by height puts figures of similar size in the same row, so little space is lost
        // above the small ones.
        Figure[] figures = [.. Gallery.FigureNames.Select(Figures.Get).Where(filter).OrderBy(figure => GetSize(figure).Y)];
        float area = figures.Select(GetSize).Sum(size => size.X * size.Y);
        // The root gives a block with the proportions of the screen, and the extra column makes up
        // for gaps at the row ends. For example, 40 small figures need 264000, which at 16:9 gives
        // 685 + 66 = 751: eleven in a row, four rows.
        float width = MathF.Sqrt(area * Screen.Width / Screen.Height) + ColumnWidth;
        float top = 0;
        foreach (var row in SplitIntoRows(figures, width))
        {
            float height = row.Max(figure => GetSize(figure).Y);
            float left = (width - row.Sum(figure => GetSize(figure).X)) / 2;
            foreach (var figure in row)
            {
                float right = left + GetSize(figure).X;
                Put(figure, new Bounds(left, top - height, right, top));
                left = right;
            }

            top -= height;
        }

        VisibleArea = new Bounds(0, top, width, 0);
    }

    /// <summary>
    /// Returns the space that a figure needs. A giant is about as wide as it is tall, and can be entirely behind its position.
    /// </summary>
    static Vector2 GetSize(Figure figure) =>
        figure.BarHeight > GiantHeight
            ? new Vector2(2.4f * figure.BarHeight, figure.BarHeight + 2 * LabelHeight)
            : new Vector2(ColumnWidth, RowHeight);

    /// <summary>
    /// Fills each row greedily in the given order. A figure wider than the whole width still gets a
    /// row of its own, because an empty row is never closed.
    /// </summary>
    static IEnumerable<List<Figure>> SplitIntoRows(Figure[] figures, float width)
    {
        var row = new List<Figure>();
        foreach (var figure in figures)
        {
            if (row.Count > 0 && row.Append(figure).Sum(it => GetSize(it).X) > width)
            {
                yield return row;
                row = [];
            }

            row.Add(figure);
        }

        if (row.Count > 0)
            yield return row;
    }

    void Put(Figure figure, Bounds area)
    {
        // The figure stands 22 above the lower edge, which leaves room for the label.
        float ground = area.Bottom + LabelHeight;
        var animator = AddFigure(figure.Name, area.Center.X, ground, depth: ground);
        animator.Object.Add(new Repeater { Animator = animator });
        figureAreas.Add((area, figure.Name));
        AddLabel(figure.Name, area.Center.X, ground - 16, area.Width - 4, isCentered: true);
    }

    public override void OnPress(Vector2 position)
    {
        foreach (var (area, name) in figureAreas)
        {
            if (area.Contains(position))
            {
                Gallery.Open("figure:" + name);
                return;
            }
        }
    }
}
