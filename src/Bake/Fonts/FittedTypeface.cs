using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Supplies letters whose widths are whole units.</summary>
interface ILetterSource : IDisposable
{
    bool Has(char character);

    /// <returns>
    /// the outline in texels from its start on the baseline, with y down (null for a blank), and the units to the next letter
    /// </returns>
    (SKPath? Outline, int Advance) Cut(char character);
}

/// <summary>
/// The letters of a variable typeface. Each is made slightly wider or narrower to fit a whole number of units, so that small texts look
/// even.
/// </summary>
sealed class FittedTypeface : ILetterSource
{
    /// <summary>How much wider or narrower than ordered a letter may be, in percent.</summary>
    const int MostStretch = 25;

    /// <summary>Units added to a blank before rounding, so that words stay apart.</summary>
    const float WiderBlank = 0.2f;

    readonly SKFont[] fontsByWidth;

    readonly SKFont asOrdered;

    public FittedTypeface(byte[] file, FontOrder order)
    {
        using var data = SKData.CreateCopy(file);
        using var whole = SKTypeface.FromData(data);
        int steps = (int)(order.Width * MostStretch / 100);
        fontsByWidth = new SKFont[2 * steps + 1];
        for (int i = 0; i < fontsByWidth.Length; i++)
            fontsByWidth[i] = Font(whole, order, order.Width + (i - steps));
        asOrdered = fontsByWidth[steps];
    }

    static SKFont Font(SKTypeface whole, FontOrder order, float width)
    {
        var axes = order.Axes(width).Select(it =>
            new SKFontVariationPositionCoordinate { Axis = SKFourByteTag.Parse(it.Axis), Value = it.Value });
        var typeface = whole.Clone([.. axes]);
        return new SKFont(typeface, order.Size * Drawing.TexelsPerUnit) { Hinting = SKFontHinting.None, Subpixel = true };
    }

    public bool Has(char character) => asOrdered.ContainsGlyph(character);

    public (SKPath? Outline, int Advance) Cut(char character)
    {
        ushort glyph = asOrdered.GetGlyph(character);
        float natural = AdvanceOf(asOrdered, glyph);
        int advance = (int)MathF.Round(character == ' ' ? natural + WiderBlank : natural);
        var best = fontsByWidth.MinBy(font => MathF.Abs(AdvanceOf(font, glyph) - advance))!;
        return (best.GetGlyphPath(glyph), advance);
    }

    static float AdvanceOf(SKFont font, ushort glyph) => font.GetGlyphWidths([glyph])[0] / Drawing.TexelsPerUnit;

    public void Dispose()
    {
        foreach (var font in fontsByWidth)
        {
            font.Typeface.Dispose();
            font.Dispose();
        }
    }
}
