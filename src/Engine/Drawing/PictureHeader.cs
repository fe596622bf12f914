using System.Buffers.Binary;
using System.IO.Compression;

namespace Skelmoor.Engine;

/// <summary>How large a PNG or JPEG is, before anybody unfolds it: a few kilobytes may stand for gigabytes.</summary>
static class PictureHeader
{
    /// <returns>none if the file is no such picture, or holds far more than it says</returns>
    public static (string Ending, int Width, int Height)? Read(ReadOnlySpan<byte> file) => file switch
    {
        [0x89, (byte)'P', (byte)'N', (byte)'G', ..] => ReadPng(file),
        [0xFF, 0xD8, ..] => ReadJpeg(file),
        _ => null,
    };

    /// <summary>
    /// Chunks follow each other, each between its length and a checksum. The first has the size, and some the rows. One kind says that the
    /// rows are packed in a way of its maker, which nobody could measure here.
    /// </summary>
    static (string, int, int)? ReadPng(ReadOnlySpan<byte> file)
    {
        const int first = 8, frame = 12;
        if (file.Length < first + frame + 8 || !file.Slice(first + 4, 4).SequenceEqual("IHDR"u8))
            return null;
        int width = BinaryPrimitives.ReadInt32BigEndian(file[16..]), height = BinaryPrimitives.ReadInt32BigEndian(file[20..]);
        var rows = new MemoryStream();
        for (int at = first; at + frame <= file.Length;)
        {
            int length = BinaryPrimitives.ReadInt32BigEndian(file[at..]);
            if (length < 0 || length > file.Length - at - frame)
                break;
            if (file.Slice(at + 4, 4).SequenceEqual("CgBI"u8))
                return null;
            if (file.Slice(at + 4, 4).SequenceEqual("IDAT"u8))
                rows.Write(file.Slice(at + 8, length));
            at += frame + length;
        }
        // Eight bytes a pixel and one a row are the most that there are, and an interlaced picture has up to twice the rows.
        return InflatesBeyond((width * 8L + 2) * height, rows) ? null : (".png", width, height);
    }

    /// <summary>A decoder unfolds all rows, also those that the picture has no room for.</summary>
    static bool InflatesBeyond(long most, MemoryStream rows)
    {
        rows.Position = 0;
        using var unpacking = new ZLibStream(rows, CompressionMode.Decompress);
        byte[] piece = new byte[1 << 16];
        try
        {
            for (int count; most >= 0 && (count = unpacking.Read(piece)) > 0;)
                most -= count;
        }
        catch (InvalidDataException)
        {
            // The decoder stops at the same place.
        }
        return most < 0;
    }

    /// <summary>Segments follow each other, each with its length, until one begins the picture.</summary>
    static (string, int, int)? ReadJpeg(ReadOnlySpan<byte> file)
    {
        for (int at = 2; at + 9 <= file.Length && file[at] == 0xFF;)
        {
            byte kind = file[at + 1];
            // Of these sixteen, three are tables.
            if (kind is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return (".jpg", BinaryPrimitives.ReadUInt16BigEndian(file[(at + 7)..]),
                    BinaryPrimitives.ReadUInt16BigEndian(file[(at + 5)..]));
            // Any number of these bytes may fill the gap before a segment.
            at += kind == 0xFF ? 1 : 2 + BinaryPrimitives.ReadUInt16BigEndian(file[(at + 2)..]);
        }
        return null;
    }
}
