namespace Skelmoor;

/// <summary>Moves a button's content down while the button is held.</summary>
public class MovableButton : Component, IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler
{
    const float PressOffsetY = -8;

    /// <summary>The content's position at rest; null until the first press.</summary>
    Vector3? origPosition;

    public required SceneObject Content { get; init; }

    /// <summary>Whether the button is held, even if the pointer has left it.</summary>
    public bool IsPressed { get; private set; }

    bool CanPress => Object.Get<Button>() is { IsActiveInScene: true, IsInteractable: true };

    void IPointerDownHandler.OnPointerDown(PointerData pointer)
    {
        if (CanPress)
            OnPointerDown();
    }

    void IPointerUpHandler.OnPointerUp(PointerData pointer)
    {
        if (IsPressed)
            OnPointerUp();
    }

    void IPointerEnterHandler.OnPointerEnter(PointerData pointer)
    {
        if (CanPress && IsPressed)
            OnPointerEnter();
    }

    void IPointerExitHandler.OnPointerExit(PointerData pointer)
    {
        if (CanPress && IsPressed)
            OnPointerExit();
    }

    protected virtual void OnPointerDown()
    {
        SetOffset(PressOffsetY);
        IsPressed = true;
    }

    protected virtual void OnPointerUp()
    {
        SetOffset(0);
        IsPressed = false;
    }

    protected virtual void OnPointerEnter() => SetOffset(PressOffsetY);

    protected virtual void OnPointerExit() => SetOffset(0);

    void SetOffset(float offset)
    {
        origPosition ??= Content.Position;
        Content.Position = origPosition.Value + new Vector3(0, offset, 0);
    }
}
