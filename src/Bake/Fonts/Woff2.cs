using System.IO.Compression;
using System.Numerics;

namespace Skelmoor.Bake;

/// <summary>Unpacks a web font into the TrueType file that can be drawn.</summary>
static class Woff2
{
    const int FormatAt = 4, CountAt = 12, PackedSizeAt = 20, TablesAt = 48;

    /// <summary>Names of the usual tables, four letters each; a table names its own by number.</summary>
    const string Tags = "cmapheadhheahmtxmaxpnameOS/2postcvt fpgmglyflocaprepCFF VORGEBDTEBLCgasphdmxkernLTSHPCLTVDMXvheavmtx"
        + "BASEGDEFGPOSGSUBEBSCJSTFMATHCBDTCBLCCOLRCPALSVG sbixacntavarbdatblocbslncvarfdscfeatfmtxfvargvarhstyjustlcarmortmorx"
        + "opbdproptrakZapfSilfGlatGlocFeatSill";
    const int OwnTag = 63;

    public static byte[] Unpack(byte[] file)
    {
        var reader = new FontBytes(file) { At = FormatAt };
        int format = reader.Int();
        reader.At = CountAt;
        int count = reader.Short();
        reader.At = PackedSizeAt;
        int packedSize = reader.Int();
        reader.At = TablesAt;

        var tables = new SortedDictionary<string, byte[]>(StringComparer.Ordinal);
        var order = new List<string>();
        for (int i = 0; i < count; i++)
        {
            var (tag, size) = TableHeader(reader);
            order.Add(tag);
            tables[tag] = new byte[size];
        }
        using (var packed = new BrotliStream(new MemoryStream(file, reader.At, packedSize), CompressionMode.Decompress))
            foreach (string tag in order)
                packed.ReadExactly(tables[tag]);

        (tables["glyf"], tables["loca"]) = Woff2Outlines.Join(tables["glyf"]);
        const int placeFormat = 51;
        tables["head"][placeFormat] = 1;
        return Write(format, tables);
    }

    static (string Tag, int Size) TableHeader(FontBytes reader)
    {
        int flags = reader.Byte();
        int known = flags & OwnTag;
        string tag = known == OwnTag ? string.Concat(reader.Take(4).Select(letter => (char)letter)) : Tags.Substring(known * 4, 4);
        int size = reader.Packed();
        // the outlines are stored rearranged; their second size is the packed one
        if (tag is "glyf" or "loca")
            return (tag, reader.Packed());
        return flags <= OwnTag ? (tag, size) : throw new NotSupportedException($"The table {tag} is stored in an unknown way.");
    }

    static byte[] Write(int format, SortedDictionary<string, byte[]> tables)
    {
        const int entrySize = 16;
        int count = tables.Count;
        int log = BitOperations.Log2((uint)count);
        var file = new MemoryStream();
        file.Int(format);
        file.Short(count);
        file.Short(entrySize << log);
        file.Short(log);
        file.Short(count * entrySize - (entrySize << log));
        int at = 12 + entrySize * count;
        foreach (var (tag, content) in tables)
        {
            foreach (char letter in tag)
                file.WriteByte((byte)letter);
            file.Int(Sum(content));
            file.Int(at);
            file.Int(content.Length);
            at += content.Length + 3 & ~3;
        }
        foreach (byte[] content in tables.Values)
        {
            file.Write(content);
            file.Align();
        }
        return file.ToArray();
    }

    static int Sum(byte[] content)
    {
        int sum = 0;
        for (int i = 0; i < content.Length; i++)
            sum += content[i] << 24 - i % 4 * 8;
        return sum;
    }
}
