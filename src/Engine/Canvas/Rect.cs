namespace Skelmoor.Engine;

/// <summary>
/// Gives an interface object a size and anchors it to its parent's rectangle. Anchors are positions in the parent, from 0 (left, bottom)
/// to 1 (right, top), and the edges follow them. The rectangle determines the object's position.
/// </summary>
public sealed partial class Rect : Component
{
    static readonly Vector2 middle = new(0.5f);

    Vector2 anchorMin = middle;
    Vector2 anchorMax = middle;
    Vector2 pivot = middle;
    Vector2 anchoredPosition;
    Vector2 sizeDelta = new(100);

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Set(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Set(ref anchorMax, value);
    }

    /// <summary>
    /// The point of the rectangle, from 0 to 1, that is at the object's position and stays fixed when it rotates or scales.
    /// </summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Set(ref pivot, value);
    }

    /// <summary>Position of the pivot relative to the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            if (anchoredPosition == value)
                return;

            anchoredPosition = value;
            Object.InvalidateWorld();
        }
    }

    /// <summary>How much larger the rectangle is than the distance between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Set(ref sizeDelta, value);
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;

        field = value;
        Object.InvalidateWorld();
        InvalidateLayout();
    }

    protected override void OnEnable() => InvalidateLayout();

    /// <summary>Offset of the lower left corner from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>Offset of the upper right corner from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    void SetOffsets(Vector2 low, Vector2 high)
    {
        SizeDelta = high - low;
        AnchoredPosition = low + sizeDelta * pivot;
    }

    public Vector2 Size
    {
        // With equal anchors, the parent's size doesn't matter and needn't be calculated.
        get => anchorMin == anchorMax ? sizeDelta : (anchorMax - anchorMin) * ParentBounds.Size + sizeDelta;
        set => SizeDelta = value - (anchorMax - anchorMin) * ParentBounds.Size;
    }

    /// <summary>The rectangle in the object's local units, with the pivot at 0, 0.</summary>
    public Bounds Bounds
    {
        get
        {
            var size = Size;
            var low = -pivot * size;
            return new Bounds(low.X, low.Y, low.X + size.X, low.Y + size.Y);
        }
    }

    /// <summary>The parent's rectangle, or an empty one at the parent's position if it has none.</summary>
    Bounds ParentBounds => Object.ParentOrNull?.RectOrNull?.Bounds ?? default;

    /// <summary>The point between the anchors that <see cref="AnchoredPosition"/> is relative to, in the parent's units.</summary>
    Vector2 Anchor
    {
        get
        {
            var parent = ParentBounds;
            return new Vector2(parent.Left, parent.Bottom) + Vector2.Lerp(anchorMin, anchorMax, pivot) * parent.Size;
        }
    }

    /// <summary>The object's position in its parent.</summary>
    internal Vector2 LocalPosition
    {
        get => Anchor + anchoredPosition;
        set => AnchoredPosition = value - Anchor;
    }

    /// <summary>Converts a point of the rectangle to the world; 0, 0 is the lower left corner and 1, 1 the upper right one.</summary>
    public Vector2 ToWorld(Vector2 normalizedPoint)
    {
        var area = Bounds;
        return Vector2.Transform(new Vector2(area.Left, area.Bottom) + normalizedPoint * area.Size, Object.World);
    }

    public Vector2 GetWorldCenter() => ToWorld(new Vector2(0.5f));

    /// <summary>Whether a point of the world is in the rectangle, which may be rotated.</summary>
    public bool Contains(Vector2 world) =>
        Matrix3x2.Invert(Object.World, out var inverse) && Bounds.Contains(Vector2.Transform(world, inverse));
}
