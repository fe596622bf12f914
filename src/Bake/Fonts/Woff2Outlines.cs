namespace Skelmoor.Bake;

/// <summary>
/// In a web font the parts of all glyphs lie in seven streams: how many contours, how many points, their flags and so on. Here
/// they come together glyph by glyph.
/// </summary>
sealed class Woff2Outlines
{
    // bits of a glyph that is made of other glyphs
    const int WordArguments = 1, OneScale = 8, MoreParts = 32, TwoScales = 64, Matrix = 128, HasCode = 256;

    readonly FontBytes contours, points, flags, coordinates, composites, boxes, code;
    readonly byte[] boxed;
    readonly byte[] crossing;
    readonly MemoryStream glyphs = new();

    Woff2Outlines(FontBytes table, int count, bool hasCrossing)
    {
        var streams = Enumerable.Range(0, 7).Select(_ => table.Int()).ToArray().Select(size => new FontBytes(table.Take(size))).ToArray();
        (contours, points, flags, coordinates) = (streams[0], streams[1], streams[2], streams[3]);
        (composites, boxes, code) = (streams[4], streams[5], streams[6]);
        boxed = boxes.Take((count + 31 >> 5) * 4);
        crossing = hasCrossing ? table.Take(count + 7 >> 3) : new byte[count];
    }

    /// <summary>The glyphs, and the table that says where each starts.</summary>
    public static (byte[] Glyphs, byte[] Places) Join(byte[] stored)
    {
        var table = new FontBytes(stored) { At = 2 };
        bool hasCrossing = (table.Short() & 1) != 0;
        int count = table.Short();
        table.At = 8;
        var outlines = new Woff2Outlines(table, count, hasCrossing);
        var places = new MemoryStream();
        for (int glyph = 0; glyph < count; glyph++)
        {
            outlines.glyphs.Align();
            places.Int((int)outlines.glyphs.Length);
            outlines.Add(glyph);
        }
        outlines.glyphs.Align();
        places.Int((int)outlines.glyphs.Length);
        return (outlines.glyphs.ToArray(), places.ToArray());
    }

    void Add(int glyph)
    {
        int count = contours.Signed();
        if (count == 0)
            return;
        glyphs.Short(count);
        if (count < 0)
            AddComposite();
        else
            AddContours(glyph, count);
    }

    void AddComposite()
    {
        glyphs.Write(boxes.Take(8));
        int part;
        int all = 0;
        do
        {
            part = composites.Short();
            all |= part;
            glyphs.Short(part);
            int scales = (part & OneScale) != 0 ? 2 : (part & TwoScales) != 0 ? 4 : (part & Matrix) != 0 ? 8 : 0;
            glyphs.Write(composites.Take(2 + ((part & WordArguments) != 0 ? 4 : 2) + scales));
        }
        while ((part & MoreParts) != 0);
        if ((all & HasCode) != 0)
            AddCode();
    }

    void AddCode()
    {
        int length = coordinates.Small();
        glyphs.Short(length);
        glyphs.Write(code.Take(length));
    }

    void AddContours(int glyph, int count)
    {
        var ends = new int[count];
        int total = 0;
        for (int i = 0; i < count; i++)
        {
            total += points.Small();
            ends[i] = total - 1;
        }
        var onCurve = new byte[total];
        var steps = new (int X, int Y)[total];
        int x = 0, y = 0, left = short.MaxValue, bottom = short.MaxValue, right = short.MinValue, top = short.MinValue;
        for (int i = 0; i < total; i++)
        {
            int flag = flags.Byte();
            onCurve[i] = (byte)(flag < 128 ? 1 : 0);
            steps[i] = Step(flag & 127);
            x += steps[i].X;
            y += steps[i].Y;
            (left, right) = (Math.Min(left, x), Math.Max(right, x));
            (bottom, top) = (Math.Min(bottom, y), Math.Max(top, y));
        }
        if (IsSet(boxed, glyph))
            glyphs.Write(boxes.Take(8));
        else
            foreach (int side in (int[])[left, bottom, right, top])
                glyphs.Short(side);
        foreach (int end in ends)
            glyphs.Short(end);
        if (IsSet(crossing, glyph))
            onCurve[0] |= 64;
        AddCode();
        glyphs.Write(onCurve);
        foreach (var step in steps)
            glyphs.Short(step.X);
        foreach (var step in steps)
            glyphs.Short(step.Y);
    }

    /// <summary>The way from one point to the next: the flag says how many bits each direction takes, and their signs.</summary>
    (int X, int Y) Step(int flag)
    {
        int signX = (flag & 1) * 2 - 1;
        int signY = (flag & 2) - 1;
        int first = coordinates.Byte();
        if (flag < 10)
            return (0, signX * ((flag & 14) << 7 | first));
        if (flag < 20)
            return (signX * ((flag - 10 & 14) << 7 | first), 0);
        if (flag < 84)
            return (signX * (1 + (flag - 20 & 48) + (first >> 4)), signY * (1 + ((flag - 20 & 12) << 2) + (first & 15)));
        int second = coordinates.Byte();
        if (flag < 120)
            return (signX * (1 + ((flag - 84) / 12 << 8) + first), signY * (1 + ((flag - 84) % 12 >> 2 << 8) + second));
        int third = coordinates.Byte();
        if (flag < 124)
            return (signX * (first << 4 | second >> 4), signY * ((second & 15) << 8 | third));
        return (signX * (first << 8 | second), signY * (third << 8 | coordinates.Byte()));
    }

    static bool IsSet(byte[] map, int glyph) => (map[glyph >> 3] & 128 >> (glyph & 7)) != 0;
}
