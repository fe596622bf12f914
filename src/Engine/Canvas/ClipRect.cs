namespace Skelmoor.Engine;

/// <summary>Clips an object's descendants to its rectangle, both when drawing and for pointers.</summary>
public sealed class ClipRect : Component
{
    /// <summary>The rectangle in the world, or its bounding box if it is rotated.</summary>
    internal Bounds Bounds => Object.Rect.Bounds.Transform(Object.World);
}
