namespace Skelmoor.Engine;

/// <summary>Of all that lies below its object, only what is inside the object's rectangle shows and can be touched.</summary>
public sealed class ClipRect : Component
{
    /// <summary>Upright in the world: what is turned gets the room that it needs.</summary>
    internal Area Area
    {
        get
        {
            var area = Object.Rect!.Area;
            var place = Object.World;
            var a = Vector2.Transform(new Vector2(area.Left, area.Bottom), place);
            var b = Vector2.Transform(new Vector2(area.Left, area.Top), place);
            var c = Vector2.Transform(new Vector2(area.Right, area.Bottom), place);
            var d = Vector2.Transform(new Vector2(area.Right, area.Top), place);
            var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
            var high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
            return new Area(low.X, low.Y, high.X, high.Y);
        }
    }
}
