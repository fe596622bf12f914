using Skelmoor.KORV;

namespace Skelmoor.TEV.UI;

/// <summary>How a text is placed in its rectangle.</summary>
public sealed class FontDataV2
{
    public TextAnchor Alignment { get; set; } = TextAnchor.UpperLeft;

    /// <summary>Whether the text may contain colours, as <see cref="BMFont.ParseTextWithColorMarkup"/> reads them.</summary>
    public bool RichText { get; set; }

    public HorizontalWrapModeV2 HorizontalOverflow { get; set; } = HorizontalWrapModeV2.Wrap;

    /// <summary>Units added between lines.</summary>
    public float LineSpacing { get; set; }
}
