namespace Skelmoor.Engine;

/// <summary>Gives the children of its object their places, and perhaps sizes, and wants as much room as they need.</summary>
public abstract class LayoutGroup : LayoutComponent, ISized
{
    readonly List<Rect> members = [];
    Padding padding;
    TextAnchor childAlignment;
    SizeWish width;
    SizeWish height;

    public Padding Padding
    {
        get => padding;
        set => Change(ref padding, value);
    }

    /// <summary>Where the children stand if they leave room.</summary>
    public TextAnchor ChildAlignment
    {
        get => childAlignment;
        set => Change(ref childAlignment, value);
    }

    SizeWish ISized.WishedWidth => width;

    SizeWish ISized.WishedHeight => height;

    private protected SizeWish Total(int axis) => axis == 0 ? width : height;

    /// <summary>The active children that take part, in their order.</summary>
    protected internal IReadOnlyList<Rect> Members => members;

    protected override void OnEnable()
    {
        Rect.Group = this;
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        Rect.Group = null;
        base.OnDisable();
    }

    /// <param name="axis">0 for the width, 1 for the height</param>
    internal void Measure(int axis)
    {
        if (axis == 0)
            Gather();
        for (int i = 0; i < members.Count; i++)
            members[i].Measure(axis);
        if (axis == 0)
            width = Sum(0);
        else
            height = Sum(1);
    }

    void Gather()
    {
        members.Clear();
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
        {
            var child = children[i];
            if (child.ActiveInTree && child.RectOrNull is { IgnoresLayout: false } rect)
                members.Add(rect);
        }
    }

    /// <summary>What all members together want, the padding included.</summary>
    protected abstract SizeWish Sum(int axis);

    /// <summary>Lays out the members along one axis. The width is settled everywhere before the first height.</summary>
    protected internal abstract void Arrange(int axis);

    /// <param name="at">distance from the left or, for the height, from the top</param>
    protected static void Put(Rect member, int axis, float at, float size) => member.Put(axis, at, size);

    /// <summary>Where a block of this size begins, counted from the left or from the top.</summary>
    protected float StartOf(int axis, float size)
    {
        var share = childAlignment.Share();
        float left = Rect.Size[axis] - padding.Both(axis) - size;
        return padding.First(axis) + left * AlongLayout(axis, share);
    }

    /// <summary>Layout runs down, the canvas counts up.</summary>
    private protected static float AlongLayout(int axis, Vector2 share) => axis == 0 ? share.X : 1 - share.Y;
}
