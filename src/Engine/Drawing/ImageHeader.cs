using System.Buffers.Binary;
using System.IO.Compression;

namespace Skelmoor.Engine;

/// <summary>Reads the size of a PNG or JPEG before it is decoded, because a few kilobytes may unpack to gigabytes.</summary>
static class ImageHeader
{
    /// <returns>null if the file isn't such a picture, or contains far more data than its size needs</returns>
    public static (string Extension, int Width, int Height)? Read(ReadOnlySpan<byte> file) => file switch
    {
        [0x89, (byte)'P', (byte)'N', (byte)'G', ..] => ReadPng(file),
        [0xFF, 0xD8, ..] => ReadJpeg(file),
        _ => null,
    };

    /// <summary>Reads the size from the first chunk. Returns null if the rows unpack to more data than that size needs.</summary>
    static (string Extension, int Width, int Height)? ReadPng(ReadOnlySpan<byte> file)
    {
        // A chunk consists of its length and its kind, four bytes each, then its data, and a checksum of four bytes.
        const int firstChunk = 8;
        const int chunkOverhead = 12;
        const int sizeBytes = 8;
        if (file.Length < firstChunk + chunkOverhead + sizeBytes || !file.Slice(firstChunk + 4, 4).SequenceEqual("IHDR"u8))
            return null;

        // The first chunk's data begins with width and height.
        int width = BinaryPrimitives.ReadInt32BigEndian(file[16..]);
        int height = BinaryPrimitives.ReadInt32BigEndian(file[20..]);

        var rows = new MemoryStream();
        int position = firstChunk;
        while (position + chunkOverhead <= file.Length)
        {
            int length = BinaryPrimitives.ReadInt32BigEndian(file[position..]);
            if (length < 0 || length > file.Length - position - chunkOverhead)
                break;

            var kind = file.Slice(position + 4, 4);
            // This variant compresses its rows in a way that can't be measured.
            if (kind.SequenceEqual("CgBI"u8))
                return null;

            if (kind.SequenceEqual("IDAT"u8))
                rows.Write(file.Slice(position + 8, length));

            position += chunkOverhead + length;
        }

        // The maximum is eight bytes per pixel and one per row; an interlaced picture has up to twice as many rows.
        long maxBytes = (width * 8L + 2) * height;
        return ExceedsSize(maxBytes, rows) ? null : (".png", width, height);
    }

    static bool ExceedsSize(long maxBytes, MemoryStream rows)
    {
        // A decoder unpacks all the data, including rows beyond the picture's height.
        rows.Position = 0;
        using var unpacking = new ZLibStream(rows, CompressionMode.Decompress);

        byte[] buffer = new byte[1 << 16];
        try
        {
            while (maxBytes >= 0)
            {
                int count = unpacking.Read(buffer);
                if (count == 0)
                    break;

                maxBytes -= count;
            }
        }
        catch (InvalidDataException)
        {
            // The decoder stops here, too.
        }

        return maxBytes < 0;
    }

    /// <summary>Skips segments until the one that starts the picture, and reads the size from there.</summary>
    static (string Extension, int Width, int Height)? ReadJpeg(ReadOnlySpan<byte> file)
    {
        int position = 2;
        while (position + 9 <= file.Length && file[position] == 0xFF)
        {
            byte kind = file[position + 1];
            // Three of these sixteen markers are tables.
            bool beginsPicture = kind is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC);
            if (beginsPicture)
            {
                // Two bytes each for marker and length, and one for the colour depth, precede the size.
                int height = BinaryPrimitives.ReadUInt16BigEndian(file[(position + 5)..]);
                int width = BinaryPrimitives.ReadUInt16BigEndian(file[(position + 7)..]);
                return (".jpg", width, height);
            }

            // A segment may be preceded by any number of fill bytes.
            bool isFillByte = kind == 0xFF;
            if (isFillByte)
                position++;
            else
                position += 2 + BinaryPrimitives.ReadUInt16BigEndian(file[(position + 2)..]);
        }

        return null;
    }
}
