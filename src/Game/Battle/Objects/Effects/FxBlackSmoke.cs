using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>Smoke over what burns, and behind what drives.</summary>
public sealed class FxBlackSmoke : Component
{
    public enum SmokeSettings { None, BusPartSmoke, CutsceneMovingBus }

    const float KillTime = 0.6f;

    static readonly Color thin = Color.White.WithAlpha(60 / 255f);

    Particles particles = null!;
    Tween? particlesAlphaTween;
    bool isKilled;

    public static Template Template { get; } = new("smoke", static it => it.Add<FxBlackSmoke>());

    /// <summary>The last of it has drifted away.</summary>
    public event Action SmokeDestroy = delegate { };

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
            Sprite = Assets.GetSprite("fxExplosion/smoke1"),
            Rate = 7,
            Life = new Spread(0.9f, 1.6f),
            Shape = new Vector2(8, 3),
            VelocityX = new Spread(-9, 3),
            VelocityY = new Spread(22, 36),
            Size = new Spread(0.25f, 0.4f),
            SizeOverLife = (0.4f, 1.3f),
            FadesFrom = 0.3f,
            StartColor = new Color(0.42f, 0.38f, 0.42f, 0.6f),
        });
        particles.Play();
    }

    public void Setup(SmokeSettings settings)
    {
        switch (settings)
        {
            case SmokeSettings.None:
                return;
            case SmokeSettings.BusPartSmoke:
                // It stays behind, while the particles drive along with the bus.
                (particles.VelocityX, particles.VelocityY) = (new Spread(-40, -10), 0);
                particles.Life = new Spread(1, 3);
                break;
            case SmokeSettings.CutsceneMovingBus:
                (particles.VelocityX, particles.VelocityY) = (new Spread(-90, -30), new Spread(10, 20));
                particles.SpeedFactor = 4;
                particles.SizeOverLife = (0.2f, 1);
                particles.Life = new Spread(0.2f, 0.5f);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(settings), settings, "Unexpected smoke type: " + settings);
        }
        particles.Rate = 20;
        particles.StartColor = thin;
    }

    /// <summary>Smoke comes, or what there is thins out.</summary>
    public void TweenParticlesAlpha(float startValue, float toValue, float duration)
    {
        particlesAlphaTween?.Kill();
        Object.Active |= toValue > 0;
        particles.StartColor = particles.StartColor.WithAlpha(startValue);
        particlesAlphaTween = new Sequence()
            .Append(Colors.TweenParticles(particles, toValue, duration))
            .AppendInterval(particles.Life.High)
            .AppendCallback(() => Object.Active = toValue > 0);
    }

    /// <summary>It thins out, and goes with its last cloud.</summary>
    public void Kill()
    {
        if (isKilled || Object.Destroyed)
            return;
        isKilled = true;
        particlesAlphaTween?.Kill();
        Colors.HideParticles(particles, KillTime, () => Timing.CallDelayed(particles.Life.High, Vanish, Object));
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
