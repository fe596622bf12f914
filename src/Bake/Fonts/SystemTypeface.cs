using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>The letters of a typeface that is installed on this machine; it has one weight only, so heavier ones are thickened.</summary>
sealed class SystemTypeface : ILetterSource
{
    const float UsualWeight = 400;

    /// <summary>What 100 more of weight add to each stroke, as a share of the size. More would close the densest letters.</summary>
    const float ThicknessOfWeight = 0.012f;

    readonly SKTypeface typeface;
    readonly SKFont font;
    readonly SKPaint thickener;

    public SystemTypeface(SystemTypefaces.Place place, FontOrder order)
    {
        typeface = SKTypeface.FromFile(place.File, place.Index);
        font = new SKFont(typeface, order.Size * Drawing.TexelsPerUnit)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
        };
        thickener = new SKPaint
        {
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = (order.Weight - UsualWeight) / 100 * ThicknessOfWeight * font.Size,
            StrokeJoin = SKStrokeJoin.Miter,
        };
    }

    public bool Has(char character) => font.ContainsGlyph(character);

    public (SKPath? Outline, int Advance) Cut(char character)
    {
        ushort glyph = font.GetGlyph(character);
        var outline = font.GetGlyphPath(glyph);
        return (outline == null ? null : thickener.GetFillPath(outline), (int)MathF.Round(font.GetGlyphWidths([glyph])[0] / Drawing.TexelsPerUnit));
    }

    public void Dispose()
    {
        thickener.Dispose();
        font.Dispose();
        typeface.Dispose();
    }
}
