namespace Skelmoor;

/// <summary>
/// A scroll view whose content stands for a camera: it goes against the finger, so that the world goes with it. The wheel and scrollbars
/// work as usual.
/// </summary>
public class InverseScrollRect : ScrollRect
{
    public InverseScrollRect() => ScrollSensitivity = 1;

    protected override int DragDirection => -1;
}
