namespace Skelmoor.Engine;

/// <summary>
/// Smoke, flames, snow, sparkles: many copies of one picture that appear around the object, drift and vanish. They move with the object
/// unless <see cref="StayBehind"/> is set. They only change while drawn, on scaled time, and use their own random numbers, so they don't
/// affect fights.
/// </summary>
public sealed class Particles : Renderer
{
    struct Particle
    {
        public Vector2 At;
        public Vector2 Velocity;
        public float Age;
        public float Life;
        public float Size;
        public Color Color;
    }

    /// <summary>Maximum number of living particles. Without a limit, bursts that aren't drawn would pile up.</summary>
    const int Most = 2000;

    static readonly Random random = new();

    Particle[] living = new Particle[16];
    double lastDrawn;
    Vector2 lastPlace;
    float birthsDue;

    public Sprite? Sprite { get; set; }

    /// <summary>Particles per second.</summary>
    public Spread Rate { get; set; } = 10;

    /// <summary>Lifetime in seconds.</summary>
    public Spread Life { get; set; } = 1;

    /// <summary>Width and height of the box around the object in which particles appear.</summary>
    public Vector2 Shape { get; set; }

    /// <summary>Units per second in the direction of <see cref="Heading"/>.</summary>
    public Spread Speed { get; set; }

    /// <summary>Degrees, counter-clockwise from the right; (0, 360) is a burst in all directions.</summary>
    public Spread Heading { get; set; } = 90;

    /// <summary>Units per second to the right, added to <see cref="Speed"/>.</summary>
    public Spread VelocityX { get; set; }

    /// <summary>Units per second upwards, added to <see cref="Speed"/>.</summary>
    public Spread VelocityY { get; set; }

    /// <summary>A factor on all movement.</summary>
    public float SpeedFactor { get; set; } = 1;

    /// <summary>A factor on the picture's original size.</summary>
    public Spread Size { get; set; } = 1;

    /// <summary>Size factors at birth and death, interpolated linearly.</summary>
    public (float Birth, float End) SizeOverLife { get; set; } = (1, 1);

    /// <summary>Colour of new particles, which keep it for life.</summary>
    public Color StartColor { get; set; } = Color.White;

    /// <summary>The share of its life after which a particle starts to fade; 1 never fades.</summary>
    public float FadesFrom { get; set; } = 1;

    /// <summary>Whether particles are drawn additively instead of covering what is behind them.</summary>
    public bool IsLight { get; set; }

    /// <summary>Whether particles stay where they appeared while the object moves on, as a trail.</summary>
    public bool StayBehind { get; set; }

    /// <summary>Whether new particles appear. After a stop, existing ones live on to their end.</summary>
    public bool IsPlaying { get; private set; }

    public int Count { get; private set; }

    public void Play()
    {
        if (IsPlaying)
            return;
        IsPlaying = true;
        birthsDue = 0;
    }

    public void Stop() => IsPlaying = false;

    /// <summary>Adds this many particles immediately, even while stopped.</summary>
    public void Emit(int count)
    {
        for (int i = 0; i < count; i++)
            AddOne();
    }

    protected override void OnDisable() => Count = 0;

    protected internal override void Draw(SpriteBatch batch)
    {
        // 0 for a second camera in the same frame, and limited, so that particles that weren't visible for long continue where they were.
        float seconds = (float)Math.Min(Clock.Scaled - lastDrawn, Clock.LongestFrame);
        lastDrawn = Clock.Scaled;
        if (StayBehind)
            LeaveBehind();
        if (seconds > 0)
            Advance(seconds);
        if (Sprite == null)
            return;
        var world = Object.World;
        for (int i = 0; i < Count; i++)
            DrawOne(batch, Sprite, in living[i], world);
    }

    void LeaveBehind()
    {
        var world = Object.World;
        var moved = world.Translation - lastPlace;
        lastPlace = world.Translation;
        var movedInside = Matrix3x2.Invert(world, out var toLocal) ? Vector2.TransformNormal(moved, toLocal) : default;
        for (int i = 0; i < Count; i++)
            living[i].At -= movedInside;
    }

    internal void Advance(float seconds)
    {
        int kept = 0;
        for (int i = 0; i < Count; i++)
        {
            ref var one = ref living[i];
            one.Age += seconds;
            if (one.Age >= one.Life)
                continue;
            one.At += one.Velocity * (SpeedFactor * seconds);
            living[kept] = one;
            kept++;
        }
        Count = kept;
        if (!IsPlaying)
            return;
        birthsDue += Rate.Draw(random) * seconds;
        int births = (int)birthsDue;
        birthsDue -= births;
        Emit(births);
    }

    void AddOne()
    {
        if (Count == Most)
            return;
        if (Count == living.Length)
            Array.Resize(ref living, Count * 2);
        living[Count] = new Particle
        {
            At = Shape * new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f),
            Velocity = Turns.FromDegrees(Heading.Draw(random)) * Speed.Draw(random)
                + new Vector2(VelocityX.Draw(random), VelocityY.Draw(random)),
            Life = Life.Draw(random),
            Size = Size.Draw(random),
            Color = StartColor,
        };
        Count++;
    }

    void DrawOne(SpriteBatch batch, Sprite sprite, in Particle one, in Matrix3x2 world)
    {
        float share = one.Age / one.Life;
        float size = one.Size * (SizeOverLife.Birth + (SizeOverLife.End - SizeOverLife.Birth) * share);
        var color = one.Color;
        if (share > FadesFrom)
            color = color.WithAlpha(color.A * (1 - share) / (1 - FadesFrom));
        var place = new Matrix3x2(size, 0, 0, size, one.At.X, one.At.Y) * world;
        batch.Draw(sprite, place, IsLight ? color.Light : color.Premultiplied);
    }
}
