using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>The letters of a typeface that is installed on this machine; it has one weight only, so heavy ones are thickened.</summary>
sealed class SystemTypeface : ILetterSource
{
    const float HeavyFrom = 800;

    readonly SKTypeface typeface;
    readonly SKFont font;

    public SystemTypeface(SystemTypefaces.Place place, FontOrder order)
    {
        typeface = SKTypeface.FromFile(place.File, place.Index);
        font = new SKFont(typeface, order.Size * Drawing.TexelsPerUnit)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
            Embolden = order.Weight >= HeavyFrom,
        };
    }

    public bool Has(char character) => font.ContainsGlyph(character);

    public (SKPath? Outline, int Advance) Cut(char character)
    {
        ushort glyph = font.GetGlyph(character);
        return (font.GetGlyphPath(glyph), (int)MathF.Round(font.GetGlyphWidths([glyph])[0] / Drawing.TexelsPerUnit));
    }

    public void Dispose()
    {
        font.Dispose();
        typeface.Dispose();
    }
}
