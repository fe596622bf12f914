namespace Skelmoor.Engine;

/// <summary>
/// What one pointer, the mouse or a finger, does and has done since it went down. It is the same object for as long as the
/// pointer lives, so code that wants to remember something copies it. Places are pixels of the picture.
/// </summary>
public sealed class PointerData(int id) : EventData
{
    public const int Mouse = -1;

    /// <summary><see cref="Mouse"/>, or the number of the finger.</summary>
    public int Id => id;

    public Vector2 Position { get; set; }

    /// <summary>How far the pointer moved since the last frame.</summary>
    public Vector2 Delta { get; set; }
    public Vector2 PressPosition { get; set; }

    /// <summary>What lies under the pointer now.</summary>
    public PointerHit Hit { get; set; }

    /// <summary>What lay under it when it went down.</summary>
    public PointerHit PressHit { get; set; }

    /// <summary>The camera through which the press was seen: with it, places become points of the canvas.</summary>
    public Camera? PressCamera => PressHit.Camera;

    /// <summary>Took the press, and gets the release wherever that happens.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>What was touched by the press, a child of <see cref="Pressed"/> perhaps.</summary>
    public SceneObject? RawPressed { get; set; }
    public SceneObject? LastPressed { get; set; }

    /// <summary>Gets the drag, if there will be one.</summary>
    public SceneObject? DragTarget { get; set; }

    /// <summary>The pointer is over this object, and so over its ancestors.</summary>
    public SceneObject? Entered { get; set; }

    public int ClickCount { get; set; }

    /// <summary>Unscaled time of the last press.</summary>
    public double ClickTime { get; set; }

    /// <summary>False once the press became a drag, even of the object that took it.</summary>
    public bool MayClick { get; set; }
    public bool IsDragging { get; set; }

    /// <summary>Drags begin only after a few pixels. A handler that follows at once switches this off in "potential drag".</summary>
    public bool UsesDragThreshold { get; set; }

    /// <summary>Turn of the wheel in this frame; up is positive.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>
    /// Where the pointer is in an object's own units, through the camera of the press. None if nothing was hit then, or the object
    /// has no size, as a window about to pop up.
    /// </summary>
    public Vector2? PlaceIn(SceneObject it) => PlaceIn(it, Position);

    /// <summary>The same for another place on the screen.</summary>
    public Vector2? PlaceIn(SceneObject it, Vector2 screen)
    {
        if (!PressCamera.Exists() || !Matrix3x2.Invert(it.World, out var inverse))
            return null;
        return Vector2.Transform(PressCamera.ToWorld(screen), inverse);
    }
}
