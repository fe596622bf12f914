namespace Skelmoor;

/// <summary>
/// An animated part of the scenery: sails, smoke, a cloud, a train. Notes of its picture define the movement. Its position depends only on
/// the time, so it needs neither updates nor random numbers.
/// </summary>
public sealed class MovingScenery : Renderer
{
    readonly Sprite sprite;
    readonly TweenClock clock;
    readonly float[] piecePositions;
    readonly Vector2 position;

    /// <summary>How many copies repeat the movement one after the other.</summary>
    readonly int copyCount;

    // The picture's notes, one for each kind of movement. The methods that use them name their values; an empty note has no effect.
    readonly float[] turn, sway, way, leap, round, grow, fade, flash, glow;

    MovingScenery(Sprite sprite, Sprite strip, IReadOnlyList<float> stripPiecePositions, TweenClock clock)
    {
        this.sprite = sprite;
        this.clock = clock;
        position = new Vector2(GetNote("at")[0], GetNote("at")[1]);
        copyCount = GetNote("copies") is [var count] ? (int)count : 1;
        turn = GetNote("turn");
        sway = GetNote("sway");
        way = GetNote("way");
        leap = GetNote("leap");
        round = GetNote("round");
        grow = GetNote("grow");
        fade = GetNote("fade");
        flash = GetNote("flash");
        glow = GetNote("glow");

        float width = strip.Size.X;
        IsUnique = way is [var from, _, var to, ..] && MathF.Abs(to - from) > width;

        // objects may come into view from one more piece at either end
        piecePositions = IsUnique || stripPiecePositions.Count == 1
            ? [stripPiecePositions[stripPiecePositions.Count / 2]]
            : [stripPiecePositions[0] - width, .. stripPiecePositions, stripPiecePositions[^1] + width];

        float[] GetNote(string name) => sprite.Metadata.GetValueOrDefault(name, []);
    }

    /// <summary>Whether this is one object that crosses the whole scenery. Others are drawn once for each piece of the strip.</summary>
    public bool IsUnique { get; }

    /// <summary>Adds the moving parts of a strip or a single picture.</summary>
    /// <param name="piecePositions">the positions of the strip's pieces on the parent</param>
    /// <param name="clock">an unscaled one continues while a battle is paused</param>
    public static void Create(SceneObject parent, Sprite strip, IReadOnlyList<float> piecePositions, Vector3 origin, int order = 0,
        Color? tint = null, TweenClock clock = TweenClock.Frame)
    {
        float count = strip.Metadata.GetValueOrDefault("moving", [0])[0];
        for (int i = 1; i <= count; i++)
        {
            var picture = Assets.RequireSprite($"{strip.Name}.{i}");
            new SceneObject("moving", parent) { Position = origin }
                .Add(new MovingScenery(picture, strip, piecePositions, clock) { Order = order, Tint = tint ?? Color.White });
        }
    }

    /// <summary>Fades out if its picture notes that it disappears at the end of the campaign.</summary>
    public void OnCampaignEnded()
    {
        if (sprite.Metadata.GetValueOrDefault("ends") is [var seconds])
            this.TweenAlpha(0, seconds);
    }

    protected override void Draw(SpriteBatch batch)
    {
        // Objects of the same kind are out of step at different positions.
        double now = (clock == TweenClock.Unscaled ? Clock.Unscaled : Clock.Scaled) + Math.Abs(position.X);
        for (int copy = 0; copy < copyCount; copy++)
            Draw(batch, now, (double)copy / copyCount);
    }

    /// <param name="phase">how far this copy is ahead of the first, as a share of a cycle</param>
    void Draw(SpriteBatch batch, double now, double phase)
    {
        var state = new DrawState(position);
        if (turn is [var speed])
            state.Degrees = (float)(now * speed % 360);

        Sway(ref state, now);
        Circle(ref state, now, phase);

        bool isVisible = Travel(ref state, now, phase) && Flash(ref state, now, phase);
        if (!isVisible)
            return;

        Glow(ref state, now);

        var pose = Matrix3x2.CreateScale(state.Size) * Matrix3x2.CreateRotation(float.DegreesToRadians(state.Degrees));
        uint tint = Color.White.WithAlpha(state.Opacity).Premultiplied;
        foreach (float piece in piecePositions)
            batch.Draw(sprite, pose * Matrix3x2.CreateTranslation(state.Position.X + piece, state.Position.Y) * Object.World, tint);
    }

