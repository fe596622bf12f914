namespace Skelmoor.Engine;

/// <summary>Tweens of a renderer's colours, which end with its object.</summary>
public static class RendererTweens
{
    public static Motion TweenAlpha(this Renderer it, float goal, float seconds) =>
        Motion.ToAlpha(() => it.Tint, value => it.Tint = value, goal, seconds).TiedTo(it.Object);

    public static Motion TweenMix(this Renderer it, Color goal, float seconds) =>
        Motion.To(() => it.Mix, value => it.Mix = value, goal, seconds).TiedTo(it.Object);
}
