namespace Skelmoor.Engine;

/// <summary>
/// What one pointer, the mouse or a finger, does and has done since it went down. It is the same object for as long as the pointer lives,
/// so copy what you want to remember. Places are pixels of the picture.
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

    /// <summary>The object that took the press. It gets the release, wherever that happens.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The object that the press touched, perhaps a child of <see cref="Pressed"/>.</summary>
    public SceneObject? RawPressed { get; set; }

    /// <summary>The object that took the last press, also after its release.</summary>
    public SceneObject? LastPressed { get; set; }

    /// <summary>The object that gets the drag, if the press becomes one.</summary>
    public SceneObject? DragTarget { get; set; }

    /// <summary>The object that the pointer is over, and with it over all its ancestors.</summary>
    public SceneObject? Entered { get; set; }

    /// <summary>How many times the object was pressed in quick succession: 2 is a double click.</summary>
    public int ClickCount { get; set; }

    /// <summary>Unscaled time of the last press.</summary>
    public double ClickTime { get; set; }

    /// <summary>Whether the release can still be a click. Not once the press became a drag, even of the object that took it.</summary>
    public bool MayClick { get; set; }
    public bool IsDragging { get; set; }

    /// <summary>Whether a drag begins only after a few pixels. A handler of "potential drag" may switch that off.</summary>
    public bool UsesDragThreshold { get; set; }

    /// <summary>How far the wheel was turned in this frame; up is positive.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>
    /// Returns where the pointer is in an object's own units, through the camera of the press. Null if the press hit nothing, or if the
    /// object has no size, as a window about to pop up.
    /// </summary>
    public Vector2? PlaceIn(SceneObject it) => PlaceIn(it, Position);

    /// <summary>Returns where a place of the screen is in an object's own units, or null as above.</summary>
    public Vector2? PlaceIn(SceneObject it, Vector2 screen)
    {
        if (!PressCamera.Exists() || !Matrix3x2.Invert(it.World, out var inverse))
            return null;
        return Vector2.Transform(PressCamera.ToWorld(screen), inverse);
    }
}
