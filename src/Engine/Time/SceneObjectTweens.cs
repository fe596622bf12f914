/*
 * Builds tweens that read and write one property of a scene object through Tweener.To. The start
 * value is read when the tween begins, not when the method is called, so a delayed tween sets off
 * from wherever the object is by then. Because of LinkedTo, a running tween is killed at its next
 * step after the object is destroyed, before the setter is used again.
 */
namespace Skelmoor.Engine;

/// <summary>
/// Tweens for an object's position, scale and angle, which end with the object. Positions are relative to the parent unless the name says
/// "World".
/// </summary>
public static class SceneObjectTweens
{
    public static Tweener TweenPosition(this SceneObject it, Vector3 target, float seconds) =>
        Tweener.To(() => it.Position, value => it.Position = value, target, seconds).LinkedTo(it);

    /// <summary>
    /// Takes Y and Z from the current position at each write, so that tweens of different axes can
    /// run on one object together.
    /// </summary>
    public static Tweener TweenX(this SceneObject it, float target, float seconds) =>
        Tweener.To(() => it.Position.X, value => it.Position = it.Position with { X = value }, target, seconds).LinkedTo(it);

    public static Tweener TweenY(this SceneObject it, float target, float seconds) =>
        Tweener.To(() => it.Position.Y, value => it.Position = it.Position with { Y = value }, target, seconds).LinkedTo(it);

    public static Tweener TweenZ(this SceneObject it, float target, float seconds) =>
        Tweener.To(() => it.Position.Z, value => it.Position = it.Position with { Z = value }, target, seconds).LinkedTo(it);

    public static Tweener TweenWorldPosition(this SceneObject it, Vector3 target, float seconds) =>
        Tweener.To(() => it.WorldPosition, value => it.WorldPosition = value, target, seconds).LinkedTo(it);

    public static Tweener TweenWorldX(this SceneObject it, float target, float seconds) =>
        Tweener.To(() => it.WorldPosition.X, value => it.WorldPosition = it.WorldPosition with { X = value }, target, seconds).LinkedTo(it);

    public static Tweener TweenScale(this SceneObject it, Vector2 target, float seconds) =>
        Tweener.To(() => it.Scale, value => it.Scale = value, target, seconds).LinkedTo(it);

    public static Tweener TweenScale(this SceneObject it, float target, float seconds) => it.TweenScale(new Vector2(target), seconds);

    /// <summary>
    /// Interpolates the plain number and doesn't look for the shorter way round: from 350 to 10 it
    /// passes 180.
    /// </summary>
    public static Tweener TweenAngle(this SceneObject it, float target, float seconds) =>
        Tweener.To(() => it.Angle, value => it.Angle = value, target, seconds).LinkedTo(it);
}
