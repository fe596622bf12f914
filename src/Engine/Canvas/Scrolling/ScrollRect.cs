namespace Skelmoor.Engine;

/// <summary>
/// Shows a part of a larger content, which follows drags and the wheel, glides on after a fling, and springs back where it was
/// pulled beyond its edge. The content is a child of the view; a <see cref="ClipRect"/> there hides what lies outside.
/// </summary>
public partial class ScrollRect : Component,
    IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler, ILate
{
    /// <summary>
    /// What happens at the edges of the content: nothing, a rubber band, a wall, or a rubber band that gives by
    /// <see cref="ElasticClampedZoneSize"/> and no further.
    /// </summary>
    public enum MovementType { Unrestricted, Elastic, Clamped, ElasticClamped }

    Rect? viewport;
    Vector2 dragStart;
    bool isDragging;
    bool isTurning;
    bool isLaidOut;

    /// <summary>What moves. The code that makes the view sets it at once.</summary>
    public Rect Content { get; set; } = null!;

    /// <summary>The window through which the content is seen: the object's own rectangle unless another is given.</summary>
    public Rect Viewport
    {
        get => viewport ?? Object.Rect;
        set => viewport = value;
    }

    public bool Horizontal { get; set; } = true;
    public bool Vertical { get; set; } = true;
    public MovementType Movement { get; set; } = MovementType.Elastic;
    public Vector2 ElasticClampedZoneSize { get; set; } = new(100);

    /// <summary>About how many seconds the way back to the edge takes.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether the content glides on after a fling.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>The share of its speed that the content keeps in a second.</summary>
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>How many units a step of the wheel moves the content.</summary>
    public float ScrollSensitivity { get; set; } = 40;

    /// <summary>Whether the content moves in a pause, too.</summary>
    public bool UseIndependentUpdate { get; set; } = true;

    /// <summary>Whether drags, the wheel and flings move the content. Setting <see cref="NormalizedPosition"/> always does.</summary>
    public bool IsUpdatingPosition { get; set; } = true;

    /// <summary>How fast the content moves by itself, in units a second. Exactly 0 once it rests.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>Called with the <see cref="NormalizedPosition"/> whenever the content moved or a size changed.</summary>
    public Action<Vector2>? ValueChanged { get; set; }

    /// <summary>Where the content stood when the drag began. Code that moves the content during a drag moves this too.</summary>
    protected Vector2 ContentStartPosition { get; set; }

    /// <summary>1 if the content follows the pointer, -1 if it goes the other way.</summary>
    protected virtual int DragDirection => 1;

    bool CanMove => Running && Content.Exists();

    protected override void OnEnable() => ListenToScrollbars();

    protected override void OnDisable()
    {
        StopListeningToScrollbars();
        isDragging = false;
        isTurning = false;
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
        dragStart = pointer.PlaceIn(Viewport.Object) ?? default;
        ContentStartPosition = Content.AnchoredPosition;
        isDragging = true;
    }

    public virtual void OnEndDrag(PointerData pointer) => isDragging = false;

    public virtual void OnDrag(PointerData pointer)
    {
        if (!isDragging || !CanMove || !IsUpdatingPosition || pointer.PlaceIn(Viewport.Object) is not { } place)
            return;
        UpdateBounds();
        var position = ContentStartPosition + (place - dragStart) * DragDirection;
        var offset = CalculateOffset(position - Content.AnchoredPosition);
        position += offset;
        for (int axis = 0; axis < 2; axis++)
            position[axis] -= Overshoot(offset[axis], axis);
        SetContentAnchoredPosition(position);
    }

    /// <summary>Returns how far the content goes beyond its edge when the pointer has gone this far.</summary>
    float Overshoot(float pulled, int axis)
    {
        if (pulled == 0)
            return 0;
        if (Movement == MovementType.Elastic)
            return RubberDelta(pulled, view[axis].Size);
        float most = 2 * ElasticClampedZoneSize[axis];
        if (Movement != MovementType.ElasticClamped || most <= 0)
            return 0;
        return ClampedRubberOffset(Math.Clamp(pulled, -most, most), most);
    }

    public virtual void OnScroll(PointerData pointer)
    {
        if (!CanMove)
            return;
        EnsureLayout();
        UpdateBounds();
        isTurning = pointer.Wheel != default;
        var position = Content.AnchoredPosition + StepsOf(pointer.Wheel) * ScrollSensitivity;
        if (Movement == MovementType.Clamped)
            position += CalculateOffset(position - Content.AnchoredPosition);
        SetContentAnchoredPosition(position);
        UpdateBounds();
    }

    Vector2 StepsOf(Vector2 wheel)
    {
        // Turning the wheel towards oneself shows what lies further down, or in a row further right.
        var steps = wheel * new Vector2(1, -1);
        // Where only one axis is free, the wheel moves that one, however it is turned.
        if (Vertical && !Horizontal)
            return new Vector2(0, MathF.Abs(steps.X) > MathF.Abs(steps.Y) ? steps.X : steps.Y);
        if (Horizontal && !Vertical)
            return new Vector2(MathF.Abs(steps.Y) > MathF.Abs(steps.X) ? -steps.Y : steps.X, 0);
        return steps;
    }

    /// <summary>Moves the content, unless the view is locked, along the axes that are free.</summary>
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
