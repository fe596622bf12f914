namespace Skelmoor.Engine;

/// <summary>Overrides the size that its object's picture or text requests in a layout. Negative values override nothing.</summary>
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

    /// <summary>Whether layout groups skip the object.</summary>
    public bool IgnoresLayout
    {
        get => ignoresLayout;
        set => Change(ref ignoresLayout, value);
    }

    SizeWish ISized.WishedWidth => new(minWidth, preferredWidth, flexibleWidth);

    SizeWish ISized.WishedHeight => new(minHeight, preferredHeight, flexibleHeight);

    int ISized.WishPriority => 1;
}
