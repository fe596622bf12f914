using Skelmoor.KORV;

namespace Skelmoor;

/// <summary>Measures the text, and truncates it if it doesn't fit.</summary>
public partial class TextV2 : ISized
{
    const string Dots = "...";
    const int CornersPerLetter = 4;

    /// <summary>The width of the whole text in one line.</summary>
    public float PreferredWidth => font?.GetPreferredWidth(text, Alignment) ?? 0;

    /// <summary>The height of the whole text at its current width.</summary>
    public float PreferredHeight => font?.GetPreferredHeight(
        text, Alignment, (int)LineSpacing, HorizontalOverflow == HorizontalWrapModeV2.Wrap, Rect.Size.X) ?? 0;

    /// <summary>Whether the text wraps into lines of about equal length.</summary>
    public bool HasBalancedLines { get; set; }

    /// <summary>The width above which a text with balanced lines wraps. It then only requests the width that its lines need.</summary>
    public float MaxWidth { get; set; }

    bool NeedsBalancing => HasBalancedLines && MaxWidth > 0 && PreferredWidth > MaxWidth;

    public SizeRequest WidthRequest => SizeRequest.Prefer(
        NeedsBalancing ? font!.GetBalancedWidth(text, MaxWidth, Alignment) : PreferredWidth);

    public SizeRequest HeightRequest => SizeRequest.Prefer(PreferredHeight);

    /// <summary>Returns the number of letters drawn when the whole text is shown, including spaces between words.</summary>
    public int GetActualPrintedLettersCount()
    {
        FillVerts();
        return verts.Count / CornersPerLetter;
    }

    /// <summary>The area covered by the visible letters, in the world; empty if there are none.</summary>
    internal Bounds TextBounds
    {
        get
        {
            FillVerts();
            if (verts.Count == 0)
                return default;

            var localBounds = new Bounds(verts.Min(it => it.X), verts.Min(it => it.Y), verts.Max(it => it.X), verts.Max(it => it.Y));
            return localBounds.Transform(Object.World);
        }
    }

    void FillVerts()
    {
        verts.Clear();
        if (font == null)
            return;

        string visibleText = GetTruncatedText(text);
        var settings = GetGenerationSettings(Rect.Size);
        // The baseline is needed for drawing.
        baselineStart = RichText ? font.FillVertsColored(visibleText, settings, verts) : font.FillVerts(visibleText, settings, verts);
    }

    public TextGenerationSettings GetGenerationSettings(Vector2 extents) => new()
    {
        Color = Color,
        LineSpacing = LineSpacing,
        TextAnchor = Alignment,
        Wraps = HorizontalOverflow == HorizontalWrapModeV2.Wrap,
        HasBalancedLines = HasBalancedLines,
        GenerationExtents = extents,
        Pivot = Rect.Pivot,
    };

    /// <summary>Returns the text, truncated with three dots if it doesn't fit and <see cref="HorizontalOverflow"/> says so.</summary>
    public string GetTruncatedText(string full)
    {
        if (HorizontalOverflow != HorizontalWrapModeV2.TruncateAndAddDots || IsTextFitting(full))
            return full;

        for (int length = full.Length - 1; length >= 0; length--)
        {
            string shortened = string.Concat(full.AsSpan(0, length), Dots);
            if (IsTextFitting(shortened))
                return shortened;
        }

        return GetFittingTextWithoutDots(full);
    }

    public bool IsTextFitting(string candidate) => font == null || font.GetPreferredWidth(candidate, Alignment) <= Rect.Size.X;

    string GetFittingTextWithoutDots(string full)
    {
        int length = 0;
        while (length + 1 < full.Length && IsTextFitting(full[..(length + 1)]))
            length++;

        return full[..length];
    }
}
