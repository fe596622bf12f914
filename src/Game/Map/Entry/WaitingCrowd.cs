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
        Object.GetOrAdd<ClipRect>();
        var kinds = RoadCrowd.Of(mission).Kinds;
        var room = Object.Rect.Size;
        float width = Math.Min(MostPlace, (room.X - 2 * Rim) / Math.Max(1, kinds.Count));
        var places = kinds.Select((kind, i) => AddEnemy(kind, (i - (kinds.Count - 1) / 2f) * width, new Vector2(width, room.Y))).ToList();
        if (places.Count > 0)
            MoveInside(places, room.X / 2 - 1);
    }

    /// <summary>A long back or a broad load at either end would stick out: all move together a little.</summary>
    static void MoveInside(List<(Rect Place, float Left, float Right)> places, float edge)
    {
        float left = Math.Max(0, places.Max(it => -edge - it.Left - it.Place.AnchoredPosition.X));
        float right = Math.Max(0, places.Max(it => it.Place.AnchoredPosition.X + it.Right - edge));
        foreach (var (i, (place, _, _)) in places.Index())
        {
            float share = places.Count > 1 ? i / (places.Count - 1f) : 0.5f;
            place.AnchoredPosition += new Vector2(float.Lerp(left, -right, share), 0);
        }
    }

    /// <returns>his place, and how far he reaches to both sides of its middle</returns>
    (Rect Place, float Left, float Right) AddEnemy(CreatureType kind, float x, Vector2 size)
    {
        var place = Object.AddRect(kind.ToString(), TextAnchor.MiddleCenter, x, 0, size.X, size.Y);
        place.Object.Add(new Image { Color = Color.Clear }).Explain(() => About(kind));
        var body = place.Object.AddRect("figure", TextAnchor.LowerCenter, 0, 0, 0, 0);
        var animator = body.Object.Add(new Animator { Figure = Figures.Get(kind.ToString()) });
        var figure = body.Object.Add<FigureRenderer>();
        var taken = figure.Measure();
        var face = figure.MeasureWithHung("head") ?? taken;
        float scale = new[]
        {
            MostScale,
            Crowding * size.X / face.Width,
            FaceShare * size.Y / face.Height,
            // what he carries may rise far above him
            (size.Y - Headroom) / (taken.Top - face.Bottom),
        }.Min();
        float feet = Math.Min(Ground, size.Y - Headroom - (taken.Top - taken.Bottom) * scale);
        // whoever would bow out of sight stands still
        if (figure.MeasureWay("head") is { } way && feet + (way.Bottom - taken.Bottom) * scale < 0)
            animator.Speed = 0;
        // they look at the player's side
        body.Object.Scale = new Vector2(-scale, scale);
        float middle = float.Lerp(face.Middle.X, taken.Middle.X, LeanToBody);
        body.AnchoredPosition = new Vector2(middle * scale, feet - taken.Bottom * scale);
        var seen = figure.MeasureAbove(taken.Bottom - feet / scale) ?? taken;
        return (place, (middle - seen.Right) * scale, (middle - seen.Left) * scale);
    }

    static string About(CreatureType kind)
    {
        var perils = Perils.Of(UnitsManager.TemplateOf(kind)).Take(MostPerils).Select(static it => Texts.Get("enemy.peril." + it));
        return string.Join('\n', [Texts.Get("zombiepedia.unit.name." + kind), .. perils]);
    }
}
