namespace Skelmoor.Engine;

/// <summary>Of all that lies below its object, only what is inside the object's rectangle shows and can be touched.</summary>
public sealed class ClipRect : Component
{
    /// <summary>Upright in the world: what is turned gets the room that it needs.</summary>
    internal Area Area => Object.Rect!.Area.Through(Object.World);
}
