namespace Skelmoor;

/// <summary>A single line that shrinks to fit its maximum width. An icon before it is centred together with it.</summary>
public sealed class Caption : TextV2
{
    const float Gap = 2;

    float availableWidth;
    Image? icon;

    /// <summary>The normal letter size, in units.</summary>
    public required float Size { get; init; }

    /// <summary>Maximum width of text and icon together.</summary>
    public float AvailableWidth
    {
        get => availableWidth;
        set
        {
            availableWidth = value;
            Fit();
        }
    }

    /// <summary>An icon beside the text. Both must be anchored to the middle of their parent. A hidden icon takes no space.</summary>
    public Image? Icon
    {
        get => icon;
        set
        {
            icon = value;
            Fit();
        }
    }

    public override string Text
    {
        get => base.Text;
        set
        {
            base.Text = value;
            Fit();
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // The font of another language may be wider.
        Fit();
    }

    void Fit()
    {
        // The properties are first set before the caption has an object.
        if (Object == null || Font?.FontFile is not { } file)
            return;

        float normalScale = Size / file.Info.Size;
        float iconWidth = icon is { Object.Active: true } ? icon.Rect.Size.X + Gap : 0;
        float textWidth = PreferredWidth * normalScale;
        float remainingWidth = availableWidth - iconWidth;
        float shrinkFactor = textWidth > 0 ? Math.Clamp(remainingWidth / textWidth, 0.1f, 1) : 1;
        Object.Scale = new Vector2(normalScale * shrinkFactor);

        if (icon != null)
            CenterWithIcon(icon, iconWidth, textWidth * shrinkFactor);
    }

    void CenterWithIcon(Image image, float iconWidth, float textWidth)
    {
        image.Rect.AnchoredPosition = image.Rect.AnchoredPosition with { X = -(textWidth + Gap) / 2 };
        Rect.AnchoredPosition = Rect.AnchoredPosition with { X = iconWidth / 2 };
    }
}
