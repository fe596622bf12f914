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
        set => SetProperty(ref minWidth, value);
    }

    public float MinHeight
    {
        get => minHeight;
        set => SetProperty(ref minHeight, value);
    }

    public float PreferredWidth
    {
        get => preferredWidth;
        set => SetProperty(ref preferredWidth, value);
    }

    public float PreferredHeight
    {
        get => preferredHeight;
        set => SetProperty(ref preferredHeight, value);
    }

    public float FlexibleWidth
    {
        get => flexibleWidth;
        set => SetProperty(ref flexibleWidth, value);
    }

    public float FlexibleHeight
    {
        get => flexibleHeight;
        set => SetProperty(ref flexibleHeight, value);
    }

    /// <summary>Whether layout groups skip the object.</summary>
    public bool IgnoresLayout
    {
        get => ignoresLayout;
        set => SetProperty(ref ignoresLayout, value);
    }

    SizeRequest ISized.WidthRequest => new(minWidth, preferredWidth, flexibleWidth);

    SizeRequest ISized.HeightRequest => new(minHeight, preferredHeight, flexibleHeight);

    /// <summary>Above the default of 0, which pictures, texts and groups have.</summary>
    int ISized.RequestPriority => 1;
}
