namespace Skelmoor;

/// <summary>One of the small fires of a <see cref="FireZoneEffect"/>, with its smoke.</summary>
public sealed class FxIdleFire : Component
{
    const float GrowSeconds = 0.25f, HideSeconds = 0.2f;
    const float MinSize = 0.4f, SizeSpread = 0.35f;

    static readonly Vector3 smokeOffset = new(0, 14, 0.01f);

    FigureRenderer sprite = null!;
    FxBlackSmoke smokeInstance = null!;
    bool hideCalled, hideComplete;

    /// <summary>Seconds from the start of the zone until it goes out.</summary>
    public required float LifeTime { get; init; }

    /// <summary>Whether the flame is out, and the last smoke has drifted away.</summary>
    public bool IsHided => hideComplete && !smokeInstance.Exists();

    protected override void OnCreate()
    {
        var container = new SceneObject("sprites", Object);
        container.Add<ApplySpriteOffsetY>();

        var flame = new SceneObject("flame", container) { Scale = new Vector2(0.1f) };
        var animator = flame.Add(new Animator { Figure = Figures.Get("fxIdleFire") });
        animator.Play(ClipData.HashIdle, normalizedTime: GameRandom.Shared.NextSingle());
        flame.TweenScale(MinSize + SizeSpread * GameRandom.Shared.NextSingle(), GrowSeconds).WithEase(Ease.OutBack);
        sprite = flame.Add<FigureRenderer>();
        smokeInstance = FxBlackSmoke.Template.Create(container, smokeOffset).Require<FxBlackSmoke>();
    }

    public void Hide()
    {
        if (hideCalled)
            return;

        hideCalled = true;
        smokeInstance.Kill();
        sprite.TweenAlpha(0, HideSeconds).OnComplete(() => hideComplete = true);
    }
}
