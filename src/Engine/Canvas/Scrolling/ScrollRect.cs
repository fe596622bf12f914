namespace Skelmoor.Engine;

/// <summary>
/// Shows part of a larger content, which can be dragged or scrolled with the wheel, keeps gliding after a fling, and springs back when
/// pulled beyond its edge. The content is a child of the view; a <see cref="ClipRect"/> there hides the rest.
/// </summary>
public partial class ScrollRect : Component,
    IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler, ILateFrameHandler
{
    /// <summary>
    /// What happens at the edges of the content: nothing, a rubber band, a hard stop, or a rubber band that stretches no further than
    /// <see cref="ElasticClampedZoneSize"/>.
    /// </summary>
    public enum MovementType { Unrestricted, Elastic, Clamped, ElasticClamped }

    Rect? viewport;

    /// <summary>Where the drag began, in the viewport's units.</summary>
    Vector2 dragStart;

    bool isDragging;

    /// <summary>Whether the wheel has turned in this frame.</summary>
    bool hasWheelTurned;

    /// <summary>Whether the layout has been updated since the view was enabled.</summary>
    bool isLaidOut;

    /// <summary>The scrolled content. Must be set by the code that creates the view.</summary>
    public Rect Content { get; set; } = null!;

    /// <summary>The visible area; by default the object's own rectangle.</summary>
    public Rect Viewport
    {
        get => viewport ?? Object.Rect;
        set => viewport = value;
    }

    public bool Horizontal { get; set; } = true;
    public bool Vertical { get; set; } = true;
    public MovementType Movement { get; set; } = MovementType.Elastic;
    public Vector2 ElasticClampedZoneSize { get; set; } = new(100);

    /// <summary>Approximate seconds that the content takes to spring back.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether the content keeps gliding after a fling.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>The share of its speed that the gliding content keeps per second.</summary>
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>Units that the content moves per wheel step.</summary>
    public float ScrollSensitivity { get; set; } = 40;

    /// <summary>Whether the content also moves during a pause.</summary>
    public bool UseIndependentUpdate { get; set; } = true;

    /// <summary>Whether drags, the wheel and flings move the content. Setting <see cref="NormalizedPosition"/> always does.</summary>
    public bool IsUpdatingPosition { get; set; } = true;

    /// <summary>Speed of the gliding content, in units per second. Exactly 0 once it stops.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Called with the <see cref="NormalizedPosition"/> whenever the content has moved or a size has changed.</summary>
    public Action<Vector2>? ValueChanged { get; set; }

    /// <summary>The content's position when the drag began. Code that moves the content during a drag must move this, too.</summary>
    protected Vector2 ContentStartPosition { get; set; }

    /// <summary>1 if the content follows the pointer and the wheel, -1 if it moves the opposite way.</summary>
    protected virtual int DragDirection => 1;

    bool CanMove => IsActiveInScene && Content.Exists();

    protected override void OnEnable() => ListenToScrollbars();

    protected override void OnDisable()
    {
        StopListeningToScrollbars();
        isDragging = false;
        hasWheelTurned = false;
        isLaidOut = false;
        Velocity = default;
    }

    public virtual void StopMovement() => Velocity = default;

    public virtual void OnInitializePotentialDrag(PointerData pointer) => StopMovement();

    public virtual void OnBeginDrag(PointerData pointer)
    {
        if (!CanMove)
            return;

        UpdateBounds();
        dragStart = pointer.ToLocal(Viewport.Object, pointer.DragStart) ?? default;
        ContentStartPosition = Content.AnchoredPosition;
        isDragging = true;
    }

    public virtual void OnEndDrag(PointerData pointer)
    {
        // In slow frames, a quick fling begins and ends before its speed was measured.
        if (isDragging && Inertia && Velocity == default && FrameSeconds > 0)
            MeasureSpeed(FrameSeconds);

        isDragging = false;
    }

    public virtual void OnDrag(PointerData pointer)
    {
        if (!isDragging || !CanMove || !IsUpdatingPosition)
            return;
        if (pointer.ToLocal(Viewport.Object) is not { } dragPosition)
            return;

        UpdateBounds();

        var position = ContentStartPosition + (dragPosition - dragStart) * DragDirection;
        // Back to the edge first, and from there as far beyond it as the rubber band stretches.
        var offset = CalculateOffset(position - Content.AnchoredPosition);
        position += offset;
        for (int axis = 0; axis < 2; axis++)
            position[axis] -= GetOvershoot(offset[axis], axis);

        SetContentAnchoredPosition(position);
    }

    /// <summary>Returns how far the content moves beyond its edge when pulled this far.</summary>
    float GetOvershoot(float pull, int axis)
    {
        if (pull == 0)
            return 0;
        if (Movement == MovementType.Elastic)
            return RubberDelta(pull, view[axis].Size);

        float maxPull = 2 * ElasticClampedZoneSize[axis];
        if (Movement != MovementType.ElasticClamped || maxPull <= 0)
            return 0;

        return ClampedRubberOffset(Math.Clamp(pull, -maxPull, maxPull), maxPull);
    }

    public virtual void OnScroll(PointerData pointer)
    {
        hasWheelTurned = pointer.Wheel != default;
        ScrollBy(GetSteps(pointer.Wheel) * DragDirection * ScrollSensitivity);
    }

    /// <summary>Moves the content this far. A clamped view stops at its edge.</summary>
    public void ScrollBy(Vector2 distance)
    {
        if (!CanMove)
            return;

        EnsureLayoutHasRebuilt();
        UpdateBounds();

        if (Movement == MovementType.Clamped)
            distance += CalculateOffset(distance);

        SetContentAnchoredPosition(Content.AnchoredPosition + distance);
        UpdateBounds();
    }

    Vector2 GetSteps(Vector2 wheel)
    {
        // Scrolling down reveals content further down, or further right in a horizontal view.
        var steps = wheel * new Vector2(1, -1);
        float horizontalSteps = MathF.Abs(steps.X);
        float verticalSteps = MathF.Abs(steps.Y);

        // If only one axis is free, the wheel always moves that one.
        if (Vertical && !Horizontal)
            return new Vector2(0, horizontalSteps > verticalSteps ? steps.X : steps.Y);
        if (Horizontal && !Vertical)
            return new Vector2(verticalSteps > horizontalSteps ? -steps.Y : steps.X, 0);

        return steps;
    }

    /// <summary>Moves the content along the free axes, unless the view is locked.</summary>
    protected virtual void SetContentAnchoredPosition(Vector2 position)
    {
        if (!IsUpdatingPosition)
            return;

        var current = Content.AnchoredPosition;
        if (!Horizontal)
            position.X = current.X;
        if (!Vertical)
            position.Y = current.Y;

        if (position == current)
            return;

        Content.AnchoredPosition = position;
        UpdateBounds();
    }
}
