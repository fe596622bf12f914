namespace Skelmoor.Engine;

/// <summary>A bar whose handle shows the scroll position and changes it. A press beside the handle scrolls by one page.</summary>
public sealed class Scrollbar : Selectable, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler
{
    float value;
    float size = 0.2f;

    /// <summary>Where the drag holds the handle, measured from its start.</summary>
    float dragOffset;

    /// <summary>The draggable part, a child of the bar. The bar sets its anchors.</summary>
    public Rect? Handle { get; set; }

    /// <summary>Whether the bar is vertical, with 0 at the bottom.</summary>
    public bool IsVertical { get; set; }

    public Action<float>? ValueChanged { get; set; }

    /// <summary>The scroll position, from 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            float before = this.value;
            SetValueWithoutNotify(value);
            if (this.value != before && ValueChanged != null)
                Log.SafeInvoke(ValueChanged, this.value);
        }
    }

    /// <summary>The handle's share of the bar's length.</summary>
    public float Size
    {
        get => size;
        set
        {
            size = Math.Clamp(value, 0, 1);
            UpdateHandle();
        }
    }

    public void SetValueWithoutNotify(float value)
    {
        this.value = Math.Clamp(value, 0, 1);
        UpdateHandle();
    }

    int Axis => IsVertical ? 1 : 0;

    float HandleStart => value * (1 - size);

    void UpdateHandle()
    {
        if (!Handle.Exists())
            return;

        var low = Vector2.Zero;
        var high = Vector2.One;
        low[Axis] = HandleStart;
        high[Axis] = HandleStart + size;
        Handle.AnchorMin = low;
        Handle.AnchorMax = high;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        UpdateHandle();
    }

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        if (!IsInteractable || GetPosition(pointer) is not { } position)
            return;

        // The handle's length relative to the distance that it can move.
        float page = size < 1 ? size / (1 - size) : 0;
        if (position < HandleStart)
            Value -= page;
        else if (position > HandleStart + size)
            Value += page;
    }

    public void OnInitializePotentialDrag(PointerData pointer) => pointer.UsesDragThreshold = false;

    public void OnBeginDrag(PointerData pointer)
    {
        float pressPosition = GetPosition(pointer, pointer.PressPosition) ?? 0;
        dragOffset = pressPosition - HandleStart;
    }

    public void OnDrag(PointerData pointer)
    {
        if (IsInteractable && size < 1 && GetPosition(pointer) is { } position)
            Value = (position - dragOffset) / (1 - size);
    }

    float? GetPosition(PointerData pointer) => GetPosition(pointer, pointer.Position);

    /// <summary>Returns the position of a screen point along the bar, from 0 to 1; null if that can't be determined.</summary>
    float? GetPosition(PointerData pointer, Vector2 position)
    {
        var area = Object.Rect.Bounds;
        if (area.Size[Axis] <= 0 || pointer.ToLocal(Object, position) is not { } point)
            return null;

        return (point[Axis] - (IsVertical ? area.Bottom : area.Left)) / area.Size[Axis];
    }
}
