namespace Skelmoor;

/// <summary>
/// Lays out a single element at its requested or own size, and requests the same size for itself. An element without a size fills it.
/// </summary>
sealed class TemplateLayout : LayoutGroup
{
    protected override SizeRequest CalculateTotalRequest(int axis) =>
        Members.Count == 0 ? SizeRequest.None : SizeRequest.Prefer(GetPreferredSize(Members[0], axis));

    static float GetPreferredSize(Rect element, int axis)
    {
        float preferred = axis == 0 ? element.PreferredWidth : element.PreferredHeight;
        if (preferred > 0 || IsStretched(element, axis))
            return preferred;

        return element.SizeDelta[axis];
    }

    static bool IsStretched(Rect element, int axis) => element.AnchorMin[axis] != element.AnchorMax[axis];

    protected override void Arrange(int axis)
    {
        foreach (var element in Members)
        {
            float size = GetPreferredSize(element, axis);
            if (size > 0)
                Put(element, axis, GetStart(axis, size), size);
            else if (!IsStretched(element, axis))
                element.Stretch();
        }
    }
}
