namespace Skelmoor;

/// <summary>Reports drags on the pages of a <see cref="WindowSwitchMenu"/>.</summary>
public interface ISwipeHandler
{
    /// <summary>Raised during a drag with the pointer's position and its movement since the last event.</summary>
    event Action<Vector2, Vector2> OnFlick;

    event Action OnFlickEnded;

    bool IsEnabled { get; set; }
}

/// <summary>Reports drags on anything below its object, in the object's local units.</summary>
public sealed class SwitchMenuScroll : Component, ISwipeHandler, IInitializePotentialDragHandler, IDragHandler, IEndDragHandler
{
    /// <summary>The pointer's position at the last event; null if there is no drag.</summary>
    Vector2? prevPos;
    bool isEnabled;

    public event Action<Vector2, Vector2> OnFlick = delegate { };
    public event Action OnFlickEnded = delegate { };
    public event Action<bool> IsEnabledChanged = delegate { };

    public bool IsEnabled
    {
        get => isEnabled;
        set
        {
            if (isEnabled == value)
                return;

            isEnabled = value;
            IsEnabledChanged(value);
        }
    }

    public void OnInitializePotentialDrag(PointerData pointer) => prevPos = null;

    public void OnDrag(PointerData pointer)
    {
        if (!isEnabled || pointer.ToLocal(Object) is not { } position)
            return;

        // The first event contains the whole movement since the press.
        var previous = prevPos ?? pointer.ToLocal(Object, pointer.PressPosition) ?? position;
        prevPos = position;
        OnFlick(position, position - previous);

        // Has no effect after the first event of a drag.
        FpsManager.Instance.PushHighFps(nameof(SwitchMenuScroll));
    }

    public void OnEndDrag(PointerData pointer)
    {
        if (prevPos == null)
            return;

        prevPos = null;
        OnFlickEnded();
        FpsManager.Instance.PopFps(nameof(SwitchMenuScroll));
    }

    protected override void OnDisable() => FpsManager.Instance.PopFps(nameof(SwitchMenuScroll));
}
