namespace Skelmoor;

/// <summary>Fire and smoke on a car, which increase as it loses health. A repair puts them out.</summary>
public sealed class CarDamageEffects : Component
{
    /// <summary>One stage of damage.</summary>
    /// <param name="Border">percentage of health below which it is shown</param>
    /// <param name="Smokes">false for a stage with too little damage for black smoke</param>
    public readonly record struct FireAndSmokeInitInfo(
        int Border, Template FireTemplate, Vector3 OffsetFire, Vector3 OffsetSmokeFront, Vector3 OffsetSmokeBack, bool Smokes = true);

    /// <summary>One flame or cloud on a damaged car.</summary>
    /// <param name="DisableOnZeroHP">whether it stops when the car is a wreck, which burns but doesn't smoke</param>
    /// <param name="DestroyAction">fades it out; null removes it at once</param>
    public sealed record Info(
        Template Template, SceneObject Parent, Vector3 Offset, int MaxHpPercent,
        bool DisableOnZeroHP, Action<SceneObject>? DestroyAction = null);

    /// <summary>One flame on the road, with its glow.</summary>
    public static readonly Template Fire = new("fire", it =>
    {
        it.Add(new Animator { Figure = Figures.Get("fxIdleFire"), UpdateMode = UpdateMode.FixedStep });
        it.Add<FigureRenderer>();
    });

    IReadOnlyList<Info> effectsInfos = [];

    /// <summary>The visible effects, in the order of <see cref="effectsInfos"/>; null for those that aren't shown.</summary>
    SceneObject?[] objects = [];

    /// <summary>Direction of the car; 0 before <see cref="Init"/>.</summary>
    int directionX;

    /// <summary>Steam from a radiator that boils over.</summary>
    public static readonly Template Steam = new("steam", it => it.Add(new Particles
    {
        Sprite = Assets.GetSprite("stage/puff"),
        Rate = 4,
        Lifetime = new FloatRange(0.7f, 1.1f),
        VelocityX = new FloatRange(-8, 2),
        VelocityY = new FloatRange(16, 26),
        Size = new FloatRange(0.3f, 0.45f),
        SizeOverLifetime = (0.4f, 1.3f),
        FadeStart = 0.2f,
        StartColor = Color.White.WithAlpha(0.6f),
    }).Play());

    /// <summary>A fire of several flames that flicker independently.</summary>
    public static Template Flames(params (float X, float Y, float Size)[] flames) => new("flames", it =>
    {
        foreach (var (x, y, size) in flames)
        {
            var flame = new SceneObject("flame", it) { Position = new Vector3(x, y, -0.01f), Scale = new Vector2(size) };
            flame.Add(new Animator { Figure = Figures.Get("fxCarFire") }).Play(ClipData.HashFx, GameRandom.Shared.NextSingle());
            flame.Add<FigureRenderer>();
        }
    });

    /// <param name="dirX">direction of the car: 1 or -1</param>
    public void InitFireAndSmoke(Template smoke, ReadOnlySpan<FireAndSmokeInitInfo> fires, SceneObject front, SceneObject back, int dirX)
    {
        List<Info> effects = [];
        foreach (var stage in fires)
        {
            effects.Add(new Info(stage.FireTemplate, front, stage.OffsetFire, stage.Border, DisableOnZeroHP: false));
            if (!stage.Smokes)
                continue;

            effects.Add(new Info(smoke, front, stage.OffsetSmokeFront, stage.Border, DisableOnZeroHP: true, SmokeDestroyer));
            effects.Add(new Info(smoke, back, stage.OffsetSmokeBack, stage.Border, DisableOnZeroHP: true, SmokeDestroyer));
        }

        Init(effects, dirX);
    }

    public void Init(IReadOnlyList<Info> effects, int dirX)
    {
        if (directionX != 0)
            throw new InvalidOperationException("Can't init car damage effects: already inited");
        if (dirX is not (1 or -1))
            throw new ArgumentOutOfRangeException(nameof(dirX), dirX, "Direction expected as -1 or 1, but: " + dirX);

        directionX = dirX;
        effectsInfos = effects;
        objects = new SceneObject?[effects.Count];
    }

    public static void SmokeDestroyer(SceneObject smoke) => smoke.Get<FxBlackSmoke>()?.Kill();

    /// <summary>Starts or stops fire and smoke to match this health.</summary>
    public void UpdateEffects(HealthPoints hp)
    {
        int percent = (int)hp.CurrentInPercent;
        for (int i = 0; i < objects.Length; i++)
        {
            var info = effectsInfos[i];
            bool stopsInWreck = percent <= 0 && info.DisableOnZeroHP;
            if (percent < info.MaxHpPercent && !stopsInWreck)
            {
                objects[i] ??= StartEffect(info);
            }
            else if (objects[i] is { } shown)
            {
                StopEffect(info, shown);
                objects[i] = null;
            }
        }
    }

    SceneObject StartEffect(Info info)
    {
        var effect = info.Template.Create(info.Parent, info.Offset);
        effect.Scale = new Vector2(directionX, 1);
        return effect;
    }

    static void StopEffect(Info info, SceneObject shown)
    {
        if (info.DestroyAction is { } fade)
            fade(shown);
        else
            shown.Destroy();
    }
}
