namespace Skelmoor;

/// <summary>An invisible touch area.</summary>
public sealed class RaycastableGraphic : Graphic
{
    /// <summary>Whether the area exists to block presses on what is below it.</summary>
    public bool IsLock { get; init; }

    protected override void Draw(SpriteBatch batch) { }

    /// <summary>Makes an object on the road touchable: the area receives the events and passes them up to the object.</summary>
    /// <param name="area">in the object's local units</param>
    public static RaycastableGraphic AddTouchArea(SceneObject target, Bounds area, Camera camera)
    {
        var areaObject = new SceneObject("touch area", target);
        areaObject.Add(new Canvas { IsWorldSpace = true, Camera = camera });

        var rect = areaObject.Rect;
        rect.SizeDelta = area.Size;
        rect.AnchoredPosition = area.Center;
        return areaObject.Add<RaycastableGraphic>();
    }
}
