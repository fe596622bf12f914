namespace Skelmoor.Engine;

/// <summary>
/// Smoke, flames, snow, sparkles: many copies of one picture that are born around the object, drift and vanish. They follow the object's
/// place. They only move while they are drawn, on scaled time, and have random numbers of their own, so they change no fight.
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

    /// <summary>How many particles live at most; beyond that none are born. Otherwise bursts that aren't drawn would pile up.</summary>
    const int Most = 2000;

    static readonly Random random = new();

    Particle[] living = new Particle[16];
    double lastDrawn;
    Vector2 lastPlace;
    float birthsDue;

    public Sprite? Sprite { get; set; }

    /// <summary>Births a second while it plays.</summary>
    public Spread Rate { get; set; } = 10;

    /// <summary>Seconds from birth to end.</summary>
    public Spread Life { get; set; } = 1;

    /// <summary>Width and height of the box around the object in which particles are born.</summary>
    public Vector2 Shape { get; set; }

    /// <summary>Units a second in the direction of <see cref="Heading"/>.</summary>
    public Spread Speed { get; set; }

    /// <summary>Degrees, counter-clockwise from the right; (0, 360) is a burst to all sides.</summary>
    public Spread Heading { get; set; } = 90;

    /// <summary>Units a second to the right, on top of <see cref="Speed"/>.</summary>
    public Spread VelocityX { get; set; }

    /// <summary>Units a second upwards, on top of <see cref="Speed"/>.</summary>
    public Spread VelocityY { get; set; }

    /// <summary>A factor on all movement.</summary>
    public float SpeedFactor { get; set; } = 1;

    /// <summary>A factor on the picture's own size.</summary>
    public Spread Size { get; set; } = 1;

    /// <summary>Factors on the size at birth and at the end; it changes evenly between them.</summary>
    public (float Birth, float End) SizeOverLife { get; set; } = (1, 1);

    /// <summary>Colour of the particles born from now on. They keep it for life.</summary>
    public Color StartColor { get; set; } = Color.White;

    /// <summary>The share of its life after which a particle begins to fade; 1 is never.</summary>
    public float FadesFrom { get; set; } = 1;

    /// <summary>Adds light in place of covering what lies behind.</summary>
    public bool IsLight { get; set; }

    /// <summary>Particles stay where they were born while the object moves on: a trail.</summary>
    public bool StayBehind { get; set; }

    /// <summary>Whether new particles are born. After a stop the living ones still finish their lives.</summary>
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

    /// <summary>Adds this many particles at once, playing or not.</summary>
    public void Emit(int count)
    {
        for (int i = 0; i < count; i++)
            AddOne();
    }

    protected override void OnDisable() => Count = 0;

    protected internal override void Draw(SpriteBatch batch)
    {
        // A second camera finds no time passed; particles that were out of sight for long go on where they were.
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
