namespace Skelmoor;

/// <summary>
/// A scroll view whose content represents a camera: it moves against the finger and the wheel, so that the world follows them. Scrollbars
/// work as usual.
/// </summary>
public class InverseScrollRect : ScrollRect
{
    public InverseScrollRect() => ScrollSensitivity = 1;

    protected override int DragDirection => -1;
}
