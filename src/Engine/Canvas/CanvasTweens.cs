namespace Skelmoor.Engine;

/// <summary>Tweens for components of a canvas, which end with the object.</summary>
public static class CanvasTweens
{
    public static Motion TweenAnchored(this Rect it, Vector2 goal, float seconds) =>
        Motion.To(() => it.AnchoredPosition, value => it.AnchoredPosition = value, goal, seconds).TiedTo(it.Object);

    public static Motion TweenAnchoredY(this Rect it, float goal, float seconds) =>
        Motion.To(() => it.AnchoredPosition.Y, value => it.AnchoredPosition = it.AnchoredPosition with { Y = value }, goal, seconds)
            .TiedTo(it.Object);

    public static Motion TweenAnchoredX(this Rect it, float goal, float seconds) =>
        Motion.To(() => it.AnchoredPosition.X, value => it.AnchoredPosition = it.AnchoredPosition with { X = value }, goal, seconds)
            .TiedTo(it.Object);

    public static Motion TweenOpacity(this CanvasGroup it, float goal, float seconds) =>
        Motion.To(() => it.Opacity, value => it.Opacity = value, goal, seconds).TiedTo(it.Object);

    public static Motion TweenAlpha(this Graphic it, float goal, float seconds) =>
        Motion.ToAlpha(() => it.Color, value => it.Color = value, goal, seconds).TiedTo(it.Object);
}
