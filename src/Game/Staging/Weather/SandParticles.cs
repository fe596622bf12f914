using Skelmoor.Skedra;

namespace Skelmoor;

/// <summary>The particles of a sandstorm: sand, clouds of dust, waves of paper scraps, and occasional tumbleweeds.</summary>
sealed class SandParticles : Component
{
    const float TumbleweedStartX = 520, TumbleweedSpeed = 170, TumbleweedRadius = 11;
    const float HopSeconds = 0.7f, HopHeight = 16;

    static readonly Vector2 sky = new(1500, 400);
    static readonly Spread paperOff = new(0, 3), paperOn = new(5, 10);
    static readonly Spread betweenPaperWaves = new(8, 15), paperWaveSeconds = new(1, 2), betweenTumbleweeds = new(10, 20);

    Particles paper = null!;

    public required Color Dust { get; init; }

    protected override void OnCreate()
    {
        Blow(new Vector3(150, 150, 400), prefill: 8, new Particles
        {
            Sprite = Assets.GetSprite("weather/dust-cloud"),
            Order = SandEffect.BackgroundSortOrder,
            StartColor = Color.Lerp(Dust, Color.White, 0.3f).WithAlpha(0.5f),
            Shape = sky with { Y = 200 },
            Rate = 2.5f,
            Life = new Spread(3, 5),
            Size = new Spread(2, 4),
            SizeOverLife = (0, 1.6f),
            VelocityX = new Spread(-170, -90),
            FadesFrom = 0.3f,
        });
        Blow(new Vector3(150, 110, WeatherManager.ForegroundDepth), prefill: 80, new Particles
        {
            Sprite = Assets.GetSprite("weather/sand"),
            Shape = sky,
            Rate = 300,
            Life = new Spread(0.5f, 0.9f),
            Size = new Spread(0.5f, 1.3f),
            VelocityX = new Spread(-620, -380),
            VelocityY = new Spread(-40, 10),
            FadesFrom = 0.5f,
        });
        paper = Blow(new Vector3(TumbleweedStartX, 110, WeatherManager.ForegroundDepth), prefill: 0, new Particles
        {
            Sprite = Assets.GetSprite("weather/paper"),
            Shape = new Vector2(0, 240),
            Rate = paperOff.Any(),
            Life = 5,
            Size = new Spread(0.6f, 1),
            VelocityX = new Spread(-380, -240),
            VelocityY = new Spread(-25, 25),
        });
        this.RunRoutineOnSceneObject(CoWavesOfPaper());
        this.RunRoutineOnSceneObject(CoTumbleweeds());
    }

    Particles Blow(Vector3 at, int prefill, Particles particles)
    {
        new SceneObject("particles", Object) { Position = at }.Add(particles).Play();
        particles.Emit(prefill);
        return particles;
    }

    IEnumerator<float> CoWavesOfPaper()
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(betweenPaperWaves.Any());
            paper.Rate = paperOn.Any();
            yield return Timing.WaitForSeconds(paperWaveSeconds.Any());
            paper.Rate = paperOff.Any();
        }
    }

    IEnumerator<float> CoTumbleweeds()
    {
        while (true)
        {
            yield return Timing.WaitForSeconds(betweenTumbleweeds.Any());
            Roll(new Spread(GameController.RoadMinZ, GameController.RoadMaxZ).Any());
        }
    }

    void Roll(float depth)
    {
        const float seconds = 2 * TumbleweedStartX / TumbleweedSpeed;
        var weed = new SceneObject("tumbleweed", Object);
        weed.Add(new SpriteRenderer { Sprite = Assets.GetSprite("weather/tumbleweed") });
        Place(0);
        Motion.To(() => 0, Place, seconds, seconds).Eased(Ease.Linear).TiedTo(weed).OnComplete(weed.Destroy);

        void Place(float time)
        {
            float hop = HopHeight * MathF.Abs(MathF.Sin(time / HopSeconds * MathF.PI));
            weed.Position =
                new Vector3(TumbleweedStartX - TumbleweedSpeed * time, ApplySpriteOffsetY.Get(depth) + TumbleweedRadius + hop, depth);
            weed.Angle = time / HopSeconds * 360;
        }
    }
}
