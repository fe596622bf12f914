namespace Skelmoor.Engine;

/// <summary>
/// The rectangle's layout: its requested size, and the group or fitter that controls it. Axis 0 is the width, 1 the height.
/// </summary>
public sealed partial class Rect
{
    SizeRequest widthRequest;
    SizeRequest heightRequest;

    internal LayoutGroup? Group { get; set; }
    internal SizeFitter? Fitter { get; set; }
    internal bool HasLayout => Group != null || Fitter != null;

    internal bool IgnoresLayout => Object.Get<LayoutElement>() is { IsActiveInScene: true, IgnoresLayout: true };

    /// <summary>Whether the rectangle is queued for the next layout pass.</summary>
    internal bool IsLayoutDirty { get; set; }

    /// <summary>Whether layout passes check the rectangle for size changes.</summary>
    internal bool IsWatched { get; set; }

    /// <summary>The size for which the children were last placed.</summary>
    internal Vector2 LastLayoutSize { get; set; }

    /// <summary>The width that the object's picture, text, group or <see cref="LayoutElement"/> requests, measured now.</summary>
    public float PreferredWidth => MeasureNow(axis: 0).Preferred;

    /// <summary>The height that the object requests, which may depend on its current width.</summary>
    public float PreferredHeight => MeasureNow(axis: 1).Preferred;

    /// <summary>Queues the rectangle for the next layout pass.</summary>
    public void InvalidateLayout()
    {
        if (HasLayout && !IsWatched)
        {
            IsWatched = true;
            LayoutPass.Watch(this);
        }

        if (IsLayoutDirty)
            return;

        IsLayoutDirty = true;
        LayoutPass.Enqueue(this);
    }

    /// <summary>Lays out this rectangle and everything below it now, for code that needs positions in the same frame.</summary>
    public void UpdateLayout() => LayoutPass.UpdateLayout(this);

    SizeRequest MeasureNow(int axis)
    {
        // Measuring the width also collects a group's members.
        Measure(axis: 0);
        if (axis == 1)
            Measure(axis: 1);

        return GetRequest(axis);
    }

    internal SizeRequest GetRequest(int axis) => axis == 0 ? widthRequest : heightRequest;

    /// <summary>Measures the width or height that the object requests, for <see cref="GetRequest"/>.</summary>
    internal void Measure(int axis)
    {
        Group?.Measure(axis);

        var min = new StrongestRequest();
        var preferred = new StrongestRequest();
        var flexible = new StrongestRequest();
        var components = Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not ISized sized || !components[i].IsActiveInScene)
                continue;

            var request = axis == 0 ? sized.WidthRequest : sized.HeightRequest;
            int priority = sized.RequestPriority;
            min.Add(request.Min, priority);
            preferred.Add(request.Preferred, priority);
            flexible.Add(request.Flexible, priority);
        }

        var result = new SizeRequest(min.Value, Math.Max(min.Value, preferred.Value), flexible.Value);
        if (axis == 0)
            widthRequest = result;
        else
            heightRequest = result;
    }

    /// <summary>Keeps the value with the highest priority, and the largest among equals; 0 if none was added.</summary>
    struct StrongestRequest
    {
        int highestPriority;
        bool hasValue;

        public float Value { get; private set; }

        public void Add(float value, int priority)
        {
            bool isRequested = value >= 0;
            bool isOutranked = hasValue && priority < highestPriority;
            if (!isRequested || isOutranked)
                return;

            bool hasSamePriority = hasValue && priority == highestPriority;
            Value = hasSamePriority ? Math.Max(Value, value) : value;
            hasValue = true;
            highestPriority = priority;
        }
    }

    /// <summary>Returns the object's width or height, or the one that its own fitter is about to set.</summary>
    internal float GetSize(int axis) => Fitter?.GetSize(axis) ?? Size[axis];

    /// <summary>Positions the rectangle in a group.</summary>
    /// <param name="offset">offset from the parent's left edge or, for the height, from its top</param>
    /// <param name="size">in the parent's units</param>
    /// <param name="scale">the object's own scale</param>
    internal void Put(int axis, float offset, float size, float scale = 1)
    {
        // The anchors are 0 on the left, and 1 at the top.
        float anchor = axis;
        float position = axis == 0 ? offset + size * pivot.X : -offset - size * (1 - pivot.Y);
        float ownSize = scale == 0 ? 0 : size / scale;
        bool isAnchored = anchorMin[axis] == anchor && anchorMax[axis] == anchor;
        if (isAnchored && sizeDelta[axis] == ownSize && anchoredPosition[axis] == position)
            return;

        anchorMin[axis] = anchor;
        anchorMax[axis] = anchor;
        sizeDelta[axis] = ownSize;
        anchoredPosition[axis] = position;
        Object.InvalidateWorld();
    }

    internal void SetSize(int axis, float size)
    {
        float delta = size - (anchorMax[axis] - anchorMin[axis]) * ParentBounds.Size[axis];
        if (sizeDelta[axis] == delta)
            return;

        sizeDelta[axis] = delta;
        Object.InvalidateWorld();
    }
}
