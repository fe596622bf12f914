using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Gives outlines to a font whose letters are whole units wide.</summary>
interface ILetterSource : IDisposable
{
    bool Has(char character);

    /// <returns>the outline in texels, from its start on the line, y downwards; null for a blank. And the units to the next letter</returns>
    (SKPath? Outline, int Advance) Cut(char character);
}

/// <summary>
/// The letters of a variable typeface. So that small texts don't look uneven, each is taken a little wider or narrower, until the way to
/// the next one is a whole number of units.
/// </summary>
sealed class FittedTypeface : ILetterSource
{
    /// <summary>By how many per cent a letter may be wider or narrower than ordered.</summary>
    const int MostStretch = 25;

    /// <summary>Units that a blank gains before it is rounded, so that words stay apart.</summary>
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
