namespace Skelmoor.Engine;

public enum SelectableState { Normal, Highlighted, Pressed, Selected, Disabled }

/// <summary>Pictures for a control's states. The normal state and missing pictures use the image's own.</summary>
public readonly record struct StateSprites(Sprite? Highlighted, Sprite? Pressed, Sprite? Selected, Sprite? Disabled)
{
    public Sprite? GetSprite(SelectableState state) => state switch
    {
        SelectableState.Highlighted => Highlighted,
        SelectableState.Pressed => Pressed,
        SelectableState.Selected => Selected,
        SelectableState.Disabled => Disabled,
        _ => null,
    };
}

/// <summary>Base class of buttons, toggles and scrollbars: controls that can be disabled and that show their state.</summary>
public abstract class Selectable : Component,
    IPointerDownHandler, IPointerUpHandler, IPointerEnterHandler, IPointerExitHandler, ISelectHandler, IDeselectHandler
{
    Image? image;
    bool interactable = true;
    bool isPressed;
    bool isHovered;
    StateSprites sprites;

    /// <summary>The image that shows the state; by default the one on the same object.</summary>
    public Image? Image
    {
        get => image ??= Object.Get<Image>();
        set => image = value;
    }

    public StateSprites Sprites
    {
        get => sprites;
        set
        {
            sprites = value;
            ShowState();
        }
    }

    /// <summary>The control's own setting. <see cref="IsInteractable"/> also checks the groups above.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            ShowState();
        }
    }

    public bool IsInteractable => interactable && CanvasGroup.IsInteractable(Object);

    /// <summary>Whether the arrow keys skip the control, because it only closes tips, as a click anywhere does.</summary>
    public bool IsSkippedByKeys { get; init; }

    /// <summary>The camera that shows the control; null if the control is disabled or isn't on a canvas.</summary>
    Camera? CameraIfUsable
    {
        get
        {
            bool isUsable = IsActiveInScene && IsInteractable && Object.RectOrNull != null;
            return isUsable ? Object.Canvas?.Camera : null;
        }
    }

    /// <summary>Whether a click at the control's middle would press it now.</summary>
    public bool IsClickable
    {
        get
        {
            if (CameraIfUsable is not { } camera)
                return false;

            var topmost = FindTopmostAtMiddle(Object.Rect, camera);
            return topmost.FindHandler<IPointerClickHandler>() == Object;
        }
    }

    /// <summary>Whether the control could be pressed once scrolled into view.</summary>
    public bool IsScrolledAway
    {
        get
        {
            if (CameraIfUsable is not { } camera)
                return false;

            var scroll = Object.GetInParents<ScrollRect>();
            if (scroll is not { IsActiveInScene: true } || scroll.IsInView(Object.Rect))
                return false;

            // Another screen may cover the view.
            return scroll.Object.Contains(FindTopmostAtMiddle(scroll.Viewport, camera));
        }
    }

    static SceneObject? FindTopmostAtMiddle(Rect rect, Camera camera)
    {
        var middle = rect.GetWorldCenter();
        return PointerHit.At(camera.ToScreen(middle)).Object;
    }

    public SelectableState State
    {
        get
        {
            if (!IsInteractable)
                return SelectableState.Disabled;

            // A release outside the button isn't a click, so don't show it as pressed there.
            if (isPressed && isHovered)
                return SelectableState.Pressed;
            if (isHovered)
                return SelectableState.Highlighted;

            return EventSystem.Selected == Object ? SelectableState.Selected : SelectableState.Normal;
        }
    }

    /// <summary>Shows the control in this state, by changing the image's picture. Overrides can add other effects.</summary>
    protected virtual void Show(SelectableState state)
    {
        if (Image != null)
            Image.StateSprite = sprites.GetSprite(state);
    }

    protected void ShowState()
    {
        // Properties may be set before the component is added to an object.
        if (Object != null)
            Show(State);
    }

    protected override void OnEnable() => ShowState();

    protected override void OnDisable()
    {
        isPressed = false;
        isHovered = false;
        Show(SelectableState.Normal);
    }

    public virtual void OnPointerDown(PointerData pointer)
    {
        isPressed = true;
        ShowState();
    }

    public virtual void OnPointerUp(PointerData pointer)
    {
        isPressed = false;
        ShowState();
    }

    public virtual void OnPointerEnter(PointerData pointer)
    {
        isHovered = true;
        ShowState();
    }

    public virtual void OnPointerExit(PointerData pointer)
    {
        isHovered = false;
        ShowState();
    }

    public virtual void OnSelect(EventData data) => ShowState();

    public virtual void OnDeselect(EventData data) => ShowState();
}
