namespace Skelmoor;

/// <summary>
/// Lays out a single element at its requested or own size, and requests the same size for itself. An element without a size fills it.
/// </summary>
sealed class TemplateLayout : LayoutGroup
{
    protected override SizeRequest Sum(int axis) =>
        Members.Count == 0 ? SizeRequest.None : SizeRequest.Prefer(GetRequest(Members[0], axis));

    static float GetRequest(Rect element, int axis)
    {
        float preferred = axis == 0 ? element.PreferredWidth : element.PreferredHeight;
        bool isStretched = element.AnchorMin[axis] != element.AnchorMax[axis];
        return preferred > 0 || isStretched ? preferred : element.SizeDelta[axis];
    }

    protected override void Arrange(int axis)
    {
        foreach (var element in Members)
        {
            float size = GetRequest(element, axis);
            if (size > 0)
                Put(element, axis, GetStart(axis, size), size);
            else if (element.AnchorMin[axis] == element.AnchorMax[axis])
                element.Stretch();
        }
    }
}
