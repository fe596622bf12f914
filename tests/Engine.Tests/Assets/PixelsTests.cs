using System.Buffers.Binary;
using System.IO.Compression;
using Skelmoor.Engine;
using Xunit;

namespace Skelmoor.Tests;

public class PixelsTests
{
    static byte[] MakePng(int width, int height, int bytesOfRows)
    {
        var rows = new MemoryStream();
        using (var zip = new ZLibStream(rows, CompressionLevel.Fastest, leaveOpen: true))
            zip.Write(new byte[bytesOfRows]);
        byte[] size = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(size, width);
        BinaryPrimitives.WriteInt32BigEndian(size.AsSpan(4), height);
        (size[8], size[9]) = (8, 6);
        return [0x89, .. "PNG\r\n\x1a\n"u8, .. Chunk("IHDR"u8, size), .. Chunk("IDAT"u8, rows.ToArray()), .. Chunk("IEND"u8, [])];
    }

    static byte[] Chunk(ReadOnlySpan<byte> type, byte[] content)
    {
        byte[] length = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, content.Length);
        return [.. length, .. type, .. content, 0, 0, 0, 0];
    }

    /// <summary>All of these are small files.</summary>
    [Theory]
    [InlineData(3, 2, 26, true)]
    [InlineData(3, 2, 1 << 24, false)]
    [InlineData(30000, 16000, 26, false)]
    [InlineData(-1, 2, 26, false)]
    public void A_picture_is_measured_before_it_is_unfolded(int width, int height, int bytesOfRows, bool isDecoded) =>
        Assert.Equal(isDecoded, Pixels.Decode(MakePng(width, height, bytesOfRows)) != null);

    /// <summary>With such a chunk a decoder unfolds rows that nobody has measured.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(33)]
    public void A_picture_of_a_makers_own_kind_is_refused(int place)
    {
        byte[] file = MakePng(3, 2, 26);
        Assert.Null(Pixels.Decode([.. file[..place], .. Chunk("CgBI"u8, new byte[4]), .. file[place..]]));
    }

    /// <summary>The size of a JPEG stands behind tables of any length.</summary>
    [Fact]
    public void The_size_of_a_photograph_is_found()
    {
        byte[] file = [0xFF, 0xD8, 0xFF, 0xE0, 0, 4, 1, 2, 0xFF, 0xFF, 0xC4, 0, 3, 9, 0xFF, 0xC2, 0, 11, 8, 1, 0, 2, 0, 3, 0, 0, 0];
        Assert.Equal((".jpg", 512, 256), PictureHeader.Read(file));
    }
}
