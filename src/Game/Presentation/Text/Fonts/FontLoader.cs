/*
 * Turns the XML of a font descriptor into a FontFile in one pass, with no state kept between
 * calls. Load finds the sections under the root element, and small helpers read their attributes
 * as text or whole numbers. A missing section or attribute throws instead of getting a default,
 * except a page's "texels", which falls back to Texture.TexelsPerUnit. BMFont.Init relies on this:
 * it calls Load before it changes its own fields, so a failed load leaves the font as it was.
 */
using System.Globalization;
using System.Xml.Linq;

namespace Skelmoor.Fonts;

/// <summary>Reads the descriptor stored beside a font's page.</summary>
public static class FontLoader
{
    /// <summary>
    /// The root element's name isn't checked, only its content. Letter IDs aren't compared here
    /// either; a duplicate throws later, when BMFont.Init builds its dictionary.
    /// </summary>
    public static FontFile Load(Stream stream)
    {
        var font = XElement.Load(stream);
        var info = Child(font, "info");
        var common = Child(font, "common");
        int[] padding = Numbers(info, "padding", count: 4);
        int[] spacing = Numbers(info, "spacing", count: 2);
        return new FontFile
        {
            Info = new FontInfo(
                Text(info, "face"), Number(info, "size"), Number(info, "bold"), Number(info, "italic"), Text(info, "charset"),
                Number(info, "unicode"), Number(info, "stretchH"), Number(info, "smooth"), Number(info, "aa"),
                new Rectangle(padding[0], padding[1], padding[2], padding[3]),
                new Point(spacing[0], spacing[1]),
                Number(info, "outline")),
            Common = new FontCommon(
                Number(common, "lineHeight"), Number(common, "base"), Number(common, "scaleW"), Number(common, "scaleH"),
                Number(common, "pages"), Number(common, "packed"), Number(common, "alphaChnl"), Number(common, "redChnl"),
                Number(common, "greenChnl"), Number(common, "blueChnl")),
            Pages = Children(font, "pages", "page", it => new FontPage(
                Number(it, "id"), Text(it, "file"), (int?)it.Attribute("texels") ?? Texture.TexelsPerUnit)),
            Chars = Children(font, "chars", "char", it => new FontChar(
                Number(it, "id"), Number(it, "x"), Number(it, "y"), Number(it, "width"), Number(it, "height"),
                Number(it, "xoffset"), Number(it, "yoffset"), Number(it, "xadvance"), Number(it, "page"), Number(it, "chnl"))),
            Kernings = Children(font, "kernings", "kerning", it => new FontKerning(
                Number(it, "first"), Number(it, "second"), Number(it, "amount"))),
        };
    }

    static XElement Child(XElement element, string name) =>
        element.Element(name) ?? throw new InvalidDataException($"The font has no \"{name}\".");

    /// <summary>
    /// The list element must exist even if it has no entries, as for a font without kerning.
    /// Entries are read at once, so a malformed one throws within Load.
    /// </summary>
    static List<T> Children<T>(XElement font, string list, string name, Func<XElement, T> read) =>
        [.. Child(font, list).Elements(name).Select(read)];

    static string Text(XElement element, string name) => element.Attribute(name)?.Value
        ?? throw new InvalidDataException($"\"{element.Name}\" of the font has no \"{name}\".");

    static int Number(XElement element, string name) => int.Parse(Text(element, name), CultureInfo.InvariantCulture);

    /// <summary>
    /// Splits a value such as "1,2,3,4" at its commas. Surplus numbers are accepted, and Load
    /// ignores them; an empty value already fails in int.Parse, before the count is checked.
    /// </summary>
    static int[] Numbers(XElement element, string name, int count)
    {
        var numbers = Text(element, name).Split(',').Select(word => int.Parse(word, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length >= count
            ? numbers
            : throw new InvalidDataException($"\"{name}\" of the font needs {count} numbers.");
    }
}
