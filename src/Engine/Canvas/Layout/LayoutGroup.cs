namespace Skelmoor.Engine;

/// <summary>Places its object's children, and may resize them. The object's own requested size is what they need.</summary>
public abstract class LayoutGroup : LayoutComponent, ISized
{
    readonly List<Rect> members = [];
    Padding padding;
    TextAnchor childAlignment;
    SizeRequest width;
    SizeRequest height;

    public Padding Padding
    {
        get => padding;
        set => SetProperty(ref padding, value);
    }

    /// <summary>How the children are aligned if there is spare room.</summary>
    public TextAnchor ChildAlignment
    {
        get => childAlignment;
        set => SetProperty(ref childAlignment, value);
    }

    SizeRequest ISized.WidthRequest => width;

    SizeRequest ISized.HeightRequest => height;

    /// <summary>Returns the width or height that all members need together, as last measured.</summary>
    private protected SizeRequest GetTotalRequest(int axis) => axis == 0 ? width : height;

    /// <summary>The active children that take part in the layout, in order.</summary>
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

    /// <summary>Measures how much room the members need. Call it for the width first.</summary>
    /// <param name="axis">0 for the width, 1 for the height</param>
    internal void Measure(int axis)
    {
        if (axis == 0)
            CollectMembers();

        for (int i = 0; i < members.Count; i++)
            members[i].Measure(axis);

        if (axis == 0)
            width = CalculateTotalRequest(axis: 0);
        else
            height = CalculateTotalRequest(axis: 1);
    }

    void CollectMembers()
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

    /// <summary>Returns the size that all members need together, including padding.</summary>
    protected abstract SizeRequest CalculateTotalRequest(int axis);

    /// <summary>Places the members along one axis. All widths are set before the first height.</summary>
    protected internal abstract void Arrange(int axis);

    /// <param name="offset">offset from the left or, for the height, from the top</param>
    protected static void Put(Rect member, int axis, float offset, float size) => member.Put(axis, offset, size);

    /// <summary>Returns where a block of this size starts, measured from the left or top.</summary>
    protected float GetStart(int axis, float size)
    {
        float spare = Rect.Size[axis] - padding.GetTotal(axis) - size;
        return padding.GetLeading(axis) + spare * GetAlignment(axis);
    }

    /// <summary>Returns the share of the spare room to the left of the children or above them.</summary>
    private protected float GetAlignment(int axis)
    {
        var pivot = childAlignment.ToPivot();
        return axis == 0 ? pivot.X : 1 - pivot.Y;
    }
}
