namespace Skelmoor.Engine;

/// <summary>Places its members side by side.</summary>
public sealed class HorizontalLayout : LineLayout
{
    private protected override int Along => 0;
}

/// <summary>Places its members one below the other.</summary>
public sealed class VerticalLayout : LineLayout
{
    private protected override int Along => 1;
}

/// <summary>
/// Places its members in a line. They keep their own sizes unless the group controls them; then each gets its preferred size, less if
/// there is too little room, and more if it is flexible or the group expands.
/// </summary>
public abstract class LineLayout : LayoutGroup
{
    float spacing;
    bool controlWidth;
    bool controlHeight;
    bool expandWidth;
    bool expandHeight;
    bool useChildScale;

    public float Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>Whether the group sets the members' width.</summary>
    public bool ControlWidth
    {
        get => controlWidth;
        set => Change(ref controlWidth, value);
    }

    public bool ControlHeight
    {
        get => controlHeight;
        set => Change(ref controlHeight, value);
    }

    /// <summary>Whether members share all the room, as if each were flexible.</summary>
    public bool ExpandWidth
    {
        get => expandWidth;
        set => Change(ref expandWidth, value);
    }

    public bool ExpandHeight
    {
        get => expandHeight;
        set => Change(ref expandHeight, value);
    }

    /// <summary>
    /// Whether a member's scale counts towards its size, as texts of odd sizes need. Not for members whose scale is animated.
    /// </summary>
    public bool UseChildScale
    {
        get => useChildScale;
        set => Change(ref useChildScale, value);
    }

    /// <summary>The axis along which members are placed.</summary>
    private protected abstract int Along { get; }

    bool Controls(int axis) => axis == 0 ? controlWidth : controlHeight;

    SizeWish WishOf(Rect member, int axis)
    {
        var wish = member.Wish(axis);
        if (!Controls(axis))
        {
            float size = member.OwnSize(axis);
            wish = new SizeWish(size, size, 0);
        }
        float scale = ScaleOf(member, axis);
        wish = wish with { Min = wish.Min * scale, Preferred = wish.Preferred * scale };
        bool expands = axis == 0 ? expandWidth : expandHeight;
        return expands ? wish with { Flexible = Math.Max(wish.Flexible, 1) } : wish;
    }

    float ScaleOf(Rect member, int axis) => useChildScale ? MathF.Abs(member.Object.Scale[axis]) : 1;

    protected override SizeWish Sum(int axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        for (int i = 0; i < Members.Count; i++)
        {
            var wish = WishOf(Members[i], axis);
            if (axis == Along)
            {
                float gap = i == 0 ? 0 : spacing;
                min += wish.Min + gap;
                preferred += wish.Preferred + gap;
                flexible += wish.Flexible;
            }
            else
            {
                min = Math.Max(min, wish.Min);
                preferred = Math.Max(preferred, wish.Preferred);
                flexible = Math.Max(flexible, wish.Flexible);
            }
        }
        float around = Padding.Both(axis);
        return new SizeWish(min + around, Math.Max(min, preferred) + around, flexible);
    }

    protected internal override void Arrange(int axis)
    {
        if (axis == Along)
            ArrangeAlong(axis);
        else
            ArrangeAcross(axis);
    }

    void ArrangeAcross(int axis)
    {
        float room = Rect.Size[axis] - Padding.Both(axis);
        for (int i = 0; i < Members.Count; i++)
        {
            var wish = WishOf(Members[i], axis);
            float wanted = wish.Flexible > 0 ? room : wish.Preferred;
            float size = Math.Clamp(room, wish.Min, Math.Max(wish.Min, wanted));
            Seat(Members[i], axis, StartOf(axis, size), size);
        }
    }

    void ArrangeAlong(int axis)
    {
        var all = Total(axis);
        float size = Rect.Size[axis];
        float spare = size - all.Preferred;
        float at = Padding.First(axis);
        float preferredShare = 1;
        float flexibleLength = 0;
        if (spare < 0 && all.Preferred > all.Min)
        {
            // Each member shrinks by the same share of the difference between its preferred and minimum size.
            preferredShare = Math.Clamp((size - all.Min) / (all.Preferred - all.Min), 0, 1);
        }
        else if (spare > 0 && all.Flexible > 0)
        {
            flexibleLength = spare / all.Flexible;
        }
        else if (spare > 0)
        {
            at = StartOf(axis, all.Preferred - Padding.Both(axis));
        }
        for (int i = 0; i < Members.Count; i++)
        {
            var wish = WishOf(Members[i], axis);
            float length = wish.Min + (wish.Preferred - wish.Min) * preferredShare + wish.Flexible * flexibleLength;
            Seat(Members[i], axis, at, length);
            at += length + spacing;
        }
    }

    /// <summary>Places a member in its room, and aligns it there if its size isn't controlled.</summary>
    void Seat(Rect member, int axis, float at, float room)
    {
        float scale = ScaleOf(member, axis);
        if (!Controls(axis))
        {
            float size = member.OwnSize(axis) * scale;
            at += (room - size) * ShareBefore(axis);
            room = size;
        }
        member.Put(axis, at, room, scale);
    }
}
