using System.Diagnostics.CodeAnalysis;

namespace Skelmoor.Engine;

/// <summary>The scrollbars beside the view.</summary>
public partial class ScrollRect
{
    /// <summary>
    /// Whether a scrollbar is always visible, or only if the content doesn't fit. While it is hidden, the view may expand into its space,
    /// which requires view and scrollbar to be children of the scroll view's object.
    /// </summary>
    public enum ScrollbarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport }

    Scrollbar? horizontalScrollbar;
    Scrollbar? verticalScrollbar;

    public Scrollbar? HorizontalScrollbar
    {
        get => horizontalScrollbar;
        set
        {
            StopListeningToScrollbars();
            horizontalScrollbar = value;
            ListenToScrollbars();
        }
    }

    public Scrollbar? VerticalScrollbar
    {
        get => verticalScrollbar;
        set
        {
            StopListeningToScrollbars();
            verticalScrollbar = value;
            ListenToScrollbars();
        }
    }

    public ScrollbarVisibility HorizontalScrollbarVisibility { get; set; }
    public ScrollbarVisibility VerticalScrollbarVisibility { get; set; }

    /// <summary>Space between a scrollbar and a view that expands while the scrollbar is hidden. Other views keep their size.</summary>
    public float HorizontalScrollbarSpacing { get; set; }
    public float VerticalScrollbarSpacing { get; set; }

    public void SetHorizontalNormalizedPosition(float value) => SetNormalizedPosition(value, axis: 0);

    public void SetVerticalNormalizedPosition(float value) => SetNormalizedPosition(value, axis: 1);

    void ListenToScrollbars()
    {
        if (!IsActiveInScene)
            return;

        if (horizontalScrollbar != null)
            horizontalScrollbar.ValueChanged += SetHorizontalNormalizedPosition;
        if (verticalScrollbar != null)
            verticalScrollbar.ValueChanged += SetVerticalNormalizedPosition;
    }

    void StopListeningToScrollbars()
    {
        if (horizontalScrollbar != null)
            horizontalScrollbar.ValueChanged -= SetHorizontalNormalizedPosition;
        if (verticalScrollbar != null)
            verticalScrollbar.ValueChanged -= SetVerticalNormalizedPosition;
    }

    /// <param name="offset">how far the content is pulled beyond its edge, which shrinks the handles</param>
    void UpdateScrollbars(Vector2 offset)
    {
        Update(horizontalScrollbar, axis: 0);
        Update(verticalScrollbar, axis: 1);

        void Update(Scrollbar? bar, int axis)
        {
            if (!bar.Exists())
                return;

            float length = content[axis].Size;
            float visibleLength = view[axis].Size - MathF.Abs(offset[axis]);
            bar.Size = length > 0 ? visibleLength / length : 1;
            bar.SetValueWithoutNotify(view[axis].GetPosition(content[axis]));
        }
    }

    void ArrangeScrollbars()
    {
        if (horizontalScrollbar == null && verticalScrollbar == null)
            return;

        float spaceBelow =
            ShowOrHide(horizontalScrollbar, axis: 0, Horizontal, HorizontalScrollbarVisibility, HorizontalScrollbarSpacing);
        float spaceBeside =
            ShowOrHide(verticalScrollbar, axis: 1, Vertical, VerticalScrollbarVisibility, VerticalScrollbarSpacing);

        if (ExpandsViewport(horizontalScrollbar, HorizontalScrollbarVisibility))
        {
            Viewport.OffsetMin = new Vector2(Viewport.OffsetMin.X, spaceBelow);
            var bar = horizontalScrollbar.Object.Rect;
            bar.OffsetMax = new Vector2(-spaceBeside, bar.OffsetMax.Y);
        }

        if (ExpandsViewport(verticalScrollbar, VerticalScrollbarVisibility))
        {
            Viewport.OffsetMax = new Vector2(-spaceBeside, Viewport.OffsetMax.Y);
            var bar = verticalScrollbar.Object.Rect;
            bar.OffsetMin = new Vector2(bar.OffsetMin.X, spaceBelow);
        }
    }

    /// <param name="isFree">whether the content can move along this axis</param>
    /// <returns>the space that the scrollbar takes from the view</returns>
    float ShowOrHide(Scrollbar? bar, int axis, bool isFree, ScrollbarVisibility visibility, float spacing)
    {
        if (!bar.Exists())
            return 0;

        const float rounding = 0.01f;
        bool isNeeded = content[axis].Size > view[axis].Size + rounding;
        bar.Object.Active = isFree && (isNeeded || visibility == ScrollbarVisibility.Permanent);

        if (!bar.Object.Active || !ExpandsViewport(bar, visibility))
            return 0;

        float thickness = bar.Object.Rect.Size[1 - axis];
        return thickness + spacing;
    }

    /// <summary>Whether the view expands into the scrollbar's space while the bar is hidden.</summary>
    bool ExpandsViewport([NotNullWhen(true)] Scrollbar? bar, ScrollbarVisibility visibility)
    {
        if (visibility != ScrollbarVisibility.AutoHideAndExpandViewport || !bar.Exists())
            return false;

        return bar.Object.Parent == Object && Viewport.Object.ParentOrNull == Object;
    }
}
