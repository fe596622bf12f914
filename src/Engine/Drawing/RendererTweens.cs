namespace Skelmoor.Engine;

/// <summary>Tweens of a renderer's colours, which end with its object.</summary>
public static class RendererTweens
{
    public static Tweener TweenAlpha(this Renderer it, float target, float seconds) =>
        Tweener.ToAlpha(() => it.Tint, value => it.Tint = value, target, seconds).LinkedTo(it.Object);

    public static Tweener TweenMix(this Renderer it, Color target, float seconds) =>
        Tweener.To(() => it.Mix, value => it.Mix = value, target, seconds).LinkedTo(it.Object);
}
