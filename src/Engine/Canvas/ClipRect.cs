namespace Skelmoor.Engine;

/// <summary>What lies below its object shows and can be touched only inside the object's rectangle.</summary>
public sealed class ClipRect : Component
{
    /// <summary>Upright in the world: what is turned gets the room that it needs.</summary>
    internal Area Area => Object.Rect.Area.Through(Object.World);
}
