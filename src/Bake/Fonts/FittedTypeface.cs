using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>Gives the outlines of letters to a font that counts in whole units.</summary>
interface ILetterSource : IDisposable
{
    bool Has(char character);

    /// <returns>the outline in texels, from the place of the pen on the line, y downwards; null for a blank</returns>
    (SKPath? Outline, int Advance) Cut(char character);
}

/// <summary>
/// The letters of a variable typeface. So that small texts don't look uneven, each is taken a little wider or narrower, until the
/// way to the next one is a whole number of units.
/// </summary>
sealed class FittedTypeface : ILetterSource
{
    /// <summary>How far a letter may leave the width that was ordered, in per cent of it.</summary>
    const int Stretch = 25;

    /// <summary>Units that a blank gains before it is rounded, so that words stay apart.</summary>
    const float WiderBlank = 0.2f;

    readonly SKFont[] fonts;
    readonly SKFont usual;

    public FittedTypeface(byte[] file, FontOrder order)
    {
        using var data = SKData.CreateCopy(file);
        using var whole = SKTypeface.FromData(data);
        int reach = (int)(order.Width * Stretch / 100);
        fonts = [.. Enumerable.Range(-reach, 2 * reach + 1).Select(step => Font(whole, order, order.Width + step))];
        usual = fonts[reach];
    }

    static SKFont Font(SKTypeface whole, FontOrder order, float width)
    {
        var axes = order.Axes(width).Select(it =>
            new SKFontVariationPositionCoordinate { Axis = SKFourByteTag.Parse(it.Axis), Value = it.Value });
        return new SKFont(whole.Clone([.. axes]), order.Size * Drawing.TexelsPerUnit) { Hinting = SKFontHinting.None, Subpixel = true };
    }

    public bool Has(char character) => usual.ContainsGlyph(character);

    public (SKPath? Outline, int Advance) Cut(char character)
    {
        ushort glyph = usual.GetGlyph(character);
        float natural = AdvanceOf(usual, glyph);
        int advance = (int)MathF.Round(character == ' ' ? natural + WiderBlank : natural);
        var best = fonts.MinBy(font => MathF.Abs(AdvanceOf(font, glyph) - advance))!;
        return (best.GetGlyphPath(glyph), advance);
    }

    static float AdvanceOf(SKFont font, ushort glyph) => font.GetGlyphWidths([glyph])[0] / Drawing.TexelsPerUnit;

    public void Dispose()
    {
        foreach (var font in fonts)
        {
            font.Typeface.Dispose();
            font.Dispose();
        }
    }
}
