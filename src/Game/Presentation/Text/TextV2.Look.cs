namespace Skelmoor;

/// <summary>The font and colours of a text.</summary>
public partial class TextV2
{
    BMFont? font;
    Color outlineColor = Color.Clear;
    int paletteIndex;

    /// <summary>
    /// The font; without one, nothing is drawn. An active text replaces it with the same family's font for the player's language.
    /// </summary>
    public BMFont? Font
    {
        get => font;
        set
        {
            if (font == value)
                return;

            font = value;
            if (IsActiveInScene)
                TryReplaceFont();

            SetLayoutDirty();
        }
    }

    /// <summary>Whether the text keeps its font regardless of the player's language.</summary>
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

    /// <summary>The colour of the outline; transparent for none.</summary>
    public Color OutlineColor
    {
        get => outlineColor;
        set
        {
            isDirty |= outlineColor != value;
            outlineColor = value;
        }
    }

    /// <summary>Index of the text's colours in the <see cref="TextColorPalette"/>; 0 keeps the text's own.</summary>
    public int PaletteIndex
    {
        get => paletteIndex;
        set
        {
            if (paletteIndex == value)
                return;

            paletteIndex = value;
            if (IsActiveInScene)
                UpdateColors();
        }
    }

    protected override void OnEnable()
    {
        TryReplaceFont();
        if (paletteIndex > 0)
            UpdateColors();
    }

    /// <summary>
    /// Switches to the same family's font for the player's language, or for a name in another script, if a language is already loaded.
    /// </summary>
    public void TryReplaceFont()
    {
        if (font == null || DenyFontReplacing || !Game.Instance.Exists())
            return;

        var fonts = FontsController.Instance;
        if (fonts == null || fonts.CurrentLibraryType == FontsController.FontsLibraryType.None)
            return;

        if (fonts.GetFont(font.Family, text) is { } localFont)
            font = localFont;
    }

    /// <summary>Applies the palette's colours. If the index is unknown, the text stays unchanged.</summary>
    public void UpdateColors()
    {
        if (TextColorPalette.Instance.GetFromPalette(paletteIndex) is not { } pair)
            return;

        Color = pair.TextColor;
        OutlineColor = pair.OutlineColor;
    }

    /// <summary>Units added to the line spacing, because lines of the small font are closer than its descriptor says.</summary>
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
