namespace Skelmoor;

/// <summary>A bar that fills from the left. The fill has round ends, which determine its minimum width.</summary>
public sealed class FillBar : Component
{
    float value;

    public required Image Fill { get; init; }

    /// <summary>Width of the frame's border.</summary>
    public required float Border { get; init; }

    /// <summary>Minimum width of the fill.</summary>
    public float MinFillWidth { get; init; } = 9;

    /// <summary>The text in the middle.</summary>
    public TextV2 Label { get; set; } = null!;

    /// <summary>The icon over the left end.</summary>
    public Image? Icon { get; set; }

    /// <summary>The filled share, from 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            this.value = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    public float Width
    {
        get => Object.Rect.Size.X;
        set
        {
            Object.Rect.Size = Object.Rect.Size with { X = value };
            Show();
        }
    }

    protected override void OnCreate() => Show();

    void Show()
    {
        // The value may be set before the bar has an object.
        if (Object == null)
            return;

        float fillWidth = (Width - 2 * Border) * value;
        Fill.Object.Active = value > 0;
        Fill.Rect.SizeDelta = Fill.Rect.SizeDelta with { X = Math.Max(fillWidth, MinFillWidth) };
    }
}
