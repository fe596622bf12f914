namespace Skelmoor;

/// <summary>One star of the victory screen: a dark slot, into which the star falls if it was earned.</summary>
sealed class VictoryStar
{
    public const float FallSeconds = 0.2f;

    /// <summary>Where the star comes from, relative to its slot.</summary>
    static readonly Vector2 fallStart = new(70, 110);

    /// <summary>The sparks on landing, relative to the star's centre.</summary>
    static readonly (float X, float Y, float Scale)[] sparks =
        [(50, 30, 1.3f), (56, -22, 0.9f), (34, -46, 1), (-52, 18, 1.1f), (-40, -38, 0.8f), (-24, 50, 0.7f), (14, 56, 0.9f)];

    readonly SceneObject place;
    readonly Image emptyStar;
    readonly Image star;
    Sequence? fallSequence;

    public bool IsShown => star.Object.Active;

    /// <param name="x">of the centre, from the upper left corner</param>
    public VictoryStar(SceneObject parent, float x, float y, float scale, float angle)
    {
        place = parent.AddRect("star", TextAnchor.UpperLeft, x, y, 0, 0).Object;
        emptyStar = place.AddStar(isWon: false, TextAnchor.MiddleCenter, 0, 0, scale * 0.9f);
        star = place.AddStar(isWon: true, TextAnchor.MiddleCenter, 0, 0, scale);
        emptyStar.Object.Angle = angle;
        star.Object.Angle = angle;
        star.Object.Active = false;
    }

    /// <summary>Animates the star falling from above, large at first.</summary>
    public void Fall()
    {
        star.Object.Active = true;
        star.Rect.AnchoredPosition = fallStart;
        star.Object.Scale = new Vector2(2.2f);
        star.Color = Color.White.WithAlpha(0);

        fallSequence = new Sequence().LinkedTo(place)
            .Append(star.Rect.TweenAnchoredPosition(default, FallSeconds).WithEase(Ease.InQuad))
            .Join(star.Object.TweenScale(1, FallSeconds).WithEase(Ease.InQuad))
            .Join(star.TweenAlpha(1, FallSeconds / 2));
    }

    public void Land()
    {
        TweenUtils.KillAndNull(ref fallSequence, complete: true);
        emptyStar.Object.Active = false;
        star.Object.Scale = new Vector2(1.18f, 0.84f);
        star.Object.TweenScale(1, 0.6f).WithEase(Ease.OutElastic);
        FadeBehind(place.AddIcon("ui/glow", TextAnchor.MiddleCenter, 0, 0, scale: 2.4f));

        var streak = place.AddIcon("ui/star-streak", TextAnchor.MiddleCenter, fallStart.X * 0.55f, fallStart.Y * 0.55f);
        // the streak's picture is vertical, and Atan2(x, y) is the clockwise angle from there
        streak.Object.Angle = -float.RadiansToDegrees(MathF.Atan2(fallStart.X, fallStart.Y));
        FadeBehind(streak);

        foreach (var (x, y, scale) in sparks)
        {
            var spark = place.AddIcon(StarParticles.SpriteName, TextAnchor.MiddleCenter, 0, 0, scale);
            spark.Rect.TweenAnchoredPosition(new Vector2(x, y), 0.35f).WithEase(Ease.OutCubic);
            spark.Object.TweenScale(0, 0.4f).WithDelay(0.35f).OnComplete(spark.Object.Destroy);
        }

        place.AddRect("twinkle", TextAnchor.MiddleCenter, 0, 0, 110, 110).Object.Add(new StarParticles { IntervalSeconds = 0.45f });
    }

    static void FadeBehind(Image trace)
    {
        trace.Object.SiblingIndex = 0;
        trace.TweenAlpha(0, 0.5f).WithEase(Ease.InQuad).OnComplete(trace.Object.Destroy);
    }
}
