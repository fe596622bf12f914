namespace Skelmoor;

/// <summary>Fire and smoke on a car, more of them the less health it has. Who mends it puts them out.</summary>
public sealed class CarDamageEffects : Component
{
    /// <summary>One stage of damage.</summary>
    /// <param name="Border">percent of health below which it shows</param>
    public readonly record struct FireAndSmokeInitInfo(int Border, Vector3 OffsetFire, Vector3 OffsetSmokeFront, Vector3 OffsetSmokeBack);

    /// <summary>One thing that shows below so many percent.</summary>
    /// <param name="DisableOnZeroHP">a wreck burns, but smokes no more</param>
    sealed record Info(Template Template, SceneObject Parent, Vector3 Offset, int MaxHpPercent, bool DisableOnZeroHP)
    {
        public SceneObject? Shown { get; set; }
    }

    public static readonly Template Fire = new("fire", static it =>
    {
        it.Add(new Animator { Figure = Figures.Get("fxIdleFire"), Updating = Updating.FixedStep });
        it.Add<FigureRenderer>();
    });

    readonly List<Info> effectsInfos = [];
    int directionX;

    /// <param name="dirX">where the car looks: 1 or -1</param>
    public void InitFireAndSmoke(ReadOnlySpan<FireAndSmokeInitInfo> stages, SceneObject front, SceneObject back, int dirX)
    {
        if (directionX != 0)
            throw new InvalidOperationException("Can't init car damage effects: already inited");
        if (dirX is not (1 or -1))
            throw new ArgumentOutOfRangeException(nameof(dirX), dirX, "Direction expected as -1 or 1, but: " + dirX);
        directionX = dirX;
        foreach (var stage in stages)
        {
            effectsInfos.Add(new Info(Fire, front, stage.OffsetFire, stage.Border, DisableOnZeroHP: false));
            effectsInfos.Add(new Info(FxBlackSmoke.Template, front, stage.OffsetSmokeFront, stage.Border, DisableOnZeroHP: true));
            effectsInfos.Add(new Info(FxBlackSmoke.Template, back, stage.OffsetSmokeBack, stage.Border, DisableOnZeroHP: true));
        }
    }

    public void UpdateEffects(HealthPoints hp)
    {
        int percent = (int)hp.CurrentInPercent;
        foreach (var it in effectsInfos)
        {
            bool shows = percent < it.MaxHpPercent && (percent > 0 || !it.DisableOnZeroHP);
            if (shows == it.Shown.Exists())
                continue;
            if (shows)
            {
                it.Shown = it.Template.Make(it.Parent, it.Offset);
                it.Shown.Scale = new Vector2(directionX, 1);
                continue;
            }
            if (it.Shown!.Get<FxBlackSmoke>() is { } smoke)
                smoke.Kill();
            else
                it.Shown.Destroy();
            it.Shown = null;
        }
    }
}
