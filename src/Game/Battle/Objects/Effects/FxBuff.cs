namespace Skelmoor;

/// <summary>A coloured ring with rising light, around a unit that is strengthened by a buff or rage.</summary>
public sealed class FxBuff : Component
{
    const float FadeInTime = 0.1f, LifeTime = 1, GlowFadeOutTime = 1, GradientFadeOutTime = 0.6f;
    const float MaxGradientAlpha = 0.39f;

    public BuffManager.Type Type { get; private set; } = BuffManager.Type.None;

    /// <param name="autoDestroy">whether it only flashes; if not, it stays until its owner removes it</param>
    /// <param name="fadeGlow">brightness of the ring</param>
    public void Init(BuffManager.Type type, bool autoDestroy, float fadeGlow)
    {
        Type = type;

        var color = Colors.BuffColors[type];
        var glow = AddLight("stage/buff-ring", 0.02f, Color.Lerp(color, Color.White, 0.25f));
        var gradient = AddLight("stage/buff-column", -0.02f, color);
        var sequence = new Sequence()
            .Insert(0, glow.TweenAlpha(fadeGlow, FadeInTime))
            .Insert(0, gradient.TweenAlpha(MaxGradientAlpha, FadeInTime))
            .LinkedTo(Object);

        if (!autoDestroy)
            return;

        sequence
            .Insert(FadeInTime + LifeTime, glow.TweenAlpha(0, GlowFadeOutTime))
            .Insert(FadeInTime + LifeTime, gradient.TweenAlpha(0, GradientFadeOutTime))
            .OnComplete(Object.Destroy);
    }

    SpriteRenderer AddLight(string sprite, float z, Color color) => new SceneObject(sprite, Object) { Position = new Vector3(0, 0, z) }
        .Add(new SpriteRenderer { Sprite = Assets.GetSprite(sprite), Tint = color.WithAlpha(0), IsAdditive = true });
}
