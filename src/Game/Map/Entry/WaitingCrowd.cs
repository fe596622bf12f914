namespace Skelmoor;

/// <summary>Who waits at a stop, face by face, so that the player can choose people for it. A tap says what is special about one.</summary>
public sealed class WaitingCrowd : Component
{
    const float Ground = 4, Headroom = 2.5f, MostPlace = 46, Rim = 4;

    /// <summary>More, and nobody reads them.</summary>
    const int MostPerils = 3;

    const float MostScale = 1.36f;

    /// <summary>Of the row's height: below the chin there is room for the shoulders.</summary>
    const float FaceShare = 0.8f;

    /// <summary>Many stand so close that one's hat may lie before the next.</summary>
    const float Crowding = 1.25f;

    /// <summary>The face stands in the middle of its place, but a long back or a tall load wants some room, too.</summary>
    const float LeanToBody = 0.4f;

    static LocalizationManager Texts => LocalizationManager.Instance;

    public void Show(MissionInfo mission)
    {
        Object.DestroyChildren();
        Object.Add<ClipRect>();
        var kinds = RoadCrowd.Of(mission).Kinds;
        var room = Object.Rect!.Size;
        float place = Math.Min(MostPlace, (room.X - 2 * Rim) / Math.Max(1, kinds.Count));
        foreach (var (i, kind) in kinds.Index())
            AddEnemy(kind, (i - (kinds.Count - 1) / 2f) * place, new Vector2(place, room.Y));
    }

    void AddEnemy(CreatureType kind, float x, Vector2 size)
    {
        var place = Object.AddRect(kind.ToString(), TextAnchor.MiddleCenter, x, 0, size.X, size.Y);
        place.Object.Add(new Image { Color = Color.Clear }).Explain(() => About(kind));
        var body = place.Object.AddRect("figure", TextAnchor.LowerCenter, 0, 0, 0, 0);
        var animator = body.Object.Add(new Animator { Figure = Figures.Get(kind.ToString()) });
        var figure = body.Object.Add<FigureRenderer>();
        var taken = figure.Measure();
        var face = figure.Measure("head") ?? taken;
        face = face.With(figure.Measure("hat") ?? face);
        float scale = Math.Min(MostScale, Math.Min(Crowding * size.X / face.Width, FaceShare * size.Y / face.Height));
        float feet = Math.Min(Ground, size.Y - Headroom - (face.Top - taken.Bottom) * scale);
        // whoever would bow out of sight stands still
        if (figure.MeasureWay("head") is { } way && feet + (way.Bottom - taken.Bottom) * scale < 0)
            animator.Speed = 0;
        // they look at the player's side
        body.Object.Scale = new Vector2(-scale, scale);
        body.AnchoredPosition = new Vector2(float.Lerp(face.Middle.X, taken.Middle.X, LeanToBody) * scale, feet - taken.Bottom * scale);
    }

    static string About(CreatureType kind)
    {
        var perils = Perils.Of(UnitsManager.Instance.GetCreature(kind)!)
            .Take(MostPerils).Select(static it => Texts.Get("enemy.peril." + it));
        return string.Join('\n', [Texts.Get("zombiepedia.unit.name." + kind), .. perils]);
    }
}
