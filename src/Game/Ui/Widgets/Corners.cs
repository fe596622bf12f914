namespace Skelmoor;

/// <summary>A balloon's arrows, of which only the one pointing at its source is visible.</summary>
public sealed class Corners : Component
{
    /// <summary>The side of the balloon that has the arrow and faces the source.</summary>
    public enum CornerType { None, Right, Bottom, Left, Top }

    /// <summary>Space for the arrow beside the bubble.</summary>
    internal const float ArrowSpace = 6;

    readonly Dictionary<CornerType, Vector2> originalAnchoredPosition = [];
    CornerType cornerType;

    public required Rect LeftCorner { get; init; }
    public required Rect RightCorner { get; init; }
    public required Rect BottomCorner { get; init; }
    public required Rect TopCorner { get; init; }

    public Rect ActiveCorner => cornerType switch
    {
        CornerType.Right => RightCorner,
        CornerType.Bottom => BottomCorner,
        CornerType.Left => LeftCorner,
        CornerType.Top => TopCorner,
        _ => throw new InvalidOperationException("Unexpected corner type: " + cornerType),
    };

    public bool IsArrow(Rect part) => part == LeftCorner || part == RightCorner || part == BottomCorner || part == TopCorner;

    /// <summary>Places the balloon beside its source, the parent, and shows the matching arrow.</summary>
    /// <param name="layoutGroup">lays out the balloon</param>
    /// <param name="changeAnchor">whether to anchor the balloon to the facing side of the source</param>
    /// <param name="changePadding">whether to leave space for the arrow</param>
    public void Init(CornerType corner, LayoutGroup layoutGroup, bool changeAnchor, bool changePadding = true)
    {
        var (pivot, anchor, padding, alignment) = corner switch
        {
            CornerType.Right => (new Vector2(1, 0.5f), new Vector2(0, 0.5f), new Padding(0, 0, ArrowSpace, 0), TextAnchor.MiddleRight),
            CornerType.Bottom => (new Vector2(0.5f, 0), new Vector2(0.5f, 1), new Padding(0, 0, 0, ArrowSpace), TextAnchor.LowerCenter),
            CornerType.Left => (new Vector2(0, 0.5f), new Vector2(1, 0.5f), new Padding(ArrowSpace, 0, 0, 0), TextAnchor.MiddleLeft),
            CornerType.Top => (new Vector2(0.5f, 1), new Vector2(0.5f, 0), new Padding(0, ArrowSpace, 0, 0), TextAnchor.UpperCenter),
            _ => throw new ArgumentException("Unexpected corener type: " + corner),
        };

        cornerType = corner;
        layoutGroup.Padding = changePadding ? padding : default;
        layoutGroup.ChildAlignment = alignment;
        layoutGroup.Rect.Pivot = pivot;

        if (changeAnchor)
        {
            layoutGroup.Rect.AnchorMin = anchor;
            layoutGroup.Rect.AnchorMax = anchor;
        }

        foreach (var arrow in new[] { LeftCorner, RightCorner, BottomCorner, TopCorner })
            arrow.Object.Active = arrow == ActiveCorner;
    }

    /// <summary>Shifts the arrow from its original position, for example when the balloon avoids the screen's edge.</summary>
    public void SetAnchoredOffset(Vector2 offset)
    {
        originalAnchoredPosition.TryAdd(cornerType, ActiveCorner.AnchoredPosition);
        ActiveCorner.AnchoredPosition = originalAnchoredPosition[cornerType] + offset;
    }
}
