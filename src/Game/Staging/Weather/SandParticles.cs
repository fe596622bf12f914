using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The particles of a sandstorm: sand, clouds of dust, waves of paper scraps, and occasional tumbleweeds.</summary>
sealed class SandParticles : Component
{
    const float TumbleweedStartX = 520, TumbleweedSpeed = 170, TumbleweedRadius = 11;
    const float HopSeconds = 0.7f, HopHeight = 16;

    static readonly Vector2 skySize = new(1500, 400);
    static readonly FloatRange calmPaperRate = new(0, 3), wavePaperRate = new(5, 10);
    static readonly FloatRange paperWaveInterval = new(8, 15), paperWaveSeconds = new(1, 2), tumbleweedInterval = new(10, 20);

    Particles paper = null!;

    public required Color Dust { get; init; }

    protected override void OnCreate()
    {
        AddParticles(new Vector3(150, 150, 400), initialCount: 8, new Particles
        {
            Sprite = Assets.GetSprite("weather/dust-cloud"),
            Order = SandEffect.BackgroundSortOrder,
            StartColor = Color.Lerp(Dust, Color.White, 0.3f).WithAlpha(0.5f),
            EmitterSize = skySize with { Y = 200 },
            Rate = 2.5f,
            Lifetime = new FloatRange(3, 5),
            Size = new FloatRange(2, 4),
            SizeOverLifetime = (0, 1.6f),
            VelocityX = new FloatRange(-170, -90),
            FadeStart = 0.3f,
        });

        AddParticles(new Vector3(150, 110, WeatherManager.ForegroundDepth), initialCount: 80, new Particles
        {
            Sprite = Assets.GetSprite("weather/sand"),
            EmitterSize = skySize,
            Rate = 300,
            Lifetime = new FloatRange(0.5f, 0.9f),
            Size = new FloatRange(0.5f, 1.3f),
            VelocityX = new FloatRange(-620, -380),
            VelocityY = new FloatRange(-40, 10),
            FadeStart = 0.5f,
        });

        paper = AddParticles(new Vector3(TumbleweedStartX, 110, WeatherManager.ForegroundDepth), initialCount: 0, new Particles
        {
            Sprite = Assets.GetSprite("weather/paper"),
            EmitterSize = new Vector2(0, 240),
            Rate = calmPaperRate.GetRandom(),
            Lifetime = 5,
            Size = new FloatRange(0.6f, 1),
            VelocityX = new FloatRange(-380, -240),
            VelocityY = new FloatRange(-25, 25),
        });

        this.RunRoutineOnSceneObject(CoPaperWaves());
        this.RunRoutineOnSceneObject(CoTumbleweeds());
    }

    Particles AddParticles(Vector3 position, int initialCount, Particles particles)
    {
        new SceneObject("particles", Object) { Position = position }.Add(particles).Play();
        particles.Emit(initialCount);
        return particles;
    }

    IEnumerator<float> CoPaperWaves()
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(paperWaveInterval.GetRandom());
            paper.Rate = wavePaperRate.GetRandom();
            yield return Timing.WaitForSeconds(paperWaveSeconds.GetRandom());
            paper.Rate = calmPaperRate.GetRandom();
        }
    }

    IEnumerator<float> CoTumbleweeds()
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(tumbleweedInterval.GetRandom());
            RollTumbleweed(GameRandom.GetFloat(GameController.RoadMinZ, GameController.RoadMaxZ));
        }
    }

    void RollTumbleweed(float depth)
    {
        const float seconds = 2 * TumbleweedStartX / TumbleweedSpeed;
        var weed = new SceneObject("tumbleweed", Object);
        weed.Add(new SpriteRenderer { Sprite = Assets.GetSprite("weather/tumbleweed") });
        Place(0);

        // the animated value is the time since the start
        Tweener.FromTo(0, seconds, Place, seconds).WithEase(Ease.Linear).LinkedTo(weed).OnComplete(weed.Destroy);

        void Place(float time)
        {
            float hop = HopHeight * MathF.Abs(MathF.Sin(time / HopSeconds * MathF.PI));
            float x = TumbleweedStartX - TumbleweedSpeed * time;
            float y = ApplySpriteOffsetY.Get(depth) + TumbleweedRadius + hop;
            weed.Position = new Vector3(x, y, depth);
            weed.Angle = time / HopSeconds * 360;
        }
    }
}
