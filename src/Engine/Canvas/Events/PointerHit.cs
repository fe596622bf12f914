namespace Skelmoor.Engine;

/// <summary>The topmost object under a pointer, and the camera that shows it.</summary>
public readonly record struct PointerHit(SceneObject? Object, Camera? Camera)
{
    public static PointerHit At(Vector2 screen) =>
        CanvasWalk.Raycast(screen) is { } graphic ? new PointerHit(graphic.Object, graphic.Object.Canvas?.Camera) : default;
}
