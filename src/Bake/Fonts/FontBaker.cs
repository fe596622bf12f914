/*
 * Turns characters into one packed page of texels and an XML descriptor for it. Bake first
 * measures each letter in whole units, has ShelfPacker place the boxes, then draws all letters
 * twice at the same positions, plain and outlined. Interleave merges both drawings into one page,
 * while Describe records the boxes. Layout is in units and outlines are in texels at full density,
 * so only Draw and the descriptor's density deal with a page of lower resolution.
 */
using System.Runtime.InteropServices;
using System.Xml.Linq;
using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>
/// Draws the letters of one font on a page, and describes their positions in whole units. A texel has two bytes: the letter, and the
/// letter with its outline.
/// </summary>
sealed class FontBaker(FontSpec spec)
{
    const int TexelsPerUnit = Drawing.TexelsPerUnit, ReducedTexelsPerUnit = TexelsPerUnit / 2;

    /// <summary>The height of a line, as a multiple of the font size.</summary>
    const float LineHeight = 1.2f;

    /// <summary>
    /// Offsets lead from the pen position at the top of the line to the corner of the box. All
    /// numbers are units; only Outline is in texels.
    /// </summary>
    sealed record Glyph(char Char, SKPath? Outline, int OffsetX, int OffsetY, int Width, int Height, int Advance);

    /// <param name="glyphSources">a letter comes from the first that has it</param>
    /// <param name="lineGap">extra units between lines, which the game subtracts</param>
    /// <param name="kerning">changes to the distance between two letters, in units</param>
    public (XDocument Descriptor, byte[] Page) Bake(
        IReadOnlyList<IGlyphSource> glyphSources, string characters, int lineGap,
        IEnumerable<(char First, char Second, int Amount)> kerning)
    {
        // The gap counts before the baseline is set, so half of it ends up above the letters. With
        // size 20, CapHeight 700 and no gap, the line is 24 high, capitals 14 and the baseline 19,
        // which leaves 5 above and below.
        int lineHeight = (int)MathF.Round(spec.Size * LineHeight) + lineGap;
        // centres capitals and digits in the line
        int baseline = (int)MathF.Round((lineHeight + spec.Size * spec.CapHeight / 1000) / 2);
        // Characters that no source has are dropped. A repeated character would get two entries,
        // so callers pass each once.
        var glyphs = characters.Order().Select(character => CreateGlyph(character, glyphSources, baseline)).OfType<Glyph>().ToArray();

        const int maxWidth = ShelfPacker.MaxSide / ReducedTexelsPerUnit;
        // Positions are matched to glyphs by index later, so blanks are packed too, with size 0.
        var (positions, pages) = ShelfPacker.Pack([.. glyphs.Select(glyph => (glyph.Width, glyph.Height))], gap: 1, maxWidth);
        // Throws if the letters need more than one page, because the descriptor names a single
        // one.
        var (width, height) = pages.Single();
        // lower resolution if thousands of large letters would exceed the largest texture
        int density = Math.Max(width, height) * TexelsPerUnit > ShelfPacker.MaxSide ? ReducedTexelsPerUnit : TexelsPerUnit;

        using var bitmap = new SKBitmap(width * density, height * density, SKColorType.Alpha8, SKAlphaType.Premul);
        // Both calls draw on the same bitmap, which works because Draw clears it first and returns
        // a copy.
        byte[] plainTexels = Draw(bitmap, density, glyphs, positions, baseline, outlineWidth: 0);
        byte[] outlinedTexels = Draw(bitmap, density, glyphs, positions, baseline, spec.OutlineWidth);

        var common = CreateElement("common",
            ("lineHeight", lineHeight), ("base", baseline), ("scaleW", width), ("scaleH", height), ("pages", 1), ("packed", 0),
            ("alphaChnl", 1), ("redChnl", 0), ("greenChnl", 0), ("blueChnl", 0));
        var descriptor = Describe(common, density, glyphs.Zip(positions, DescribeGlyph), kerning);
        return (descriptor, Interleave(plainTexels, outlinedTexels));
    }

    static byte[] Interleave(byte[] plainTexels, byte[] outlinedTexels)
    {
        var page = new byte[plainTexels.Length * 2];
        for (int i = 0; i < plainTexels.Length; i++)
        {
            // Texel 3, for example, fills bytes 6 and 7.
            page[i * 2] = plainTexels[i];
            page[i * 2 + 1] = outlinedTexels[i];
        }

        return page;
    }

