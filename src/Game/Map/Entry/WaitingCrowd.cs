namespace Skelmoor;

/// <summary>Who waits at a stop, side by side, so that the player can choose people for it. A tap says what is special about one.</summary>
public sealed class WaitingCrowd : Component
{
    public const float Height = 34;

    const float Ground = 5, Headroom = 2.5f, MostPlace = 42, Rim = 5;

    /// <summary>More, and nobody reads them.</summary>
    const int MostPerils = 3;

    /// <summary>So large that faces are known; whoever is taller than the row is cut off at the chest.</summary>
    const float MostScale = 0.92f;

    static LocalizationManager Texts => LocalizationManager.Instance;

    public void Show(MissionInfo mission)
    {
        Object.DestroyChildren();
        var view = Object.AddStretched("view", new Padding(2, 2, 2, 3)).Object;
        view.Add<ClipRect>();
        var kinds = RoadCrowd.Of(mission).Kinds;
        float place = Math.Min(MostPlace, (Object.Rect!.Size.X - 2 * Rim) / Math.Max(1, kinds.Count));
        foreach (var (i, kind) in kinds.Index())
            AddEnemy(view, kind, (i - (kinds.Count - 1) / 2f) * place, place);
    }

    static void AddEnemy(SceneObject view, CreatureType kind, float x, float width)
    {
        var place = view.AddRect(kind.ToString(), TextAnchor.MiddleCenter, x, 0, width, Height);
        place.Object.Add(new Image { Color = Color.Clear }).Explain(() => About(kind));
        var body = place.Object.AddRect("figure", TextAnchor.LowerCenter, 0, 0, 0, 0);
        var animator = body.Object.Add(new Animator { Figure = Figures.Get(kind.ToString()) });
        var figure = body.Object.Add<FigureRenderer>();
        var taken = figure.Measure();
        float scale = Math.Min(MostScale, width / taken.Width);
        float feet = Math.Min(Ground, Height - Headroom - taken.Height * scale);
        // whoever would bow out of sight stands still
        if (figure.MeasureWay("head") is { } head && feet + (head.Bottom - taken.Bottom) * scale < 0)
            animator.Speed = 0;
        // they look at the player's side
        body.Object.Scale = new Vector2(-scale, scale);
        body.AnchoredPosition = new Vector2(taken.Middle.X * scale, feet - taken.Bottom * scale);
    }

    static string About(CreatureType kind)
    {
        var perils = Perils.Of(UnitsManager.Instance.GetCreature(kind)!)
            .Take(MostPerils).Select(static it => Texts.Get("enemy.peril." + it));
        return string.Join('\n', [Texts.Get("zombiepedia.unit.name." + kind), .. perils]);
    }
}
