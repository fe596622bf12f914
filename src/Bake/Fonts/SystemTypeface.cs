using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>
/// The letters of a typeface installed on this machine. It has only one weight, so letters are thickened for bolder fonts.
/// </summary>
sealed class SystemTypeface : IGlyphSource
{
    const float NormalWeight = 400;

    /// <summary>Stroke thickness added per 100 of weight, as a fraction of the font size.</summary>
    const float ThicknessPerWeight = 0.012f;

    /// <summary>The largest fraction of the gap between strokes that may be filled, so that dense letters stay legible.</summary>
    const float MaxGapFill = 0.16f;

    readonly SKTypeface typeface;
    readonly SKFont font;
    readonly SKPaint strokePaint;
    readonly float thickness;

    public SystemTypeface(SystemTypefaces.TypefaceFile file, FontSpec spec)
    {
        typeface = SKTypeface.FromFile(file.Path, file.Index);
        font = new SKFont(typeface, spec.Size * Drawing.TexelsPerUnit)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
        };

        strokePaint = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Miter };
        thickness = (spec.Weight - NormalWeight) / 100 * ThicknessPerWeight * font.Size;
    }

    public bool Has(char character) => font.ContainsGlyph(character);

    public (SKPath? Outline, int Advance) GetGlyph(char character)
    {
        ushort glyph = font.GetGlyph(character);
        var outline = font.GetGlyphPath(glyph);
        int advance = (int)MathF.Round(font.GetGlyphWidths([glyph])[0] / Drawing.TexelsPerUnit);
        return (outline == null ? null : Thicken(outline), advance);
    }

    SKPath Thicken(SKPath outline)
    {
        // estimates the distance between strokes from their total length; each stroke has two edges
        float distance = 2 * font.Size * font.Size / GetLength(outline);
        strokePaint.StrokeWidth = MathF.Min(thickness, distance * MaxGapFill);
        return strokePaint.GetFillPath(outline);
    }

    static float GetLength(SKPath outline)
    {
        using var measure = new SKPathMeasure(outline);

        float length = 0;
        do
        {
            length += measure.Length;
        }
        while (measure.NextContour());

        return length;
    }

    public void Dispose()
    {
        strokePaint.Dispose();
        font.Dispose();
        typeface.Dispose();
    }
}
