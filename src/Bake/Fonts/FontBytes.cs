namespace Skelmoor.Bake;

/// <summary>Reads the numbers of font files, which put the highest byte first.</summary>
sealed class FontBytes(byte[] data)
{
    public int At { get; set; }

    public int Byte() => data[At++];

    public int Short() => Byte() << 8 | Byte();

    public int Signed() => (short)Short();

    public int Int() => Short() << 16 | Short();

    public byte[] Take(int count)
    {
        At += count;
        return data[(At - count)..At];
    }

    /// <summary>Seven bits a byte; all but the last have the eighth set.</summary>
    public int Packed()
    {
        int value = 0;
        int next;
        do
        {
            next = Byte();
            value = value << 7 | next & 127;
        }
        while (next > 127);
        return value;
    }

    /// <summary>One byte for small numbers; the three highest codes announce larger ones.</summary>
    public int Small() => Byte() switch
    {
        253 => Short(),
        254 => Byte() + 506,
        255 => Byte() + 253,
        var value => value,
    };
}

static class FontStream
{
    public static void Short(this Stream stream, int value)
    {
        stream.WriteByte((byte)(value >> 8));
        stream.WriteByte((byte)value);
    }

    public static void Int(this Stream stream, int value)
    {
        stream.Short(value >> 16);
        stream.Short(value);
    }

    /// <summary>Tables and glyphs start at multiples of four.</summary>
    public static void Align(this Stream stream)
    {
        while (stream.Length % 4 != 0)
            stream.WriteByte(0);
    }
}
