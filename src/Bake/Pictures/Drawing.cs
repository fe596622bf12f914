using System.Globalization;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Skelmoor.Bake;

/// <summary>A piece of a drawing, which becomes one picture.</summary>
/// <param name="Svg">a whole document that shows this piece alone</param>
/// <param name="Box">left, top, width and height of what the document shows</param>
/// <param name="PivotX">in the drawing</param>
/// <param name="IsTrimmed">whether it is cropped to what is drawn, plus one transparent texel on each side</param>
public sealed record Piece(
    string Name, string Svg, float[] Box, float PivotX, float PivotY, bool IsTrimmed, Dictionary<string, float[]>? Metadata)
{
    /// <summary>Returns a document with only this content. It has the root's attributes, except for size and "data-" attributes.</summary>
    public static string CreateDocument(XElement root, float[] box, IEnumerable<XElement> content)
    {
        var document = new XElement(root.Name, root.Attributes().Where(IsInherited),
            new XAttribute("viewBox", string.Join(' ', box.Select(Text))),
            new XAttribute("width", Text(box[2])),
            new XAttribute("height", Text(box[3])),
            content);
        return document.ToString(SaveOptions.DisableFormatting);

        static string Text(float number) => number.ToString(CultureInfo.InvariantCulture);

        static bool IsInherited(XAttribute attribute)
        {
            string name = attribute.Name.LocalName;
            return !attribute.IsNamespaceDeclaration && name is not ("viewBox" or "width" or "height") && !name.StartsWith("data-");
        }
    }
}

/// <summary>Texels of one piece: premultiplied, four bytes each, rows from the top.</summary>
/// <param name="PivotX">in units from the left edge</param>
/// <param name="PivotY">in units from the lower edge</param>
public sealed record Picture(string Name, int Width, int Height, float PivotX, float PivotY, byte[] Texels);

/// <summary>All pieces of one source file, which are drawn together.</summary>
/// <param name="prefix">precedes the names of the pieces in the game</param>
public sealed class Drawing(string file, string prefix, IReadOnlyList<Piece> pieces)
{
    public const int TexelsPerUnit = 4;

    public string File { get; } = file;
    public string Prefix { get; } = prefix;
    public IReadOnlyList<Piece> Pieces { get; } = pieces;

    /// <summary>A hash of the pictures, not of the rest of the file.</summary>
    public string Key { get; } = Hash(pieces);

    static string Hash(IReadOnlyList<Piece> pieces)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var piece in pieces)
        {
            string content = FormattableString.Invariant($"{piece.Name}|{piece.PivotX}|{piece.PivotY}|{piece.IsTrimmed}|{piece.Svg}\n");
            hash.AppendData(Encoding.UTF8.GetBytes(content));
        }

        return Convert.ToHexString(hash.GetHashAndReset())[..32];
    }

    /// <summary>Draws the pieces. Reports and omits those that can't be drawn or show nothing.</summary>
    public Picture[] Draw(Faults faults)
    {
        return [.. Pieces.Select(DrawPiece).OfType<Picture>()];

        Picture? DrawPiece(Piece piece) => Draw(piece, reason => faults.Add(File, $"{piece.Name} {reason}"));
    }

    static Picture? Draw(Piece piece, Action<string> report)
    {
        using var svg = SKSvg.CreateFromSvg(piece.Svg);
        if (svg.Picture == null)
        {
            report("cannot be drawn");
            return null;
        }

        int width = (int)MathF.Ceiling(piece.Box[2]);
        int height = (int)MathF.Ceiling(piece.Box[3]);
        using var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.DrawPicture(svg.Picture);
        }

        var part = GetDrawnBounds(bitmap);
        if (part.IsEmpty)
        {
            report("shows nothing");
            return null;
        }

        if (!piece.IsTrimmed)
            part = new SKRectI(0, 0, bitmap.Width, bitmap.Height);

        return new Picture(
            piece.Name,
            part.Width,
            part.Height,
            PivotX: (piece.PivotX - piece.Box[0] - part.Left) / TexelsPerUnit,
            PivotY: (part.Bottom - (piece.PivotY - piece.Box[1])) / TexelsPerUnit,
            Crop(bitmap, part));
    }

    /// <summary>
    /// Returns the part of the bitmap that is drawn, plus one transparent texel on each side, which keeps rotated edges smooth.
    /// </summary>
    static SKRectI GetDrawnBounds(SKBitmap bitmap)
    {
        var texels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        var part = SKRectI.Empty;
        for (int y = 0; y < bitmap.Height; y++)
        {
            var row = texels.Slice(y * bitmap.Width, bitmap.Width);
            int first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;

            var line = new SKRectI(first, y, row.LastIndexOfAnyExcept(0u) + 1, y + 1);
            part = part.IsEmpty ? line : SKRectI.Union(part, line);
        }

        return part.IsEmpty ? part : SKRectI.Inflate(part, 1, 1);
    }

    static byte[] Crop(SKBitmap bitmap, SKRectI part)
    {
        var croppedTexels = new byte[part.Width * part.Height * 4];
        var texels = bitmap.GetPixelSpan();
        // the transparent texels may be outside the bitmap
        var visiblePart = SKRectI.Intersect(part, new SKRectI(0, 0, bitmap.Width, bitmap.Height));
        for (int y = visiblePart.Top; y < visiblePart.Bottom; y++)
        {
            var row = texels.Slice((y * bitmap.Width + visiblePart.Left) * 4, visiblePart.Width * 4);
            int start = (y - part.Top) * part.Width + visiblePart.Left - part.Left;
            row.CopyTo(croppedTexels.AsSpan(start * 4));
        }

        return croppedTexels;
    }
}
