using System.Runtime.InteropServices;
using System.Xml.Linq;
using SkiaSharp;

namespace Skelmoor.Bake;

/// <summary>
/// Draws the letters of one font on a page of two bytes a texel: the letter, and the letter with its outline. The descriptor
/// counts in whole units from the top.
/// </summary>
sealed class FontBaker : IDisposable
{
    const int Texels = Drawing.TexelsPerUnit;

    /// <summary>Advances are rounded up more often than down: rounded to the nearest, the words of small fonts run together.</summary>
    const float RoundUp = 0.7f;

    sealed record Letter(char Char, ushort Glyph, int OffsetX, int OffsetY, int Width, int Height, int Advance);

    readonly FontOrder order;
    readonly byte[] file;
    readonly SKTypeface typeface;
    readonly SKFont font;
    readonly float ascent;
    readonly float descent;

    public FontBaker(byte[] file, FontOrder order)
    {
        this.file = file;
        this.order = order;
        using var data = SKData.CreateCopy(file);
        using var whole = SKTypeface.FromData(data);
        typeface = whole.Clone([.. order.Axes.Select(it =>
            new SKFontVariationPositionCoordinate { Axis = SKFourByteTag.Parse(it.Axis), Value = it.Value })]);
        font = new SKFont(typeface, order.Size * Texels) { Hinting = SKFontHinting.None, Subpixel = true };
        ascent = -font.Metrics.Ascent;
        descent = font.Metrics.Descent;
    }

    public (XDocument Descriptor, byte[] Page) Bake(string characters)
    {
        var letters = characters.Distinct().Where(letter => font.ContainsGlyph(letter)).Order().Select(Measure).ToArray();
        var (places, pages) = Shelves.Fill([.. letters.Select(letter => (letter.Width, letter.Height))], gap: 1);
        var (width, height) = pages.Single();
        byte[] fill = Draw(letters, places, width, height, outline: 0);
        byte[] outlined = Draw(letters, places, width, height, order.Outline);
        var page = new byte[fill.Length * 2];
        for (int i = 0; i < fill.Length; i++)
        {
            page[i * 2] = fill[i];
            page[i * 2 + 1] = outlined[i];
        }
        return (Describe(letters, places, width, height), page);
    }

    Letter Measure(char character)
    {
        ushort glyph = font.GetGlyph(character);
        using var path = font.GetGlyphPath(glyph);
        int advance = (int)MathF.Floor(font.GetGlyphWidths([glyph])[0] / Texels + RoundUp);
        if (path == null || path.IsEmpty)
            return new Letter(character, glyph, 0, 0, 0, 0, advance);
        var box = path.TightBounds;
        box.Inflate(order.Outline * Texels + 1, order.Outline * Texels + 1);
        int x = (int)MathF.Floor(box.Left / Texels);
        int y = (int)MathF.Floor((box.Top + ascent) / Texels);
        int right = (int)MathF.Ceiling(box.Right / Texels);
        int bottom = (int)MathF.Ceiling((box.Bottom + ascent) / Texels);
        return new Letter(character, glyph, x, y, right - x, bottom - y, advance);
    }

    byte[] Draw(Letter[] letters, Shelves.Place[] places, int width, int height, float outline)
    {
        using var paint = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
            StrokeWidth = 2 * outline * Texels,
            StrokeJoin = SKStrokeJoin.Round,
        };
        using var bitmap = new SKBitmap(width * Texels, height * Texels, SKColorType.Alpha8, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear();
        foreach (var (letter, place) in letters.Zip(places))
        {
            using var path = font.GetGlyphPath(letter.Glyph);
            if (path == null)
                continue;
            canvas.Save();
            canvas.Translate((place.X - letter.OffsetX) * Texels, (place.Y - letter.OffsetY) * Texels + ascent);
            canvas.DrawPath(path, paint);
            canvas.Restore();
        }
        canvas.Flush();
        var texels = new byte[bitmap.Width * bitmap.Height];
        for (int y = 0; y < bitmap.Height; y++)
            Marshal.Copy(bitmap.GetPixels() + y * bitmap.RowBytes, texels, y * bitmap.Width, bitmap.Width);
        return texels;
    }

    XDocument Describe(Letter[] letters, Shelves.Place[] places, int width, int height)
    {
        var kernings = Kerning.Pairs(file, order, [.. letters.Select(letter => letter.Char)]);
        return new XDocument(new XElement("font",
            Element("info",
                ("face", order.Name), ("size", (int)order.Size), ("bold", 0), ("italic", 0), ("charset", ""), ("unicode", 1),
                ("stretchH", 100), ("smooth", 1), ("aa", 1), ("padding", "0,0,0,0"), ("spacing", "1,1"),
                ("outline", (int)MathF.Round(order.Outline))),
            Element("common",
                ("lineHeight", (int)MathF.Round((ascent + descent) / Texels) + order.Slack), ("base", (int)MathF.Round(ascent / Texels)),
                ("scaleW", width), ("scaleH", height), ("pages", 1), ("packed", 0),
                ("alphaChnl", 1), ("redChnl", 0), ("greenChnl", 0), ("blueChnl", 0)),
            new XElement("pages", Element("page", ("id", 0), ("file", order.Name + ".page"))),
            new XElement("chars", letters.Zip(places, Describe)),
            new XElement("kernings", kernings.Select(pair =>
                Element("kerning", ("first", (int)pair.First), ("second", (int)pair.Second), ("amount", pair.Amount))))));
    }

    static XElement Describe(Letter letter, Shelves.Place place) => Element("char",
        ("id", (int)letter.Char), ("x", place.X), ("y", place.Y), ("width", letter.Width), ("height", letter.Height),
        ("xoffset", letter.OffsetX), ("yoffset", letter.OffsetY), ("xadvance", letter.Advance), ("page", 0), ("chnl", 15));

    static XElement Element(string name, params (string Name, object Value)[] attributes) =>
        new(name, attributes.Select(it => new XAttribute(it.Name, it.Value)));

    public void Dispose()
    {
        font.Dispose();
        typeface.Dispose();
    }
}
