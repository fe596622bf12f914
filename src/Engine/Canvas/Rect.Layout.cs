namespace Skelmoor.Engine;

/// <summary>A rectangle's part in the layout: what its object wants, and the group or fitter that acts on it.</summary>
public sealed partial class Rect
{
    SizeWish wishedWidth;
    SizeWish wishedHeight;

    internal LayoutGroup? Group { get; set; }
    internal SizeFitter? Fitter { get; set; }
    internal bool HasLayout => Group != null || Fitter != null;

    internal bool IgnoresLayout => Object.Get<LayoutElement>() is { Running: true, IgnoresLayout: true };

    /// <summary>Waits for the next pass.</summary>
    internal bool IsMarked { get; set; }

    internal bool IsWatched { get; set; }

    /// <summary>The size for which the children were placed.</summary>
    internal Vector2 LaidOutSize { get; set; }

    /// <summary>What the object wants by its picture, text, group or <see cref="LayoutElement"/>, measured now.</summary>
    public float PreferredWidth => MeasureNow(0).Preferred;

    /// <summary>The same for the height, which may hang on the present width.</summary>
    public float PreferredHeight => MeasureNow(1).Preferred;

    /// <summary>Has the layout done again before the next picture.</summary>
    public void MarkLayout()
    {
        if (HasLayout && !IsWatched)
        {
            IsWatched = true;
            LayoutPass.Watch(this);
        }
        if (IsMarked)
            return;
        IsMarked = true;
        LayoutPass.Mark(this);
    }

    /// <summary>Lays out this rectangle and all below it now, for code that reads places in the same frame.</summary>
    public void LayOutNow() => LayoutPass.LayOut(this);

    SizeWish MeasureNow(int axis)
    {
        // A group knows its members from the width on.
        Measure(0);
        if (axis == 1)
            Measure(1);
        return Wish(axis);
    }

    internal SizeWish Wish(int axis) => axis == 0 ? wishedWidth : wishedHeight;

    internal void Measure(int axis)
    {
        Group?.Measure(axis);
        var (min, preferred, flexible) = (new Opinion(), new Opinion(), new Opinion());
        var components = Object.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is not ISized sized || !components[i].Running)
                continue;
            var wish = axis == 0 ? sized.WishedWidth : sized.WishedHeight;
            int priority = sized.WishPriority;
            min.Hear(wish.Min, priority);
            preferred.Hear(wish.Preferred, priority);
            flexible.Hear(wish.Flexible, priority);
        }
        var result = new SizeWish(min.Value, Math.Max(min.Value, preferred.Value), flexible.Value);
        if (axis == 0)
            wishedWidth = result;
        else
            wishedHeight = result;
    }

    /// <summary>The most important opinion, and the largest of equals; 0 if there is none.</summary>
    struct Opinion
    {
        int priority;
        bool isHeard;

        public float Value { get; private set; }

        public void Hear(float value, int from)
        {
            if (value < 0 || isHeard && from < priority)
                return;
            Value = isHeard && from == priority ? Math.Max(Value, value) : value;
            (isHeard, priority) = (true, from);
        }
    }

    /// <summary>The size that the object has, or is about to get from its own fitter.</summary>
    internal float OwnSize(int axis) => Fitter?.SizeFor(axis) ?? Size[axis];

    /// <summary>Gives the rectangle its place in a group.</summary>
    /// <param name="at">distance from the parent's left edge or, for the height, from its top</param>
    /// <param name="size">in the parent's units</param>
    /// <param name="scale">how much larger the object is drawn than it is</param>
    internal void Put(int axis, float at, float size, float scale = 1)
    {
        float corner = axis;
        float place = axis == 0 ? at + size * pivot.X : -at - size * (1 - pivot.Y);
        float own = scale == 0 ? 0 : size / scale;
        if (anchorMin[axis] == corner && anchorMax[axis] == corner && sizeDelta[axis] == own && anchoredPosition[axis] == place)
            return;
        anchorMin[axis] = anchorMax[axis] = corner;
        sizeDelta[axis] = own;
        anchoredPosition[axis] = place;
        Object.MarkMoved();
    }

    internal void SetSize(int axis, float size)
    {
        float delta = size - (anchorMax[axis] - anchorMin[axis]) * ParentArea.Size[axis];
        if (sizeDelta[axis] == delta)
            return;
        sizeDelta[axis] = delta;
        Object.MarkMoved();
    }
}
