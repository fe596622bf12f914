namespace Skelmoor.Engine;

/// <summary>
/// The state of one pointer, the mouse or a finger, since it went down. The same object is reused for as long as the pointer exists, so
/// copy values that you need later. Positions are in screen pixels.
/// </summary>
public sealed class PointerData(int id) : EventData
{
    /// <summary>The mouse's <see cref="Id"/>.</summary>
    public const int MouseId = -1;

    /// <summary><see cref="MouseId"/>, or the finger's number.</summary>
    public int Id => id;

    public Vector2 Position { get; set; }

    /// <summary>How far the pointer moved since the last frame.</summary>
    public Vector2 Delta { get; set; }
    public Vector2 PressPosition { get; set; }

    /// <summary>What is under the pointer now.</summary>
    public PointerHit Hit { get; set; }

    /// <summary>What was under the pointer when it went down.</summary>
    public PointerHit PressHit { get; set; }

    /// <summary>The camera that the press went through, which maps screen positions to the canvas.</summary>
    public Camera? PressCamera => PressHit.Camera;

    /// <summary>The object that handled the press. It also receives the release, wherever that happens.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The object that receives the drag events if the press becomes a drag.</summary>
    public SceneObject? DragTarget { get; set; }

    /// <summary>The object under the pointer. Its ancestors count as entered, too.</summary>
    public SceneObject? Entered { get; set; }

    /// <summary>The <see cref="Clock.PlayerTime"/> of the last press.</summary>
    public double PressTime { get; set; }

    /// <summary>Whether the player clicked earlier, when the game couldn't react yet.</summary>
    public bool IsDelayed { get; init; }

    /// <summary>Whether the release can still be a click, which a drag rules out.</summary>
    public bool CanClick { get; set; }
    public bool IsDragging { get; set; }

    /// <summary>
    /// Where the pointer had moved too far for a click. In a slow frame, it may be far from there when the drag begins, and the dragged
    /// content mustn't stay behind.
    /// </summary>
    public Vector2 DragStart { get; set; }

    /// <summary>Whether a drag only begins after a few pixels. A handler of "potential drag" may disable that.</summary>
    public bool UsesDragThreshold { get; set; }

    /// <summary>Wheel steps in this frame; up and right are positive.</summary>
    public Vector2 Wheel { get; set; }

    /// <summary>
    /// Returns the pointer's position in an object's local units, seen through the camera of the press. Null if the press hit nothing, or
    /// if the object is scaled to 0, such as a window about to pop up.
    /// </summary>
    public Vector2? ToLocal(SceneObject it) => ToLocal(it, Position);

    /// <summary>Returns a screen position in an object's local units, or null as above.</summary>
    public Vector2? ToLocal(SceneObject it, Vector2 screen)
    {
        if (!PressCamera.Exists() || !Matrix3x2.Invert(it.World, out var inverse))
            return null;

        return Vector2.Transform(PressCamera.ToWorld(screen), inverse);
    }
}
