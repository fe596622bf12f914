namespace Skelmoor;

/// <summary>
/// Adds texts in the game's two styles: bold for titles, buttons and numbers, plain for sentences. x and y are relative to a side of the
/// parent. Texts on the left side start there, those on the right side end there, and all others are centred. y is the middle of the
/// capitals.
/// </summary>
public static class Labels
{
    /// <param name="size">in units; the artist's guide lists the sizes in use</param>
    public static TextV2 AddBold(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float size,
        int paletteIndex = Colors.SolidWhitePaletteIndex) =>
        parent.AddLabel(new TextV2(), text, size, anchor, x, y, paletteIndex);

    /// <summary>Adds a bold line that shrinks to fit its maximum width.</summary>
    public static Caption AddCaption(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float maxWidth, float size,
        int paletteIndex = Colors.SolidWhitePaletteIndex) =>
        parent.AddLabel(new Caption { Size = size, AvailableWidth = maxWidth }, text, size, anchor, x, y, paletteIndex);

    /// <summary>Adds a red heading without an outline, which would look smudged on paper.</summary>
    public static Caption AddPaperHeading(this SceneObject paper, string text, TextAnchor anchor, float x, float y, float maxWidth)
    {
        var heading = paper.AddCaption(text.ToLocalUpper(), anchor, x, y, maxWidth, size: 10, TextColorPalette.OwnColors);
        heading.Color = Color.FromHex("b8352a");
        heading.OutlineColor = Color.Clear;
        return heading;
    }

    /// <param name="width">width at which lines wrap; 0 for a single line</param>
    public static TextV2 AddSentence(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y,
        float width = 0, int paletteIndex = TextColorPalette.Sentence)
    {
        var label = new TextV2 { HasBalancedLines = true };
        var sentence = parent.AddLabel(label, text, BMFont.FontFamily.Arial10, size: 10, anchor, x, y, paletteIndex);
        if (width > 0)
        {
            sentence.Alignment = anchor;
            sentence.Rect.Pivot = anchor.ToPivot();
            sentence.Rect.SizeDelta = new Vector2(width, 0);
        }

        return sentence;
    }

    /// <summary>Adds a plain line that shrinks to fit its maximum width.</summary>
    public static Caption AddPlainCaption(
        this SceneObject parent, string text, TextAnchor anchor, float x, float y, float maxWidth,
        int paletteIndex = TextColorPalette.Sentence)
    {
        var caption = new Caption { Size = 10, AvailableWidth = maxWidth };
        return parent.AddLabel(caption, text, BMFont.FontFamily.Arial10, size: 10, anchor, x, y, paletteIndex);
    }

    static T AddLabel<T>(this SceneObject parent, T label, string text, float size, TextAnchor anchor, float x, float y, int paletteIndex)
        where T : TextV2 =>
        parent.AddLabel(label, text, GetFontFamily(size), size, anchor, x, y, paletteIndex);

    /// <summary>Returns the font that looks best at this size. Each is drawn for one size.</summary>
    static BMFont.FontFamily GetFontFamily(float size) => size switch
    {
        > 17 => BMFont.FontFamily.Impact30,
        > 8 => BMFont.FontFamily.Impact15,
        _ => BMFont.FontFamily.PSK8,
    };

    static T AddLabel<T>(
        this SceneObject parent, T label, string text, BMFont.FontFamily family, float size,
        TextAnchor anchor, float x, float y, int paletteIndex)
        where T : TextV2
    {
        var font = FontsController.Instance.DefaultLibrary.GetFont(family)!;
        var labelObject = parent.AddRect(text, anchor, x, y, 0, 0).Object;
        labelObject.Scale = new Vector2(size / font.FontFile!.Info.Size);
        label.Font = font;
        label.Alignment = ToVerticalCenter(anchor);
        label.PaletteIndex = paletteIndex;
        label.Text = text;

        return labelObject.Add(label);
    }

    /// <summary>Returns the anchor in the middle row with the same horizontal position. There are three anchors per row.</summary>
    static TextAnchor ToVerticalCenter(TextAnchor anchor) => TextAnchor.MiddleLeft + (int)anchor % 3;
}