    void Sway(ref DrawState state, double now)
    {
        if (sway is not [var x, var y, var degrees, var seconds])
            return;

        float swing = Wave(now, seconds);
        state.Position += new Vector2(x, y) * swing;
        state.Degrees += degrees * swing;
    }

    void Circle(ref DrawState state, double now, double phase)
    {
        if (round is not [var radiusX, var radiusY, var seconds, var start])
            return;

        var (sin, cos) = Math.SinCos((now / seconds + phase + start) * Math.Tau);
        state.Position += new Vector2(radiusX * (float)cos, radiusY * (float)sin);
    }

    /// <summary>Moves the picture along its path. Returns false during pauses, when it isn't drawn.</summary>
    bool Travel(ref DrawState state, double now, double phase)
    {
        if (way is not [var fromX, var fromY, var toX, var toY, var seconds, var pause])
            return true;
        if (GetProgress(now, phase, seconds, pause) is not { } progress)
            return false;

        state.Position += Vector2.Lerp(new(fromX, fromY), new(toX, toY), progress);
        if (leap is [var height])
            Leap(ref state, new Vector2(toX - fromX, toY - fromY), height, progress);
        if (grow is [var first, var last])
            state.Size = float.Lerp(first, last, progress);

        if (fade is [var fadeInShare, var fadeOutShare])
        {
            float fadeIn = progress / Math.Max(fadeInShare, 0.001f);
            float fadeOut = (1 - progress) / Math.Max(fadeOutShare, 0.001f);
            state.Opacity = Math.Min(1, Math.Min(fadeIn, fadeOut));
        }

        return true;
    }

    /// <summary>Bends the straight path into an arc, and turns the picture along it.</summary>
    static void Leap(ref DrawState state, Vector2 straightDirection, float height, float progress)
    {
        state.Position.Y += 4 * height * progress * (1 - progress);
        // the direction of the arc at this point
        var arcDirection = straightDirection with { Y = straightDirection.Y + 4 * height * (1 - 2 * progress) };
        state.Degrees += GetAngle(arcDirection) - GetAngle(straightDirection);
    }

    /// <summary>Sets the brightness of a flash. Returns false between flashes, when the picture isn't drawn.</summary>
    bool Flash(ref DrawState state, double now, double phase)
    {
        if (flash is not [var seconds, var darkSeconds])
            return true;
        if (GetProgress(now, phase, seconds, darkSeconds) is not { } progress)
            return false;

        state.Opacity *= GetFlashOpacity(progress);
        return true;
    }

    void Glow(ref DrawState state, double now)
    {
        if (glow is [var min, var seconds])
            state.Opacity *= float.Lerp(min, 1, (Wave(now, seconds) + 1) / 2);
    }

    static float GetAngle(Vector2 direction) => float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X));

    static float Wave(double now, float seconds) => (float)Math.Sin(now / seconds * Math.Tau);

    /// <summary>
    /// Returns the progress of a repeated movement, from 0 to 1; null during the pauses, which have about the given length.
    /// </summary>
    static float? GetProgress(double now, double phase, float seconds, float pause)
    {
        double cycles = now / (seconds + pause) + phase;
        double cycle = Math.Floor(cycles);
        double secondsInCycle = (cycles - cycle) * (seconds + pause);

        // The pause is split differently before and after the movement in each cycle.
        double pauseShareBefore = cycle * 0.618 % 1;
        double progress = (secondsInCycle - pauseShareBefore * pause) / seconds;
        return progress is >= 0 and <= 1 ? (float)progress : null;
    }

    /// <summary>Returns the brightness of a lightning flash, which dims briefly before it fades.</summary>
    static float GetFlashOpacity(float progress) => progress is > 0.2f and < 0.35f ? 0.25f : Math.Min(1, (1 - progress) * 2);

    /// <summary>How the picture is drawn in one frame.</summary>
    struct DrawState(Vector2 position)
    {
        public Vector2 Position = position;
        public float Degrees;
        public float Size = 1, Opacity = 1;
    }
}
