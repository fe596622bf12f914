using Skelmoor.KORV;

namespace Skelmoor.TEV.UI;

/// <summary>How a text is laid out in its rectangle.</summary>
public sealed class FontDataV2
{
    public TextAnchor Alignment { get; set; } = TextAnchor.UpperLeft;

    /// <summary>Whether the text may contain colour tags; see <see cref="BMFont.ParseTextWithColorMarkup"/>.</summary>
    public bool RichText { get; set; }

    public HorizontalWrapModeV2 HorizontalOverflow { get; set; } = HorizontalWrapModeV2.Wrap;

    /// <summary>Units added between lines.</summary>
    public float LineSpacing { get; set; }
}
