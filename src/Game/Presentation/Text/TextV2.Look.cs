namespace Skelmoor;

/// <summary>The font and the colours of a text.</summary>
public partial class TextV2
{
    BMFont? font;
    Color outlineColor = Color.Clear;
    int paletteIndex;

    /// <summary>
    /// The font; without one nothing shows. A running text replaces it by the one of the same family for the player's language.
    /// </summary>
    public BMFont? Font
    {
        get => font;
        set
        {
            if (font == value)
                return;
            font = value;
            if (Running)
                TryReplaceFont();
            SetLayoutDirty();
        }
    }

    /// <summary>Whether the text keeps the font that was given, whatever the player's language.</summary>
    public bool DenyFontReplacing { get; set; }

    public override Color Color
    {
        get => base.Color;
        set
        {
            isDirty |= base.Color != value;
            base.Color = value;
        }
    }

    /// <summary>The colour of the outline; there is none if it is transparent.</summary>
    public Color OutlineColor
    {
        get => outlineColor;
        set
        {
            isDirty |= outlineColor != value;
            outlineColor = value;
        }
    }

    /// <summary>The pair of colours in the <see cref="TextColorPalette"/> that the text takes; 0 keeps its own.</summary>
    public int PaletteIndex
    {
        get => paletteIndex;
        set
        {
            if (paletteIndex == value)
                return;
            paletteIndex = value;
            if (Running)
                UpdateColors();
        }
    }

    protected override void OnEnable()
    {
        TryReplaceFont();
        if (paletteIndex > 0)
            UpdateColors();
    }

    /// <summary>Takes the font of the same family for the player's language, if a language is loaded already.</summary>
    public void TryReplaceFont()
    {
        if (font == null || DenyFontReplacing || !Game.Instance.Exists())
            return;
        if (FontsController.Instance is not { CurrentLibraryType: not FontsController.FontsLibraryType.None } fonts)
            return;
        if (fonts.GetFont(font.Family) is { } own)
            font = own;
    }

    /// <summary>Takes the palette's colours. If the palette lacks the pair, the text stays as it is.</summary>
    public void UpdateColors()
    {
        if (TextColorPalette.Instance.GetFromPalette(paletteIndex) is not { } pair)
            return;
        Color = pair.TextColor;
        OutlineColor = pair.OutlineColor;
    }

    /// <summary>Units added to the line spacing: lines of the small font are closer than its descriptor says.</summary>
    int SpacingCorrection
    {
        get
        {
            if (font == null || !font.Name.Contains("Arial10.bmfont"))
                return 0;
            if (font.Name.Contains("Zhs"))
                return -5;
            return font.Name.Contains("Ko") || font.Name.Contains("Zht") ? -4 : -3;
        }
    }
}
