namespace Skelmoor;

/// <summary>
/// Something that moves in a painted land: sails, smoke, a cloud, a train. Its picture notes how, and where it is follows from the time
/// alone. So it takes nothing but its drawing, and draws no chance.
/// </summary>
public sealed class MovingScenery : Renderer
{
    readonly Sprite picture;
    readonly TweenClock clock;
    readonly float[] pieces;
    readonly Vector2 at;
    readonly int copies;
    readonly float[] turn, sway, way, leap, round, grow, fade, flash, glow;

    MovingScenery(Sprite picture, Sprite strip, IReadOnlyList<float> stripPieces, TweenClock clock)
    {
        this.picture = picture;
        this.clock = clock;
        at = new Vector2(Note("at")[0], Note("at")[1]);
        copies = Note("copies") is [var count] ? (int)count : 1;
        (turn, sway, way, leap, round) = (Note("turn"), Note("sway"), Note("way"), Note("leap"), Note("round"));
        (grow, fade, flash, glow) = (Note("grow"), Note("fade"), Note("flash"), Note("glow"));
        float width = strip.Size.X;
        IsThereOnce = way is [var from, _, var to, ..] && MathF.Abs(to - from) > width;
        pieces = IsThereOnce || stripPieces.Count == 1
            ? [stripPieces[stripPieces.Count / 2]]
            : [stripPieces[0] - width, .. stripPieces, stripPieces[^1] + width];

        float[] Note(string name) => picture.Notes.GetValueOrDefault(name, []);
    }

    /// <summary>It crosses the whole land. All else comes with each piece, also from those beyond the edges.</summary>
    public bool IsThereOnce { get; }

    /// <summary>Whatever moves in a strip, or in a picture that stands alone.</summary>
    /// <param name="pieces">where the strip's pieces lie on the parent</param>
    /// <param name="clock">unscaled goes on while a battle rests</param>
    public static void Make(SceneObject parent, Sprite strip, IReadOnlyList<float> pieces, Vector3 origin, int order = 0,
        Color? tint = null, TweenClock clock = TweenClock.Frame)
    {
        for (int i = 1; i <= strip.Notes.GetValueOrDefault("moving", [0])[0]; i++)
        {
            var picture = Assets.RequireSprite($"{strip.Name}.{i}");
            new SceneObject("moving", parent) { Position = origin }
                .Add(new MovingScenery(picture, strip, pieces, clock) { Order = order, Tint = tint ?? Color.White });
        }
    }

    /// <summary>Fades if it was there only until then.</summary>
    public void EndStory()
    {
        if (picture.Notes.GetValueOrDefault("ends") is [var seconds])
            this.TweenAlpha(0, seconds);
    }

    protected override void Draw(SpriteBatch batch)
    {
        // Neighbours aren't in step.
        double now = (clock == TweenClock.Unscaled ? Clock.Unscaled : Clock.Scaled) + Math.Abs(at.X);
        for (int copy = 0; copy < copies; copy++)
            Draw(batch, now, (double)copy / copies);
    }

    void Draw(SpriteBatch batch, double now, double ahead)
    {
        var place = at;
        float angle = turn is [var speed] ? (float)(now * speed % 360) : 0;
        float size = 1, opacity = 1;
        if (sway is [var x, var y, var degrees, var swaySeconds])
        {
            float side = Wave(now, swaySeconds);
            place += new Vector2(x, y) * side;
            angle += degrees * side;
        }
        if (round is [var radiusX, var radiusY, var roundSeconds, var start])
        {
            var (sin, cos) = Math.SinCos((now / roundSeconds + ahead + start) * Math.Tau);
            place += new Vector2(radiusX * (float)cos, radiusY * (float)sin);
        }
        if (way is [var fromX, var fromY, var toX, var toY, var seconds, var pause])
        {
            if (ShareOf(now, ahead, seconds, pause) is not { } share)
                return;
            place += Vector2.Lerp(new(fromX, fromY), new(toX, toY), share);
            if (leap is [var height])
            {
                place.Y += 4 * height * share * (1 - share);
                var straight = new Vector2(toX - fromX, toY - fromY);
                angle += DirectionOf(straight with { Y = straight.Y + 4 * height * (1 - 2 * share) }) - DirectionOf(straight);
            }
            if (grow is [var first, var last])
                size = float.Lerp(first, last, share);
            if (fade is [var rise, var fall])
                opacity = Math.Min(1, Math.Min(share / Math.Max(rise, 0.001f), (1 - share) / Math.Max(fall, 0.001f)));
        }
        if (flash is [var flashSeconds, var dark])
        {
            if (ShareOf(now, ahead, flashSeconds, dark) is not { } share)
                return;
            opacity *= Flicker(share);
        }
        if (glow is [var least, var glowSeconds])
            opacity *= float.Lerp(least, 1, (Wave(now, glowSeconds) + 1) / 2);

        var pose = Matrix3x2.CreateScale(size) * Matrix3x2.CreateRotation(float.DegreesToRadians(angle));
        uint tint = Color.White.WithAlpha(opacity).Premultiplied;
        foreach (float piece in pieces)
            batch.Draw(picture, pose * Matrix3x2.CreateTranslation(place.X + piece, place.Y) * Object.World, tint);
    }

    static float DirectionOf(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));

    static float Wave(double now, float seconds) => (float)Math.Sin(now / seconds * Math.Tau);

    /// <summary>How much of something is over that comes again and again, after pauses that are about so long; none in a pause.</summary>
    static float? ShareOf(double now, double ahead, float seconds, float pause)
    {
        double rounds = now / (seconds + pause) + ahead;
        double round = Math.Floor(rounds);
        // The pause lies now more before it, now more behind it.
        double before = round * 0.618 % 1 * pause;
        double share = ((rounds - round) * (seconds + pause) - before) / seconds;
        return share is >= 0 and <= 1 ? (float)share : null;
    }

    /// <summary>Lightning strikes twice before it fades.</summary>
    static float Flicker(float share) => share is > 0.2f and < 0.35f ? 0.25f : Math.Min(1, (1 - share) * 2);
}
