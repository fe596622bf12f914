namespace Skelmoor.Engine;

/// <summary>The bounds of view and content, and which part of the content is visible.</summary>
public partial class ScrollRect
{
    // Horizontal first, then vertical, in the view's local units.
    readonly Span[] view = new Span[2];
    readonly Span[] content = new Span[2];

    /// <summary>Measures view and content. If the movement is clamped, first moves the content back so that it fills the view.</summary>
    void UpdateBounds()
    {
        Measure();
        if (Movement != MovementType.Clamped || !Content.Exists())
            return;

        var correction = new Vector2(view[0].GetGap(content[0]), view[1].GetGap(content[1]));
        if (correction == default)
            return;

        Content.AnchoredPosition += correction;
        Measure();
    }

    void Measure()
    {
        var visible = Viewport.Bounds;
        view[0] = new Span(visible.Left, visible.Right);
        view[1] = new Span(visible.Bottom, visible.Top);
        Array.Clear(content);

        // There is no inverse while a window that is about to pop up is scaled to 0.
        if (Content.Exists() && Matrix3x2.Invert(Viewport.Object.World, out var inverse))
        {
            var area = Content.Bounds.Transform(Content.Object.World * inverse);
            content[0] = new Span(area.Left, area.Right);
            content[1] = new Span(area.Bottom, area.Top);
        }

        for (int axis = 0; axis < 2; axis++)
            content[axis] = content[axis].WithMinSize(view[axis].Size, Content.Pivot[axis]);
    }

    /// <summary>Whether the middle of an object in the content is visible.</summary>
    public bool IsInView(Rect target) => Viewport.Contains(target.GetWorldCenter());

    /// <summary>Scrolls until an object in the content is fully visible, with a margin around it.</summary>
    public void ScrollTo(Rect target, float margin = 0)
    {
        if (!CanMove || !Matrix3x2.Invert(Viewport.Object.World, out var inverse))
            return;

        EnsureLayoutHasRebuilt();
        UpdateBounds();

        var visible = Viewport.Bounds;
        var area = target.Bounds.Expand(margin).Transform(target.Object.World * inverse);
        // Along each axis, the content moves by what is hidden at the low end or, if nothing is, at the high end.
        var hiddenAtLowEnd = new Vector2(visible.Left - area.Left, visible.Bottom - area.Bottom);
        var offset = Vector2.Max(hiddenAtLowEnd, Vector2.Zero);
        if (offset.X == 0)
            offset.X = Math.Min(0, visible.Right - area.Right);
        if (offset.Y == 0)
            offset.Y = Math.Min(0, visible.Top - area.Top);

        StopMovement();
        SetContentAnchoredPosition(Content.AnchoredPosition + offset + CalculateOffset(offset));
    }

    /// <summary>
    /// Returns how far the content, once moved by delta, must move back to fill the view; 0 along an axis that is filled or fixed, and in
    /// an unrestricted view.
    /// </summary>
    public Vector2 CalculateOffset(Vector2 delta)
    {
        if (Movement == MovementType.Unrestricted)
            return default;

        return new Vector2(
            Horizontal ? view[0].GetGap(content[0].Moved(delta.X)) : 0,
            Vertical ? view[1].GetGap(content[1].Moved(delta.Y)) : 0);
    }

    /// <summary>
    /// Returns how far a rubber band stretches when pulled this far: less and less, and never more than the view's size.
    /// </summary>
    public static float RubberDelta(float overStretching, float viewSize)
    {
        // At first, the band follows the pointer at 0.55 of its speed.
        float share = 1 - 1 / (MathF.Abs(overStretching) * 0.55f / viewSize + 1);
        return share * viewSize * MathF.Sign(overStretching);
    }

    /// <summary>Returns how far a rubber band of limited length stretches when pulled this far.</summary>
    /// <param name="maxOffset">the longest pull that counts; the band stretches by half of it</param>
    public static float ClampedRubberOffset(float curOffset, float maxOffset)
    {
        // A parabola: the band follows the pointer fully at first, and not at all at the longest pull.
        float share = curOffset / maxOffset;
        return maxOffset * share * (1 - 0.5f * MathF.Abs(share));
    }

    /// <summary>The scroll position, from 0, 0 (the content's lower left corner) to 1, 1 (its upper right one).</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            UpdateBounds();
            return new Vector2(view[0].GetPosition(content[0]), view[1].GetPosition(content[1]));
        }
        set
        {
            SetNormalizedPosition(value.X, axis: 0);
            SetNormalizedPosition(value.Y, axis: 1);
        }
    }

    public float HorizontalNormalizedPosition
    {
        get => NormalizedPosition.X;
        set => SetNormalizedPosition(value, axis: 0);
    }

    public float VerticalNormalizedPosition
    {
        get => NormalizedPosition.Y;
        set => SetNormalizedPosition(value, axis: 1);
    }

    /// <summary>Scrolls to this position immediately, even while the view is locked.</summary>
    /// <param name="axis">0 is horizontal, 1 vertical</param>
    protected void SetNormalizedPosition(float value, int axis)
    {
        if (!Content.Exists())
            return;

        EnsureLayoutHasRebuilt();
        UpdateBounds();

        float hiddenLength = content[axis].Size - view[axis].Size;
        float offset = view[axis].Low - value * hiddenLength - content[axis].Low;
        if (MathF.Abs(offset) <= 0.0001f)
            return;

        var position = Content.AnchoredPosition;
        position[axis] += offset;
        Content.AnchoredPosition = position;

        var velocity = Velocity;
        velocity[axis] = 0;
        Velocity = velocity;
        UpdateBounds();
    }
}
