using SkiaSharp;
using Svg.Skia;

namespace Skelmoor.Bake;

/// <summary>Draws the program's icon for Windows: one file with a PNG for each size.</summary>
static class ProgramIcon
{
    public const string File = "icon.ico";

    const string Source = "art/kit/app/icon.svg";

    const int HeaderSize = 6, EntrySize = 16;

    static readonly int[] sizes = [256, 64, 48, 32, 24, 16];

    public static void Bake(Sources sources, BakedFolder target)
    {
        if (!sources.Has(Source))
            return;

        using var svg = SKSvg.CreateFromSvg(sources.ReadText(Source));
        if (svg.Picture is not { } drawing)
        {
            sources.Faults.Add(Source, "this icon cannot be drawn");
            return;
        }

        var pictures = Array.ConvertAll(sizes, size => Draw(drawing, size));
        var content = new MemoryStream();
        using var writer = new BinaryWriter(content);

        // always 0
        writer.Write((ushort)0);
        // 1 is an icon, 2 would be a cursor
        writer.Write((ushort)1);
        writer.Write((ushort)sizes.Length);

        int start = HeaderSize + EntrySize * sizes.Length;
        foreach (var (size, picture) in sizes.Zip(pictures))
        {
            // 256 is written as 0
            writer.Write((byte)size);
            writer.Write((byte)size);
            // no palette
            writer.Write((ushort)0);
            // one plane of 32 bits a pixel
            writer.Write((ushort)1);
            writer.Write((ushort)32);
            writer.Write(picture.Length);
            writer.Write(start);
            start += picture.Length;
        }

        foreach (byte[] picture in pictures)
            writer.Write(picture);

        target.Write(File, content.ToArray());
    }

    static byte[] Draw(SKPicture drawing, int size)
    {
        using var bitmap = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.Scale(size / drawing.CullRect.Width, size / drawing.CullRect.Height);
            canvas.DrawPicture(drawing);
        }

        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
