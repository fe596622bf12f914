namespace Skelmoor;

/// <summary>Where a text takes its font and its colours from.</summary>
public partial class TextV2
{
    BMFont? font;
    Color outlineColor = Color.Clear;
    int paletteIndex;

    /// <summary>The font, without which nothing shows. The text takes that of the same family for the player's language.</summary>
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

    /// <summary>Keeps the font that was given, whatever the player's language.</summary>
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

    /// <summary>A clear one is none.</summary>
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

    /// <summary>Before the first language is loaded the font isn't known.</summary>
    public void TryReplaceFont()
    {
        if (font == null || DenyFontReplacing || !Game.Instance.Exists())
            return;
        if (FontsController.Instance is not { CurrentLibraryType: not FontsController.FontsLibraryType.None } fonts)
            return;
        if (fonts.GetFont(font.Family) is { } own)
            font = own;
    }

    /// <summary>Colours that the palette lacks leave the text as it is.</summary>
    public void UpdateColors()
    {
        if (TextColorPalette.Instance.GetFromPalette(paletteIndex) is { } pair)
            (Color, OutlineColor) = (pair.TextColor, pair.OutlineColor);
    }

    /// <summary>Lines of the small font stand closer than it says itself.</summary>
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
