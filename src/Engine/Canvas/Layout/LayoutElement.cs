namespace Skelmoor.Engine;

/// <summary>
/// Sets the size that its object wants in a layout, in place of what its picture or text wants. Numbers below 0 set nothing.
/// </summary>
public sealed class LayoutElement : LayoutComponent, ISized
{
    float minWidth = -1;
    float minHeight = -1;
    float preferredWidth = -1;
    float preferredHeight = -1;
    float flexibleWidth = -1;
    float flexibleHeight = -1;
    bool ignoresLayout;

    public float MinWidth
    {
        get => minWidth;
        set => Change(ref minWidth, value);
    }

    public float MinHeight
    {
        get => minHeight;
        set => Change(ref minHeight, value);
    }

    public float PreferredWidth
    {
        get => preferredWidth;
        set => Change(ref preferredWidth, value);
    }

    public float PreferredHeight
    {
        get => preferredHeight;
        set => Change(ref preferredHeight, value);
    }

    public float FlexibleWidth
    {
        get => flexibleWidth;
        set => Change(ref flexibleWidth, value);
    }

    public float FlexibleHeight
    {
        get => flexibleHeight;
        set => Change(ref flexibleHeight, value);
    }

    /// <summary>Whether the object keeps its own place, and takes no room among its neighbours.</summary>
    public bool IgnoresLayout
    {
        get => ignoresLayout;
        set => Change(ref ignoresLayout, value);
    }

    SizeWish ISized.WishedWidth => new(minWidth, preferredWidth, flexibleWidth);

    SizeWish ISized.WishedHeight => new(minHeight, preferredHeight, flexibleHeight);

    int ISized.WishPriority => 1;
}
