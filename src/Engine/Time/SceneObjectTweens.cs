namespace Skelmoor.Engine;

/// <summary>
/// Tweens for an object's position, scale and angle, which end with the object. Positions are relative to the parent unless the name says
/// "World".
/// </summary>
public static class SceneObjectTweens
{
    public static Motion TweenPosition(this SceneObject it, Vector3 goal, float seconds) =>
        Motion.To(() => it.Position, value => it.Position = value, goal, seconds).TiedTo(it);

    public static Motion TweenX(this SceneObject it, float goal, float seconds) =>
        Motion.To(() => it.Position.X, value => it.Position = it.Position with { X = value }, goal, seconds).TiedTo(it);

    public static Motion TweenY(this SceneObject it, float goal, float seconds) =>
        Motion.To(() => it.Position.Y, value => it.Position = it.Position with { Y = value }, goal, seconds).TiedTo(it);

    public static Motion TweenZ(this SceneObject it, float goal, float seconds) =>
        Motion.To(() => it.Position.Z, value => it.Position = it.Position with { Z = value }, goal, seconds).TiedTo(it);

    public static Motion TweenWorldPosition(this SceneObject it, Vector3 goal, float seconds) =>
        Motion.To(() => it.WorldPosition, value => it.WorldPosition = value, goal, seconds).TiedTo(it);

    public static Motion TweenWorldX(this SceneObject it, float goal, float seconds) =>
        Motion.To(() => it.WorldPosition.X, value => it.WorldPosition = it.WorldPosition with { X = value }, goal, seconds).TiedTo(it);

    public static Motion TweenScale(this SceneObject it, Vector2 goal, float seconds) =>
        Motion.To(() => it.Scale, value => it.Scale = value, goal, seconds).TiedTo(it);

    public static Motion TweenScale(this SceneObject it, float goal, float seconds) => it.TweenScale(new Vector2(goal), seconds);

    public static Motion TweenAngle(this SceneObject it, float goal, float seconds) =>
        Motion.To(() => it.Angle, value => it.Angle = value, goal, seconds).TiedTo(it);
}
