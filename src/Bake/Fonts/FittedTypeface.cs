using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Supplies letters whose widths are whole units.</summary>
interface IGlyphSource : IDisposable
{
    bool Has(char character);

    /// <returns>
    /// the outline in texels from its start on the baseline, with y down (null for a blank), and the units to the next letter
    /// </returns>
    (SKPath? Outline, int Advance) GetGlyph(char character);
}

/// <summary>
/// The letters of a variable typeface. Each is made slightly wider or narrower to fit a whole number of units, so that small texts look
/// even.
/// </summary>
sealed class FittedTypeface : IGlyphSource
{
    /// <summary>How much wider or narrower than ordered a letter may be, in percent.</summary>
    const int MaxStretchPercent = 25;

    /// <summary>Units added to a blank before rounding, so that words stay apart.</summary>
    const float ExtraSpaceWidth = 0.2f;

    /// <summary>The same font in widths one percent apart, from the narrowest to the widest.</summary>
    readonly SKFont[] fontsByWidth;

    readonly SKFont normalFont;

    public FittedTypeface(byte[] file, FontSpec spec)
    {
        using var data = SKData.CreateCopy(file);
        using var variableTypeface = SKTypeface.FromData(data);

        int maxStretch = (int)(spec.Width * MaxStretchPercent / 100);
        fontsByWidth = new SKFont[2 * maxStretch + 1];
        for (int i = 0; i < fontsByWidth.Length; i++)
        {
            int stretch = i - maxStretch;
            fontsByWidth[i] = CreateFont(variableTypeface, spec, spec.Width + stretch);
        }

        normalFont = fontsByWidth[maxStretch];
    }

    static SKFont CreateFont(SKTypeface variableTypeface, FontSpec spec, float width)
    {
        var axes = spec.GetAxes(width).Select(it =>
            new SKFontVariationPositionCoordinate { Axis = SKFourByteTag.Parse(it.Axis), Value = it.Value });
        var typeface = variableTypeface.Clone([.. axes]);
        return new SKFont(typeface, spec.Size * Drawing.TexelsPerUnit) { Hinting = SKFontHinting.None, Subpixel = true };
    }

    public bool Has(char character) => normalFont.ContainsGlyph(character);

    public (SKPath? Outline, int Advance) GetGlyph(char character)
    {
        ushort glyph = normalFont.GetGlyph(character);
        float naturalAdvance = GetAdvance(normalFont, glyph);
        int advance = (int)MathF.Round(character == ' ' ? naturalAdvance + ExtraSpaceWidth : naturalAdvance);
        var best = fontsByWidth.MinBy(font => MathF.Abs(GetAdvance(font, glyph) - advance))!;
        return (best.GetGlyphPath(glyph), advance);
    }

    static float GetAdvance(SKFont font, ushort glyph) => font.GetGlyphWidths([glyph])[0] / Drawing.TexelsPerUnit;

    public void Dispose()
    {
        foreach (var font in fontsByWidth)
        {
            font.Typeface.Dispose();
            font.Dispose();
        }
    }
}
