namespace Skelmoor;

/// <summary>A button that also raises events for its press and release, even while not interactable.</summary>
public class PressableButton : Button
{
    public delegate void OnPressAction();

    public delegate void OnReleaseAction();

    public delegate void OnPointerExitAction();

    public delegate void OnPointerEnterAction();

    public event OnPressAction Pressed = delegate { };
    public event OnReleaseAction Released = delegate { };
    public event OnPointerExitAction PointerExited = delegate { };
    public event OnPointerEnterAction PointerEntered = delegate { };

    /// <summary>Shows the button as pressed until its state changes.</summary>
    public void SetPressed() => Show(SelectableState.Pressed);

    public void SetReleased() => Show(SelectableState.Normal);

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        Pressed();
    }

    public override void OnPointerUp(PointerData pointer)
    {
        base.OnPointerUp(pointer);
        Released();
    }

    public override void OnPointerEnter(PointerData pointer)
    {
        base.OnPointerEnter(pointer);
        PointerEntered();
    }

    public override void OnPointerExit(PointerData pointer)
    {
        base.OnPointerExit(pointer);
        PointerExited();
    }
}
