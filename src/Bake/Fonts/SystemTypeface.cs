using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>The letters of a typeface that is installed on this machine; it has one weight only, so heavier ones are thickened.</summary>
sealed class SystemTypeface : ILetterSource
{
    const float UsualWeight = 400;

    /// <summary>What 100 more of weight add to each stroke, as a share of the size.</summary>
    const float ThicknessOfWeight = 0.012f;

    /// <summary>The share of the distance between a letter's strokes that they may fill at most: dense letters stay open.</summary>
    const float MostOfDistance = 0.16f;

    readonly SKTypeface typeface;
    readonly SKFont font;
    readonly SKPaint thickener;
    readonly float thickness;

    public SystemTypeface(SystemTypefaces.Place place, FontOrder order)
    {
        typeface = SKTypeface.FromFile(place.File, place.Index);
        font = new SKFont(typeface, order.Size * Drawing.TexelsPerUnit)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
        };
        thickener = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Miter };
        thickness = (order.Weight - UsualWeight) / 100 * ThicknessOfWeight * font.Size;
    }

    public bool Has(char character) => font.ContainsGlyph(character);

    public (SKPath? Outline, int Advance) Cut(char character)
    {
        ushort glyph = font.GetGlyph(character);
        var outline = font.GetGlyphPath(glyph);
        return (outline == null ? null : Thicken(outline), (int)MathF.Round(font.GetGlyphWidths([glyph])[0] / Drawing.TexelsPerUnit));
    }

    SKPath Thicken(SKPath outline)
    {
        using var edges = new SKPathMeasure(outline);
        float length = 0;
        do
            length += edges.Length;
        while (edges.NextContour());
        // Each stroke has two edges, and each letter a whole square to itself, even one that is a single line.
        thickener.StrokeWidth = MathF.Min(thickness, 2 * font.Size * font.Size / length * MostOfDistance);
        return thickener.GetFillPath(outline);
    }

    public void Dispose()
    {
        thickener.Dispose();
        font.Dispose();
        typeface.Dispose();
    }
}
