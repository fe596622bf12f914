namespace Skelmoor.Engine;

/// <summary>Tweens for components of a canvas, which end with the object.</summary>
public static class CanvasTweens
{
    public static Tweener TweenAnchoredPosition(this Rect it, Vector2 target, float seconds) =>
        Tweener.To(() => it.AnchoredPosition, value => it.AnchoredPosition = value, target, seconds).LinkedTo(it.Object);

    public static Tweener TweenAnchoredY(this Rect it, float target, float seconds) =>
        Tweener.To(() => it.AnchoredPosition.Y, value => it.AnchoredPosition = it.AnchoredPosition with { Y = value }, target, seconds)
            .LinkedTo(it.Object);

    public static Tweener TweenAnchoredX(this Rect it, float target, float seconds) =>
        Tweener.To(() => it.AnchoredPosition.X, value => it.AnchoredPosition = it.AnchoredPosition with { X = value }, target, seconds)
            .LinkedTo(it.Object);

    public static Tweener TweenOpacity(this CanvasGroup it, float target, float seconds) =>
        Tweener.To(() => it.Opacity, value => it.Opacity = value, target, seconds).LinkedTo(it.Object);

    public static Tweener TweenAlpha(this Graphic it, float target, float seconds) =>
        Tweener.ToAlpha(() => it.Color, value => it.Color = value, target, seconds).LinkedTo(it.Object);
}
