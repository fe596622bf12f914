namespace Skelmoor.Engine;

/// <summary>
/// Smoke, flames, snow, sparkles: many copies of one picture that appear around the object, drift and vanish. They move with the object
/// unless <see cref="IsWorldSpace"/> is set. They only change while drawn, on scaled time, and use their own random numbers, so they don't
/// affect fights.
/// </summary>
public sealed class Particles : Renderer
{
    struct Particle
    {
        public Vector2 Position;
        public Vector2 Velocity;
        public float Age;
        public float Lifetime;
        public float Size;
        public Color Color;
    }

    /// <summary>Maximum number of living particles. Without a limit, bursts that aren't drawn would pile up.</summary>
    const int MaxCount = 2000;

    static readonly Random random = new();

    Particle[] particles = new Particle[16];
    double lastDrawTime;

    /// <summary>Where the object was when last drawn, to keep the particles of a moving one in place.</summary>
    Vector2 lastPosition;

    /// <summary>The fraction of a particle that is due, but hasn't appeared yet.</summary>
    float pendingCount;

    public Sprite? Sprite { get; set; }

    /// <summary>Particles per second.</summary>
    public FloatRange Rate { get; set; } = 10;

    /// <summary>Lifetime in seconds.</summary>
    public FloatRange Lifetime { get; set; } = 1;

    /// <summary>Width and height of the box around the object in which particles appear.</summary>
    public Vector2 EmitterSize { get; set; }

    /// <summary>Units per second in the direction of <see cref="Heading"/>.</summary>
    public FloatRange Speed { get; set; }

    /// <summary>Degrees, counter-clockwise from the right; (0, 360) is a burst in all directions.</summary>
    public FloatRange Heading { get; set; } = 90;

    /// <summary>Units per second to the right, added to <see cref="Speed"/>.</summary>
    public FloatRange VelocityX { get; set; }

    /// <summary>Units per second upwards, added to <see cref="Speed"/>.</summary>
    public FloatRange VelocityY { get; set; }

    /// <summary>A factor on all movement.</summary>
    public float SpeedFactor { get; set; } = 1;

    /// <summary>A factor on the picture's original size.</summary>
    public FloatRange Size { get; set; } = 1;

    /// <summary>Size factors at birth and death, interpolated linearly.</summary>
    public (float Birth, float End) SizeOverLifetime { get; set; } = (1, 1);

    /// <summary>Colour of new particles, which keep it for life.</summary>
    public Color StartColor { get; set; } = Color.White;

    /// <summary>The share of its life after which a particle starts to fade; 1 never fades.</summary>
    public float FadeStart { get; set; } = 1;

    /// <summary>Whether particles are drawn additively instead of covering what is behind them.</summary>
    public bool IsAdditive { get; set; }

    /// <summary>Whether particles stay where they appeared while the object moves on, as a trail.</summary>
    public bool IsWorldSpace { get; set; }

    /// <summary>Whether new particles appear. After a stop, existing ones live on to their end.</summary>
    public bool IsPlaying { get; private set; }

    public int Count { get; private set; }

    public void Play()
    {
        if (IsPlaying)
            return;

        IsPlaying = true;
        pendingCount = 0;
    }

    public void Stop() => IsPlaying = false;

    /// <summary>Adds this many particles immediately, even while stopped.</summary>
    public void Emit(int count)
    {
        // The object may have moved since the last frame was drawn.
        if (IsWorldSpace)
            KeepInWorld();

        for (int i = 0; i < count; i++)
            AddParticle();
    }

    protected override void OnDisable() => Count = 0;

    protected internal override void Draw(SpriteBatch batch)
    {
        // 0 for a second camera in the same frame, and limited, so that particles that weren't visible for long continue where they were.
        float seconds = (float)Math.Min(Clock.Scaled - lastDrawTime, Clock.MaxFrameSeconds);
        lastDrawTime = Clock.Scaled;

        if (IsWorldSpace)
            KeepInWorld();
        if (seconds > 0)
            Advance(seconds);

        if (Sprite == null)
            return;

        var world = Object.World;
        for (int i = 0; i < Count; i++)
            DrawParticle(batch, Sprite, in particles[i], world);
    }

    void KeepInWorld()
    {
        var world = Object.World;
        var moved = world.Translation - lastPosition;
        lastPosition = world.Translation;

        var localMovement = Matrix3x2.Invert(world, out var toLocal) ? Vector2.TransformNormal(moved, toLocal) : default;
        for (int i = 0; i < Count; i++)
            particles[i].Position -= localMovement;
    }

    internal void Advance(float seconds)
    {
        int kept = 0;
        for (int i = 0; i < Count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;

            if (particle.Age >= particle.Lifetime)
                continue;

            particle.Position += particle.Velocity * (SpeedFactor * seconds);
            particles[kept] = particle;
            kept++;
        }

        Count = kept;
        if (!IsPlaying)
            return;

        pendingCount += Rate.GetRandom(random) * seconds;
        int birthCount = (int)pendingCount;
        pendingCount -= birthCount;
        Emit(birthCount);
    }

    void AddParticle()
    {
        if (Count == MaxCount)
            return;

        if (Count == particles.Length)
            Array.Resize(ref particles, Count * 2);

        particles[Count] = new Particle
        {
            Position = EmitterSize * new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f),
            Velocity = Rotations.FromDegrees(Heading.GetRandom(random)) * Speed.GetRandom(random)
                + new Vector2(VelocityX.GetRandom(random), VelocityY.GetRandom(random)),
            Lifetime = Lifetime.GetRandom(random),
            Size = Size.GetRandom(random),
            Color = StartColor,
        };

        Count++;
    }

    void DrawParticle(SpriteBatch batch, Sprite sprite, in Particle particle, in Matrix3x2 world)
    {
        float progress = particle.Age / particle.Lifetime;
        float size = particle.Size * (SizeOverLifetime.Birth + (SizeOverLifetime.End - SizeOverLifetime.Birth) * progress);
        var color = particle.Color;
        if (progress > FadeStart)
            color = color.WithAlpha(color.A * (1 - progress) / (1 - FadeStart));

        var transform = new Matrix3x2(size, 0, 0, size, particle.Position.X, particle.Position.Y) * world;
        batch.Draw(sprite, transform, IsAdditive ? color.Additive : color.Premultiplied);
    }
}
