namespace Skelmoor.Engine;

/// <summary>
/// A bar whose handle tells which part of something shows, and moves it. A press beside the handle goes on by one page.
/// </summary>
public sealed class Scrollbar : Selectable, IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler
{
    float value;
    float size = 0.2f;

    /// <summary>Where on the handle a drag holds it, counted from its start.</summary>
    float grip;

    /// <summary>The part that moves. It lies in the bar's own rectangle, and the bar sets its anchors.</summary>
    public Rect? Handle { get; set; }

    /// <summary>Whether the bar runs from bottom to top, and not from left to right.</summary>
    public bool IsVertical { get; set; }

    public Action<float>? ValueChanged { get; set; }

    /// <summary>How far the view is scrolled, from 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            float before = this.value;
            SetValueWithoutNotify(value);
            if (this.value != before && ValueChanged != null)
                Log.Guard(ValueChanged, this.value);
        }
    }

    /// <summary>The handle's share of the bar.</summary>
    public float Size
    {
        get => size;
        set
        {
            size = Math.Clamp(value, 0, 1);
            PlaceHandle();
        }
    }

    public void SetValueWithoutNotify(float value)
    {
        this.value = Math.Clamp(value, 0, 1);
        PlaceHandle();
    }

    int Axis => IsVertical ? 1 : 0;

    float HandleStart => value * (1 - size);

    void PlaceHandle()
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
        PlaceHandle();
    }

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        if (!IsInteractable || ShareOf(pointer) is not { } share)
            return;
        // The handle's length, measured by the way that it can go.
        float page = size < 1 ? size / (1 - size) : 0;
        if (share < HandleStart)
            Value -= page;
        else if (share > HandleStart + size)
            Value += page;
    }

    public void OnInitializePotentialDrag(PointerData pointer) => pointer.UsesDragThreshold = false;

    public void OnBeginDrag(PointerData pointer) => grip = (ShareOf(pointer, pointer.PressPosition) ?? 0) - HandleStart;

    public void OnDrag(PointerData pointer)
    {
        if (IsInteractable && size < 1 && ShareOf(pointer) is { } share)
            Value = (share - grip) / (1 - size);
    }

    float? ShareOf(PointerData pointer) => ShareOf(pointer, pointer.Position);

    /// <summary>Returns where along the bar a place of the screen lies, from 0 to 1; null if that can't be told.</summary>
    float? ShareOf(PointerData pointer, Vector2 place)
    {
        var area = Object.Rect.Area;
        if (area.Size[Axis] <= 0 || pointer.PlaceIn(Object, place) is not { } point)
            return null;
        return (point[Axis] - (IsVertical ? area.Bottom : area.Left)) / area.Size[Axis];
    }
}
