namespace Skelmoor.Engine;

/// <summary>Hides what lies below its object in the tree, and keeps pointers from it, outside the object's rectangle.</summary>
public sealed class ClipRect : Component
{
    /// <summary>The rectangle in the world. It is always upright: a turned one counts with all the room that it needs.</summary>
    internal Area Area => Object.Rect.Area.Through(Object.World);
}