    Glyph? CreateGlyph(char character, IReadOnlyList<IGlyphSource> glyphSources, int baseline)
    {
        // The order of the sources decides whose letter is used when several have it.
        if (glyphSources.FirstOrDefault(source => source.Has(character)) is not { } source)
            return null;

        var (outline, advance) = source.GetGlyph(character);
        // a blank only has a width
        if (outline == null || outline.IsEmpty)
            return new Glyph(character, Outline: null, OffsetX: 0, OffsetY: 0, Width: 0, Height: 0, advance);

        var box = outline.TightBounds;
        // The plain letter gets room for the outline too, so that both drawings share one box.
        box.Inflate(spec.OutlineWidth * TexelsPerUnit, spec.OutlineWidth * TexelsPerUnit);

        // Rounding outwards keeps partly covered units: edges at -0.3 and 6.2 become -1 and 7, a
        // width of 8.
        int x = (int)MathF.Floor(box.Left / TexelsPerUnit);
        int y = (int)MathF.Floor(box.Top / TexelsPerUnit);
        int right = (int)MathF.Ceiling(box.Right / TexelsPerUnit);
        int bottom = (int)MathF.Ceiling(box.Bottom / TexelsPerUnit);
        // With y down, a top 14 above the baseline is -14; a baseline of 19 makes the offset 5.
        return new Glyph(character, outline, x, y + baseline, right - x, bottom - y, advance);
    }

    static byte[] Draw(SKBitmap bitmap, int density, Glyph[] glyphs, ShelfPacker.Position[] positions, int baseline, float outlineWidth)
    {
        // A stroke is centred on the path, so half of it falls inside the letter. Twice the width
        // leaves the full outline outside.
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            Style = outlineWidth > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
            StrokeWidth = 2 * outlineWidth * TexelsPerUnit,
            StrokeJoin = SKStrokeJoin.Round,
        };

        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        // Outlines are made for full density, so a reduced page halves them here.
        canvas.Scale((float)density / TexelsPerUnit);

        foreach (var (glyph, position) in glyphs.Zip(positions))
        {
            if (glyph.Outline == null)
                continue;

            canvas.Save();
            // Adding the baseline cancels the one in OffsetY, which moves the box's corner exactly
            // to its packed position.
            canvas.Translate((position.X - glyph.OffsetX) * TexelsPerUnit, (position.Y - glyph.OffsetY + baseline) * TexelsPerUnit);
            canvas.DrawPath(glyph.Outline, paint);
            canvas.Restore();
        }

        canvas.Flush();

        // Rows are copied one by one, as the bitmap may pad them beyond its width.
        var texels = new byte[bitmap.Width * bitmap.Height];
        for (int y = 0; y < bitmap.Height; y++)
            Marshal.Copy(bitmap.GetPixels() + y * bitmap.RowBytes, texels, y * bitmap.Width, bitmap.Width);

        return texels;
    }

    /// <summary>
    /// Positions and sizes stay in units at either density; the page's "texels" attribute tells a
    /// reader how to convert them.
    /// </summary>
    XDocument Describe(
        XElement common, int density, IEnumerable<XElement> chars, IEnumerable<(char First, char Second, int Amount)> kerning) =>
        new(new XElement("font",
            CreateElement("info",
                ("face", spec.Family), ("size", (int)spec.Size), ("bold", 0), ("italic", 0), ("charset", ""), ("unicode", 1),
                ("stretchH", 100), ("smooth", 1), ("aa", 1), ("padding", "0,0,0,0"), ("spacing", "1,1"),
                ("outline", (int)MathF.Round(spec.OutlineWidth))),
            common,
            new XElement("pages", CreateElement("page", ("id", 0), ("file", spec.Family + ".page"), ("texels", density))),
            new XElement("chars", chars),
            new XElement("kernings", kerning.Select(pair =>
                CreateElement("kerning", ("first", (int)pair.First), ("second", (int)pair.Second), ("amount", pair.Amount))))));

    static XElement DescribeGlyph(Glyph glyph, ShelfPacker.Position position) => CreateElement("char",
        ("id", (int)glyph.Char), ("x", position.X), ("y", position.Y), ("width", glyph.Width), ("height", glyph.Height),
        ("xoffset", glyph.OffsetX), ("yoffset", glyph.OffsetY), ("xadvance", glyph.Advance), ("page", 0), ("chnl", 15));

    static XElement CreateElement(string name, params (string Name, object Value)[] attributes) =>
        new(name, attributes.Select(it => new XAttribute(it.Name, it.Value)));
}
