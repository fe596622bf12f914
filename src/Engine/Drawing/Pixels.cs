using Raylib_cs;

namespace Skelmoor.Engine;

/// <summary>A picture in main memory, for inspection or saving: premultiplied, four bytes per pixel, top row first.</summary>
public sealed class Pixels(int width, int height, byte[] bytes)
{
    /// <summary>The largest side of a texture that every graphics card supports.</summary>
    const int MaxSide = 4096;

    readonly byte[] bytes = bytes;

    public int Width { get; } = width;
    public int Height { get; } = height;

    public ReadOnlySpan<byte> Bytes => bytes;

    /// <summary>The colour of a pixel, not premultiplied, counted from the lower left corner like all screen positions.</summary>
    public Color this[int x, int y]
    {
        get
        {
            int first = ((Height - 1 - y) * Width + x) * 4;
            float alpha = bytes[first + 3] / 255f;
            if (alpha == 0)
                return Color.Clear;

            float scale = 1 / (255 * alpha);
            return new Color(bytes[first] * scale, bytes[first + 1] * scale, bytes[first + 2] * scale, alpha);
        }
    }

    /// <summary>Decodes a PNG or JPEG file. Returns null if the file is damaged, has another format, or is far too large.</summary>
    public static unsafe Pixels? Decode(byte[] file)
    {
        if (ImageHeader.Read(file) is not { } header)
            return null;

        bool isValidSize = header.Width is > 0 and <= MaxSide && header.Height is > 0 and <= MaxSide;
        if (!isValidSize)
            return null;

        // Without a window, the log level hasn't been set yet. Only warnings are useful.
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);

        var image = Raylib.LoadImageFromMemory(header.Extension, file);
        if (image.Data == null)
            return null;

        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        Raylib.ImageAlphaPremultiply(ref image);

        byte[] bytes = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * 4).ToArray();
        var pixels = new Pixels(image.Width, image.Height, bytes);
        Raylib.UnloadImage(image);

        return pixels;
    }

    /// <summary>Arranges pictures of equal size in rows, from the top. Unused space in the last row is black.</summary>
    public static Pixels Combine(IReadOnlyList<Pixels> pictures, int columns, int gap)
    {
        int pieceWidth = pictures[0].Width;
        int pieceHeight = pictures[0].Height;
        int rows = (pictures.Count + columns - 1) / columns;
        int width = columns * (pieceWidth + gap) - gap;
        int height = rows * (pieceHeight + gap) - gap;

        // Black is opaque, too.
        byte[] joined = new byte[width * height * 4];
        for (int alpha = 3; alpha < joined.Length; alpha += 4)
            joined[alpha] = 255;

        for (int i = 0; i < pictures.Count; i++)
        {
            int left = i % columns * (pieceWidth + gap);
            int top = i / columns * (pieceHeight + gap);
            for (int row = 0; row < pieceHeight; row++)
            {
                int from = row * pieceWidth * 4;
                int to = ((top + row) * width + left) * 4;
                Array.Copy(pictures[i].bytes, from, joined, to, pieceWidth * 4);
            }
        }

        return new Pixels(width, height, joined);
    }

    public Texture ToTexture(string name) => new(name, Width, Height) { ReadTexels = () => bytes };

    /// <summary>Saves a PNG, creating the folder if needed.</summary>
    public unsafe void Save(string file)
    {
        string path = Path.GetFullPath(file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);

        fixed (byte* first = bytes)
        {
            var image = new Raylib_cs.Image
            {
                Data = first,
                Width = Width,
                Height = Height,
                Mipmaps = 1,
                Format = PixelFormat.UncompressedR8G8B8A8,
            };
            if (!Raylib.ExportImage(image, path))
                throw new IOException($"The picture could not be written to {path}.");
        }
    }
}
