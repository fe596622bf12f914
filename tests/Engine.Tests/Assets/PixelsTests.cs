using System.Buffers.Binary;
using System.IO.Compression;

namespace Skelmoor.Tests;

public class PixelsTests
{
    /// <summary>The data of 3 x 2 pixels: each row has one byte for its filter and four per pixel.</summary>
    const int FittingRowBytes = 2 * (1 + 3 * 4);

    static byte[] MakePng(int width, int height, int rowBytes)
    {
        var rows = new MemoryStream();
        using (var zip = new ZLibStream(rows, CompressionLevel.Fastest, leaveOpen: true))
            zip.Write(new byte[rowBytes]);

        byte[] size = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(size, width);
        BinaryPrimitives.WriteInt32BigEndian(size.AsSpan(4), height);
        size[8] = 8; // bits a channel
        size[9] = 6; // colours with transparency

        return [0x89, .. "PNG\r\n\x1a\n"u8, .. Chunk("IHDR"u8, size), .. Chunk("IDAT"u8, rows.ToArray()), .. Chunk("IEND"u8, [])];
    }

    static byte[] Chunk(ReadOnlySpan<byte> type, byte[] content)
    {
        byte[] length = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, content.Length);
        return [.. length, .. type, .. content, 0, 0, 0, 0];
    }

    /// <summary>All of these files are small, but some would fill the memory when decoded.</summary>
    [Theory]
    [InlineData(3, 2, FittingRowBytes, true)]
    [InlineData(3, 2, 1 << 24, false)]
    [InlineData(30000, 16000, FittingRowBytes, false)]
    [InlineData(-1, 2, FittingRowBytes, false)]
    public void A_PNG_is_refused_unless_its_size_is_sensible_and_fits_its_data(int width, int height, int rowBytes, bool isDecoded) =>
        Assert.Equal(isDecoded, Pixels.Decode(MakePng(width, height, rowBytes)) != null);

    /// <summary>Such a chunk makes a decoder unpack rows of unchecked size.</summary>
    [Theory]
    [InlineData(8)] // before the chunk with the size
    [InlineData(33)] // after it
    public void A_PNG_with_a_proprietary_chunk_is_refused(int position)
    {
        byte[] file = MakePng(3, 2, FittingRowBytes);
        Assert.Null(Pixels.Decode([.. file[..position], .. Chunk("CgBI"u8, new byte[4]), .. file[position..]]));
    }

    [Fact]
    public void The_size_of_a_JPEG_is_found_after_its_tables()
    {
        byte[] file =
        [
            0xFF, 0xD8, // start of the file
            0xFF, 0xE0, 0, 4, 1, 2, // a segment, which begins with its length
            0xFF, // a filler
            0xFF, 0xC4, 0, 3, 9, // a table, with a marker among those of pictures
            0xFF, 0xC2, 0, 11, 8, 1, 0, 2, 0, 3, 0, 0, 0, // the picture: 1 * 256 pixels high, 2 * 256 wide
        ];
        Assert.Equal((".jpg", 512, 256), ImageHeader.Read(file));
    }
}
