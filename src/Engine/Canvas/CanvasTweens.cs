namespace Skelmoor.Engine;

/// <summary>Tweens for components of a canvas, which end with the object.</summary>
public static class CanvasTweens
{
    public static Tweener TweenAnchored(this Rect it, Vector2 goal, float seconds) =>
        Tweener.To(() => it.AnchoredPosition, value => it.AnchoredPosition = value, goal, seconds).LinkedTo(it.Object);

    public static Tweener TweenAnchoredY(this Rect it, float goal, float seconds) =>
        Tweener.To(() => it.AnchoredPosition.Y, value => it.AnchoredPosition = it.AnchoredPosition with { Y = value }, goal, seconds)
            .LinkedTo(it.Object);

    public static Tweener TweenAnchoredX(this Rect it, float goal, float seconds) =>
        Tweener.To(() => it.AnchoredPosition.X, value => it.AnchoredPosition = it.AnchoredPosition with { X = value }, goal, seconds)
            .LinkedTo(it.Object);

    public static Tweener TweenOpacity(this CanvasGroup it, float goal, float seconds) =>
        Tweener.To(() => it.Opacity, value => it.Opacity = value, goal, seconds).LinkedTo(it.Object);

    public static Tweener TweenAlpha(this Graphic it, float goal, float seconds) =>
        Tweener.ToAlpha(() => it.Color, value => it.Color = value, goal, seconds).LinkedTo(it.Object);
}
