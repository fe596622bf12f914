namespace Skelmoor.Engine;

/// <summary>Places its members side by side.</summary>
public sealed class HorizontalLayout : LineLayout
{
    private protected override int MainAxis => 0;
}

/// <summary>Places its members one below the other.</summary>
public sealed class VerticalLayout : LineLayout
{
    private protected override int MainAxis => 1;
}

/// <summary>
/// Places its members in a line. They keep their own sizes unless the group controls them; then each gets its preferred size, less if
/// there is too little room, and more if it is flexible or the group expands.
/// </summary>
public abstract class LineLayout : LayoutGroup
{
    float spacing;
    bool controlsWidth;
    bool controlsHeight;
    bool expandsWidth;
    bool expandsHeight;
    bool usesChildScale;

    public float Spacing
    {
        get => spacing;
        set => SetProperty(ref spacing, value);
    }

    /// <summary>Whether the group sets the members' width.</summary>
    public bool ControlsWidth
    {
        get => controlsWidth;
        set => SetProperty(ref controlsWidth, value);
    }

    public bool ControlsHeight
    {
        get => controlsHeight;
        set => SetProperty(ref controlsHeight, value);
    }

    /// <summary>Whether members share all the room, as if each were flexible.</summary>
    public bool ExpandsWidth
    {
        get => expandsWidth;
        set => SetProperty(ref expandsWidth, value);
    }

    public bool ExpandsHeight
    {
        get => expandsHeight;
        set => SetProperty(ref expandsHeight, value);
    }

    /// <summary>
    /// Whether a scaled member takes up its scaled size. Leave it off if the scale is animated, or the other members would move.
    /// </summary>
    public bool UsesChildScale
    {
        get => usesChildScale;
        set => SetProperty(ref usesChildScale, value);
    }

    /// <summary>The axis along which members are placed.</summary>
    private protected abstract int MainAxis { get; }

    bool Controls(int axis) => axis == 0 ? controlsWidth : controlsHeight;

    SizeRequest GetRequest(Rect member, int axis)
    {
        var request = member.GetRequest(axis);
        if (!Controls(axis))
        {
            float size = member.GetSize(axis);
            request = new SizeRequest(size, size, Flexible: 0);
        }

        float scale = GetScale(member, axis);
        request = request with { Min = request.Min * scale, Preferred = request.Preferred * scale };

        bool expands = axis == 0 ? expandsWidth : expandsHeight;
        return expands ? request with { Flexible = Math.Max(request.Flexible, 1) } : request;
    }

    float GetScale(Rect member, int axis) => usesChildScale ? MathF.Abs(member.Object.Scale[axis]) : 1;

    protected override SizeRequest CalculateTotalRequest(int axis)
    {
        float min = 0;
        float preferred = 0;
        float flexible = 0;
        for (int i = 0; i < Members.Count; i++)
        {
            var request = GetRequest(Members[i], axis);
            if (axis == MainAxis)
            {
                float gap = i == 0 ? 0 : spacing;
                min += request.Min + gap;
                preferred += request.Preferred + gap;
                flexible += request.Flexible;
            }
            else
            {
                min = Math.Max(min, request.Min);
                preferred = Math.Max(preferred, request.Preferred);
                flexible = Math.Max(flexible, request.Flexible);
            }
        }

        float totalPadding = Padding.GetTotal(axis);
        return new SizeRequest(min + totalPadding, Math.Max(min, preferred) + totalPadding, flexible);
    }

    protected internal override void Arrange(int axis)
    {
        if (axis == MainAxis)
            ArrangeMainAxis(axis);
        else
            ArrangeCrossAxis(axis);
    }

    void ArrangeCrossAxis(int axis)
    {
        float room = Rect.Size[axis] - Padding.GetTotal(axis);
        for (int i = 0; i < Members.Count; i++)
        {
            var request = GetRequest(Members[i], axis);
            float maxSize = request.Flexible > 0 ? room : request.Preferred;
            float size = Math.Clamp(room, request.Min, Math.Max(request.Min, maxSize));
            PlaceMember(Members[i], axis, GetStart(axis, size), size);
        }
    }

    void ArrangeMainAxis(int axis)
    {
        var all = GetTotalRequest(axis);
        float size = Rect.Size[axis];
        float spare = size - all.Preferred;
        float offset = Padding.GetLeading(axis);
        float preferredShare = 1;
        float lengthPerFlexible = 0;
        if (spare < 0 && all.Preferred > all.Min)
        {
            // Each member shrinks by the same share of the difference between its preferred and minimum size.
            preferredShare = Math.Clamp((size - all.Min) / (all.Preferred - all.Min), 0, 1);
        }
        else if (spare > 0 && all.Flexible > 0)
        {
            lengthPerFlexible = spare / all.Flexible;
        }
        else if (spare > 0)
        {
            offset = GetStart(axis, all.Preferred - Padding.GetTotal(axis));
        }

        for (int i = 0; i < Members.Count; i++)
        {
            var request = GetRequest(Members[i], axis);
            float length = request.Min + (request.Preferred - request.Min) * preferredShare + request.Flexible * lengthPerFlexible;
            PlaceMember(Members[i], axis, offset, length);
            offset += length + spacing;
        }
    }

    /// <summary>Places a member in its room, and aligns it there if its size isn't controlled.</summary>
    void PlaceMember(Rect member, int axis, float offset, float room)
    {
        float scale = GetScale(member, axis);
        if (!Controls(axis))
        {
            float size = member.GetSize(axis) * scale;
            offset += (room - size) * GetAlignment(axis);
            room = size;
        }

        member.Put(axis, offset, room, scale);
    }
}
