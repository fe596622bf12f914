namespace Skelmoor;

/// <summary>Slowly turning rays behind an object in the world.</summary>
public sealed class FxRotatingLight : Component
{
    const float TurnSeconds = 12, HideSeconds = 0.3f;

    Tween? hideTween;

    public SpriteRenderer LightRender { get; private set; } = null!;

    protected override void OnCreate()
    {
        LightRender = Object.Add<SpriteRenderer>();
        Object.TweenAngle(-360, TurnSeconds).WithEase(Ease.Linear).WithLoops();
    }

    /// <summary>Fades the light out, but keeps the object.</summary>
    public void Hide()
    {
        hideTween?.Kill();
        hideTween = LightRender.TweenAlpha(0, HideSeconds);
    }
}
