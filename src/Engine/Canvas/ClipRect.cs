namespace Skelmoor.Engine;

/// <summary>Hides all parts of an object's descendants that lie outside its rectangle. Pointers don't reach them either.</summary>
public sealed class ClipRect : Component
{
    /// <summary>The rectangle in the world. If it is turned, the upright box around it.</summary>
    internal Area Area => Object.Rect.Area.Through(Object.World);
}
