using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Smoke over a burning object, or behind a moving one.</summary>
public sealed class FxBlackSmoke : Component
{
    public enum SmokeSettings { None, BusPartSmoke, CutsceneMovingBus }

    const float KillFadeSeconds = 1;

    static readonly Color thinColor = Color.White.WithAlpha(60 / 255f);

    Particles particles = null!;
    Tween? particlesAlphaTween;
    bool isKilled;

    public static Template Template { get; } = new("smoke", it => it.Add<FxBlackSmoke>());

    /// <summary>Smoke for an object as large as a car.</summary>
    public static Template Thick { get; } = new("thick smoke", it => it.Add(new FxBlackSmoke { Scale = 2 }));

    /// <summary>Raised when the last cloud is gone.</summary>
    public event Action SmokeDestroy = delegate { };

    /// <summary>Size and duration of its clouds, relative to those over a person.</summary>
    float Scale { get; init; } = 1;

    public Color StartColor => particles.StartColor;

    /// <summary>Maximum life of a cloud, in seconds.</summary>
    public float StartLifeTimeMax => particles.Lifetime.High;

    public bool IsPlaying
    {
        get => particles.IsPlaying;
        set
        {
            if (value)
                particles.Play();
            else
                particles.Stop();
        }
    }

    protected override void OnCreate()
    {
        particles = Object.Add(new Particles
        {
            Sprite = Assets.GetSprite("stage/puff"),
            Rate = 7,
            Lifetime = new FloatRange(0.9f, 1.6f) * Scale,
            EmitterSize = new Vector2(8, 3) * Scale,
            VelocityX = new FloatRange(-9, 3),
            VelocityY = new FloatRange(22, 36),
            Size = new FloatRange(0.3f, 0.5f) * Scale,
            SizeOverLifetime = (0.4f, 1.3f),
            FadeStart = 0.3f,
            StartColor = new Color(0.36f, 0.32f, 0.36f, 0.8f),
            IsWorldSpace = true,
        });
        SandEffect.MoveSmoke(particles);
        particles.Play();
    }

    public void Setup(SmokeSettings settings)
    {
        switch (settings)
        {
            case SmokeSettings.None:
                return;
            case SmokeSettings.BusPartSmoke:
                particles.VelocityX = new FloatRange(10, 40);
                particles.VelocityY = 0;
                particles.Lifetime = new FloatRange(1, 3);
                break;
            case SmokeSettings.CutsceneMovingBus:
                particles.VelocityX = new FloatRange(-90, -30);
                particles.VelocityY = new FloatRange(10, 20);
                particles.SpeedFactor = 4;
                particles.SizeOverLifetime = (0.2f, 1);
                particles.Lifetime = new FloatRange(0.2f, 0.5f);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(settings), settings, "Unexpected smoke type: " + settings);
        }

        particles.Rate = 20;
        particles.StartColor = thinColor;
        SandEffect.MoveSmoke(particles);
    }

    /// <summary>Makes the smoke denser or thinner. At 0, its object is deactivated after the last cloud.</summary>
    public void TweenParticlesAlpha(float startValue, float toValue, float duration)
    {
        particlesAlphaTween?.Kill();
        if (toValue > 0)
            Object.Active = true;

        particles.StartColor = StartColor.WithAlpha(startValue);

        particlesAlphaTween = new Sequence()
            .Append(Colors.TweenParticles(particles, toValue, duration))
            .AppendInterval(StartLifeTimeMax)
            .AppendCallback(() => Object.Active = toValue > 0);
    }

    /// <summary>Thins the smoke out, and removes it after the last cloud.</summary>
    public void Kill()
    {
        if (isKilled || Object.Destroyed)
            return;

        isKilled = true;
        particlesAlphaTween?.Kill();
        Colors.HideParticles(particles, KillFadeSeconds, () => Timing.CallDelayed(StartLifeTimeMax, Vanish, Object));
    }

    void Vanish()
    {
        SmokeDestroy();
        Object.Destroy();
    }

    public void DelayedKill(float delay)
    {
        if (!Object.Destroyed)
            Timing.CallDelayed(delay, Kill, Object);
    }

    protected override void OnDisable() => particlesAlphaTween?.Kill();
}
