namespace Skelmoor;

/// <summary>A place to touch that shows nothing.</summary>
public sealed class RaycastableGraphic : Graphic
{
    /// <summary>Whether the place is there to keep presses from what lies under it.</summary>
    public bool IsLock { get; init; }

    protected override void Draw(SpriteBatch batch) { }

    /// <summary>Makes a thing on the road touchable: events reach the area, and the thing above it.</summary>
    /// <param name="area">in the thing's own units</param>
    public static RaycastableGraphic Over(SceneObject thing, Area area, Camera camera)
    {
        var place = new SceneObject("touch area", thing);
        place.Add(new Canvas { IsInWorld = true, Camera = camera });
        var rect = place.Rect;
        rect.SizeDelta = area.Size;
        rect.AnchoredPosition = area.Middle;
        return place.Add<RaycastableGraphic>();
    }
}
